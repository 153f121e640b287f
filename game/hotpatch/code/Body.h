#pragma once

#include "game/hotpatch/code/Code.h"

namespace Sutrane::Core::Internal {

/// What the machine's loop does by itself on plain numbers, in the order of its table. `Break` stands for all else.
constexpr Code QuickCodes[] = {Code::Break,  Code::Add,     Code::Sub, Code::Mul,    Code::Div,   Code::Rem,
                               Code::And,    Code::Or,      Code::Xor, Code::Shl,    Code::Shr,   Code::Shr_Un,
                               Code::Beq,    Code::Bne_Un,  Code::Bge, Code::Bgt,    Code::Ble,   Code::Blt,
                               Code::Brtrue, Code::Brfalse, Code::Br,  Code::Ldc_I4, Code::Ldloc, Code::Stloc,
                               Code::Call,   Code::Ret};

/// An instruction as the machine runs it. The depth of the stack is known at every record, so a step names its
/// operands by their places in the frame; one that only calculates reads and writes arguments and locals directly.
struct Step {
    uint8_t code;
    uint8_t form;    // twice its place in `QuickCodes`, and 1 more if the second operand is the integer in `operand`
    uint16_t result; // the slot that is written
    uint16_t a;      // the first operand's slot. Those of an instruction that does more than calculate follow it.
    uint16_t b;      // the second operand's slot, or the number of a call's arguments
    int32_t operand;
    int32_t jump; // in steps

    Code GetCode() const { return Code(code); }
    bool HasConstant() const { return form % 2 != 0; }
};

enum class Returns { Never, Nothing, Value };

/// An interpreted method. Its frame holds the arguments that it uses, its locals, and its evaluation stack.
struct Body {
    std::vector<Instruction> records;
    std::vector<ExceptionHandler> handlers;

    // The file does not tell these: the verifier reads them from the records.
    int argumentCount = 0;
    int localCount = 0;
    int stackSize = 0;
    Returns returns = Returns::Never;

    std::vector<Step> steps;
    std::vector<int> recordOfStep;
    std::vector<int> stepOfRecord; // for the records that are jumped to

    int StackStart() const { return argumentCount + localCount; }

    /// Whether it can stand for a method that is given so many arguments, the receiver counted.
    bool Fits(size_t arguments, bool hasResult) const {
        return size_t(argumentCount) <= arguments && returns != (hasResult ? Returns::Nothing : Returns::Value);
    }
};

/// What the verifier has found out about one record.
struct Flow {
    int depth = -1; // of the stack before it; -1 if it is never reached
    int pops = 0;
    int pushes = 0;
    bool jumpedTo = false;
};

} // namespace Sutrane::Core::Internal
