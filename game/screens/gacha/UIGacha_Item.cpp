/*
 * Shows one gacha as a banner page and turns its buttons into messages and packets. SetItemInfo
 * stores the table row and the player, then refreshes picture, prices, free draw and counters; the
 * button handlers read both, so it has to come first. Tickets and money are checked here, but a
 * draw leaves only as an event with the gacha's id, which UIGacha turns into a request. OnFrame
 * drives the countdown to the next free draw and notices the end of the banner's animation, when
 * the caller of Show or Hide gets its callback.
 */
#include "game/screens/gacha/UIGacha_Item.h"

#include "engine/anim/Animator.h"
#include "engine/math/Numbers.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GachaPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GachaTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using Network::GachaInfo;

namespace {

constexpr int Ten = 10;
constexpr int GachaWithoutRates = 5;

struct Progress {
    int drawn = 0;
    int maximum = 0;
};

// Adds up the groups: 3 of 10 and 5 of 20 give 8 of 30. Without groups both numbers stay 0, so
// callers must not divide by the maximum unchecked. The info itself must not be null.
Progress ProgressOf(const Ref<GachaInfo>& netInfo) {
    Progress sum;
    for (const auto& group : netInfo->gacha_groups) sum = {sum.drawn + group->count, sum.maximum + group->max_count};
    return sum;
}

// Gives null when no row has both the gacha and the group named in the info; ShowDraws takes that
// as nothing chosen.
Ref<Table_Gacha_custom_group> ChosenGroupOf(const Ref<GachaInfo>& netInfo) {
    return Table_Manager::Instance()->FindData<Table_Gacha_custom_group>(
        [&](const auto& row) { return row->id == netInfo->gacha && row->group == netInfo->custom_group; });
}

void ShowPrice(const Ref<UICommonRewardSlot>& slot, const Ref<Label>& label, int kind, int id, int amount) {
    slot->Set(kind, id, 0);
    label->SetText(GameUtil::NumberToText(amount));
}

} // namespace

void UIGacha_Item::AwakeImpl() {
    UIBase::AwakeImpl();
    // Read once, so that OriPosX gives the place the page had at the start, wherever it is moved
    // later.
    _curPosX = GetTransform()->GetLocalPosition().x;
    TMP_Single->SetText(Format(TextManager::GetText("ui_gacha_count"), 1));
    TMP_Multy->SetText(Format(TextManager::GetText("ui_gacha_count"), Ten));
    if (TMP_DiscoutLeftTime) TMP_DiscoutLeftTime->SetText("");

    Button_Single->Clicked.Add(this, &UIGacha_Item::OnClickSingle);
    Button_Multy->Clicked.Add(this, &UIGacha_Item::OnClickMulty);
    Button_Ad->Clicked.Add(this, &UIGacha_Item::OnclickAd);
    Button_Percentage->Clicked.Add(this, &UIGacha_Item::OnClickPercentage);
    Button_CustomSelection->Clicked.Add(this, &UIGacha_Item::OnClickCustomSelection);
    Button_CustomReselection->Clicked.Add(this, &UIGacha_Item::OnClickCustomReselection);
    Button_Help->Clicked.Add(this, &UIGacha_Item::OnClickHelp);
}

void UIGacha_Item::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_RewardVideo_End, Response_Net_Error});
}

void UIGacha_Item::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // A message may come before SetItemInfo, and HasFreeDraw would then read a null _info.
    if (!_info || !HasFreeDraw()) return;
    if (msgID == Event_RewardVideo_End) _isAddDisable = true;
    // When one of these two packets fails, the state is taken anew from the player's data. A
    // button blocked by OnclickAd thus comes back if the day's free draw was not used.
    if (data.As<Network::Packet_UserAdvertisement>() || data.As<Network::Packet_GachaFree>()) ShowFreeDraw();
}

void UIGacha_Item::OnFrame() {
    if (_isAddDisable) CountDownToFreeDraw();
    // A normalized time of 1 is the end of the clip. The animator needs no null check: Animate
    // sets _animationPlay only with an animator at hand, and ShowPicture clears it when it
    // replaces the picture.
    if (_animationPlay && _gachaPageAnimation->GetNormalizedTime() >= 1) EndAnimation();
}

// What it shows

