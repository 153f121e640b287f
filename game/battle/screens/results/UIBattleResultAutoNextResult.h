#pragma once

#include "engine/scene/Template.h"
#include "game/ui/controls/SendButton.h"

class Label;

/// The summary of a repeat run. Opening it ends the run.
class UIBattleResultAutoNextResult : public UIBase {
public:
    /// Why a run ends.
    enum class ResultType {
        Normal, // by itself, by a defeat, or during the countdown
        Stop,   // the player has switched it off in a battle
        LackHearts,
    };

    Ref<Label> Title;
    Ref<Label> Notice;
    Ref<Label> CountText;
    Ref<Label> CountValue;
    Ref<Label> GoldValue;
    Template RewardItemSlot;
    Ref<Transform> RewardTransform;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void ShowTotals();

    bool _awaitsOptions = false;
};

class UIBattleResultAutoNextResult_Button_Close
    : public SendButton<UIBattleResultAutoNextResult_Button_Close, MessageID::Call_UI_Pop> {};
