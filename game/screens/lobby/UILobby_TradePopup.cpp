/*
 * Runs the lobby popup that trades diamonds for hearts, or paid diamonds for diamonds. The enter
 * message picks the offer, which fills the labels and slots and ends in SetQuantity(), the one
 * place where the count is clamped and the total price written. The buttons and the number pad
 * change the count through it too. A trade checks the balance, sends a packet and, in its
 * callback, closes the popup and shows the rewards. `_table` holds the row of the heart offer;
 * Limit() and UnitPrice() take their hearts or diamonds branch by whether it is set.
 */
#include "game/screens/lobby/UILobby_TradePopup.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/LogManager.h"
#include "game/core/TextManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

constexpr int LobbyPage = 8; // of the exchange shop

// Null when the exchange table has no heart row on the lobby's page; OfferHearts() then switches
// the popup's buttons off.
Ref<Table_Shop_exchange> FindHeartOffer() {
    return Table_Manager::Instance()->FindData<Table_Shop_exchange>(
        [](const auto& row) { return row->page_type == LobbyPage && row->goods_type == ID_Currency::Heart; });
}

} // namespace

void UILobby_TradePopup::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Lobby_TradePopUp_Enter, Event_NumberPad_InputNumber});
    // The lambdas read the count and the limit at the moment of the click. They may ask for one
    // too few or one too many, since SetQuantity() clamps the result.
    Button_Minimum->Clicked.Add(this, [this] { OnClickQuantity(1); });
    Button_Minus->Clicked.Add(this, [this] { OnClickQuantity(_purchaseCount - 1); });
    Button_Add->Clicked.Add(this, [this] { OnClickQuantity(_purchaseCount + 1); });
    Button_Maximum->Clicked.Add(this, [this] { OnClickQuantity(Limit()); });
    Button_KeyPad->Clicked.Add(this, &UILobby_TradePopup::OnClickKeyPad);
    Button_Trade->Clicked.Add(this, &UILobby_TradePopup::OnClickTrade);
}

void UILobby_TradePopup::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // A payload that is not an int counts as 1. A number above the limit is cut down in
    // SetQuantity().
    if (msgID == Event_NumberPad_InputNumber) return SetQuantity(data.As<int>().value_or(1));
    if (msgID != Event_Lobby_TradePopUp_Enter) return;
    _curType = data.As<PopupType>().value_or(PopupType::Active);
    if (_curType == PopupType::Active) OfferHearts();
    else OfferDiamonds();
}

void UILobby_TradePopup::OfferHearts() {
    TMP_Title->SetText(TextManager::GetText("ui_exchange_stamina_title"));
    TMP_Notice->SetText(TextManager::GetText("ui_exchange_stamina_notice"));
    // Set before ShowOffer(), which reads the limit and the unit price through it.
    _table = FindHeartOffer();
    if (!_table) return Disable();

    TMP_TradeAbleCount->SetText(Format(TextManager::GetText("ui_day_purchaseable_count"),
                                       _userData->GetExchangeShopPurchaseCount(_table->index), _table->sell_count));
    TMP_MaxQuantity->GetGameObject()->SetActive(_table->sell_count != 0);
    Slot_Item->Set(_table->goods_type, _table->goods_id, _table->goods_count);
    ShowOffer(_table->price_type, _table->price_id, _table->price_count,
              GameUtil::GetRewardName(_table->goods_type, _table->goods_id) + " x" +
                  GameUtil::ToNumberText(_table->goods_count));
    // The popup is already filled in at this point, so the player still sees the offer, but can't
    // trade if the diamonds don't cover a single unit or the purchase count has used up
    // `sell_count`.
    if (_userData->Diamond < _table->price_count || Limit() <= 0) Disable();
}

void UILobby_TradePopup::OfferDiamonds() {
    TMP_Title->SetText(TextManager::GetText("ui_exchange_meteor_title"));
    TMP_Notice->SetText(TextManager::GetText("ui_exchange_meteor_notice"));
    TMP_TradeAbleCount->GetGameObject()->SetActive(false);
    // The slot shows what one paid diamond brings, and the price passed below is that one paid
    // diamond.
    Slot_Item->Set(ID_Currency::Diamond, 0, GameDefine::Instance()->ServerSetting->cash_per_pcash);
    ShowOffer(ID_Currency::CashDiamond, 0, 1, GameUtil::GetRewardName(ID_Currency::Diamond, 0));
}

