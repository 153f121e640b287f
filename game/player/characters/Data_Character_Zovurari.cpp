/*
 * Works out the stats of a player's character from its table row, level, rebirths, equipment and
 * rune board. `Set` builds the skills and equipment on which the later methods rely; without a row
 * it does nothing, which is why so many methods test `TableData` first. Setters for values that
 * feed the stats recompute the UI layer, and most of them the power too, while the others just
 * store. The in-game and current layers wait for `UpdateStat`. The rune board is shared with its
 * other holders, so a change in it reaches the character only at the next recomputation.
 */
#include "game/player/characters/Data_Character_Zovurari.h"

#include "game/core/GameFormula.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Affiliation.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/player/characters/RatedShare.h"
#include "game/player/skills/Data_Skill_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/Table_Manager.h"

using enum Type_Attribution;

namespace {

constexpr int LastRebirth = 5;

/// What its rebirths give to a character.
struct LimitBreak {
    // Reads the same rows in two ways. At rebirth 3 the rates come from the row of rebirth 3
    // alone, while the flat extras of all rows up to 3 are added up.
    LimitBreak(int grade, int rebirth) {
        for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Breaking_limits::char_grade, grade)) {
            // If several rows share this rebirth, the first one sets the rates, but each still
            // adds its extra below.
            if (!step && row->rebirth_grade == rebirth) step = row;
            if (row->rebirth_grade <= rebirth) extras.Add(Type_Attribution(row->attribution), row->attribution_value);
        }
    }

    // The member pointer picks the rate column. Rates are in ten-thousandths, so 500 of a base
    // value of 1200 is 60; with no row for this rebirth the share is 0.
    int ShareOf(int baseValue, int Table_Breaking_limits::* rate) const {
        return step ? RatedShare((*step).*rate, baseValue) : 0;
    }

    Ref<Table_Breaking_limits> step; // its rates are those of this rebirth alone
    Internal::StatMap extras;        // summed over all rebirths so far
};

int BaseStat(const Data_Character_Zovurari& character, Type_Attribution stat, const LimitBreak& limitBreak) {
    using Rates = Table_Breaking_limits;
    const Table_Character& row = *character.TableData;
    const auto grown = [&](int baseValue, int growValue, int Rates::* rate) {
        // The share is taken of the base value only, so rebirths do not multiply what the levels
        // have added.
        return character.GetStatCalculation(stat, baseValue, growValue, limitBreak.ShareOf(baseValue, rate));
    };
    switch (stat) {
    case Attack: return grown(row.attack, row.attack_up, &Rates::attack_up);
    case Physics_Defence: return grown(row.defence, row.defence_up, &Rates::defence_up);
    case Magic_Defence: return grown(row.magic_defence, row.magic_defence_up, &Rates::magic_defence_up);
    case HP: return grown(row.hp, row.hp_up, &Rates::hp_up);
    // Critical gains from rebirths but not from levels; the stats below it have neither.
    case Critical: return row.critical + limitBreak.ShareOf(row.critical, &Rates::critical_up);
    case Critical_Value: return row.critical_value;
    case Critical_Defence: return row.critical_defence;
    case Resist: return row.dodge;
    case Focus: return row.hit;
    case Luck: return row.balance;
    // A stat without a column starts from 0 and can still gain from equipment, rebirth extras and
    // runes.
    default: return 0;
    }
}

} // namespace

// Level 0 marks a character that `IsEnable` reports as not enabled, though its skills and
// equipment are built all the same.
Data_Character_Zovurari::Data_Character_Zovurari(const Ref<Table_Character>& data)
    : Data_Character_Zovurari(data, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, false) {}

Data_Character_Zovurari::Data_Character_Zovurari(const Ref<Table_Character>& data, int level, int maxLevel,
                                                 int maxEquipmentLevel, int exp, int rebirth, int awaken,
                                                 int skillActive1Level, int skillActive2Level, int skillAwakenLevel,
                                                 int piece, int avatar, bool awakenReward) {
    Set(data, level, maxLevel, maxEquipmentLevel, exp, rebirth, awaken, skillActive1Level, skillActive2Level,
        skillAwakenLevel, piece, avatar, awakenReward);
}

