#pragma once

#include "game/core/GameTypes.h"
#include "game/player/PlayerTypes.h"
#include "game/player/characters/Data_Character.h"
#include "game/tables/Type_Affiliation.h"

class Data_Affiliation;
class Data_Equipment;
class Table_Character;

/// A character of the player, or of an opponent in the arena. One that is not owned yet has level 0.
class Data_Character_Zovurari : public Data_Character {
public:
    static constexpr int SkillIndex_Passive = 3;
    static constexpr int SkillIndex_Leader = 4;
    static constexpr int EquipmentSlot0 = 0;
    static constexpr int EquipmentSlot1 = 1;

    int Exp = 0; // within the level
    int Rebirth = 0;
    int Awaken = 0;
    int Piece = 0;
    int Avatar = 0;
    bool AwakenReward = false; // has been taken
    Ref<Data_Skill> Active1Skill;
    Ref<Data_Skill> Active2Skill;
    Ref<Data_Skill> AwakenSkill;
    Ref<Data_Skill> PassiveSkill;
    Ref<Data_Skill> LeaderSkill;
    Ref<Data_Affiliation> AffiliationData; // the owner's rune board; may be none
    bool IsSkillTraining = false;
    Ref<Table_Character> TableData; // without it the character has no stats, skills or equipment

    /// A character that is not owned.
    explicit Data_Character_Zovurari(const Ref<Table_Character>& data);
    Data_Character_Zovurari(const Ref<Table_Character>& data, int level, int maxLevel, int maxEquipmentLevel, int exp,
                            int rebirth, int awaken, int skillActive1Level, int skillActive2Level, int skillAwakenLevel,
                            int piece, int avatar, bool awakenReward);

    int ID() const override;
    String Name() const override;
    String ResourceKey() const override;
    String SDResourceName() const override;
    String SDSubResourceName1() const override;
    String SDSubResourceName2() const override;
    String SkillSoundName() const override;
    void UpdateUIStat() override;
    void UpdateInGameStat() override;

    /// With the same rune board, and without anything of a battle.
    Ref<Data_Character> Copy() const override;

    // These bring the UI stats and the power up to date.
    void SetRebirth(int rebirth);
    void SetAwake(int awake);
    void SetEquipmentLevel(int index, int level);
    void SetEquipmentEnchant(int index, int enchant1, int enchant2);

    /// Brings the UI stats up to date, but not the power.
    void SetAffiliationData(const Ref<Data_Affiliation>& affiliationData);

    void SetMaxLevel(int maxLevel);
    void SetExp(int exp);
    void SetPiece(int piece);
    void SetAvatar(int avatar);
    void SetAwakeReward(bool reward);
    void SetEquipmentUpgradeBonusPercent(int index, int rate);

    Type_ZovurariGrade Grade() const;
    Type_Affiliation AffiliationType() const;
    String Icon_Faction() const;
    String CharacterStory() const;

    /// Whether it is owned.
    bool IsEnable() const;
    bool IsMaxLevel() const;
    float ExpRate() const;
    bool IsMaxAwaken() const;
    bool IsMaxRebirth() const;
    bool IsMaxLevelAllSkills() const;

    /// Whether an awakening step that has been reached opens it.
    bool IsEnableAbility(Type_OpenAbility_Awake checkAbility) const;

    Ref<Data_Equipment> GetEquipment(int slot) const;
    int GetEquipmentValue(Type_Attribution stat) const;

    /// A stat at the character's level; `growValue` is what each level after the first adds.
    int GetStatCalculation(Type_Attribution stat, int baseValue, int growValue, int awakeValue) const;

    // Make the awakening step fit the level, or the level the step. Nothing is recomputed.
    void UpdateLevelAwakeRebirthFromLevel();
    void UpdateLevelAwakeRebirthFromAwake();
    void UpdateLevelAwakeRebirthFromRebirth();

protected:
    int GetPowerSource(Type_Attribution stat) const override;

private:
    void Set(const Ref<Table_Character>& data, int level, int maxLevel, int maxEquipmentLevel, int exp, int rebirth,
             int awaken, int skillActive1Level, int skillActive2Level, int skillAwakenLevel, int piece, int avatar,
             bool awakenReward);
    void UpdateUIStatAndPower();

    List<Ref<Data_Equipment>> _equipItemList = nullptr;
};
