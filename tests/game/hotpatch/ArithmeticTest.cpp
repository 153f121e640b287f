/*
 * Checks how the patch interpreter calculates, compares, converts and branches, by running small
 * programs written as text. ExpectOutcomes pairs programs with the kind and value they end with,
 * or with the error, where a * leaves room for the place that the message names. Tests that pass
 * arguments or compute the expected value use Patch and Run directly. The last test sets random
 * programs against a simple stack machine kept in step with them.
 */
#include <random>

#include "tests/game/hotpatch/Outcome.h"

namespace {

const std::string Overflows = "Overflow: *Arithmetic operation resulted in an overflow.";

// Completes a program whose text ends in a branch still lacking its target: the result is 1 if the
// branch is taken and 0 if not.
std::string Jumping(const std::string& operandsAndBranch) {
    return operandsAndBranch + " yes; Ldc_I4 0; Ret 1; yes: Ldc_I4 1; Ret 1";
}

} // namespace

TEST(PatchArithmetic, IntegersWrapAndNoDivisionFails) {
    // 65536 * 65537 is 2^32 + 65536, of which the low 32 bits remain. Dividing by 0 gives 0, and
    // its remainder is the dividend. The _Un forms read the bits as unsigned: -2 is 4294967294,
    // and half of that is INT_MAX. Shifts use the low five bits of the count, so 33 shifts by 1.
    const std::tuple<int, std::string, int, int> cases[] = {
        {INT_MAX, "Add", 1, INT_MIN},
        {INT_MIN, "Sub", 1, INT_MAX},
        {65536, "Mul", 65537, 65536},
        {-7, "Div", 2, -3},
        {7, "Div", 0, 0},
        {INT_MIN, "Div", -1, INT_MIN},
        {-7, "Rem", 2, -1},
        {7, "Rem", 0, 7},
        {INT_MIN, "Rem", -1, 0},
        {-2, "Div_Un", 2, INT_MAX},
        {7, "Div_Un", 0, 0},
        {-1, "Rem_Un", 10, 5},
        {7, "Rem_Un", 0, 7},
        {12, "And", 10, 8},
        {12, "Or", 10, 14},
        {12, "Xor", 10, 6},
        {1, "Shl", 33, 2},
        {-8, "Shr", 33, -4},
        {-8, "Shr_Un", 28, 15},
        {3, "Ceq", 3, 1},
        {-1, "Cgt", 1, 0},
        {-1, "Cgt_Un", 1, 1},
        {-1, "Clt", 1, 1},
        {-1, "Clt_Un", 1, 0},
    };
    for (const auto& [a, operation, b, result] : cases) {
        // Each case runs with its operands as arguments and again as constants, so both ways of
        // feeding an operation must agree.
        EXPECT_EQ(Patch("Ldarg 0; Ldarg 1;" + operation + "; Ret 1").Run("Main", {a, b}), Any(result)) << operation;
        EXPECT_EQ(Patch(fmt::format("Ldc_I4 {}; Ldc_I4 {}; {}; Ret 1", a, b, operation)).Run(), Any(result))
            << operation;
    }
}

TEST(PatchArithmetic, TheFirstOperandsKindDecides) {
    // For Int64 the count keeps six bits: 104 becomes 40, and 1 << 40 is 1099511627776. Comparing
    // with nan gives 0, but 1 in the _Un form. A string as first operand comes back unchanged,
    // while null is an error. Add_Ovf_Un accepts 2147483648, which fits 32 unsigned bits, and
    // shows it as a negative Int32.
    ExpectOutcomes({
        {"Ldc_I8 0x8000000000000001; Ldc_I8 2; Sub", "Int64 9223372036854775807"},
        {"Ldc_I8 0x8000000000000000; Ldc_I8 -1; Div", "Int64 -9223372036854775808"},
        {"Ldc_I8 1; Ldc_I4 104; Shl", "Int64 1099511627776"},
        {"Ldc_I8 -1; Ldc_I4 60; Shr_Un", "Int64 15"},
        {"Ldc_I8 5; Not", "Int64 -6"},
        {"Ldc_R4 16777216; Ldc_R4 1; Add", "Single 16777216"},
        {"Ldc_R8 -7.5; Ldc_R8 2; Rem", "Double -1.5"},
        {"Ldc_R4 1; Ldc_R4 0; Div", "Single inf"},
        {"Ldc_R8 0; Neg", "Double -0"},
        {"Ldc_R8 0; Ldc_R8 -0; Ceq", "Int32 1"},
        {"Ldc_R4 nan; Ldc_R4 1; Clt", "Int32 0"},
        {"Ldc_R4 nan; Ldc_R4 1; Clt_Un", "Int32 1"},
        {"Ldarg 0; Ldnull; Cgt_Un", "Int32 1"},
        {"Ldarg 0; Ldarg 0; Ceq", "Int32 1"},
        {"Ldarg 0; Ldnull; Ceq", "Int32 0"},
        {"Ldstr \"kept\"; Ldc_I4 2; Mul", "String kept"},
        {"Ldnull; Ldnull; Add", "NotImplemented: (mi: 0, pc: 3) "},
        {"Ldc_R4 1; Ldc_I4 1; Shl", "InvalidProgram: *<< for Float"},
        {"Ldc_I4 1; Ldc_I8 1; Ceq", "InvalidProgram: *Ceq for diff type"},
        {"Ldc_I4 2147483647; Ldc_I4 1; Add_Ovf", Overflows},
        {"Ldc_I4 2147483647; Ldc_I4 1; Add_Ovf_Un", "Int32 -2147483648"},
        {"Ldc_I4 -1; Ldc_I4 2; Mul_Ovf", "Int32 -2"},
        {"Ldc_I8 -1; Ldc_I8 2; Mul_Ovf_Un", Overflows},
        {"Ldc_I4 1; Ldc_I4 1; Sub_Ovf 9", "NotImplemented: *Sub_Ovf 9"},
    });
}

