/*
 * Runs one production slot, which is locked, empty, producing or done. The state is kept in the
 * user data and read anew each time; the widget stores little more than its clock. UpdateSlot
 * picks the window, vUpdate counts down about once a second, and a tap does what the state allows.
 * Unlocking and completing go to the server, and the answer leads back to UpdateSlot. Questions
 * about a price come first and send their request from the callback.
 */
#include "game/screens/workshop/production/UIRecruitSlot.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameFormula.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/rewards/Data_ZovurariProduction.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

// Both questions share this form; the callback gets the player's yes or no.
Ref<Msg_Popup> PriceQuestion(int diamonds, const PopupResult& onAnswer) {
    const auto question = New<Msg_Popup>();
    question->CurrenchID = ID_Currency::Diamond;
    question->Value1 = diamonds;
    question->CallBack = onAnswer;
    return question;
}

} // namespace

Ref<Data_ZovurariProduction> UIRecruitSlot::ZovurariProductionData() const {
    return _userData ? _userData->GetZovurariProduction(Index) : nullptr;
}

int UIRecruitSlot::GetHurryPrice() const {
    const auto slot = ZovurariProductionData();
    // Nothing is left to hurry in these cases, so the price is 0.
    if (!slot || slot->IsEmpty || slot->IsDone()) return 0;
    return GameFormula::GetImmediatelyCompleteDiaValue(slot->LeftSecond());
}

void UIRecruitSlot::AskToHurry(const Ref<Data_User>& userData, int price, const Callback<void()>& onAgreed) {
    const auto question = PriceQuestion(price, {userData, [=](bool yes, int) {
                                                    if (!yes) return;
                                                    // The balance is checked when the player answers,
                                                    // not when the question opens, while the price stays
                                                    // the one that was shown. Having exactly the price
                                                    // is enough.
                                                    if (userData->Diamond >= price) return onAgreed();
                                                    SendTimed(Timing::AtOnce, Call_Popup_ShowDialog_LackDiamond);
                                                }});
    question->Text = TextManager::GetText("ui_popup_Immediatelycomplete_dia");
    SendTimed(Timing::AtOnce, Call_Popup_ShowDialog_ImmediatelyComplete, question);
}

void UIRecruitSlot::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Call_Tutorial_Recruit_Slot1, Call_Tutorial_Recruit_Slot2, Response_Net_Packet});
}

void UIRecruitSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The tutorial's message acts like a tap, so it takes the same path through the slot's state.
    if (msgID == Call_Tutorial_Recruit_Slot1 && Index == 0) OnClickImpl();
    if (msgID == Call_Tutorial_Recruit_Slot2 && Index == 1) OnClickImpl();
    if (msgID == Response_Net_Packet) OnAnswer(data.As<Network::Packet_Base>());
}

void UIRecruitSlot::OnAnswer(const Ref<Network::Packet_Base>& packet) {
    using namespace Network;
    const auto unlock = packet.As<Packet_ResearchHeroSlotUnlock>();
    // An unlock concerns just the slot with its index. The other answers refresh each slot that
    // hears them, whatever index was asked for.
    if (packet.As<Packet_ResearchHero>() || packet.As<Packet_ResearchHeroComplete>() ||
        packet.As<Packet_ResearchHeroCompleteAll>() || (unlock && unlock->Request->index == Index))
        UpdateSlot();
}

void UIRecruitSlot::SetUserData(const Ref<Data_User>&) {
    UpdateSlot();
}

void UIRecruitSlot::UpdateSlot() {
    const auto slot = ZovurariProductionData();
    // Without data none of the three windows is shown. With data exactly one is, and the lock goes
    // before the other states.
    const bool isOpen = slot && !slot->IsLock;
    LockWindow->SetActive(slot && slot->IsLock);
    EmptyWindow->SetActive(isOpen && slot->IsEmpty);
    ProductionWindow->SetActive(isOpen && !slot->IsEmpty);
    _timeUpdate = ProductionWindow->IsActive();

    if (LockWindow->IsActive()) {
        UnlockLevel->SetText(Format("Lv{0}", slot->UnlockLevel));
        UnlockPrice->SetText("x" + GameUtil::ToDiamondText(slot->UnlockCost));
    }
    if (!_timeUpdate) return;

    Icon->Sprite = ResourceLoad::GetIcon(slot->Icon_Name());
    // The running look is set first, because UpdateLeftSecond may find the production done and
    // switch to the finished look. In the other order that switch would be undone.
    ProductWindow->SetActive(true);
    CompleteWindow->SetActive(false);
    _secondCheck = 0;
    UpdateLeftSecond();
    UpdateImmediatelyCompleteValue();
}

