#pragma once

#include "engine/object/TypeInfo.h"
#include "game/player/skills/Data_Skill.h"

/// A skill of one of the player's characters: what its next level costs, and the values in its description.
class Data_Skill_Zovurari : public Data_Skill {
public:
    enum class Text_KeyValue { Level, SKillValue1, SKillValue2, ContinuanceTime, ActionRate };

    static constexpr char Text_Key_Level[] = "@0@";
    static constexpr char Text_Key_Cooltime[] = "@1@";
    static constexpr char Text_Key_SkillValue1[] = "@2_1@";
    static constexpr char Text_Key_SkillValue2[] = "@2_2@";
    static constexpr char Text_Key_ContinuanceTime[] = "@3@";
    static constexpr char Text_Key_ActionRate[] = "@4@";

    Data_Skill_Zovurari(int characterID, Type_Skill skillType, int skillID, int skillIndex, int skillLevel,
                        const Ref<Data_Character>& characterData);

    bool IsMaxLevel() const override;
    String Image_Card() const override;
    String Image_IconName() const override;
    Ref<Data_Skill> Copy() const override;

    /// Whether its id has no row.
    bool Empty() const;

    // All 0 for leader and passive skills, which have no levels.
    int MaxLevel() const;
    int NextLevel_RequiredItemID() const;
    int NextLevel_RequiredItemCount() const;
    int NextLevel_RequiredGold() const;

    /// Lines of cells.
    List<List<String>> GetExplanation_LevelUpText() const;

    /// Puts the values of a level in place of the markers; one whose value is not in the table stays.
    String ConvertEffectValue(int level, const String& effectText) const;
    String ConvertEffectValue(int level, const String& effectText, const String& replaceKey,
                              Text_KeyValue keyValue) const;

    /// Two named values of the skill's graph; none for one that it does not have.
    void GetFindSkillValue(const String& checkValue1Key, const String& checkValue2Key, Out<String> value1,
                           Out<String> value2) const;

private:
    String GetEffectValueText(int level, Text_KeyValue keyValue) const;
};
