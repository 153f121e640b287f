#include "game/hotpatch/code/Code.h"

namespace Sutrane::Core::Internal {

namespace {

using enum Code;

constexpr Code NotExecuted[] = {Break,    Jmp,       Cpobj,      Conv_Ovf_U_Un, Refanyval,  Ckfinite,
                                Mkrefany, Conv_I,    Conv_Ovf_U, Sub_Ovf,       Sub_Ovf_Un, Arglist,
                                Localloc, Endfilter, Unaligned,  Tail,          Cpblk,      Initblk,
                                No,       Sizeof,    Refanytype, Readonly,      StackSpace};

/// Both ends count.
constexpr struct {
    Code first, last;
    Family family;
} Runs[] = {
    {Brfalse, Brtrue, Family::Test},
    {Beq, Blt_Un, Family::Compare},
    {Ldind_I1, Ldind_Ref, Family::LoadIndirect},
    {Stind_Ref, Stind_R8, Family::StoreIndirect},
    {Add, Shr_Un, Family::Binary},
    {Neg, Conv_U8, Family::Unary},
    {Ldobj, Ldobj, Family::LoadIndirect},
    {Conv_R_Un, Conv_R_Un, Family::Unary},
    {Stobj, Stobj, Family::StoreIndirect},
    {Conv_Ovf_I1_Un, Conv_Ovf_I_Un, Family::Unary},
    {Ldelem_I1, Ldelem_Ref, Family::LoadElement},
    {Stelem_I, Stelem_Ref, Family::StoreElement},
    {Ldelem_Any, Ldelem_Any, Family::LoadElement},
    {Stelem_Any, Stelem_Any, Family::StoreElement},
    {Conv_Ovf_I1, Conv_Ovf_U8, Family::Unary},
    {Conv_U2, Conv_Ovf_I, Family::Unary},
    {Add_Ovf, Mul_Ovf_Un, Family::Binary},
    {Stind_I, Stind_I, Family::StoreIndirect},
    {Conv_U, Conv_U, Family::Unary},
    {Ceq, Clt_Un, Family::Binary},
};

constexpr auto Families = [] {
    std::array<Family, size_t(StackSpace) + 1> families;
    families.fill(Family::Other);
    for (const auto& [first, last, family] : Runs)
        std::fill(&families[size_t(first)], &families[size_t(last) + 1], family);
    for (const Code code : NotExecuted) families[size_t(code)] = Family::NotExecuted;
    return families;
}();

} // namespace

Family FamilyOf(Code code) {
    return Families[size_t(code)];
}

int64_t LengthOf(Instruction instruction) {
    if (instruction.Code == Switch) return 1 + (int64_t(uint32_t(instruction.Operand)) + 1) / 2;
    return instruction.Code == Ldc_I8 || instruction.Code == Ldc_R8 ? 2 : 1;
}

int64_t SwitchTarget(std::span<const Instruction> records, int record, int index) {
    const Instruction pair = records[record + 1 + index / 2];
    return int64_t(record) + (index % 2 == 0 ? int32_t(pair.Code) : pair.Operand);
}

} // namespace Sutrane::Core::Internal
