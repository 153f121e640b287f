#pragma once

#include "game/hotpatch/code/Body.h"

namespace Sutrane::Core::Internal {

/// Makes the steps of a verified body. These codes mean something of their own in a step:
///
///     Ldloc        copies slot `a` to `result`; so do arguments, and `Dup`
///     Stloc        moves it there
///     Ldloca       a reference to the frame's slot `operand`, argument or local
///     Ret          `b` is 1 if slot `a` is the result
///     Callvirtvirt `result` is 1 if the method must give one
///     Jmp          runs the static constructor of the patch's field `operand`, above slot `a`, if it is still due
///     Break        fails, for an instruction that is not executed
void Translate(Body& body, std::span<const Flow> flows);

} // namespace Sutrane::Core::Internal
