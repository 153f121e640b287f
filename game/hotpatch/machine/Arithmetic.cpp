/*
 * Carries out arithmetic, comparisons, conversions and conditional jumps on the operands of patch
 * code. `Calculate`, `Convert` and the two `Jumps` are the entries; they pick the C++ type by the
 * first operand's kind through `VisitNumbers` and leave the wrapping operations and the orderings
 * to the templates in the header. Operands that are no numbers take paths of their own, which
 * fail, give zero or leave the operand as it is, depending on the instruction. No state is kept.
 * Several steps rely on the order of the values in `Code`, so moving one there can change results
 * here.
 */
#include "game/hotpatch/machine/Arithmetic.h"

#include "game/hotpatch/Errors.h"

namespace Sutrane::Core::Internal {

namespace {

using enum Code;

/// Calls `visit` with both operands as numbers of the first one's kind.
auto VisitNumbers(const Value& a, const Value& b, auto visit) {
    // The kind of `b` is not looked at, only read as that of `a`. The default takes everything
    // else as a double, so callers first make sure that `a` is a number.
    switch (a.Type) {
    case ValueType::Integer: return visit(a.Value1, b.Value1);
    case ValueType::Long: return visit(a.ReadWhole(), b.ReadWhole());
    case ValueType::Float: return visit(a.Read<float>(), b.Read<float>());
    default: return visit(a.Read<double>(), b.Read<double>());
    }
}

template <std::integral T>
T Checked(bool adds, T a, T b) {
    T result;
    // The builtins work out the exact result and tell whether it fits T. 2147483647 + 1 throws as
    // int32_t, but gives 2147483648 as uint32_t.
    if (adds ? __builtin_add_overflow(a, b, &result) : __builtin_mul_overflow(a, b, &result)) throw Overflow();
    return result;
}

template <std::integral T>
std::optional<Value> CalculateNumbers(Code code, T a, T b) {
    // Relies on the wrapping operations standing first in `Code`, up to `Shr_Un`.
    if (code <= Shr_Un) return Value::Of(CalculateWhole(code, a, b));
    if (code == Add_Ovf || code == Mul_Ovf) return Value::Of(Checked(code == Add_Ovf, a, b));
    return Value::Of(Checked<std::make_unsigned_t<T>>(code == Add_Ovf_Un, a, b));
}

template <std::floating_point T>
std::optional<Value> CalculateNumbers(Code code, T a, T b) {
    // Fractions do not overflow into an error: the checked forms act like the plain ones, and a
    // division by zero gives an infinity or NaN. `std::fmod` keeps the sign of the dividend, so
    // -7.5 and 2 give -1.5. No value means that the code is not for fractions, and `Calculate`
    // goes on to `CalculateOther`.
    switch (code) {
    case Add:
    case Add_Ovf:
    case Add_Ovf_Un: return Value::Of(a + b);
    case Sub: return Value::Of(a - b);
    case Mul:
    case Mul_Ovf: return Value::Of(a * b);
    case Div: return Value::Of(a / b);
    case Rem: return Value::Of(std::fmod(a, b));
    default: return std::nullopt;
    }
}

/// An operation that is not for such an operand fails, or leaves it as it is.
Slot CalculateOther(Code code, const Slot& a) {
    // Only operands that are no numbers get here with these two, since numbers of every kind can
    // be added and subtracted.
    if (code == Add || code == Sub) throwRuntimeException(NotImplemented(""));
    const char* sign = code == And                     ? "&"
                       : code == Or                    ? "|"
                       : code == Shl                   ? "<<"
                       : code == Shr || code == Shr_Un ? ">>"
                                                       : nullptr;
    // `Xor` has no sign above, so for a fraction or an object it returns the first operand
    // unchanged.
    if (sign) throw InvalidProgram(fmt::format("{} for {}", sign, a.KindName()));
    return a;
}

/// Texts and boxed numbers have no identity here, and go by their content. A destroyed object equals none.
bool AreEqual(const Slot& a, const Slot& b) {
    // Kinds are not converted: an `Integer` 1 and a `Long` 1 are unequal.
    if (a.Type != b.Type) return false;
    if (a.IsNumber()) return VisitNumbers(a, b, [](auto x, auto y) { return x == y; });
    // Without a type on one side there is no content to compare, so the two are equal only if both
    // entries test as none.
    if (!a.entry.GetType() || !b.entry.GetType()) {
        if (a.entry || b.entry) return false;
    } else if (a.entry != b.entry) {
        return false;
    }
    // For objects the entry decides. References must also agree in both numbers, which say which
    // slot, field or item is meant.
    return a.IsObject() || (a.Value1 == b.Value1 && a.Value2 == b.Value2);
}

bool Compare(Code code, const Slot& a, const Slot& b) {
    // Stricter than `Beq`, which takes operands of different kinds as unequal and goes on.
    if (code == Ceq && a.Type != b.Type) throwRuntimeException(InvalidProgram("Ceq for diff type"));
    if (code == Ceq) return AreEqual(a, b);
    // `Cgt_Un` against null is how CIL usually writes "is not null", so it holds for an object on
    // the left and none on the right. Other orderings of objects are false.
    if (!a.IsNumber()) return code == Cgt_Un && a.IsObject() && a.entry && !b.entry;
    constexpr Code Branches[] = {Bgt, Bgt_Un, Blt, Blt_Un};
    // Needs `Cgt`, `Cgt_Un`, `Clt` and `Clt_Un` to follow each other in `Code` in just this order,
    // as their distance from `Cgt` is the index.
    return Jumps(Branches[int(code) - int(Cgt)], a, b);
}

/// What a conversion makes of an operand that is no number.
enum class Others { Zero, Wrapped, Unimplemented, Invalid };

struct Conversion {
    Code code;
    // `Nop` marks a conversion that is not checked; `ConvertToWhole` reads this field as that flag
    // too.
    Code unsignedSource; // the checked ones have a second form
    int bits;
    bool isSigned;
    Others others;
};

// A code must stand in one of the first two columns to be converted, as `ConvertToWhole` uses the
// row it finds without asking whether there is one.
constexpr Conversion Conversions[] = {
    {Conv_I1, Nop, 8, true, Others::Zero},
    {Conv_U1, Nop, 8, false, Others::Unimplemented},
    {Conv_I2, Nop, 16, true, Others::Zero},
    {Conv_U2, Nop, 16, false, Others::Zero},
    {Conv_I4, Nop, 32, true, Others::Zero},
    {Conv_U4, Nop, 32, false, Others::Zero},
    {Conv_I8, Nop, 64, true, Others::Wrapped},
    {Conv_U8, Nop, 64, false, Others::Wrapped},
    {Conv_U, Nop, 64, false, Others::Wrapped},
    {Conv_Ovf_I1, Conv_Ovf_I1_Un, 8, true, Others::Zero},
    {Conv_Ovf_U1, Conv_Ovf_U1_Un, 8, false, Others::Invalid},
    {Conv_Ovf_I2, Conv_Ovf_I2_Un, 16, true, Others::Zero},
    {Conv_Ovf_U2, Conv_Ovf_U2_Un, 16, false, Others::Zero},
    {Conv_Ovf_I4, Conv_Ovf_I4_Un, 32, true, Others::Wrapped},
    {Conv_Ovf_I, Conv_Ovf_I_Un, 32, true, Others::Wrapped},
    {Conv_Ovf_U4, Conv_Ovf_U4_Un, 32, false, Others::Zero},
    {Conv_Ovf_I8, Conv_Ovf_I8_Un, 64, true, Others::Invalid},
    {Conv_Ovf_U8, Conv_Ovf_U8_Un, 64, false, Others::Invalid},
};

using Wide = __int128; // holds every source, with or without a sign

// Without its sign an `Integer` -1 becomes 4294967295. Fractions keep their sign either way.
Wide WholeOf(const Value& number, bool withoutSign) {
    if (number.Type == ValueType::Integer) return withoutSign ? Wide(uint32_t(number.Value1)) : number.Value1;
    if (number.Type == ValueType::Long) return withoutSign ? Wide(number.Read<uint64_t>()) : number.ReadWhole();
    constexpr double Beyond = 1e30; // outside every target's range
    const double fraction = number.Type == ValueType::Float ? number.Read<float>() : number.Read<double>();
    // The cast cuts towards zero, and is undefined in C++ for NaN or a number too big for the
    // target, hence the clamp. NaN becomes 1e30, which a checked conversion then reports as an
    // overflow.
    return Wide(std::isnan(fraction) ? Beyond : std::clamp(fraction, -Beyond, Beyond));
}

Value ConvertOther(const Conversion& conversion, const Slot& a) {
    switch (conversion.others) {
    case Others::Zero: return {};
    case Others::Wrapped: throwRuntimeException(NotImplemented(""));
    case Others::Unimplemented: throw NotImplemented("");
    default: throw InvalidProgram(fmt::format("{} for {}", Any(conversion.code).ToString(), a.KindName()));
    }
}

Value ConvertToWhole(Code code, const Slot& a) {
    const Conversion& to = *std::ranges::find_if(
        Conversions, [&](const Conversion& row) { return row.code == code || row.unsignedSource == code; });
    if (code == Conv_U && !a.IsWhole()) throwRuntimeException(NotImplemented("Conv_U for" + a.KindName()));
    if (!a.IsNumber()) return ConvertOther(to, a);

    const bool checked = to.unsignedSource != Nop;
    // An unchecked conversion to an unsigned type reads its source without a sign, so `Conv_U8`
    // turns an `Integer` -1 into 4294967295. A checked one does so only in its "Un" form.
    const Wide source = WholeOf(a, checked ? code == to.unsignedSource : !to.isSigned);
    const Wide range = Wide(1) << to.bits;
    // Keeps the low bits, then moves the upper half below zero for signed targets. For 200 and 8
    // signed bits the range is 256, and 200 >= 128 gives -56. `Conv_I1` returns that;
    // `Conv_Ovf_I1` sees that -56 is not 200 and throws.
    Wide result = source & (range - 1);
    if (to.isSigned && result >= range / 2) result -= range;
    if (checked && result != source) throw Overflow();
    // Targets under 64 bits become an `Integer`, so 4294967295 from `Conv_U4` is held as the bits
    // of -1.
    return to.bits == 64 ? Value::Of(int64_t(result)) : Value::Of(int32_t(result));
}

template <std::floating_point T>
Value ConvertToFraction(const Value& a, bool withoutSign) {
    if (!a.IsNumber()) return Value::Of(T(0));
    // `Conv_R_Un` makes 4294967295.0 of an `Integer` -1. The sign has to be dropped at the
    // source's own width, which `WholeOf` does.
    if (a.IsWhole() && withoutSign) return Value::Of(T(uint64_t(WholeOf(a, true))));
    return VisitNumbers(a, a, [](auto number, auto) { return Value::Of(T(number)); });
}

} // namespace

Slot Calculate(Code code, const Slot& a, const Slot& b) {
    // Comparisons stand last in `Code`, from `Ceq` on.
    if (code >= Ceq) return Value::Of(Compare(code, a, b));
    const auto calculate = [&](auto x, auto y) { return CalculateNumbers(code, x, y); };
    const std::optional<Value> result = a.IsNumber() ? VisitNumbers(a, b, calculate) : std::nullopt;
    return result ? Slot(*result) : CalculateOther(code, a);
}

Slot Convert(Code code, const Slot& a) {
    switch (code) {
    case Neg: return a.IsNumber() ? Slot(VisitNumbers(a, a, [](auto number, auto) { return Value::Of(-number); })) : a;
    // Both halves are flipped, so one line serves `Integer` and `Long`. `VisitNumbers` reads only
    // `Value1` of an `Integer`.
    case Not: return a.IsWhole() ? Slot(Value{a.Type, ~a.Value1, ~a.Value2}) : a;
    case Conv_R4: return ConvertToFraction<float>(a, false);
    case Conv_R8:
    case Conv_R_Un: return ConvertToFraction<double>(a, code == Conv_R_Un);
    default: return ConvertToWhole(code, a);
    }
}

bool Jumps(Code code, const Slot& a, const Slot& b) {
    // For NaN `AreEqual` is false, so `Beq` stays and `Bne_Un` jumps.
    if (code == Beq || code == Bne_Un) return AreEqual(a, b) == (code == Beq);
    if (a.IsNumber()) return VisitNumbers(a, b, [&](auto x, auto y) { return Holds(code, x, y); });
    if (code == Bgt) throw InvalidProgram("Bgt for " + a.KindName());
    if (code == Ble) throwRuntimeException(NotImplemented(""));
    return false;
}

bool Jumps(Code code, const Slot& a) {
    // Fractions and references do not jump, whether the code is `Brtrue` or `Brfalse`.
    if (!a.IsWhole() && !a.IsObject()) return false;
    return (a.IsWhole() ? a.ReadWhole() != 0 : bool(a.entry)) == (code == Brtrue);
}

} // namespace Sutrane::Core::Internal
