#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class Data_ZovurariProduction;
class Image;
class Label;

/// One production slot: locked, empty, producing or finished. A tap does what comes next for it.
class UIRecruitSlot : public UIButtonBase {
public:
    int Index = 0;
    Ref<GameObject> EmptyWindow;
    Ref<GameObject> LockWindow;
    Ref<GameObject> ProductionWindow; // holds the next three
    Ref<Image> Icon;
    Ref<GameObject> ProductWindow;
    Ref<GameObject> CompleteWindow;
    Ref<Label> ImmediatelyCompleteValue;
    Ref<Label> RemainingTrainingTime;
    Ref<Label> UnlockLevel;
    Ref<Label> UnlockPrice;

    /// None if the player has no such slot.
    Ref<Data_ZovurariProduction> ZovurariProductionData() const;

    /// The diamonds for finishing now; 0 unless it is producing.
    int GetHurryPrice() const;

    /// Asks whether the player wants to pay that price, and tells them if they cannot.
    static void AskToHurry(const Ref<Data_User>& userData, int price, const Callback<void()>& onAgreed);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;
    void vUpdate() override;

private:
    void OnAnswer(const Ref<Network::Packet_Base>& packet);
    void UpdateSlot();
    void CheckTrainingCompleate();
    void UpdateLeftSecond();
    void UpdateImmediatelyCompleteValue();
    void AskToUnlock(int price);
    void NetSendUnlock();
    void NetSendComplete();

    float _secondCheck = 0;   // since the labels were written
    bool _timeUpdate = false; // it is counting down
    Ref<PendingRequest> _request = New<PendingRequest>();
};
