#pragma once

#include "game/hotpatch/code/Body.h"

namespace Sutrane::Core::Internal {

class VirtualMachine;

// A patch is downloaded data. What passes here can be run without a look at jump targets, slot numbers, the depth of
// the stack or the ids in its operands; only what a slot holds is left to be tested as it runs. Both throw
// `PatchError`.

/// Checks each record by itself, and fills in what the body takes and gives.
void VerifyRecords(VirtualMachine& machine, int methodIndex);

/// Follows every path through a body, once the records of all bodies have passed.
std::vector<Flow> VerifyFlow(const VirtualMachine& machine, int methodIndex);

} // namespace Sutrane::Core::Internal
