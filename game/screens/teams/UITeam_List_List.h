/*
 * Declares the list of stage teams, its row and its close button; the list passes the layout
 * constants to Refill, and the row's widgets are filled by UpdateInfo.
 */
#pragma once

#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListVertical.h"

class Label;
class UICommonTeamInfo;

/// The teams for stages, of which the player copies one into an arena.
class UITeam_List_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 394.5f;
    static constexpr float SlotStart_Y = -50;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 110;
    static constexpr int ListLine = 1;

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
};

class UITeam_List_ListItem : public UIListItemBase {
public:
    Ref<Label> TeamName;
    Ref<Label> Power;
    Ref<UICommonTeamInfo> CommonTeamInfo;

    // Needs a team in _data, which is used without a null check.
    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

// Sends no Event_TeamList_SelectedTeamData, so leaving this way picks no team.
class UITeam_List_Button_Close : public SendButton<UITeam_List_Button_Close, MessageID::Call_UI_Pop> {};
