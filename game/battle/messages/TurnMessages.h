/*
 * Plain carriers that travel as the data of a message: the sender fills the public fields and the
 * listener reads them. Fighters, cards and skill data are held by `Ref`, so a listener sees them
 * as they are when it reads, not as they were when the message was made. Numbers and positions are
 * held as values and stay as sent.
 */
#pragma once

// The payloads of turns, cards and skills.

#include "engine/math/Geometry.h"
#include "engine/object/List.h"
#include "engine/object/String.h"
#include "engine/scene/Component.h"

// Declared only, which is enough for a `Ref` field; code that looks inside one of these has to
// include its header.
class BattleCharacter;
class BattleCharacterZovurari;
class Data_Card;
class Data_Skill;
class Data_Skill_Zovurari;
class Table_Skill_info;

class Msg_BattleSkill : public Object {
public:
    Ref<BattleCharacter> Character;
    Ref<BattleCharacter> Target; // none lets the skill choose
    Ref<Data_Skill> SkillData;
    int CardRank = 1;
};

/// Whom the sides other than `GroupID` aim at; none clears it.
class Msg_BattleTarget : public Object {
public:
    enum class Type { Normal, Provocation };

    // Having this constructor takes away the default one, so a sender cannot leave out the group
    // or the kind of target.
    Msg_BattleTarget(int groupID, Type targetType, const Ref<BattleCharacter>& target)
        : GroupID(groupID), TargetType(targetType), Target(target) {}

    int GroupID;
    Type TargetType;
    Ref<BattleCharacter> Target;
};

class Msg_BattleSelectionBlankCardSlot : public Object {
public:
    int GroupID = 0;
    int SlotIndex = 0;
};

class Msg_BattleSeletAllSkillCards : public Object {
public:
    int GroupID = 0;
    List<Ref<Data_Card>> SelectionCardList; // in the order of play
};

class Msg_BattleEmptySlot : public Object {
public:
    int CheckGroupID = 0;
    int EmptySlot = 0;
};

class Msg_BattleSkillCardLevelUpDown : public Object {
public:
    Ref<BattleCharacter> Character;
    int AddLevel = 0;
};

class Msg_BattleTeamActiveGageUpDown : public Object {
public:
    int GroupID = 0;
    // A share and not a number of points: 0.25 stands for a quarter of the gauge.
    float Rate = 0; // 1 is the whole gauge
};

// The game itself sends none of the following; patches and scripts may.

class Msg_BattleActiveSkill : public Object {
public:
    Ref<BattleCharacterZovurari> Character;
    Ref<Data_Skill_Zovurari> SkillData;
    int LinkCount = 0;
    Vector3 BlockPosition;
    List<Vector3> LinkBlockPositionList;

    // The link count as it is, with no factor: 3 links give 3.
    int Power() const { return LinkCount; }
};

class Msg_BattleAwakenSkill : public Object {
public:
    Ref<BattleCharacterZovurari> Character;
    Ref<Data_Skill_Zovurari> SkillData;
};

class Msg_BattleCreateEnemy : public Object {
public:
    float StartPointX = 0;
    int PointRange = 0;
    List<int> MonsterIDList;
    int StageLevel = 0;
    int BossID = 0;
};

class Msg_BattlePlayTime : public Object {
public:
    int Min = 0;
    int Second = 0;
    int MSecond = 0;
};

// Unlike the other payloads here this is a `Component`, which is why the header includes the scene
// class.
class Msg_BattleSelectionCardList : public Component {
public:
    int GroupID = 0;
    Ref<BattleCharacterZovurari> Character;
    List<Ref<Data_Card>> CardDataList;
};

class Msg_BattleSelectionSkill : public Object {
public:
    Ref<BattleCharacter> Character;
    int SelectionSkillIndex = 0;
};

class Msg_BattleSkillProjectil : public Object {
public:
    Ref<BattleCharacter> Attacker;
    String ProjectilName;
    Ref<Table_Skill_info> SkillInfoSData;
    Vector3 StartPos;
    int SkillLinkCount = 0;
};

class Msg_BattleStart : public Object {
public:
    int StageID = 0;
};
