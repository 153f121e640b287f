/*
 * Stores both numbers as they are given; a copy is a separate object that later `Set` calls leave
 * alone.
 */
#include "game/player/world/Data_Building.h"

Data_Building::Data_Building(int level, int exp) : Level(level), Exp(exp) {}

void Data_Building::Set(int level, int exp) {
    Level = level;
    Exp = exp;
}

Ref<Data_Building> Data_Building::Copy() const {
    return New<Data_Building>(Level, Exp);
}
