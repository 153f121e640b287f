#pragma once

#include <optional>

#include "engine/object/List.h"
#include "engine/object/String.h"
#include "game/core/GameTypes.h"
#include "game/player/PlayerTypes.h"

class Data_Character;
class Table_Skill_info;

/// One skill of a character, at its level. A skill whose id has no row has no texts and the defaults for every rank.
class Data_Skill : public Object {
public:
    /// A description with the markers, such as "@12@", that values of the skill's graph are to take the place of.
    class SkillExplicationInfo : public Object {
    public:
        class StringValue : public Object {
        public:
            int ValueID = 0;
            String ReplaceKey;
        };

        List<Ref<StringValue>> ChangeValueList;
        String Text;
    };

    int Level;
    int CharacterID;
    Type_Skill Type;
    int SkillIndex; // the slot, which for a monster need not be the place in its list

    Data_Skill(int characterID, Type_Skill skillType, int skillID, int skillIndex, int skillLevel,
               const Ref<Data_Character>& characterData);

    virtual bool IsMaxLevel() const;
    virtual String Image_Card() const;
    virtual String Image_IconName() const;
    virtual Ref<Data_Skill> Copy() const;

    void SetSkillID(int skillID);
    void SetLevel(int level);

    int ID() const;
    String Name() const;
    String NameKey() const;
    String Explication() const;
    String MacroName() const;

    /// "Rowan/Rowan_Skill1" for the graph "Rowan_Skill1".
    String MacroPath() const;

    /// The weight with which its card is dealt.
    int GenerateValue() const;

    // By the rank of the card, from 1.
    bool CheckNeedTarget(int rank) const;
    Type_SkillAttribution GetSkillAttribution(int rank) const;
    Type_SkillCondition GetSkillCondition(int rank) const;
    Type_AIMacro_SkillCondition GetAISkillCondition(int rank) const;
    bool IsUseRemainingCard(int rank) const;
    String GetSkillTypeIconName(int rank) const;

    /// None when there is no text.
    Ref<SkillExplicationInfo> GetSkillExplication(int cardRank) const;

protected:
    Weak<Data_Character> _characterData;
    Ref<Table_Skill_info> _skillInfoTableData;
};