void UILobby_TradePopup::ShowOffer(int priceKind, int priceID, int price, const String& goodsName) {
    TMP_CostName->SetText(GameUtil::GetRewardName(priceKind, priceID));
    for (const Ref<Label>& label : TMP_ProductionName) label->SetText(goodsName);
    TMP_MaxQuantity->SetText(Format("Max {0}", Limit()));
    Slot_ButtonCost->Set(priceKind, priceID, 0);
    Slot_Cost->Set(priceKind, priceID, price);
    // Clamps the present count to the limit of this offer and writes the quantity and total
    // labels.
    SetQuantity(_purchaseCount);
}

void UILobby_TradePopup::Disable() {
    ButtonDim->SetActive(true);
    for (const auto& button : {Button_Minimum, Button_Minus, Button_Add, Button_Maximum, Button_KeyPad, Button_Trade})
        button->Interactable = false;
}

// The quantity

int UILobby_TradePopup::Limit() const {
    // With a `sell_count` of 10 and 4 already bought, 6 are left. For diamonds the limit is the
    // paid diamonds owned, as each unit costs one. The diamond balance plays no part in the heart
    // limit, so BuyHearts() checks it.
    return _table ? _table->sell_count - _userData->GetExchangeShopPurchaseCount(_table->index) : _userData->PDiamond;
}

int UILobby_TradePopup::UnitPrice() const {
    return _table ? _table->price_count : 1;
}

void UILobby_TradePopup::SetQuantity(int count) {
    // The lower bound is applied last and so wins. With a limit of 6, a count of 9 becomes 6 and a
    // count of 0 becomes 1; with a limit of 0 the count is still 1.
    _purchaseCount = std::max(std::min(count, Limit()), 1);
    TMP_Quantity->SetText(FormatValue(_purchaseCount));
    TMP_CostValue->SetText(GameUtil::ToNumberText(_purchaseCount * UnitPrice()));
}

void UILobby_TradePopup::OnClickQuantity(int count) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SetQuantity(count);
}

void UILobby_TradePopup::OnClickKeyPad() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The pad starts from the present count, and its answer comes back as
    // `Event_NumberPad_InputNumber`.
    OpenPopup(WindowUIName::NumberPad, {{Call_NumberPad_SetName, TMP_ProductionName.First()->GetText()},
                                        {Call_NumberPad_SetNumber, _purchaseCount}});
}

// The trade

void UILobby_TradePopup::OnClickTrade() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_curType == PopupType::Active) BuyHearts();
    else BuyDiamonds();
}

void UILobby_TradePopup::BuyHearts() {
    // OfferHearts() made sure of one unit only. At a price of 50 with 100 diamonds, a count of 3
    // costs 150 and ends here with the toast.
    if (_userData->Diamond < _purchaseCount * UnitPrice()) return ShowToast(TextManager::GetText("ui_popup_lackdia"));
    const auto packet = New<Network::Packet_ShopExchange>(_table->index);
    packet->Request->count = _purchaseCount;
    // The callback holds its own reference to the packet, because the response is read after this
    // method has returned. The exchange event goes out only if Send() returns true.
    if (_trade->Send(packet, {this, [this, packet] { ShowResult(packet->Response->rewards); }}))
        SendMessage(Call_Corvane_Event_Exchange, _table);
}

void UILobby_TradePopup::BuyDiamonds() {
    // With no paid diamonds the count still stands at 1, so this check is what stops the trade.
    if (_userData->PDiamond < _purchaseCount) return ShowToast(TextManager::GetText("ui_popup_lackpdia"));
    const auto packet = New<Network::Packet_ShopPCashToCash>();
    packet->Request->amount = _purchaseCount;
    _trade->Send(packet, {this, [this, packet] { ShowResult(packet->Response->rewards); }});
}

void UILobby_TradePopup::ShowResult(const List<Ref<Network::RewardInfo>>& rewards) {
    CloseScreen();
    // An empty name means that these rewards have no popup of their own, and they go to the
    // general reward display.
    if (const String popup = UIShop_TradePopup::PresentationOf(rewards); !popup.IsEmpty()) OpenPopup(popup);
    else ShowRewards(rewards);
}

void UILobby_Trade_Button::OnClickImpl() {
    // Every type but `Meteor` opens the popup, with the type as the payload that OnMessage()
    // reads. `Meteor` is answered with a log entry and a toast.
    if (Type != UILobby_TradePopup::PopupType::Meteor)
        return OpenPopup(WindowUIName::LobbyTradePopup, {{Event_Lobby_TradePopUp_Enter, Type}});
    LogManager::Log("UILobby_Trade_Button: disable type=" + EnumName(Type));
    ShowToast(TextManager::GetText("ui_tbt_navi_disable"), Timing::AtOnce);
}