TEST(PatchArithmetic, Conversions) {
    // Results narrower than 32 bits are held as Int32: 200 as a signed byte is 200 - 256 = -56.
    // Fractions are cut off before the range check, so 255.9 still fits a byte. Conv_R4 gives
    // exactly -2^32; only its printed form is rounded to eight digits. A null converts to 0, but
    // the checked form refuses it.
    ExpectOutcomes({
        {"Ldc_I4 200; Conv_I1", "Int32 -56"},
        {"Ldc_I4 -1; Conv_U2", "Int32 65535"},
        {"Ldc_I8 0x100000005; Conv_I4", "Int32 5"},
        {"Ldc_R4 -2.9; Conv_I4", "Int32 -2"},
        {"Ldc_I4 -1; Conv_I8", "Int64 -1"},
        {"Ldc_I4 -1; Conv_U8", "Int64 4294967295"},
        {"Ldc_I4 -1; Conv_U", "Int64 4294967295"},
        {"Ldc_R8 1; Conv_U", "NotImplemented: *Conv_U forDouble"},
        {"Ldc_I8 0x100000000; Conv_R8", "Double 4294967296"},
        {"Ldc_I8 -0x100000000; Conv_R4", "Single -4294967300"},
        {"Ldc_I4 -1; Conv_R_Un", "Double 4294967295"},
        {"Ldc_I4 -128; Conv_Ovf_I1", "Int32 -128"},
        {"Ldc_I4 -200; Conv_Ovf_I1", Overflows},
        {"Ldc_I4 -1; Conv_Ovf_U4", Overflows},
        {"Ldc_I4 -1; Conv_Ovf_U4_Un", "Int32 -1"},
        {"Ldc_I4 -1; Conv_Ovf_I_Un", Overflows},
        {"Ldc_I8 -1; Conv_Ovf_I8_Un", Overflows},
        {"Ldc_R8 255.9; Conv_Ovf_U1", "Int32 255"},
        {"Ldc_R8 nan; Conv_Ovf_I8", Overflows},
        {"Ldc_R8 1e300; Conv_Ovf_U8", Overflows},
        {"Ldnull; Conv_I2", "Int32 0"},
        {"Ldnull; Conv_Ovf_U1_Un", "InvalidProgram: *Conv_Ovf_U1 for Object"},
    });
}

TEST(PatchArithmetic, BranchesOnIntegersAgreeWithTheLanguage) {
    // The C++ operators give the expected answers. Against 1, the values -1, 1 and 2 cover less,
    // equal and greater, and -1 also parts signed from unsigned, where it is the largest number.
    const std::pair<std::string, bool (*)(int, int)> branches[] = {
        {"Beq", [](int a, int b) { return a == b; }},
        {"Bne_Un", [](int a, int b) { return a != b; }},
        {"Bge", [](int a, int b) { return a >= b; }},
        {"Bgt", [](int a, int b) { return a > b; }},
        {"Ble", [](int a, int b) { return a <= b; }},
        {"Blt", [](int a, int b) { return a < b; }},
        {"Bge_Un", [](int a, int b) { return unsigned(a) >= unsigned(b); }},
        {"Bgt_Un", [](int a, int b) { return unsigned(a) > unsigned(b); }},
        {"Ble_Un", [](int a, int b) { return unsigned(a) <= unsigned(b); }},
        {"Blt_Un", [](int a, int b) { return unsigned(a) < unsigned(b); }},
    };
    for (const auto& [branch, holds] : branches) {
        for (const int a : {-1, 1, 2}) {
            const Any expected = int(holds(a, 1));
            EXPECT_EQ(Patch(Jumping("Ldarg 0; Ldarg 1;" + branch)).Run("Main", {a, 1}), expected) << branch << a;
            EXPECT_EQ(Patch(Jumping("Ldarg 0; Ldc_I4 1;" + branch)).Run("Main", {a}), expected) << branch << a;
        }
    }
}

