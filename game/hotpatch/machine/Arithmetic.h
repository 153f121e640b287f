#pragma once

#include "engine/math/Numbers.h"
#include "game/hotpatch/code/Code.h"
#include "game/hotpatch/machine/Value.h"

// The rules of numbers. The first operand's kind decides; whole numbers wrap, and no division fails.

namespace Sutrane::Core::Internal {

/// The instructions of the families `Binary`, `Unary`, `Compare` and `Test`.
Slot Calculate(Code code, const Slot& a, const Slot& b);
Slot Convert(Code code, const Slot& a);
bool Jumps(Code code, const Slot& a, const Slot& b);
bool Jumps(Code code, const Slot& a);

/// From `Add` to `Shr_Un`. With a code that the compiler knows, only that operation is left of it.
template <std::signed_integral T>
[[gnu::always_inline]] inline T CalculateWhole(Code code, T a, T b) {
    using Unsigned = std::make_unsigned_t<T>;
    const int shift = int(b) & (sizeof(T) * 8 - 1);
    switch (code) {
    case Code::Add: return a + b;
    case Code::Sub: return a - b;
    case Code::Mul: return a * b;
    case Code::Div: return Divide(a, b);
    case Code::Rem: return b == 0 ? a : b == -1 ? 0 : a % b;
    case Code::Div_Un: return b == 0 ? 0 : T(Unsigned(a) / Unsigned(b));
    case Code::Rem_Un: return b == 0 ? a : T(Unsigned(a) % Unsigned(b));
    case Code::And: return a & b;
    case Code::Or: return a | b;
    case Code::Xor: return a ^ b;
    case Code::Shl: return T(Unsigned(a) << shift);
    case Code::Shr: return a >> shift;
    default: return T(Unsigned(a) >> shift);
    }
}

/// From `Beq` to `Blt_Un`. "Un" compares whole numbers without their sign, and holds for fractions that have no order.
template <class T>
[[gnu::always_inline]] inline bool Holds(Code code, T a, T b) {
    const auto [x, y] = [&] {
        if constexpr (std::is_integral_v<T>) return std::pair<std::make_unsigned_t<T>, std::make_unsigned_t<T>>(a, b);
        else return std::pair(a, b);
    }();
    switch (code) {
    case Code::Beq: return a == b;
    case Code::Bge: return a >= b;
    case Code::Bgt: return a > b;
    case Code::Ble: return a <= b;
    case Code::Blt: return a < b;
    case Code::Bge_Un: return !(x < y);
    case Code::Bgt_Un: return !(x <= y);
    case Code::Ble_Un: return !(x > y);
    case Code::Blt_Un: return !(x >= y);
    default: return a != b;
    }
}

} // namespace Sutrane::Core::Internal
