#pragma once

#include <deque>

#include "game/hotpatch/calls/AnonymousStorey.h"
#include "game/hotpatch/calls/ReflectionMethodInvoker.h"
#include "game/hotpatch/calls/WrappersManager.h"
#include "game/hotpatch/code/Body.h"

namespace Sutrane::Core::Internal {

class Call;

/// A loaded patch: its bodies, and the tables that their operands point into. What the running program does not have
/// stays empty in them, and fails when it is used. Replaced methods, callbacks and objects keep their machine.
class VirtualMachine final : public Object {
public:
    struct StaticField {
        const TypeInfo* type;
        int cctor; // the method that runs before its first use; negative for none
        Any value;
    };

    /// The runtime's own lines; at first they go to the standard output.
    static Callback<void(const String&)> Info;
    static void _Info(const String& line) { Info(line); }

    /// Runs a body on what was pushed behind the first `refCount` slots, and gives its result.
    Slot Execute(int methodIndex, const Call& call, int refCount = 0);

    /// Runs a body in the place of a compiled method or callback. `self`, unless it is none, is its first argument.
    Any Invoke(int methodIndex, const Any& self, std::span<const ParameterInfo> parameters, std::span<Any> arguments,
               const TypeInfo& result, bool selfByReference = false);

    // These throw for what is missing.
    const TypeInfo& TypeAt(int id) const;
    const FieldInfo& FieldAt(int id) const;
    const std::shared_ptr<const ReflectionMethodInvoker>& MethodAt(int id) const;
    StaticField& StaticAt(int index);

    /// True once for a static constructor, whichever thread asks.
    bool checkCctorExecute(int methodIndex) { return !cctorsBegun[methodIndex].test_and_set(); }

    std::vector<Body> bodies;
    std::vector<const TypeInfo*> externTypes;
    std::vector<std::shared_ptr<const ReflectionMethodInvoker>> externMethods;
    std::vector<Any> internStrings;
    std::vector<const FieldInfo*> fieldInfos;
    std::vector<AnonymousStoreyInfo> anonymousStoreyInfos;
    std::vector<StaticField> staticFields;
    std::deque<std::atomic_flag> cctorsBegun; // one for each body
    std::vector<std::optional<WrappersManager>> wrappersManagerList;
    std::vector<const TypeInfo*> listTypes; // of each external type, where the program has a list of it
};

} // namespace Sutrane::Core::Internal
