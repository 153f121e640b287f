#pragma once

#include "engine/object/TypeInfo.h"

namespace Sutrane::Core {

/// The instructions of ECMA-335 without their short forms, and six of the runtime's own. Files hold the numbers.
// clang-format off
enum class Code : int32_t {
    Nop = 0, Break, Ldarg, Ldloc, Stloc, Ldarga, Starg, Ldloca, Ldnull, Ldc_I4,
    Ldc_I8 = 10, Ldc_R4, Ldc_R8, Dup, Pop, Jmp, Call, CallExtern, Ret, Br,
    Brfalse = 20, Brtrue, Beq, Bge, Bgt, Ble, Blt, Bne_Un, Bge_Un, Bgt_Un,
    Ble_Un = 30, Blt_Un, Switch, Ldind_I1, Ldind_U1, Ldind_I2, Ldind_U2, Ldind_I4, Ldind_U4, Ldind_I8,
    Ldind_I = 40, Ldind_R4, Ldind_R8, Ldind_Ref, Stind_Ref, Stind_I1, Stind_I2, Stind_I4, Stind_I8, Stind_R4,
    Stind_R8 = 50, Add, Sub, Mul, Div, Div_Un, Rem, Rem_Un, And, Or,
    Xor = 60, Shl, Shr, Shr_Un, Neg, Not, Conv_I1, Conv_I2, Conv_I4, Conv_I8,
    Conv_R4 = 70, Conv_R8, Conv_U4, Conv_U8, Callvirt, Callvirtvirt, Ldvirtftn2, Cpobj, Ldobj, Ldstr,
    Newobj = 80, Castclass, Isinst, Conv_R_Un, Unbox, Throw, Ldfld, Ldflda, Stfld, Ldsfld,
    Ldsflda = 90, Stsfld, Stobj, Conv_Ovf_I1_Un, Conv_Ovf_I2_Un, Conv_Ovf_I4_Un, Conv_Ovf_I8_Un, Conv_Ovf_U1_Un,
        Conv_Ovf_U2_Un, Conv_Ovf_U4_Un,
    Conv_Ovf_U8_Un = 100, Conv_Ovf_I_Un, Conv_Ovf_U_Un, Box, Newarr, Ldlen, Ldelema, Ldelem_I1, Ldelem_U1,
        Ldelem_I2,
    Ldelem_U2 = 110, Ldelem_I4, Ldelem_U4, Ldelem_I8, Ldelem_I, Ldelem_R4, Ldelem_R8, Ldelem_Ref, Stelem_I,
        Stelem_I1,
    Stelem_I2 = 120, Stelem_I4, Stelem_I8, Stelem_R4, Stelem_R8, Stelem_Ref, Ldelem_Any, Stelem_Any, Unbox_Any,
        Conv_Ovf_I1,
    Conv_Ovf_U1 = 130, Conv_Ovf_I2, Conv_Ovf_U2, Conv_Ovf_I4, Conv_Ovf_U4, Conv_Ovf_I8, Conv_Ovf_U8, Refanyval,
        Ckfinite, Mkrefany,
    Ldtoken = 140, Ldtype, Conv_U2, Conv_U1, Conv_I, Conv_Ovf_I, Conv_Ovf_U, Add_Ovf, Add_Ovf_Un, Mul_Ovf,
    Mul_Ovf_Un = 150, Sub_Ovf, Sub_Ovf_Un, Endfinally, Leave, Stind_I, Conv_U, Arglist, Ceq, Cgt,
    Cgt_Un = 160, Clt, Clt_Un, Ldftn, Newanon, Ldvirtftn, Localloc, Endfilter, Unaligned, Volatile,
    Tail = 170, Initobj, Constrained, Cpblk, Initblk, No, Rethrow, Sizeof, Refanytype, Readonly,
    StackSpace = 180,
};
// clang-format on

enum class ExceptionHandlerType : int32_t { Catch = 0, Filter = 1, Finally = 2, Fault = 4 };

namespace Internal {

/// One record of a body.
struct Instruction {
    Core::Code Code;
    int32_t Operand;

    int Low() const { return Operand & 0xFFFF; }
    int High() const { return Operand >> 16; }

    // Of `CallExtern` and `Newobj`.
    int SlotCount() const { return Operand >> 26; }
    int ManagerIndex() const { return High() & 0x3FF; }
};

struct ExceptionHandler {
    const TypeInfo* CatchType; // null if the program does not have it: such a handler catches nothing
    ExceptionHandlerType HandlerType;
    int TryStart;
    int TryEnd;
    int HandlerStart;

    bool Protects(int record) const { return TryStart <= record && record < TryEnd; }
};

/// Instructions that are checked and run alike.
enum class Family {
    Unary,   // one number becomes another
    Binary,  // two become one
    Test,    // jumps on one operand
    Compare, // jumps on two
    LoadIndirect,
    StoreIndirect,
    LoadElement,
    StoreElement,
    NotExecuted,
    Other,
};

Family FamilyOf(Code code);

/// How many records an instruction takes: a 64-bit constant and a switch's table follow it.
int64_t LengthOf(Instruction instruction);

/// Where the switch at a record goes for an index within its table.
int64_t SwitchTarget(std::span<const Instruction> records, int record, int index);

} // namespace Internal

} // namespace Sutrane::Core
