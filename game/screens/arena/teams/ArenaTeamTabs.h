#pragma once

// What the team screen shows in the place of its own tabs while it edits an arena's teams. A side is 0 for the attack
// and 1 for the defence.

#include "game/player/PlayerTypes.h"
#include "game/screens/arena/teams/ArenaTeamOrder.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/controls/SendButton.h"

class Data_PvPEnemy;
class Label;
class UICommonContentNotice;
class UICommonTeamInfo;
class UITeamWindow_TeamInfo;

/// The tab of one team, with its power and a warning while it has an empty place.
class ArenaTeamTab : public UIButtonBase {
public:
    Ref<GameObject> On;
    Ref<GameObject> Off;
    Ref<Label> Power;
    Ref<UICommonContentNotice> ContentNotice;

protected:
    void SetSelected(bool selected);
    void SetWarning(bool warning);

    bool _enable = false; // it is the one on the board
};

class UIPvPTeamSlot_Button_AttackTeam : public ArenaTeamTab {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

    virtual int GetSide() const;

private:
    void ShowBoard();

    Ref<UITeamWindow_TeamInfo> _teamInfo;
};

class UIPvPTeamSlot_Button_DefenceTeam : public UIPvPTeamSlot_Button_AttackTeam {
protected:
    int GetSide() const override;
};

/// Chooses how the team on the board plays by itself.
class UIPvPTeamAI_Button : public OnOffTab {
public:
    Type_AI AIType = Type_AI::Attack;

    UIPvPTeamAI_Button() : OnOffTab(MessageID::Event_Team_SelectionAI) {}

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Any GetChoice() const override;
};

class UIPvPTeam_Button_GetTeamInfo : public PopupButton<UIPvPTeam_Button_GetTeamInfo, WindowUIName::Team_List> {};

/// One of the group arena's six teams. It only tells of a press; the controller decides what that means.
class UIPvP3vs3TeamSlot_Button_Team : public ArenaTeamTab {
public:
    int TeamType = 0; // the side
    int TeamSlot = 0;
    Ref<Label> TeamName1;
    Ref<Label> TeamName2;

    void OnPress();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowTeam();

    int _currentTeamType = 0;
};

/// A press on the team that is on the board lifts it, and one on any other chooses that.
class UIPvP3vs3TeamSlotButtonController : public ArenaTeamOrder {
public:
    static constexpr float CheckChanageSpace = 20;
    static constexpr float MaxPosY = 55;
    static constexpr float MinPosY = -MaxPosY;

    List<Ref<Transform>> AttackButtons;
    List<Ref<Transform>> DefenseButtons;

    UIPvP3vs3TeamSlotButtonController() : ArenaTeamOrder(MaxPosY, CheckChanageSpace) {}

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnMoved(int from, int to) override;

private:
    void OnPress(const Ref<Transform>& button);

    int _currentTeamType = 0;
    int _currentTeamSlot = 0;
};

/// The opponent's team that the attack team on the board will meet.
class UIPvP3vs3TeamEnemyInfo : public MessageListener {
public:
    Ref<GameObject> Window;
    Ref<UICommonTeamInfo> TeamInfo;
    Ref<Label> TeamPower;

    void UpdateTeamInfo();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Data_PvPEnemy> _enemyData;
    int _currentTeamType = 0;
    int _currentTeamSlot = 0;
};
