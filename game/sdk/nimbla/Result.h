#pragma once

#include "engine/object/Any.h"
#include "game/sdk/nimbla/ErrorCode.h"

namespace Nimbla {

/// How an operation of a service has gone; every callback gets one first.
class Result : public Object {
public:
    explicit Result(int errorCode, const String& message = nullptr);
    Result(int errorCode, int extraCode1, int extraCode2, const String& message, const String& extraMessage);

    int Error = 0; // of `ErrorCode`, or the native side's own
    String Message;
    int ExtraCode1 = 0;
    String ExtraMessage1;
    int ExtraCode2 = 0;
    String ExtraMessage2;

    bool IsSuccess() const;
    String ToString() const override;
};

template <class... Values>
using ResultCallback = Callback<void(const Ref<Result>&, Values...)>;

} // namespace Nimbla
