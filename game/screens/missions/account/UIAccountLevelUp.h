#pragma once

#include "game/ui/controls/SendButton.h"

class Label;
class UICommonRewardSlot;

/// Announces the level that the account has just reached.
class UIAccountLevelUp : public UIBase {
public:
    Ref<GameObject> LevelUpFx;
    Ref<GameObject> Title;
    List<Ref<UICommonRewardSlot>> RewardSlots; // the first is used
    Ref<Label> LevelValue;
    Ref<Label> HeartMaxValue;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnFirstFrame() override;
    void SetUserData(const Ref<Data_User>& userData) override;
};

class UIAccountLevelUp_Button_Close : public SendButton<UIAccountLevelUp_Button_Close, MessageID::Call_UI_Pop> {};
