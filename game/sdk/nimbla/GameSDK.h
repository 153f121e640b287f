#pragma once

#include "game/sdk/nimbla/Result.h"

namespace Nimbla {

struct VersionCode {
    static constexpr auto ZemraVersion = "2.10.0.0";
    static constexpr auto AndroidBridgeVersion = "2.10.0.0";
    static constexpr auto AndroidVersion = "2.10.0.0";
};

/// Starts the native SDK.
class GameSDK : public Object {
public:
    using InitializeDelegate = ResultCallback<>;

    static Ref<GameSDK> Instance();

    void Initialize(const InitializeDelegate& callback);
};

} // namespace Nimbla
