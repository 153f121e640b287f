#pragma once

// Compiled twice, as WithEntryRoom and as WithoutEntryRoom; the builds differ in the entry flag alone.
namespace VARIANT {

class Fighter {
public:
    int GetDefence() const;
    int ApplyDamage(int attack);

private:
    int _health = 1000;
    int _defence = 17;
};

} // namespace VARIANT