TEST(PatchArithmetic, BranchesOnOtherKindsAndSwitches) {
    // Switch counts its targets from 0, so 1 leads to b. Both 3 and -1 lie outside the table and
    // fall through to the -1 behind it.
    const std::string table =
        "; Switch a b c; Ldc_I4 -1; Ret 1; a: Ldc_I4 10; Ret 1; b: Ldc_I4 11; Ret 1; c: Ldc_I4 12; Ret 1";
    // With nan the plain branches are not taken and the _Un forms are. Unlike Ceq, Beq on
    // different kinds is no error and simply does not jump. Neither Brtrue nor Brfalse is taken
    // for a float, whatever its value. An Int64 is tested in full, so 0x100000000 counts as true.
    ExpectOutcomes({
        {Jumping("Ldc_R8 nan; Dup; Beq"), "Int32 0"},
        {Jumping("Ldc_R8 nan; Dup; Bne_Un"), "Int32 1"},
        {Jumping("Ldc_R8 nan; Dup; Bge"), "Int32 0"},
        {Jumping("Ldc_R8 nan; Dup; Bge_Un"), "Int32 1"},
        {Jumping("Ldc_I4 1; Ldc_I8 1; Beq"), "Int32 0"},
        {Jumping("Ldc_I8 0x100000000; Brtrue"), "Int32 1"},
        {Jumping("Ldc_R4 1; Brtrue"), "Int32 0"},
        {Jumping("Ldc_R4 0; Brfalse"), "Int32 0"},
        {Jumping("Ldarg 0; Brtrue"), "Int32 1"},
        {Jumping("Ldnull; Brfalse"), "Int32 1"},
        {Jumping("Ldnull; Ldnull; Bgt"), "InvalidProgram: *Bgt for Object"},
        {"Ldc_I4 1" + table, "Int32 11"},
        {"Ldc_I4 2" + table, "Int32 12"},
        {"Ldc_I4 3" + table, "Int32 -1"},
        {"Ldc_I4 -1" + table, "Int32 -1"},
    });
}

// Loads are held back and stores are folded into the step before them. No order of the two may show it.
TEST(PatchArithmetic, RandomProgramsGiveWhatAPlainStackMachineDoes) {
    // The fixed seed makes the same programs on every run, so a failure can be repeated.
    std::mt19937 chance(1);
    for (int round = 0; round < 150; ++round) {
        // A stack of 64 is enough: at most 50 values from the steps, then the three locals and one
        // constant.
        std::string source = ".method Main stack 64 locals 3;";
        std::vector<int> stack;
        int locals[3] = {};
        // The exchange stores the shortened stack and hands back the old one, whose last element
        // is the value popped.
        const auto pop = [&] { return std::exchange(stack, {stack.begin(), stack.end() - 1}).back(); };
        for (int count = 0; count < 50; ++count) {
            const int local = chance() % 3;
            // With fewer than two values only the first three cases can come up, and they all
            // push. So Sub always finds its two operands.
            switch (chance() % (stack.size() < 2 ? 3 : 9)) {
            case 0: source += fmt::format("Ldc_I4 {};", stack.emplace_back(chance() % 100)); break;
            case 1:
            case 2: source += fmt::format("Ldloc #{};", local), stack.push_back(locals[local]); break;
            case 3: source += fmt::format("Stloc #{};", local), locals[local] = pop(); break;
            case 4: source += "Dup;", stack.push_back(stack.back()); break;
            case 5: source += "Neg;", stack.back() = -stack.back(); break;
            // Both outcomes lead to the next step, so the result does not change, but the label
            // makes that step a jump target, where held-back loads must already be in place.
            case 6: source += fmt::format("Brtrue to{0}; to{0}:;", count), pop(); break;
            // Writes through the local's address, which a load of that local still held back must
            // not notice.
            case 7: source += fmt::format("Ldloca #{}; Ldc_I4 7; Stind_I4;", local), locals[local] = 7; break;
            default: source += "Sub;", stack.end()[-2] -= stack.back(), pop();
            }
        }
        // The locals join the stack so that a lost or late store shows too. Everything is then
        // folded from the top into one number that depends on each value's position: 2 with 3
        // above it gives 2 + 3 * 31 = 95.
        source += "Ldloc #0; Ldloc #1; Ldloc #2;";
        stack.insert(stack.end(), locals, locals + 3);
        while (stack.size() > 1) source += "Ldc_I4 31; Mul; Add;", stack.end()[-2] += stack.back() * 31, pop();
        ASSERT_EQ(Patch(source + "Ret 1").Run(), Any(stack[0])) << source;
    }
}
