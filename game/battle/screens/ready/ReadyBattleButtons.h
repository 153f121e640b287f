#pragma once

#include "game/ui/controls/SendButton.h"

// The buttons of the panel that the player sees before a battle.

class UICommonSDReadyBattle_PreTeam_Button
    : public SendButton<UICommonSDReadyBattle_PreTeam_Button, MessageID::Event_ReadyBattle_PreTeam_Click> {};
class UICommonSDReadyBattle_NextTeam_Button
    : public SendButton<UICommonSDReadyBattle_NextTeam_Button, MessageID::Event_ReadyBattle_NextTeam_Click> {};
class UICommonSDReadyBattle_Start_Button
    : public SendButton<UICommonSDReadyBattle_Start_Button, MessageID::Event_ReadyBattle_StartBattle> {};
class UICommonSDReayBattle_TeamForm : public PopupButton<UICommonSDReayBattle_TeamForm, WindowUIName::Team_Main> {};

/// Puts the recommended character into one slot of the team.
class UICommonSDReadyBattle_RecommendMode_Button_Selection : public UIButtonBase {
public:
    int Index = 0;

protected:
    void OnClickImpl() override;
};
