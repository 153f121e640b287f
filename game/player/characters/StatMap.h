#pragma once

#include <array>

#include "engine/object/Map.h"
#include "game/core/GameTypes.h"

/// The stats that every fighter has.
inline constexpr std::array CharacterStats = {
    Type_Attribution::None,
    Type_Attribution::Attack,
    Type_Attribution::Physics_Defence,
    Type_Attribution::Magic_Defence,
    Type_Attribution::HP,
    Type_Attribution::Critical,
    Type_Attribution::Critical_Value,
    Type_Attribution::Critical_Defence,
    Type_Attribution::Resist,
    Type_Attribution::Focus,
    Type_Attribution::Luck,
};

namespace Internal {

/// A number for each stat, 0 until it is set. Each character has several, so the usual stats take no memory from the
/// heap.
class StatMap {
public:
    StatMap() = default;
    StatMap(const StatMap&) = delete;

    int Get(Type_Attribution stat) const { return IsUsual(stat) ? _usual[size_t(stat)] : _others.Get(stat); }
    void Set(Type_Attribution stat, int value) { At(stat) = value; }
    void Add(Type_Attribution stat, int value) { At(stat) += value; }

    void Clear() {
        _usual = {};
        _others = nullptr;
    }

private:
    static bool IsUsual(Type_Attribution stat) { return size_t(stat) < CharacterStats.size(); }

    int& At(Type_Attribution stat) {
        if (IsUsual(stat)) return _usual[size_t(stat)];
        if (!_others) _others = {};
        return _others.GetOrAdd(stat);
    }

    std::array<int, CharacterStats.size()> _usual{};
    Map<Type_Attribution, int> _others = nullptr;
};

} // namespace Internal