void UIGacha_Item::SetItemInfo(const Ref<Table_Gacha_basic>& gachainfo, const Ref<Data_User>& user,
                               const Ref<GachaInfo>& netInfo) {
    _info = gachainfo;
    _userData = user;
    // A page can be filled again for another gacha, so what only some of them have goes off first.
    // This includes DisCount, so SetDiscountRate has to be called afterwards.
    SetAllActive({CustomSelection, CustomReselection, CustomCharacterInfo, Help, Free, DisCount}, false);
    // Not the last word for a custom gacha: ShowDraws switches it on with a chosen group and off
    // without one.
    Percentage->SetActive(_info->id != GachaWithoutRates);
    TMP_EnableDate->SetText(
        _info->gacha_date_string_key.IsEmpty() ? "" : TextManager::GetText(_info->gacha_date_string_key));

    ShowPicture();
    ShowPrices();
    ShowFreeDraw();
    ShowDraws(netInfo);
    ShowDrawsLeft(netInfo);
}

void UIGacha_Item::ShowPicture() {
    // The exchange stores the new name and gives back the old one. If they are equal, the picture
    // and its animation are left as they are.
    if (std::exchange(_curBannerName, _info->gacha_image) == _info->gacha_image) return;
    const Template picture = ResourceLoad::GetUIBundleObject(_info->gacha_image);
    if (!picture) return;

    Image_Banner->GetGameObject()->DestroyChildren();
    _gachaPageAnimation = Instantiate(picture, Image_Banner->GetGameObject())->GetComponentInChildren<Animator>();
    if (_gachaPageAnimation) _gachaPageAnimation->SetEnabled(false);
    // The old animator goes with its picture. If _animationPlay stayed on, OnFrame would ask the
    // new animator, which may be null.
    _animationPlay = _show = false;
}

/// Tickets go before money, and the ticket for ten before ten single ones.
void UIGacha_Item::ShowPrices() {
    const int tickets = _userData->GetItemCount(_info->ticket_id);
    if (tickets > 0) ShowPrice(SingleCostItemSlot, TMP_SingleCost, ID_Currency::Item, _info->ticket_id, 1);
    else ShowPrice(SingleCostItemSlot, TMP_SingleCost, _info->cost_type, 0, _info->cost_value);

    // With 12 single tickets and no chain ticket the price is 10 tickets; with 9 it is the full
    // chain_cost_value, and the tickets are not set against it.
    if (_userData->GetItemCount(_info->chain_ticket_id) > 0)
        ShowPrice(MultyCostItemSlot, TMP_MultyCost, ID_Currency::Item, _info->chain_ticket_id, 1);
    else if (tickets >= Ten) ShowPrice(MultyCostItemSlot, TMP_MultyCost, ID_Currency::Item, _info->ticket_id, Ten);
    else ShowPrice(MultyCostItemSlot, TMP_MultyCost, _info->cost_type, 0, _info->chain_cost_value);
}

void UIGacha_Item::ShowDraws(const Ref<GachaInfo>& netInfo) {
    const bool hasTicket = _userData->GetItemCount(_info->ticket_id) > 0;
    switch (Type_Gacha(_info->gacha_type)) {
    case Type_Gacha::Gacha_Normal:
        // A cost of 0 means that money does not buy this draw; a ticket still opens it.
        Single->SetActive(_info->cost_value > 0 || hasTicket);
        return Multy->SetActive(_info->chain_cost_value > 0 || _userData->GetItemCount(_info->chain_ticket_id) > 0);
    case Type_Gacha::Gacha_Custom:
        Help->SetActive(bool(netInfo));
        // A null info and an unknown group end alike: the page goes back to the selection.
        if (const auto group = netInfo ? ChosenGroupOf(netInfo) : nullptr) return SetCustomGacha(group, netInfo);
        return ResetCustomGacha();
    // Only tickets open a draw of this type; the cost is not looked at.
    case Type_Gacha::Gacha_Limit: Single->SetActive(hasTicket); return Multy->SetActive(HasTicketsForTen());
    default: return SetAllActive({Single, Multy}, true);
    }
}

void UIGacha_Item::ShowDrawsLeft(const Ref<GachaInfo>& netInfo) {
    const auto step = Table_Manager::Instance()->FindData<Table_Gacha_step_rate>(
        [this](const auto& row) { return row->id == _info->id && row->reset_value == 1; });
    // The test for netInfo also protects ProgressOf, which reads it unchecked. A custom gacha is
    // left out because it shows its progress in the bar.
    const bool counts = step && netInfo && _info->gacha_type != int(Type_Gacha::Gacha_Custom);
    const auto [drawn, maximum] = counts ? ProgressOf(netInfo) : Progress();
    TMP_SSRGachaLeftCount->GetGameObject()->SetActive(maximum > 0);
    // The draw after the maximum is counted too: 7 drawn of 50 gives 44, and 50 of 50 still gives
    // 1.
    TMP_SSRGachaLeftCount->SetText(Format(TextManager::GetText("ui_basic_gacha_SSR_remain_num"), maximum - drawn + 1));
}

