#pragma once

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/base/UIBase.h"

/// The screen of either arena. It asks for the arena's state, and tells what has become of the player's grade.
class ArenaWindow : public ArenaPart<UIBase> {
public:
    // Each gives whether it has opened its popup.
    bool ShowCheckPvPResultInfo();
    bool ShowCheckPvPWeeklyResultInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void Init() override;
    void SetUserData(const Ref<Data_User>& userData) override;

    void RequestState();

private:
    String GetGradePopup() const;

    bool _showResultPopup = false;
};

/// The arena of one team against one, which also has quick games.
class UIPvPWindow : public ArenaWindow {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowQuickResult();
    void OnBackFromQuickResult();

    int _pvpScore = 0; // the rating before the last quick game
};

/// The group arena. For a player who has just unlocked it, it makes the first teams.
class UIPvP3vs3Window : public GroupTwin<ArenaWindow> {
protected:
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void SetUpTeams();

    bool _updatedPvPData = false; // the server has told the arena's state
};
