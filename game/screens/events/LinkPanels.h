#pragma once

#include "game/screens/events/UIEventPanelBase.h"
#include "game/ui/controls/UIButtonBase.h"

// Pages that only show what another screen has.

class Label;
class UIAccountReward_GoodsList;
class UIAccountReward_ProgressBar;

/// A picture with the way to the festival's shop.
class UIEventPanel_ThanksGiving : public UIEventPanelBase {};

class UIEventPanel_ThanksGiving_Button_Shop : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// The rewards for the account's levels.
class UIEventPanel_LevelReward : public UIEventPanelBase {
public:
    Ref<UIAccountReward_ProgressBar> ProgressBar;
    Ref<Label> TMP_Level;
    Ref<UIAccountReward_GoodsList> GoodsList;

    void SetUserDataPanel(const Ref<Data_User>& userData) override;
};
