#pragma once

#include "engine/object/String.h"
#include "game/player/characters/StatMap.h"

class Data_Character_Zovurari;
class Table_Enchant;
class Table_Enhancement;
class Table_Equipment;

/// One of the two items that a character carries. It adds to no stat until its level or its enchants are set.
class Data_Equipment : public Object {
public:
    static constexpr int MaxEnchantCount = 2;

    Weak<Data_Character_Zovurari> ZovurariData;
    int Slot;
    int Level = 0;
    int Enchant1 = 0; // below 1: the place is empty
    int Enchant2 = 0;
    int UpgradeBonusRate = 0; // adds to the chance of the next enhancement
    Ref<Table_Equipment> TableData;

    Data_Equipment(int slot, const Ref<Data_Character_Zovurari>& zovurari, const Ref<Table_Equipment>& tableData);

    // Each ignores a negative value. The owner's stats follow only through the owner's own setters.
    void SetLevel(int level);
    void SetEnchant(int enchant1, int enchant2);
    void SetUpgradeBonusRate(int rate);
    void Set(int level, int enchant1, int enchant2, int upgradeBonusRate);

    Ref<Table_Enchant> GetEnchant(int index) const;

    /// In the colour of its place; empty for an empty place.
    String GetEnchantName(int index) const;

    /// The names of the enchants, then that of the item.
    String Name() const;

    Ref<Table_Enhancement> GetEnhancementData(int level) const;

    int GetValue(Type_Attribution stat) const;
    int GetValue_OnlyEquipment(Type_Attribution stat) const;
    int GetValue_OnlyEnchant(Type_Attribution stat) const;

    /// As far as the owner's awakening step allows.
    bool IsMaxLevel() const;

    void UpdateValues();

    /// Adds to what the stat already has.
    void SetValue(int statNumber, int value, bool enchant);

private:
    void AddOwnValues();
    void AddEnchantValues(const Ref<Table_Enchant>& enchant);

    Internal::StatMap _equipmentValueDic;
    Internal::StatMap _enchantValueDic;
};
