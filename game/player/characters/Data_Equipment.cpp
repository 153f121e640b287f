/*
 * Works out what one item adds to its owner's stats, keeping the item's own share apart from that
 * of its enchants. A change of level or enchants clears both shares and computes them afresh from
 * the tables; the value getters then only read the stored sums. The owner is held weakly and is
 * asked only for its awakening step, which limits the level.
 */
#include "game/player/characters/Data_Equipment.h"

#include "engine/text/Strings.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/characters/RatedShare.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/Table_Manager.h"

Data_Equipment::Data_Equipment(int slot, const Ref<Data_Character_Zovurari>& zovurari,
                               const Ref<Table_Equipment>& tableData)
    : ZovurariData(zovurari), Slot(slot), TableData(tableData) {}

void Data_Equipment::SetLevel(int level) {
    if (level < 0) return;
    Level = level;
    UpdateValues();
}

void Data_Equipment::SetEnchant(int enchant1, int enchant2) {
    // The pair is taken or refused as a whole: (7, -1) changes neither place, while (7, 0) empties
    // the second.
    if (enchant1 < 0 || enchant2 < 0) return;
    Enchant1 = enchant1;
    Enchant2 = enchant2;
    UpdateValues();
}

void Data_Equipment::SetUpgradeBonusRate(int rate) {
    // The rate plays no part in the stats, so nothing is recomputed.
    if (rate >= 0) UpgradeBonusRate = rate;
}

void Data_Equipment::Set(int level, int enchant1, int enchant2, int upgradeBonusRate) {
    if (level >= 0) Level = level;
    if (enchant1 >= 0 && enchant2 >= 0) {
        Enchant1 = enchant1;
        Enchant2 = enchant2;
    }
    SetUpgradeBonusRate(upgradeBonusRate);
    UpdateValues();
}

Ref<Table_Enchant> Data_Equipment::GetEnchant(int index) const {
    // An index other than 0 or 1 counts as an empty place.
    const int id = index == 0 ? Enchant1 : index == 1 ? Enchant2 : 0;
    return id >= 1 ? Table_Manager::Instance()->GetData<Table_Enchant>(id) : nullptr;
}

String Data_Equipment::GetEnchantName(int index) const {
    const auto enchant = GetEnchant(index);
    return enchant ? GameUtil::GetEncantColorAppliedName(index, enchant->enchant_name) : "";
}

String Data_Equipment::Name() const {
    const List<String> words = {GetEnchantName(0), GetEnchantName(1),
                                TableData ? TextManager::GetText(TableData->equip_name) : ""};
    // Empty names must go before the join, or an item without enchants would begin with spaces.
    words.RemoveAll([](const String& word) { return word.IsEmpty(); });
    return Strings::Join(words, " ");
}

Ref<Table_Enhancement> Data_Equipment::GetEnhancementData(int level) const {
    const auto rows = Table_Manager::Instance()->GetDataList(&Table_Enhancement::enhancement_level, level);
    return rows.IsEmpty() ? nullptr : rows.Last();
}

int Data_Equipment::GetValue(Type_Attribution stat) const {
    return _equipmentValueDic.Get(stat) + _enchantValueDic.Get(stat);
}

int Data_Equipment::GetValue_OnlyEquipment(Type_Attribution stat) const {
    return _equipmentValueDic.Get(stat);
}

int Data_Equipment::GetValue_OnlyEnchant(Type_Attribution stat) const {
    return _enchantValueDic.Get(stat);
}

bool Data_Equipment::IsMaxLevel() const {
    // An item whose owner is gone, or whose owner's step has no row, never counts as being at its
    // limit.
    const auto owner = ZovurariData.Lock();
    const auto step =
        owner ? Table_Manager::Instance()->GetData(&Table_Advancement::advancement_id, owner->Awaken) : nullptr;
    return step && Level >= step->equip_enhancement;
}

void Data_Equipment::UpdateValues() {
    // SetValue adds to what is there, so without clearing first a second update would double the
    // stats.
    _equipmentValueDic.Clear();
    _enchantValueDic.Clear();
    if (TableData) AddOwnValues();
    for (int place = 0; place < MaxEnchantCount; ++place)
        if (const auto enchant = GetEnchant(place)) AddEnchantValues(enchant);
}

void Data_Equipment::AddOwnValues() {
    const auto enhancement = GetEnhancementData(Level);
    const int increase = enhancement ? enhancement->increase_percent : 0;
    // The increase is in ten-thousandths and its share is rounded up: 1500 on a value of 101 gives
    // 15.15, hence 16, and 117 in all. A level without a row leaves the plain value.
    const auto add = [&](int stat, int value) { SetValue(stat, value + RatedShare(increase, value), false); };
    add(TableData->attribution1, TableData->attribution1_value);
    add(TableData->attribution2, TableData->attribution2_value);
    add(TableData->attribution3, TableData->attribution3_value);
}

void Data_Equipment::AddEnchantValues(const Ref<Table_Enchant>& enchant) {
    SetValue(enchant->attribution1, enchant->attribution1_value, true);
    SetValue(enchant->attribution2, enchant->attribution2_value, true);
    SetValue(enchant->attribution3, enchant->attribution3_value, true);
    SetValue(enchant->attribution4, enchant->attribution4_value, true);
}

void Data_Equipment::SetValue(int statNumber, int value, bool enchant) {
    // A stat number below 1 marks an unused column and is skipped. Two columns that name the same
    // stat add up, so 10 and 5 give 15.
    if (statNumber >= 1) (enchant ? _enchantValueDic : _equipmentValueDic).Add(Type_Attribution(statNumber), value);
}
