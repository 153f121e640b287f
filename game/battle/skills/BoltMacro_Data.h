#pragma once

#include "engine/object/List.h"
#include "game/battle/skills/MacroTypes.h"

class BattleCharacter;
class UISkillCard;

/// The records that carry a battle's things through the graphs.
class BoltMacro_Data_Base : public Object {};

class BoltMacro_Data_Card : public BoltMacro_Data_Base {
public:
    Ref<UISkillCard> SkillCard;

    explicit BoltMacro_Data_Card(const Ref<UISkillCard>& skillCard);
};

/// Fighters in an order. An entry may repeat, and may be none.
class BoltMacro_Data_Target : public BoltMacro_Data_Base {
public:
    BoltMacro_Data_Target();
    explicit BoltMacro_Data_Target(const Ref<BattleCharacter>& character);
    explicit BoltMacro_Data_Target(const List<Ref<BattleCharacter>>& characterList);
    explicit BoltMacro_Data_Target(const Ref<BoltMacro_Data_Target>& target);

    /// The list itself, not a copy.
    List<Ref<BattleCharacter>> CharacterList() const;

    /// The first entry, or none.
    Ref<BattleCharacter> Character() const;
    int Count() const;
    Ref<BattleCharacter> GetCharacter(int index) const;
    bool IsExistence(const Ref<BattleCharacter>& character) const;

    void Add(const Ref<BattleCharacter>& character);
    void Remove(const Ref<BattleCharacter>& character);

    /// Keeps the first `count` entries.
    void RemoveRange(int count);

    /// Entries that are none go last.
    void Sort(Type_SkillEditor_SortType type);

    // For a record of exactly one fighter. Any other gives -1, or 0 conditions.
    static int GetAwakenGage(const Ref<BoltMacro_Data_Target>& target);
    static int GetConditionCount(const Ref<BoltMacro_Data_Target>& target, Type_SkillEditor_ConditionCount type);
    static int GetStat(const Ref<BoltMacro_Data_Target>& target, Type_SkillEditor_StatType statType,
                       Type_SkillEditor_Attribution stat);
    static int GetInfo(const Ref<BoltMacro_Data_Target>& target, Type_SkillEditor_CharacterInfo infoType);

    /// None also for a record that is none.
    static Ref<BattleCharacter> FirstOf(const Ref<BoltMacro_Data_Target>& target);

    /// The fighters that are there, in a new list.
    static List<Ref<BattleCharacter>> AllOf(const Ref<BoltMacro_Data_Target>& target);

private:
    List<Ref<BattleCharacter>> _characterList;
};
