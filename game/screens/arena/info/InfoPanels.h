/*
 * Declares the panels for the player's own side in both arenas. ArenaInfoTeam fetches the standing
 * and leaves the drawing of the teams to its subclasses, while the tab buttons and pages of the
 * group arena are tied together by a shared Tap value and one message.
 */
#pragma once

// The player's own side of the arenas' screens.

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/controls/ChoiceButton.h"

class UIPvPInfo : public UIBase {
public:
    Ref<GameObject> Window;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
};

// Behaves just as its base does: the window shows once the user data is set.
class UIPvP3vs3Info : public UIPvPInfo {};

/// The player's standing and the attack teams.
class ArenaInfoTeam : public ArenaPart<UIBase> {
public:
    Ref<GameObject> Window;
    Ref<Image> RankGradeIcon;
    Ref<Label> Rank;
    Ref<Label> Power;
    Ref<Label> PvPPoint;

    // Can be called at any time; does nothing while there is no standing.
    void UpdateInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

    // UpdateInfo calls this last, and only when a standing exists.
    virtual void ShowTeams(const List<Ref<Data_Team_Characters>>& teams) = 0;
};

class UIPvPInfoTeam : public ArenaInfoTeam {
public:
    Ref<UICommonTeamInfo> TeamInfo;

protected:
    void AwakeImpl() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void ShowTeams(const List<Ref<Data_Team_Characters>>& teams) override;
};

// Stays hidden until the group arena's user packet arrives, whereas the panel for one team shows
// as soon as the user data is set.
class UIPvP3vs3InfoTeam : public GroupTwin<ArenaInfoTeam> {
public:
    Ref<Image> Portrait;
    Ref<Label> UserName;
    List<Ref<UICommonTeamInfo>> TeamInfos;

protected:
    void AwakeImpl() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void ShowTeams(const List<Ref<Data_Team_Characters>>& teams) override;
};

/// A page of the group arena's panel. None is shown until the server has told the arena's state.
class UIPvP3vs3InfoTap : public UIBase {
public:
    enum class Tap { Team, Achievement };

    // Must equal the TapType of the button that opens this page.
    Tap TapType = Tap::Team;
    Ref<GameObject> Window;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIPvP3vs3_Button_InfoTap : public OnOffTab {
public:
    UIPvP3vs3InfoTap::Tap TapType = UIPvP3vs3InfoTap::Tap::Team;

    UIPvP3vs3_Button_InfoTap() : OnOffTab(MessageID::Event_PvP3vs3_Click_InfoTap) {}

protected:
    // Gives the Tap that the pages compare with their own.
    Any GetChoice() const override;
};
