/*
 * Offers to cover a lack of diamonds with paid ones, and then carries out what they were needed
 * for. UIDiamondTrade receives the request, attaches a trade object of the fitting kind and shows
 * the amounts. The trade object itself listens for `Event_DiamondTrade_Ok`: it sends the exchange,
 * then the action from MakeAction, and closes the screen after that. Its `_exchanged` flag
 * remembers which of the two steps is next.
 */
#include "game/screens/gacha/UIDiamondTrade.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using namespace Network;

namespace {

int DiamondsForAPaidOne() {
    const auto setting = GameDefine::Instance()->ServerSetting;
    // At least 1, because Show divides by it; a missing setting or a rate of 0 counts as 1.
    return std::max(setting ? setting->cash_per_pcash : 0, 1);
}

} // namespace

void UIDiamondTrade_Base::Set(const Ref<Msg_DiamondTradeInfo>& info, int needPDimond, const Ref<Data_User>& userData) {
    _info = info;
    _needPDimond = needPDimond;
    _userData = userData;
    // With nothing to exchange, the first OK goes straight to the action.
    _exchanged = needPDimond < 1;
    SetImpl();
}

void UIDiamondTrade_Base::SetImpl() {}

String UIDiamondTrade_Base::GetNoticeText() const {
    return nullptr;
}

String UIDiamondTrade_Base::FormatNotice(const String& key) const {
    // The text gets the paid diamonds and what they become: 26 at a rate of 10 gives 26 and 260.
    return Format(TextManager::GetText(key), GameUtil::NumberToText(_needPDimond),
                  GameUtil::NumberToText(_needPDimond * DiamondsForAPaidOne()));
}

void UIDiamondTrade_Base::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_DiamondTrade_Ok);
}

void UIDiamondTrade_Base::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A further OK is ignored while the exchange or the action is still open.
    if (msgID != Event_DiamondTrade_Ok || _request->IsOpen()) return;
    // When only the action has failed, the diamonds are there already.
    if (_exchanged) Act();
    else Exchange();
}

void UIDiamondTrade_Base::Exchange() {
    // `_exchanged` stays false here, so a later OK checks the balance again.
    if (_userData->PDiamond < _needPDimond) return SendMessage(Call_Popup_ShowDialog_LackPDiamond);
    const auto packet = New<Packet_ShopPCashToCash>();
    packet->Request->amount = _needPDimond;
    _request->Send(packet, {this, &UIDiamondTrade_Base::Act});
}

void UIDiamondTrade_Base::Act() {
    // Set before the action is sent rather than after its answer, so the flag already holds if the
    // action has to be repeated.
    _exchanged = true;
    _request->Send(MakeAction(), {this, [] { CloseScreen(Timing::AtOnce); }});
}

String UIDiamondTrade_Gacha::GetNoticeText() const {
    return FormatNotice("ui_popup_lackdia_gacha");
}

Ref<Packet_Base> UIDiamondTrade_Gacha::MakeAction() const {
    const auto packet = New<Packet_Gacha>(_info->GachaID);
    packet->Request->count = _info->GachaCount;
    return packet;
}

String UIDiamondTrade_ProductionSlot::GetNoticeText() const {
    return FormatNotice("ui_popup_lackdia_productionSlotBuy");
}

Ref<Packet_Base> UIDiamondTrade_ProductionSlot::MakeAction() const {
    const auto packet = New<Packet_ResearchHeroSlotUnlock>();
    // If no index has been stored, slot 0 is requested.
    packet->Request->index =
        UIStateInfoManager::GetInfo(UIStateInfoManager::Key::UnlockProductionSlotIndex).As<int>().value_or(0);
    return packet;
}

void UIDiamondTrade::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_DiamondTrade_SetInfo, Event_DiamondTrade_No});
}

void UIDiamondTrade::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_DiamondTrade_No) CloseScreen();
    // The request is recognised by the type of its data, not by the message ID.
    if (const auto info = data.As<Msg_DiamondTradeInfo>()) {
        Attach(info->TradeType);
        if (_currentTrade) Show(info);
    }
}

void UIDiamondTrade::Attach(Type_Trade type) {
    const bool isDraw = type == Type_Trade::Gacha1 || type == Type_Trade::Gacha10;
    if (!isDraw && type != Type_Trade::ProductionSlot) return;
    // The old trade listens for OK as well, so it has to go before another is added, or one press
    // would start both.
    if (_currentTrade) _currentTrade->Destroy();
    if (isDraw) _currentTrade = GetGameObject()->AddComponent<UIDiamondTrade_Gacha>();
    else _currentTrade = GetGameObject()->AddComponent<UIDiamondTrade_ProductionSlot>();
}

void UIDiamondTrade::Show(const Ref<Msg_DiamondTradeInfo>& info) {
    const int rate = DiamondsForAPaidOne();
    // The lack is divided by the rate and rounded up. Needing 300 with 45 in hand at a rate of 10
    // leaves 255, so 26 paid diamonds are asked for and bring 260. With enough in hand the result
    // is 0.
    const int paid = (std::max(info->NeedDiamond - _userData->Diamond, 0) + rate - 1) / rate;
    FromItem->Set(ID_Currency::CashDiamond, 0, paid);
    FromItemName->SetText(GameUtil::GetRewardName(ID_Currency::CashDiamond, 0));
    ToItem->Set(ID_Currency::Diamond, 0, paid * rate);
    ToItemName->SetText(GameUtil::GetRewardName(ID_Currency::Diamond, 0));

    // Must come before GetNoticeText, which builds its numbers from the amount stored here.
    _currentTrade->Set(info, paid, _userData);
    Notice->SetText(_currentTrade->GetNoticeText());
}
