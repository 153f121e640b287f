#pragma once

#include "engine/object/Any.h"

namespace Sutrane {

class SutraneAttribute : public Object {};

namespace Core {

/// Where the runtime tells what it does while it loads. Without a `LogFunction` its lines are dropped.
class GameLog {
public:
    using LogHandler = Callback<void(const Any&)>;

    static inline LogHandler LogFunction;

    static void Log(const Any& message) { LogFunction(message); }
};

/// Set and read by the remote tool; the runtime only keeps them.
class EnvVar {
public:
    static inline bool HasBeenHijacked = false; // this build's methods can be replaced
    static inline bool PatchLoaded = false;     // from the tool's patch folder
};

} // namespace Core

} // namespace Sutrane