void Data_Character_Zovurari::Set(const Ref<Table_Character>& data, int level, int maxLevel, int maxEquipmentLevel,
                                  int exp, int rebirth, int awaken, int skillActive1Level, int skillActive2Level,
                                  int skillAwakenLevel, int piece, int avatar, bool awakenReward) {
    // Leaves the skill members unset and the lists empty, so code that reaches for a skill must
    // check `TableData` first.
    if (!data) return;
    TableData = data;
    Level = level;
    MaxLevel = maxLevel;
    MaxEquipmentLevel = maxEquipmentLevel;
    Exp = exp;
    Rebirth = rebirth;
    Awaken = awaken;
    Piece = piece;
    Avatar = avatar;
    AwakenReward = awakenReward;

    const auto addSkill = [&](Type_Skill type, int skillID, int skillLevel) {
        // The slot is the count of skills so far, so the calls below must keep their order and
        // start from an empty list. The first three then land on `SkillIndex_Active1`,
        // `SkillIndex_Active2` and `SkillIndex_Awaken`, the passive on 3 and the leader skill on
        // 4.
        SkillList.Add(New<Data_Skill_Zovurari>(ID(), type, skillID, SkillList.Count(), skillLevel, this));
        return SkillList.Last();
    };
    Active1Skill = addSkill(Type_Skill::Active, data->skill_id, skillActive1Level);
    Active2Skill = addSkill(Type_Skill::Active, data->skill2_id, skillActive2Level);
    AwakenSkill = addSkill(Type_Skill::Awaken, data->special_skill_id, skillAwakenLevel);
    PassiveSkill = addSkill(Type_Skill::Passive, data->passive_id, 1);
    LeaderSkill = addSkill(Type_Skill::Leader, data->leader_skill_id, 1);

    // `GetEquipment` takes the position in this list as the slot, so the order of the two must
    // stay.
    _equipItemList = {New<Data_Equipment>(EquipmentSlot0, this,
                                          Table_Manager::Instance()->GetData<Table_Equipment>(data->item1_eqip)),
                      New<Data_Equipment>(EquipmentSlot1, this,
                                          Table_Manager::Instance()->GetData<Table_Equipment>(data->item2_eqip))};
    // Comes last because the stats read the equipment and the power reads the skill levels. During
    // construction virtual calls go no further than this class, so an override in a subclass would
    // not run here.
    UpdateUIStatAndPower();
}

Ref<Data_Character> Data_Character_Zovurari::Copy() const {
    // Without a row there are no skills, and reading their levels below would fail.
    if (!TableData) return New<Data_Character_Zovurari>(nullptr);
    const auto copy = New<Data_Character_Zovurari>(TableData, Level, MaxLevel, MaxEquipmentLevel, Exp, Rebirth, Awaken,
                                                   Active1Skill->Level, Active2Skill->Level, AwakenSkill->Level, Piece,
                                                   Avatar, AwakenReward);
    // The constructor gave the copy equipment of its own, so the values are carried over item by
    // item and later changes to one character leave the other alone.
    for (const auto& item : _equipItemList)
        copy->GetEquipment(item->Slot)->Set(item->Level, item->Enchant1, item->Enchant2, item->UpgradeBonusRate);
    // The board itself is shared, not copied.
    copy->AffiliationData = AffiliationData;
    // The constructor worked out the stats before the equipment values and the board were in
    // place. In-game stats, conditions and health are not carried over, so the copy needs
    // `UpdateStat` and a reset before it fights.
    copy->UpdateUIStatAndPower();
    return copy;
}

int Data_Character_Zovurari::ID() const {
    return TableData ? TableData->DataID : 0;
}

String Data_Character_Zovurari::Name() const {
    return TableData ? TextManager::GetText(TableData->name) : "";
}

String Data_Character_Zovurari::ResourceKey() const {
    return TableData ? TableData->image_key : nullptr;
}

String Data_Character_Zovurari::SDResourceName() const {
    return TableData ? "sd_ally_" + TableData->image_key + "_normal" : nullptr;
}

String Data_Character_Zovurari::SDSubResourceName1() const {
    return TableData ? GetSubResourceName(TableData->else_sd_key) : nullptr;
}

String Data_Character_Zovurari::SDSubResourceName2() const {
    return TableData ? GetSubResourceName(TableData->else_sd_key_2) : nullptr;
}

