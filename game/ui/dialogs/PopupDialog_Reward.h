#pragma once

#include "engine/scene/Template.h"
#include "game/ui/dialogs/PopupDialogBase.h"

class Label;
class ScrollView;

/// Shows what the player has been given, one reward after another. Input is locked meanwhile.
class PopupDialog_Reward : public PopupDialogBase {
public:
    static constexpr int ColCount = 5;
    static constexpr int MinShowLine = 3;
    static constexpr int ScrollLockCount = ColCount * MinShowLine; // so many fit without scrolling
    static constexpr float LineSpace = 102;

    Ref<Label> Title;
    Ref<Button> YesButton;
    Ref<Button> CloseButton;
    Ref<::ScrollView> ScrollView;
    Template ItemObject;
    Ref<GameObject> Items;

    void Show(const Ref<Msg_Popup_Reward>& rewardMsg, const PopupResult& callBack);
    /// Shows the next part of a long list, and starts itself for the one after. `addline` counts those before.
    Task ShowRewards(int addline);
    /// In the slot of that index, or in a new one. The index also delays its appearance.
    void ShowReward(int index, int currencyID, int itemID, int count, bool countBelowOneVisible, bool forceNew);
    void PlayAudio() override;

protected:
    void AwakeImpl() override;
    void OnDisable() override;
    void OnClickYesImpl() override;

private:
    using Rewards = List<Ref<Msg_Popup_Reward::Item>>;

    void BeginRewards(const Rewards& rewards);
    /// Gives the real seconds that they take to appear.
    float ShowPart(const Rewards& rewards, bool forceNew);
    Task UnlockAfter(float seconds);
    void LockInput();
    void UnlockInput();

    bool _countBelowOneVisible = true;
    List<Rewards> _direction; // the parts of a long list that are still to come
    bool _locksInput = false;
};
