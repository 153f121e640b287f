/*
 * Times a small method that is called a thousand times a round, to show what entry room costs. The
 * build with ENTRY_ROOM registers the figure and may take 1.05 times as long as the other.
 */
#include "tests/bench/entry/Fighter.h"

#include <algorithm>

#include "tests/bench/Figures.h"

namespace VARIANT {

int Fighter::GetDefence() const {
    return _defence;
}

int Fighter::ApplyDamage(int attack) {
    // With a defence of 17, an attack of 117 gives 11700 / 117 = 100. An attack of 0 still does 1.
    const int damage = std::max(attack * 100 / (100 + GetDefence()), 1);
    _health = _health > damage ? _health - damage : 1000;
    return damage;
}

namespace {

void CallMethods(benchmark::State& state) {
    Fighter fighter;
    for (auto _ : state)
        for (int attack = 0; attack < 1000; ++attack) benchmark::DoNotOptimize(fighter.ApplyDamage(attack));
}

#ifdef ENTRY_ROOM
BENCHMARK(CallMethods)->Name("UnpatchedMethod");
const Figure figure = Figure::Against("UnpatchedMethod", "MethodWithoutEntryRoom", 1.05);
#else
BENCHMARK(CallMethods)->Name("MethodWithoutEntryRoom");
#endif

} // namespace

} // namespace VARIANT