void UIRecruitSlot::CheckTrainingCompleate() {
    if (!ZovurariProductionData()->IsDone()) return;
    // Stops the clock until UpdateSlot starts it again.
    _timeUpdate = false;
    ProductWindow->SetActive(false);
    CompleteWindow->SetActive(true);
    RemainingTrainingTime->SetText("");
}

void UIRecruitSlot::UpdateLeftSecond() {
    const int left = ZovurariProductionData()->LeftSecond();
    // Under an hour it shows minutes and seconds: 3599 gives 59 and 59. From 3600 on it shows
    // hours and minutes: 7325 gives 2 and 2.
    RemainingTrainingTime->SetText(left < 3600
                                       ? Format(TextManager::GetText("ui_time_min_second"), left / 60, left % 60)
                                       : Format(TextManager::GetText("ui_time_hour_min"), left / 3600, left / 60 % 60));
    // Has to follow the text, which it clears once the production is done.
    CheckTrainingCompleate();
}

void UIRecruitSlot::UpdateImmediatelyCompleteValue() {
    ImmediatelyCompleteValue->SetText(GameUtil::NumberToText(GetHurryPrice()));
}

void UIRecruitSlot::vUpdate() {
    UIButtonBase::vUpdate();
    const auto slot = _timeUpdate ? ZovurariProductionData() : nullptr;
    if (!slot || slot->IsEmpty) return;
    _secondCheck += Time::GetDelta();
    if (_secondCheck <= 1) return;
    // The fraction above one second is dropped. That does not add up to an error in the label, as
    // the time left is asked for again at each step.
    _secondCheck = 0;
    UpdateLeftSecond();
    UpdateImmediatelyCompleteValue();
}

void UIRecruitSlot::OnClickImpl() {
    using Analytics = GameAnalyticsManager;
    const auto slot = ZovurariProductionData();
    if (!slot) return;
    // The order matters: each check relies on the ones before it, and what remains at the end is a
    // production still running.
    if (slot->IsLock) return AskToUnlock(slot->UnlockCost);
    if (slot->IsEmpty) {
        Analytics::Instance()->DesignEvent(EnumName(Analytics::Event1::Recruit),
                                           Format("{0}{1}", Analytics::Event2::Slot, Index), "In");
        return SendMessage(Event_Workshop_ZovurariProduction_Click_ProdctionMode, Index);
    }
    if (slot->IsDone()) return NetSendComplete();
    // The price is taken at the tap and does not fall while the question is open.
    AskToHurry(_userData, GetHurryPrice(), {this, &UIRecruitSlot::NetSendComplete});
}

void UIRecruitSlot::AskToUnlock(int price) {
    const PopupResult onAnswer(this, [this, price](bool yes, int) {
        if (!yes) return;
        // As with hurrying, the diamonds are compared at the answer; here a shortage brings a
        // toast instead of a dialog.
        if (_userData->Diamond >= price) return NetSendUnlock();
        ShowToast(TextManager::GetText("ui_popup_lackdia"));
    });
    SendMessageImmediate(Call_Popup_ShowDialog_Unlock, PriceQuestion(price, onAnswer));
}

void UIRecruitSlot::NetSendUnlock() {
    const auto packet = New<Network::Packet_ResearchHeroSlotUnlock>();
    packet->Request->index = Index;
    _request->Send(packet, nullptr);
}

void UIRecruitSlot::NetSendComplete() {
    // Used for a finished production and for a hurried one alike. The request names the slot but
    // no price.
    const auto packet = New<Network::Packet_ResearchHeroComplete>();
    packet->Request->index = Index;
    _request->Send(packet, nullptr);
}
