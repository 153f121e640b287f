/*
 * Shows the player's amounts and decides whether hearts or the tickets of one of two arenas take
 * the place they share. Messages about screens and trades change `_type`, which `UpdateUI` turns
 * into visible groups. User data fills the labels independently of that, so amounts can be written
 * while their groups are still hidden. The hearts are also refreshed from `OnFrame`, about once a
 * second, because their countdown moves on without any message.
 */
#include "game/ui/widgets/UIUserCurrency.h"

#include "engine/scene/GameObject.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/net/NetworkController.h"
#include "game/player/Data_User.h"
#include "game/player/ReminingTimeChecker.h"
#include "game/screens/shop/UIShop_TradePopup.h"
#include "game/tables/ShopTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

namespace {

using Type = UIUserCurrency::Type;

/// None for a screen that belongs to no arena.
std::optional<Type> ArenaOf(const String& screen) {
    if (screen == WindowUIName::PvP || screen == WindowUIName::ReadyPvP) return Type::PvP;
    if (screen == WindowUIName::PvP3vs3 || screen == WindowUIName::ReadyPvP3vs3) return Type::PvP3vs3;
    return std::nullopt;
}

// A price in an arena's coin brings up the tickets of that arena, and any other price the hearts.
Type LayoutForPrice(int currency) {
    if (currency == ID_Currency::PvPCoin) return Type::PvP;
    return currency == ID_Currency::Arena3Coin ? Type::PvP3vs3 : Type::Normal;
}

/// A bar may do without any of its amounts.
void Write(const Ref<Label>& amount, const String& text) {
    if (amount) amount->SetText(text);
}

} // namespace

void UIUserCurrency::AwakeImpl() {
    UIBase::AwakeImpl();
    for (const Ref<Label>& amount : {Gold, Diamond, PDiamond, ActivePoint, PvPTicket, PvP3vs3Ticket}) Write(amount, "");
    for (const Ref<GameObject>& group :
         {GoldWindow, DiamondWindow, PDiamondWindow, ActivePointWindow, PvPTicketWindow, PvP3vs3TicketWindow, OnlyDev})
        if (group) group->SetActive(false);
}

void UIUserCurrency::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({MessageID::Event_UI_Hide, MessageID::Event_Shop_TradePopUp_Enter});
}

void UIUserCurrency::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_Shop_TradePopUp_Enter: return FollowTrade(data);
    case MessageID::Event_UI_Hide:
        // Hiding a screen outside the arenas changes nothing, so closing one that lay over an
        // arena keeps the tickets.
        if (ArenaOf(data.ToString())) _type = Type::Normal; // drawn with the next screen
        break;
    case MessageID::Event_UI_Show:
        // `ReadyPvP` gives `PvP`, for example, while a screen that belongs to no arena leaves the
        // layout as it was.
        _type = ArenaOf(data.ToString()).value_or(_type);
        UpdateUI();
        break;
    default: break;
    }
}

void UIUserCurrency::FollowTrade(const Any& offer) {
    const auto info = offer.As<UIShop_TradePopup::ProductionInfo>();
    // A payload that is no `Comomon` offer, or has no table row to take a price from, leaves the
    // bar alone.
    if (!info || info->Type != UIShop_TradePopup::PopupType::Comomon || !info->TableShop) return;
    _type = LayoutForPrice(info->TableShop->price_type);
    UpdateUI();
}

void UIUserCurrency::UpdateUI() {
    // The six groups must all be set here, whereas the amounts inside them may be none.
    GoldWindow->SetActive(true);
    DiamondWindow->SetActive(true);
    PDiamondWindow->SetActive(true);
    ActivePointWindow->SetActive(_type == Type::Normal);
    PvPTicketWindow->SetActive(_type == Type::PvP);
    PvP3vs3TicketWindow->SetActive(_type == Type::PvP3vs3);
}

void UIUserCurrency::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UIUserCurrency::UpdateUserData(const Ref<Data_User>& userData) {
    if (!userData) return;
    // This reads `_userData` and not the argument, so the member must already be set when the
    // update arrives.
    ShowHearts();
    SetGold(userData->Gold);
    SetDiamond(userData->Diamond);
    SetPDiamond(userData->PDiamond);
    SetPvPTicket(userData->PvPTicket);
    SetPvP3vs3Ticket(userData->PvP3vs3Ticket);
}

void UIUserCurrency::OnEnable() {
    // The first frame then takes it past the limit in `OnFrame`, so the hearts are brought up to
    // date at once and not after a second.
    _second = 1;
}

void UIUserCurrency::OnFrame() {
    if (!_userData) return;
    _second += Time::GetDelta(Clock::Real);
    if (_second <= 1) return;
    // The excess is dropped and not carried over, so one long frame brings a single refresh and no
    // burst of them.
    _second = 0;
    ShowHearts();
}

// Needs `_userData`, which both callers see to. Without a checker the hearts keep their last text.
void UIUserCurrency::ShowHearts() {
    if (const Ref<ReminingTimeChecker> hearts = _userData->Heart)
        SetActivePoint(hearts->Value(), hearts->MaxValue, hearts->RemainingTime());
}

void UIUserCurrency::SetActivePoint(int currentHeart, int max, int remainingTime) {
    // A count above the maximum is full too: 12 of 10 hides the time, as there is no next heart to
    // wait for, and colours the 12 but not the 10.
    const bool full = currentHeart >= max;
    ActivePointTime->GetGameObject()->SetActive(!full);
    // 125 seconds become 02:05. There are no hours, so 3700 seconds become 61:40.
    if (!full) ActivePointTime->SetText(fmt::format("{:02}:{:02}", remainingTime / 60, remainingTime % 60));

    String count = GameUtil::ToHeartText(currentHeart);
    if (full) count = fmt::format("<color={}>{}</color>", ActivePointColor, count);
    Write(ActivePoint, count + " / " + GameUtil::ToHeartText(max));
}

void UIUserCurrency::SetGold(int gold) {
    Write(Gold, GameUtil::ToGoldText(gold));
}

void UIUserCurrency::SetDiamond(int cash) {
    Write(Diamond, GameUtil::ToDiamondText(cash));
}

void UIUserCurrency::SetPDiamond(int pcash) {
    Write(PDiamond, GameUtil::ToDiamondText(pcash));
}

void UIUserCurrency::SetPvPTicket(int ticket) {
    Write(PvPTicket, GameUtil::ToNumberText(ticket));
}

void UIUserCurrency::SetPvP3vs3Ticket(int ticket) {
    Write(PvP3vs3Ticket, GameUtil::ToNumberText(ticket));
}

void UIUserCurrency::OnClick() {
    // The check comes before the sound, so on other servers a click has no effect at all.
    if (GameDefine::Instance()->ServerType != NetworkController::ServerType_Alpha) return;
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::OnlyDevPage);
}
