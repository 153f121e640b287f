/*
 * Runs the shop's detail popup, which shows either a product to buy or a locker entry to collect.
 * The type of the data in a message decides which: a Table_Shop leads to ShowProduct and a
 * VaultInfo to ShowVault, and both fill the same goods list and header. Buying goes through
 * _purchase for the two kinds of diamonds and through Request_Shop_Commodity for the rest. The
 * ways out of the popup all pass through Close, which acts once.
 */
#include "game/screens/shop/products/UIShopDetail_List.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/products/Products.h"
#include "game/screens/shop/products/UIShopWindow_Locker.h"
#include "game/screens/shop/products/UIShopWindow_Shop.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using namespace Network;

void UIShopDetail_List::AwakeImpl() {
    UIListVertical::AwakeImpl();
    const auto bind = [this](const Ref<Button>& button, auto action) {
        button->Clicked.Add(this, [this, action] {
            SendMessage(Call_Audio_PlayFX, Audio::ui_button);
            // The click is heard in any case, but nothing happens while a purchase is under way or
            // after the popup has closed, so a quick second tap cannot buy or collect again.
            if (!_closed && !_purchase->IsOpen()) action();
        });
    };
    bind(Button_Cancel, [this] { Close(); });
    bind(Button_Ok, [this] { Buy(); });
    bind(Button_Get, [this] { Collect(); });
    if (Button_Detail) bind(Button_Detail, [] {});
}

void UIShopDetail_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Shop_Production_Detail, Event_Shop_Vault_Detail, Response_Shop_Commodity});
}

void UIShopDetail_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (const auto product = data.As<Table_Shop>()) ShowProduct(product);
    if (const auto vault = data.As<VaultInfo>()) ShowVault(vault);
    if (msgID == Event_UI_Show) _isInFront = data.As<String>() == WindowUIName::ShopDetail;
    // A locker entry is left out, since a sale of the same product does not concern it.
    if (msgID == Response_Shop_Commodity && _info && !_vault) _isSold |= data == Any(_info->product_id);
    // The sale may be reported while another popup lies on top. The flag is read and reset only in
    // front, so until then it stays set and the popup closes when it is shown again.
    if (_isInFront && std::exchange(_isSold, false)) Close();
}

void UIShopDetail_List::ShowProduct(const Ref<Table_Shop>& product) {
    _info = product;
    ShowGoods(GoodsOf(*product), HasDoubleBonus(*product, *_userData));
    ShowHeader();
}

// The entry names its product by product_id, and the row may be missing. The bonus is read from
// the amounts: with goods1_count 100, a first reward of 200 is marked as doubled and one of 100 is
// not. The checks for the row and the first reward come first, because either may be null.
void UIShopDetail_List::ShowVault(const Ref<VaultInfo>& vault) {
    _vault = vault;
    _info = Table_Manager::Instance()->GetData(&Table_Shop::product_id, vault->product_id);
    const Ref<RewardInfo> first = vault->rewards.IsEmpty() ? nullptr : vault->rewards.First();
    ShowGoods(vault->rewards, _info && first && _info->double_event == 1 && _info->goods1_count != first->amount);
    ShowHeader();
    BuyButton->SetActive(false);
    GetButton->SetActive(true);
}

// Without a row the name and cost are blank, and the currency slot is hidden.
void UIShopDetail_List::ShowHeader() {
    TMP_Name->SetText(_info ? TextManager::GetText(_info->name) : "");
    ShowSprite(Image_Icon, _info ? ResourceLoad::GetIcon(_info->image_file) : nullptr);
    if (_info) return ShowPrice(*_info, Dia, TMP_Cost);
    TMP_Cost->SetText("");
    Dia->GetGameObject()->SetActive(false);
}

void UIShopDetail_List::ShowGoods(const List<Ref<RewardInfo>>& goods, bool doubled) {
    const List<Ref<UIShopDetail_List_Item::ProductionInfo>> entries;
    for (const Ref<RewardInfo>& good : goods) {
        // Drops the empty slots that GoodsOf leaves in its list.
        if (!good || good->amount <= 0) continue;
        const auto entry = New<UIShopDetail_List_Item::ProductionInfo>();
        entry->ID = good->id;
        entry->Type = good->type;
        entry->Amount = good->amount;
        entry->DoubleEvent = doubled;
        entries.Add(entry);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, entries);
}

void UIShopDetail_List::Buy() {
    if (!_info) return;
    const bool isPaid = _info->money_type == ID_Currency::CashDiamond;
    // Anything not priced in diamonds is requested by product_id, and the popup stays open until
    // Response_Shop_Commodity names that product.
    if (!isPaid && _info->money_type != ID_Currency::Diamond)
        return SendMessage(Request_Shop_Commodity, _info->product_id);
    // A balance equal to the price is enough: at a price of 300, 299 opens the popup about the
    // lack and 300 buys.
    if (_userData->GetCurrentcyCount(_info->money_type, 0) < _info->price)
        return OpenPopup(isPaid ? WindowUIName::ShopLackPopup : WindowUIName::ShopDiaLackPopup, {}, Timing::AtOnce);

    const auto packet = New<Packet_ShopGeneral>(_info->id);
    // The callback holds on to the packet because the rewards are read from its response.
    _purchase->Send(packet, Callback(this, [this, packet] {
                        Close();
                        ShowRewards(packet->Response->rewards);
                    }));
}

// Needs _vault, which ShowVault sets before it shows the button. The claim is sent without waiting
// here for its answer.
void UIShopDetail_List::Collect() {
    Close();
    SendMessage(Request_Net_Packet, UIShopWindow_List_Locker::MakeClaim(_vault));
}

void UIShopDetail_List::Close() {
    // Nothing sets _closed back, so CloseScreen runs once however many paths lead here.
    if (!std::exchange(_closed, true)) CloseScreen();
}

void UIShopDetail_List_Item::UpdateInfo() {
    const auto entry = _data.As<ProductionInfo>();
    const auto show = [this](int kind, int id, int count, const String& remark) {
        Slot->Set(kind, id, count);
        TMP_Name->SetText(Format("{0}x{1}{2}", NameBeforeCount(kind, id), GameUtil::NumberToText(count), remark));
    };
    // A booster stands for a delivery that repeats, so the goods it delivers are shown in its
    // place, with a remark after the count, as in "Beeswax x100" and then the text of
    // repeat_script. An id without a row leaves the entry as it was.
    if (entry->Type != ID_Currency::Booster) show(entry->Type, entry->ID, entry->Amount, "");
    else if (const auto row = Table_Manager::Instance()->GetData<Table_Repeat_goods>(entry->ID))
        show(row->repeat_goods_type, row->repeat_goods_id, row->repeat_goods_count,
             " " + TextManager::GetText(row->repeat_script));
    else return;
    DoubleEvent->SetActive(entry->DoubleEvent);
    ItemWindow->SetAnchoredPosition({0, entry->DoubleEvent ? EventPositionY : 0});
}

// Closes from the top down, first this popup and then the product, before it asks for the other
// tab.
void UIShop_Lack_Popup_Button::OnClickImpl() {
    CloseScreen();
    MessageManager::SendMessage(Call_UI_Pop); // the product below
    SendMessage(Event_Shop_Click_ShopTap, UIShopWindow_Shop::ShopTab::Expendable);
}