String Data_Character_Zovurari::SkillSoundName() const {
    return GameUtil::GetSkillSoundName(ResourceKey());
}

void Data_Character_Zovurari::UpdateUIStat() {
    if (!TableData) return;
    // Made once for all stats, since making it walks through the rebirth rows of the grade.
    const LimitBreak limitBreak(TableData->grade, Rebirth);
    for (const Type_Attribution stat : CharacterStats) {
        // Extras that add up to less than 0 count as none.
        const int fromRebirths = std::max(limitBreak.extras.Get(stat), 0);
        const int fromRunes = AffiliationData ? AffiliationData->GetStat(stat) : 0;
        // The sources are simply added, so no bonus raises another: 300 from the base, 40 from
        // equipment, 20 from rebirths and 15 from runes make 375.
        SetUIStat(stat, BaseStat(*this, stat, limitBreak) + GetEquipmentValue(stat) + fromRebirths + fromRunes);
    }
}

void Data_Character_Zovurari::UpdateInGameStat() {
    if (TableData) CopyUIStatsToInGame();
}

void Data_Character_Zovurari::UpdateUIStatAndPower() {
    UpdateUIStat();
    UpdatePower();
}

int Data_Character_Zovurari::GetPowerSource(Type_Attribution stat) const {
    // `SkillLevel` is not read from the stats but summed from the two active skills and the awaken
    // skill: levels 4, 3 and 2 give 9. Passive and leader skills do not count.
    if (stat != SkillLevel) return GetUIStat(stat);
    int levels = 0;
    for (const int index : {SkillIndex_Active1, SkillIndex_Active2, SkillIndex_Awaken})
        if (const auto skill = GetSkillDataByIndex(index)) levels += skill->Level;
    return levels;
}

int Data_Character_Zovurari::GetStatCalculation(Type_Attribution stat, int baseValue, int growValue,
                                                int awakeValue) const {
    // Level 1 has no growth. At level 10 a base of 200, a growth of 15 and a share of 20 give 135
    // + 200 + 20 = 355.
    const int growth = CeilToInt(static_cast<float>(Level - 1) * static_cast<float>(growValue));
    return CeilToInt(static_cast<float>(growth) + static_cast<float>(baseValue) + static_cast<float>(awakeValue));
}

void Data_Character_Zovurari::SetRebirth(int rebirth) {
    Rebirth = rebirth;
    UpdateUIStatAndPower();
}

void Data_Character_Zovurari::SetAwake(int awake) {
    Awaken = awake;
    UpdateUIStatAndPower();
}

void Data_Character_Zovurari::SetEquipmentLevel(int index, int level) {
    const auto item = GetEquipment(index);
    if (!item) return;
    item->SetLevel(level);
    UpdateUIStatAndPower();
}

void Data_Character_Zovurari::SetEquipmentEnchant(int index, int enchant1, int enchant2) {
    const auto item = GetEquipment(index);
    if (!item) return;
    item->SetEnchant(enchant1, enchant2);
    UpdateUIStatAndPower();
}

// Only hands the rate to the item; unlike the two setters above, it does not recompute stats or
// power.
void Data_Character_Zovurari::SetEquipmentUpgradeBonusPercent(int index, int rate) {
    if (const auto item = GetEquipment(index)) item->SetUpgradeBonusRate(rate);
}

void Data_Character_Zovurari::SetAffiliationData(const Ref<Data_Affiliation>& affiliationData) {
    AffiliationData = affiliationData;
    // Refreshes the UI stats only; `Power` keeps its value until the next call that updates it.
    // The same refresh is needed after a rune of this board changes its level.
    UpdateUIStat();
}

void Data_Character_Zovurari::SetMaxLevel(int maxLevel) {
    MaxLevel = maxLevel;
}

void Data_Character_Zovurari::SetExp(int exp) {
    Exp = exp;
}

void Data_Character_Zovurari::SetPiece(int piece) {
    Piece = piece;
}

void Data_Character_Zovurari::SetAvatar(int avatar) {
    Avatar = avatar;
}

void Data_Character_Zovurari::SetAwakeReward(bool reward) {
    AwakenReward = reward;
}

Type_ZovurariGrade Data_Character_Zovurari::Grade() const {
    return Type_ZovurariGrade(TableData ? TableData->grade : 0);
}

