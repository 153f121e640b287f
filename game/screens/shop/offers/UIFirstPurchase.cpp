/*
 * Presents a timed offer, as a popup and as a lobby button. The popup takes its offer from a
 * message, and its opening clip then fills in price, goods and time. Both a sale and the end of
 * the countdown only set _isOver; CloseIfOver acts on it when the popup is the front window. The
 * lobby button reads the offer's id from the saved data, counts down by itself and disappears at
 * zero.
 */
#include "game/screens/shop/offers/UIFirstPurchase.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/text/UIString.h"
#include "game/net/records/ItemInfo.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/InducementPurchaseChecker.h"
#include "game/screens/shop/products/Products.h"
#include "game/tables/ShopTables.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIFirstPurchase::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_Buy->Clicked.Add(this, &UIFirstPurchase::OnClickBuy);
}

void UIFirstPurchase::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Shop_FirstPurchase, Response_Shop_Commodity});
}

void UIFirstPurchase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Shop_FirstPurchase) _info = data.As<InducementPurchaseChecker>();
    // Any other window that reports itself shown clears this, which puts off the closing until the
    // popup is shown again.
    if (msgID == Event_UI_Show) _isInFront = data.As<String>() == WindowUIName::FirstPurchasePopup;
    // Only the sale of this very product counts. The flag is added to and not overwritten, so
    // another sale doesn't undo it.
    if (msgID == Response_Shop_Commodity && _info) _isOver |= data == Any(_info->TableGoods->product_id);
    // Called after every message, so a close that was put off happens as soon as the popup is back
    // in front.
    CloseIfOver();
}

void UIFirstPurchase::CloseIfOver() {
    // The order matters: _isOver is cleared only when the popup is in front, and otherwise stays
    // set for a later call.
    if (!_isInFront || !std::exchange(_isOver, false)) return;
    // Stops OnFrame, which could otherwise run the time out and ask to close again.
    _isLeftTime = false;
    CloseScreen();
}

void UIFirstPurchase::ShowItems() {
    if (!_info) return;
    TMP_Cost->SetText(MoneyPriceOf(*_info->TableGoods));
    TMP_Discount->SetText(TextManager::GetText("special_gift_box_string3"));
    _leftSecond = InducementPurchaseChecker::LeftSeconds();
    _isLeftTime = true;
    ShowTime();

    // Removes the slots of an earlier call, so that showing the items again doesn't double them.
    PareList->GetGameObject()->DestroyChildren();
    const auto goods = GoodsOf(*_info->TableGoods);
    for (int index = 0; index < goods.Count(); ++index) {
        const Network::RewardInfo& good = *goods[index];
        // Empty goods are skipped but keep their number: amounts 5, 0, 2 make Slot_0 and Slot_2.
        if (good.amount == 0) continue;
        Instantiate<UIFirstPurchase_Item>(Pre_Slot, PareList->GetGameObject(), fmt::format("Slot_{}", index))
            ->Set(good.type, good.id, good.amount);
    }
}

void UIFirstPurchase::ShowDialog() {
    DialogText->GetGameObject()->SetActive(true);
}

void UIFirstPurchase::OnClickBuy() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_info) SendMessage(Request_Shop_Commodity, _info->TableGoods->product_id);
}

void UIFirstPurchase::OnFrame() {
    if (!_isLeftTime) return;
    _deltaTime += Time::GetDelta(Clock::Game);
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    // From 2 the step to 1 is shown; the step to 0 ends the countdown without drawing it.
    _isLeftTime = --_leftSecond > 0;
    if (_isLeftTime) return ShowTime();
    _isOver = true;
    CloseIfOver();
}

void UIFirstPurchase::ShowTime() {
    TMP_Time->SetText(Format("{0} : {1}", TextManager::GetText("special_gift_box_string4"),
                             GameUtil::ToTimeString_Type1(_leftSecond)));
}

void UIFirstPurchase_Item::Set(int type, int id, int amount) {
    Slot->Set(type, id, amount);
    Slot->SetEnableBack(true);
}

void UILobby_FirstPurchase::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_First->Clicked.Add(this, [this] {
        SendMessage(Call_Audio_PlayFX, Audio::ui_button);
        // SetLeftTime turns the button on only for time left, which CheckInducement passes after
        // it has made _info.
        _info->ShowAfterPopup();
    });
}

void UILobby_FirstPurchase::SetUserData(const Ref<Data_User>& userData) {
    UIBase::SetUserData(userData);
    CheckInducement();
}

void UILobby_FirstPurchase::UpdateUserData(const Ref<Data_User>& userData) {
    UIBase::UpdateUserData(userData);
    CheckInducement();
}

void UILobby_FirstPurchase::CheckInducement() {
    const int shopID = SaveManager::GetInt(SaveManager::Key::Inducement_ID);
    // An id of 0 stands for no offer, and a time of 0 hides the button.
    if (shopID == 0) return SetLeftTime(0);
    _info = New<InducementPurchaseChecker>(_userData, shopID);
    // An offer that can't be shown any more has its saved data reset before the time left is read.
    if (!_info->IsAfterPopupViewAble()) _info->InitSaveData();
    SetLeftTime(InducementPurchaseChecker::LeftSeconds());
}

void UILobby_FirstPurchase::OnFrame() {
    // At 0 the button is already hidden, so there is nothing left to count until CheckInducement
    // sets a new time.
    if (_leftTime < 1) return;
    _deltaTime += Time::GetDelta(Clock::Real);
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    SetLeftTime(_leftTime - 1);
}

void UILobby_FirstPurchase::SetLeftTime(int seconds) {
    _leftTime = seconds;
    TMP_Time->SetText(GameUtil::ToTimeString_Type3(seconds));
    // Text, counter and visibility change together here, so the button can't outlast its time.
    FirstButton->SetActive(seconds > 0);
}
