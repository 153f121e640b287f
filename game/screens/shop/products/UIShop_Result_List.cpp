/*
 * Presents a purchase in steps. A message brings the product's id, `SetGoodsInfo` fills in name
 * and pictures, the clip has `ShowItems` reveal the goods, and `OnFrame` brings up the buttons
 * when the animator is through. The product has to be set before the clip reaches `ShowItems`,
 * which does nothing without one. Which message came also decides how the locker button gets to
 * the locker.
 */
#include "game/screens/shop/products/UIShop_Result_List.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/net/records/ItemInfo.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/products/Products.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIShop_Result_List::AwakeImpl() {
    UIBase::AwakeImpl();
    Buttons->SetActive(false);
    SetAllActive(Parent->GetGameObject()->GetChildren(), false);
    Button_Locker->Clicked.Add(this, &UIShop_Result_List::OnClickLocker);
    Button_Exit->Clicked.Add(this, &UIShop_Result_List::OnClickExit);
}

void UIShop_Result_List::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    SendMessage(Call_Net_PurchaseInfoUpdate);
}

void UIShop_Result_List::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Shop_Result, Event_Shop_Result_First});
}

void UIShop_Result_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Result && msgID != Event_Shop_Result_First) return;
    // Data that is no number is looked up as id 0. If no product is found, there is nothing to
    // present and the screen closes.
    const auto product = Table_Manager::Instance()->GetData<Table_Shop>(data.As<int>().value_or(0));
    if (!product) return CloseScreen();
    SetGoodsInfo(product);
    _isFirst = msgID == Event_Shop_Result_First;
}

// Settles the doubling now and keeps it in `_isDoubled`, because `ShowItems` runs later, when
// newer user data may already count this purchase. Without user data nothing is doubled.
void UIShop_Result_List::SetGoodsInfo(const Ref<Table_Shop>& shopInfo) {
    _shopInfo = shopInfo;
    // The player's data is still that from before the purchase.
    _isDoubled = _userData && HasDoubleBonus(*shopInfo, *_userData);
    TMP_Name->SetText(TextManager::GetText(shopInfo->name));
    for (const Ref<Image>& image : Image_Goods) image->Sprite = ResourceLoad::GetIcon(shopInfo->image_file);
    LockerButton->SetActive(shopInfo->instant_get == 0);
}

void UIShop_Result_List::ShowItems() {
    if (!_shopInfo) return;
    const List<Ref<GameObject>> slots = Parent->GetGameObject()->GetChildren();
    const auto goods = GoodsOf(*_shopInfo);
    // The bonus applies to the first good alone: amounts of 100 and 5 become 200 and 5.
    if (_isDoubled) goods.First()->amount *= 2;
    for (int index = 0; index < std::min(slots.Count(), goods.Count()); ++index) {
        const Network::RewardInfo& good = *goods[index];
        // Goods keep the slot of their own index, so an empty one leaves its slot hidden and the
        // next does not move up.
        if (good.amount <= 0) continue;
        slots[index]->SetActive(true);
        slots[index]->GetComponent<UIShop_Result_List_Item>()->Set(good.type, good.id, good.amount, index);
    }
}

void UIShop_Result_List::OnFrame() {
    if (!_animationPlay || Animator->GetNormalizedTime() <= 1) return;
    // Clearing the flag makes this happen once. Otherwise the next frame would show the buttons
    // again after `OnClickExit` has hidden them.
    _animationPlay = false;
    Buttons->SetActive(true);
}

void UIShop_Result_List::OnClickLocker() {
    // Bought inside the shop, the shop lies below: close this screen, then switch its tab.
    // `OnClickExit` already plays the click sound, so this branch does not.
    if (!_isFirst) {
        OnClickExit();
        return SendMessage(Event_Shop_Click_Tap, UIShopWindow_Tap::Locker);
    }
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessageImmediate(Call_Navigation_Goto, Type_Navigation::Shop_Locker_Storage);
}

void UIShop_Result_List::OnClickExit() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    Buttons->SetActive(false); // a second tap would close the screen below
    CloseScreen();
}

// For a booster, `id` names a row of `Table_Repeat_goods`, and the slot shows that row's goods and
// count; the `count` passed in is not used. If the row is missing, the slot stays as it was.
void UIShop_Result_List_Item::Set(int type, int id, int count, int) {
    if (type != ID_Currency::Booster) {
        Slot->Set(type, id, count);
        ShowSprite(Image_SubDays, nullptr);
    } else if (const auto row = Table_Manager::Instance()->GetData<Table_Repeat_goods>(id)) {
        Slot->Set(row->repeat_goods_type, row->repeat_goods_id, row->repeat_goods_count);
        ShowSprite(Image_SubDays, ResourceLoad::GetIcon(row->repeat_reward_icon));
    }
}
