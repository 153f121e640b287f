#pragma once

#include "game/ui/base/UIBase.h"

class Button;
class Image;
class Label;
class UITeamWindow_TeamInfo;

/// Shows the team tabs that fit what is edited. The arena's keys in the state store end with it, so that the screen
/// next opens on the teams for stages.
class UITeamManagement : public UIBase {
public:
    Ref<GameObject> StageTeamLeftSlots;
    Ref<GameObject> PvPTeamLeftSlots;
    Ref<GameObject> PvP3vs3TeamLeftSlots;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// The leader's skill, or the awakening that would open it.
class UITeamTeamSettingTap : public UIBase {
public:
    Ref<GameObject> EnableLeaderSkill;
    Ref<GameObject> LockLeaderSkill;
    Ref<GameObject> NoLeader; // tells how to fill an empty team
    Ref<Label> LeaderSkillNotice;
    Ref<Label> LeaderSkillName;
    Ref<Label> LeaderSkillExplication;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateInfo();

    Ref<UITeamWindow_TeamInfo> _teamInfo;
};

/// A card of one member of the team with the card's index: the one in the slot of that same index.
class UITeamManagementTeamCharSlot : public UIBase {
public:
    int Index = 0;
    Ref<GameObject> EnableWindow;
    Ref<Image> CharacterImage;
    Ref<GameObject> LeaderMark;
    Ref<Label> CharacterGrade;
    Ref<Label> CharacterPower;
    Ref<Label> CharacterName;
    Ref<Button> SlotButton;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateInfo(int teamIndex);
};
