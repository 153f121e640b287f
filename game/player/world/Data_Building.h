/*
 * A pair of plain numbers, open to change from outside.
 */
#pragma once

#include "engine/object/Ref.h"

class Data_Building : public Object {
public:
    int Level;
    int Exp;

    Data_Building(int level, int exp);

    void Set(int level, int exp);
    Ref<Data_Building> Copy() const;
};
