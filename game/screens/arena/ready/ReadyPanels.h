#pragma once

// What the screens before an arena's battle show of the two sides.

#include "engine/math/Color.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/ui/base/UIBase.h"

/// Draws itself once it knows both sides, and again whenever the player's teams may have changed.
class ArenaReadyPanel : public ArenaPart<UIBase> {
public:
    enum class TeamType { Ally, Enemy };

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual void UpdateInfo() = 0;

    List<Ref<Data_Team_Characters>> GetTeams(TeamType side) const;

    Ref<Data_PvPStanding> _pvpData;
    Ref<Data_PvPEnemy> _enemyData;
};

/// Who one side is, and how strong.
class ArenaReadySide : public ArenaReadyPanel {
public:
    TeamType UIType = TeamType::Ally;
    Ref<Image> RankGradeIcon;
    Ref<Image> Portrait;
    Ref<Label> UserName;
    Ref<Label> GuildName;
    Ref<Label> TeamPowerValue;

protected:
    void UpdateInfo() override;
};

class UIReadyPvPTeamInfo : public ArenaReadySide {
public:
    Ref<Label> LeaderSkillName;
    Ref<Label> LeaderSkill;
    Ref<Label> LeaderSkillDisableText;
    Ref<UICommonTeamInfo> TeamInfo;
    Ref<GameObject> LeaderSkillEnable;
    Ref<GameObject> LeaderSkillDisable;

protected:
    void UpdateInfo() override;
};

class UIReadyPvP3vs3TeamInfo : public GroupTwin<ArenaReadySide> {
public:
    List<Ref<UICommonTeamInfo>> TeamInfos;
    List<Ref<Label>> TeamPowers;

protected:
    void UpdateInfo() override;
};

/// Marks whether its side is the stronger, which attacks first. A tie goes to the player.
class UIReadyPvPFirstAttack : public ArenaReadyPanel {
public:
    TeamType UIType = TeamType::Ally;
    Ref<Label> TeamPower;
    float AddFontSize = 0;
    Ref<Image> Portrait;
    List<Ref<GameObject>> AttackOrder; // the marks for first and second

protected:
    void AwakeImpl() override;
    void UpdateInfo() override;

private:
    float _oriFontSize = 0;
};

class UIReadyPvP3vs3FirstAttack : public GroupTwin<UIReadyPvPFirstAttack> {};

/// Colours the number of each match by the side that is the stronger in it.
class UIReadyPvP3vs3 : public GroupTwin<ArenaReadyPanel> {
public:
    Color OffenceColor;
    Color DeffenseColor;
    List<Ref<Image>> NumberBackImages;

protected:
    void UpdateInfo() override;
};