void UIGacha_Item::SetCustomGacha(const Ref<Table_Gacha_custom_group>& groupTable, const Ref<GachaInfo>& netInfo) {
    // Keeps the group for OnClickPercentage as well, which then shows the rates of this group.
    _customInfo = groupTable;
    CustomSelection->SetActive(false);
    SetAllActive({Percentage, CustomReselection, CustomCharacterInfo, Single, Multy}, true);
    if (const auto character = Table_Manager::Instance()->GetData<Table_Character>(groupTable->sorvel1_id)) {
        CustomSelectionCharacter->Set(character->grade, character->image_key);
        CustomSelectionCharacterName->SetText(TextManager::GetText(character->name));
    }

    const auto [drawn, maximum] = ProgressOf(netInfo);
    CustomProgressValue->SetText(Format(TextManager::GetText("ui_custom_leftcountvalue"), drawn, maximum));
    // 30 of 40 fills the bar to 0.75. More draws than the maximum leave it full, and a maximum of
    // 0 is not divided by.
    CustomProgressBar->SetValue(maximum == 0 ? 0 : std::min(float(drawn) / float(maximum), 1.0f));
}

// Until a group is chosen, the selection stands in place of the draws and the rates.
void UIGacha_Item::ResetCustomGacha() {
    _customInfo = nullptr;
    SetAllActive({Percentage, CustomReselection, CustomCharacterInfo, Single, Multy}, false);
    CustomSelection->SetActive(true);
}

// Prices

bool UIGacha_Item::HasTicketsForTen() const {
    // Has to agree with ShowPrices: where this is true, the price shown is in tickets, and
    // OnClickMulty asks for no money.
    return _userData->GetItemCount(_info->chain_ticket_id) > 0 || _userData->GetItemCount(_info->ticket_id) >= Ten;
}

// Needs the row and the player from SetItemInfo. With enough tickets the discount is hidden, since
// no money is paid, but the rate is kept for Get10GachPrice.
void UIGacha_Item::SetDiscountRate(int discountRate) {
    _discountRate = discountRate;
    const bool isCheaper = discountRate > 0 && !HasTicketsForTen();
    DisCount->SetActive(isCheaper);
    TMP_DiscountCost->SetText(isCheaper ? GameUtil::ToNumberText(Get10GachPrice()) : "");
}

int UIGacha_Item::Get10GachPrice() const {
    // The reduction is rounded up, in the player's favour: 15 percent of 999 is 149.85, which
    // becomes 150 and leaves 849.
    return _info->chain_cost_value - CeilToInt(float(_discountRate) * 0.01f * float(_info->chain_cost_value));
}

// Compares the price with the one balance that cost_type names, and with neither for another type,
// which gives true. It shows the toast itself, so callers just stop on false.
bool UIGacha_Item::CanPay(int price) {
    const bool lacksPaid = _info->cost_type == ID_Currency::CashDiamond && _userData->PDiamond < price;
    const bool lacksFree = _info->cost_type == ID_Currency::Diamond && _userData->Diamond < price;
    if (!lacksPaid && !lacksFree) return true;
    ShowToast(TextManager::GetText(lacksPaid ? "ui_popup_lackpdia" : "ui_popup_lackdia"));
    return false;
}

// The free draw

bool UIGacha_Item::HasFreeDraw() const {
    return _info->gacha_type == int(Type_Gacha::Gacha_Normal) && _info->free_value == 1;
}

void UIGacha_Item::ShowFreeDraw() {
    // Without activity info the day's draw counts as not yet played.
    _isAddDisable = HasFreeDraw() && _userData->ActivityInfo && _userData->ActivityInfo->daily_play_free_gacha;
    // In seconds. Each refresh reads it again, which corrects what the countdown has drifted.
    _adLeftTime = _userData->TimeLeftUntilMidnight();
    Button_Ad->GetGameObject()->SetActive(HasFreeDraw());
    AdOff->SetActive(_isAddDisable);
    ShowTimeToFreeDraw();
}

void UIGacha_Item::CountDownToFreeDraw() {
    // Frames are added up on the real clock until a second is full, so the label is written about
    // once a second and not in each frame.
    _deltaTime += Time::GetDelta(Clock::Real);
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    // At 0 the day is over and the button opens again. Clearing the flag also stops OnFrame from
    // counting on.
    if (--_adLeftTime > 0) return ShowTimeToFreeDraw();
    _isAddDisable = false;
    AdOff->SetActive(false);
}

