#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"

class Msg_ZovurariInfos;
class UICommonGachaCharacterProduction;
class UIRecruitSlot;
class UIWorkshopZovurariPieceSlot_SlotInfo;

namespace Network {
class ResearchHeroResultInfo;
}

/// The row of production slots. It collects all of them at once, and presents whoever has come from any.
class UIRecruit_SlotMode : public UIBase {
public:
    Ref<GameObject> Window;
    List<Ref<UIRecruitSlot>> ZovurariProductionSlotList;
    Ref<UICommonGachaCharacterProduction> CharacterProduction;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void BatchComplete();
    void NetSendProductionBatchComplete();
    void KeepResults(const List<Ref<Network::ResearchHeroResultInfo>>& results);
    void Reveal(const Ref<Msg_ZovurariInfos>& update);

    // Who is new is told only by the update of the characters, a frame after the answer. They wait for it here.
    List<Ref<UIWorkshopZovurariPieceSlot_SlotInfo>> _resultInfos;
    Ref<PendingRequest> _request = New<PendingRequest>();
};

class UIRecruit_SlotMode_Button_BatchComplete
    : public SendButton<UIRecruit_SlotMode_Button_BatchComplete,
                        MessageID::Event_Workshop_ZovurariProduction_Click_BatchComplete> {};

/// The picture beside the slots and the materials.
class UIRecruit_LeftInfo : public UIBase {
public:
    Ref<GameObject> Empty;      // beside the slots
    Ref<GameObject> Production; // beside the materials, with `Notice`
    Ref<GameObject> EmptyNorne; // while any slot is in use
    Ref<GameObject> StartFx;
    Ref<GameObject> Notice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowMode(bool production);
    void UpdateEmptyInfo();
    void HideFx();
};