Type_Affiliation Data_Character_Zovurari::AffiliationType() const {
    return TableData ? Type_Affiliation(TableData->affiliation) : Type_Affiliation::None;
}

String Data_Character_Zovurari::Icon_Faction() const {
    return GameUtil::GetContentIconName(Type_ContentResources::Affiliation, static_cast<int>(AffiliationType()));
}

String Data_Character_Zovurari::CharacterStory() const {
    return TableData ? TextManager::GetText(TableData->character_story) : "";
}

bool Data_Character_Zovurari::IsEnable() const {
    return Level > 0;
}

bool Data_Character_Zovurari::IsMaxLevel() const {
    return Level >= MaxLevel;
}

float Data_Character_Zovurari::ExpRate() const {
    // At the cap the bar is full whatever `Exp` holds. Below it, 250 of 1000 needed gives 0.25,
    // and a need of 0 gives 0 instead of a division by zero.
    if (IsMaxLevel()) return 1;
    const int needed = GameFormula::GetZovurariExp(Level);
    return needed == 0 ? 0 : static_cast<float>(Exp) / static_cast<float>(needed);
}

bool Data_Character_Zovurari::IsMaxAwaken() const {
    // Relies on the last row of the table being the final step; an empty table gives false.
    const auto lastStep = Table_Manager::Instance()->GetLastData<Table_Advancement>();
    return lastStep && Awaken == lastStep->advancement_id;
}

bool Data_Character_Zovurari::IsMaxRebirth() const {
    return Rebirth == LastRebirth;
}

bool Data_Character_Zovurari::IsMaxLevelAllSkills() const {
    // The row is tested first because the skills exist only with one. Passive and leader skills
    // are left out.
    return TableData && Active1Skill->IsMaxLevel() && Active2Skill->IsMaxLevel() && AwakenSkill->IsMaxLevel();
}

bool Data_Character_Zovurari::IsEnableAbility(Type_OpenAbility_Awake checkAbility) const {
    return Table_Manager::Instance()->GetDataList<Table_Advancement>().Exists([&](const auto& step) {
        // Steps already passed count as well, so an ability stays open once its step has been
        // reached.
        return step->advancement_id <= Awaken && Type_OpenAbility_Awake(step->open_ability) == checkAbility;
    });
}

Ref<Data_Equipment> Data_Character_Zovurari::GetEquipment(int slot) const {
    return _equipItemList.HasIndex(slot) ? _equipItemList[slot] : nullptr;
}

int Data_Character_Zovurari::GetEquipmentValue(Type_Attribution stat) const {
    int value = 0;
    for (const auto& item : _equipItemList.View()) value += item->GetValue(stat);
    return value;
}

void Data_Character_Zovurari::UpdateLevelAwakeRebirthFromLevel() {
    // Stays 0 when the level is below the cap of every step.
    Awaken = 0;
    // The last match wins, so the rows must come in rising order. With caps of 20, 30 and 40,
    // level 35 takes the id of the second step.
    for (const auto& step : Table_Manager::Instance()->GetDataList<Table_Advancement>())
        if (Level >= step->max_level) Awaken = step->advancement_id;
}

// Fits the level into the range of the current awakening, between the cap of the step before and
// its own. With caps of 20, 30 and 40 at the second step, level 12 becomes 20 and level 35 becomes
// 30. Stats and power are not recomputed here.
void Data_Character_Zovurari::UpdateLevelAwakeRebirthFromAwake() {
    const auto steps = Table_Manager::Instance()->GetDataList<Table_Advancement>();
    if (steps.IsEmpty()) return;
    // The search runs from the last step down and stops at index 0 without comparing it, so an
    // `Awaken` found in no row is treated as the first step.
    int reached = steps.Count() - 1;
    while (reached > 0 && steps[reached]->advancement_id != Awaken) --reached;
    // The first step has no step before it, so it sets no lower bound.
    if (reached > 0) Level = std::max(Level, steps[reached - 1]->max_level);
    Level = std::min(Level, steps[reached]->max_level);
}

// The number of rebirths sets no bounds of its own; the level is fitted to `Awaken` alone.
void Data_Character_Zovurari::UpdateLevelAwakeRebirthFromRebirth() {
    UpdateLevelAwakeRebirthFromAwake();
}