void UIGacha_Item::ShowTimeToFreeDraw() {
    // 3725 seconds give 1 hour, 2 minutes and 5 seconds.
    TMP_AdTime->SetText(Format(TextManager::GetText("ui_guild_left_time"), _adLeftTime / 3600, _adLeftTime % 3600 / 60,
                               _adLeftTime % 60));
}

// Buttons

void UIGacha_Item::PlayClick() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
}

void UIGacha_Item::NoteDraw(bool byVideo) {
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::GachaType, _info->gacha_type);
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Gacha_AD, byVideo ? 1 : 0);
}

void UIGacha_Item::OnClickSingle() {
    PlayClick();
    // A ticket is asked for first, so a player who has one sees no toast about money.
    if (_userData->GetItemCount(_info->ticket_id) > 0 || CanPay(_info->cost_value))
        SendMessage(Event_Gacha_Single, _info->id);
}

void UIGacha_Item::OnClickMulty() {
    PlayClick();
    // The money check uses the discounted price, the same that SetDiscountRate shows.
    if (!HasTicketsForTen() && !CanPay(Get10GachPrice())) return;
    SendMessage(Event_Gacha_Multy, _info->id);
    NoteDraw(false);
}

void UIGacha_Item::OnclickAd() {
    if (_isAddDisable) return;
    NoteDraw(true);
    PlayClick();
    // Carries the id ahead of the video, as the message that starts the video names no gacha.
    SendMessage(Event_Gacha_ReadyFree, _info->id);
    SendMessage(Call_RewardVideo_Play);
    // Blocks a second click at once, before the server knows of the draw. OnMessage takes it back
    // if the request fails.
    _isAddDisable = true;
}

void UIGacha_Item::OnClickPercentage() {
    PlayClick();
    if (_customInfo) OpenPopup(WindowUIName::GachaPercentage, {{Evnet_Gacha_Percentage_CustomGacha, _customInfo}});
    else OpenPopup(WindowUIName::GachaPercentage, {{Evnet_Gacha_Percentage, _info->id}});
}

void UIGacha_Item::OnClickCustomSelection() {
    PlayClick();
    OpenPopup(WindowUIName::GachaCustomPopup, {{Event_Gacha_SelectionCustomGachaID, _info->id}});
}

void UIGacha_Item::OnClickCustomReselection() {
    PlayClick();
    // The request has no callback. The page returns to the selection when SetItemInfo gets an info
    // whose group matches no row.
    ShowYesNoDialog(TextManager::GetText("msg_popup_custom_reset"),
                    {this, [this] { _reset->Send(New<Network::Packet_GachaCustomReset>(_info->id), nullptr); }});
}

void UIGacha_Item::OnClickHelp() {
    OpenPopup(WindowUIName::Help, {{Event_Help_Tab_Change, ID_ToolTip::CustomGacha}}, Timing::AtOnce);
}

// Coming and going

float UIGacha_Item::OriPosX() const {
    return _curPosX;
}

void UIGacha_Item::Show(bool next, const Callback<void()>& callback) {
    // The object has to be switched on here, since EndAnimation switched it off at the end of the
    // last Hide.
    GetGameObject()->SetActive(true);
    Controls->SetActive(true);
    GetGameObject()->MoveToLast();
    Animate(true, next ? "Gacha_banner_animation_1_start" : "Gacha_banner_animation_1_start_r", callback);
}

void UIGacha_Item::Hide(bool next, const Callback<void()>& callback) {
    // The controls go at once, while the page itself stays until its clip is over.
    Controls->SetActive(false);
    Animate(false, next ? "Gacha_banner_animation_1_end" : "Gacha_banner_animation_1_end_r", callback);
}

void UIGacha_Item::Animate(bool show, const String& clip, const Callback<void()>& callback) {
    // Both values are stored before the early return, because EndAnimation uses them. Without an
    // animator the page switches at once, and the callback runs within this call.
    _show = show;
    _animationCallBack = callback;
    if (!_gachaPageAnimation) return EndAnimation();
    _animationPlay = true;
    _gachaPageAnimation->SetEnabled(true);
    _gachaPageAnimation->Play(clip);
}

void UIGacha_Item::EndAnimation() {
    _animationPlay = false;
    if (!_show && _gachaPageAnimation) _gachaPageAnimation->SetEnabled(false);
    GetGameObject()->SetActive(_show);
    // The member is emptied before the call, so the callback may start another Show or Hide
    // without its new callback being wiped out.
    std::exchange(_animationCallBack, nullptr)();
}
