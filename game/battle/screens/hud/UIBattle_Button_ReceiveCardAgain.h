#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

/// Trades the hand for a new one, for an item or else for diamonds, as long as no slot has been used in this turn.
class UIBattle_Button_ReceiveCardAgain : public UIButtonBase {
public:
    static constexpr int MaxCount = 3; // in one battle

    /// A child for each use, whose own first child marks it as spent.
    Ref<GameObject> Count;
    Ref<GameObject> Disable; // covers it during automatic play

    void UpdateType();
    void RequestReceiveCardAgain();
    void ReceiveCardAgain();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnClickImpl() override;

private:
    void Show(bool show);
    void PayWithDiamonds();

    int _count = 0;
    bool _enable = true;
    bool _selectionCard = false;  // a card has been chosen or moved in this turn
    int _lockCard = 0;            // the slots left blank
    bool _receiveRequest = false; // until the new hand is dealt
    bool _shown = false;
    Ref<PendingRequest> _payment = New<PendingRequest>();
};
