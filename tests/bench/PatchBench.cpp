/*
 * Compares Patch with plain Lua on the same two loops, one of pure arithmetic and one with a call
 * in each round. Both loops are written twice, as stack code and as Lua source, and Patched runs
 * the two forms once before timing and reports an error if their sums differ. The figures ask that
 * Patch takes no longer than Lua.
 */
#include <lua.hpp>

#include "tests/bench/Figures.h"
#include "tests/support/Patch.h"

namespace {

constexpr int Rounds = 100'000;

// The mask keeps sum below 2^20, so no step leaves the range of 32 bits and Lua's 64-bit integers
// give the same results. Arithmetic reaches 7 after i = 1 and 21 after i = 2. As sum is read
// before anything is stored in it, the methods count on locals that start at zero.
constexpr char Bodies[] = R"(
    .method Arithmetic
        Ldc_I4 1; Stloc i; Br test
        next: Ldloc sum; Ldloc i; Ldc_I4 7; Mul; Add; Ldloc i; Ldc_I4 3; Shr; Xor; Ldc_I4 0xFFFFF; And; Stloc sum
        Ldloc i; Ldc_I4 1; Add; Stloc i
        test: Ldloc i; Ldarg 0; Ble next
        Ldloc sum; Ret 1
    .method Calls
        Ldc_I4 1; Stloc i; Br test
        next: Ldloc sum; Ldloc i; Call Mix 2; Stloc sum
        Ldloc i; Ldc_I4 1; Add; Stloc i
        test: Ldloc i; Ldarg 0; Ble next
        Ldloc sum; Ret 1
    .method Mix
        Ldarg 0; Ldarg 1; Add; Ldc_I4 0xFFFFF; And; Ret 1)";

constexpr char ArithmeticInLua[] = R"(
    local sum = 0
    for i = 1, ... do sum = ((sum + i * 7) ~ (i >> 3)) & 0xFFFFF end
    return sum)";

constexpr char CallsInLua[] = R"(
    local function mix(a, b) return (a + b) & 0xFFFFF end
    local sum = 0
    for i = 1, ... do sum = mix(sum, i) end
    return sum)";

/// A bare Lua, without the hook by which the game's scripts are timed, which would slow it down.
class PlainLua {
public:
    // The compiled chunk stays on the stack at index 1, where Run finds it, so compiling is not
    // timed.
    explicit PlainLua(const char* source) { luaL_loadstring(_lua.get(), source); }

    int Run() {
        // Cutting the stack back to the chunk drops the result of the last run. lua_call uses up
        // the function it calls, hence the copy.
        lua_settop(_lua.get(), 1);
        lua_pushvalue(_lua.get(), 1);
        lua_pushinteger(_lua.get(), Rounds);
        lua_call(_lua.get(), 1, 1);
        return int(lua_tointeger(_lua.get(), -1));
    }

private:
    std::unique_ptr<lua_State, void (*)(lua_State*)> _lua{luaL_newstate(), lua_close};
};

void Lua(benchmark::State& state, const char* source) {
    PlainLua lua(source);
    for (auto _ : state) lua.Run();
}
BENCHMARK_CAPTURE(Lua, Arithmetic, ArithmeticInLua);
BENCHMARK_CAPTURE(Lua, Calls, CallsInLua);

void Patched(benchmark::State& state, const char* method, const char* sameInLua) {
    Patch patch(Bodies);
    if (patch.Run(method, {Rounds}) != Any(PlainLua(sameInLua).Run())) state.SkipWithError("the two sums differ");
    for (auto _ : state) patch.Run(method, {Rounds});
}
BENCHMARK_CAPTURE(Patched, Arithmetic, "Arithmetic", ArithmeticInLua);
BENCHMARK_CAPTURE(Patched, Calls, "Calls", CallsInLua);

const Figure arithmetic = Figure::Against("Patched/Arithmetic", "Lua/Arithmetic", 1);
const Figure calls = Figure::Against("Patched/Calls", "Lua/Calls", 1);

} // namespace
