/*
 * Fills the shop's lobby with recommended products, and a separate list with the products that
 * sell diamonds. A list turns shop rows into small data objects and hands them to `Refill`; its
 * items read theirs back from `_data` in `UpdateInfo`. The recommended list is built on two
 * occasions: when user data arrives while it is active, and when the window is enabled with user
 * data at hand. An item's shortcut leads out again through messages that choose the tab selling
 * the product. The diamond list needs no user data, since a message alone builds it.
 */
#include "game/screens/shop/products/UIShopWindow_Lobby.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/screens/shop/PurchaseLimit.h"
#include "game/screens/shop/products/Products.h"
#include "game/screens/shop/products/UIShopWindow_Shop.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonSpeechNPC.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using LobbyPackage = UIShopWindow_Lobby_ListItem::LobbyPackage;

void UIShopWindow_Lobby_List::AwakeImpl() {
    UIListHorizontal::AwakeImpl();
    _addContentSizeX = 200;
}

// A hidden list skips the rebuild; `UIShopWindow_Lobby::OnEnable` builds it from the window's own
// user data when the lobby is shown.
void UIShopWindow_Lobby_List::UpdateUserData(const Ref<Data_User>& userData) {
    UIListHorizontal::UpdateUserData(userData);
    if (GetGameObject()->IsActiveInTree()) SetListInfo(userData);
}

void UIShopWindow_Lobby_List::SetListInfo(const Ref<Data_User>& userData) {
    _userData = userData;
    const List<Ref<LobbyPackage>> packages;
    for (const auto& row : InShelfOrder(Table_Manager::Instance()->GetDataList(&Table_Shop::recommend, 1))) {
        packages.Add(New<LobbyPackage>());
        packages.Last()->TableShop = row;
        packages.Last()->DataUser = userData;
    }
    // Sold-out products go behind the others. The test is the same `IsSoldOut` that lights the
    // `SoldOut` objects in `UpdateInfo`, so order and display follow one rule.
    Refill({{268, -263.55f}, {390, 0}},
           SoldOutLast(packages, [](const auto& package) { return package->IsSoldOut(); }));
}

// Asks the user data for the count at each call instead of storing it, unlike `PackageInfo` in the
// package tabs, which keeps the count from when its list was built.
bool UIShopWindow_Lobby_ListItem::LobbyPackage::IsSoldOut() const {
    return PurchaseLimit{TableShop->sell_type, TableShop->sell_count, DataUser->GetShopPurchaseCount(TableShop->id)}
        .IsReached();
}

void UIShopWindow_Lobby_ListItem::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    Button_ShortCut->Clicked.Add(this, &UIShopWindow_Lobby_ListItem::OnClickShortCut);
}

void UIShopWindow_Lobby_ListItem::UpdateInfo() {
    const auto package = _data.As<LobbyPackage>();
    const Table_Shop& product = *package->TableShop;
    TMP_Name->SetText(TextManager::GetText(product.name));
    TMP_Explain->SetText(TextManager::GetText(product.expain));
    ShowProductPicture(product, Image_Goods, IconPref);
    ShowPrice(product, Slot_Cost, TMP_Cost);
    SetAllActive(SoldOut, package->IsSoldOut());
    Best->SetActive(product.recommend == 1);
}

// Turns the product's place back into a tab by undoing the offset that the target list's
// `GetPlace` adds. Place 3, for example, becomes `ShopTab` 3 - 1 = 2, which is `Growth`. The
// offsets and the order of the enums have to change together.
void UIShopWindow_Lobby_ListItem::OnClickShortCut() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const auto place = Type_ShopPlace(_data.As<LobbyPackage>()->TableShop->place_type);
    // A place outside this range has no tab to go to, so the click ends with its sound.
    if (place < Type_ShopPlace::Special || place > Type_ShopPlace::Etc2) return;
    if (place > Type_ShopPlace::Currency)
        return SendMessage(Event_Shop_Click_Tap, UIShopWindow_Tap(int(place) - UIShopWindow_CommonList::PlaceOffset));
    // Packages sit two levels deep: first the window's tab is chosen, then the tab inside it.
    SendMessage(Event_Shop_Click_Tap, UIShopWindow_Tap::Package);
    SendMessage(Event_Shop_Click_ShopTap,
                UIShopWindow_Shop::ShopTab(int(place) - UIShopWindow_Shop_ListPackage::PlaceOffset));
}

void UIShopWindow_Lobby::AwakeImpl() {
    UIShopWindowBase::AwakeImpl();
    NPCIllust->SetIllustraion("lann", false, false, false);
}

// Without user data the shopkeeper's action is not started either. If the data comes while the
// lobby is open, the list builds itself in `UpdateUserData`.
void UIShopWindow_Lobby::OnEnable() {
    if (!_userData) return;
    NPC->SetNPCAction();
    List->SetListInfo(_userData);
}

void UIShopList_Dia::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener(Call_Shop_Init_DiaWindow);
}

void UIShopList_Dia::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    if (msgID != Call_Shop_Init_DiaWindow) return;
    const List<Ref<UIShopListItem_Dia::Info>> infos;
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Shop::goods1_type, ID_Currency::Diamond)) {
        // `Event` keeps its default of false, so `UpdateInfo` shows `NonEventWindow` for these
        // entries.
        const auto info = New<UIShopListItem_Dia::Info>();
        info->Name = row->name;
        info->IconName = row->image_file;
        info->CurrencyString = row->currency;
        info->Price = row->amount;
        infos.Add(info);
    }
    Refill({{107, -215}, {210, 0}}, infos);
}

void UIShopListItem_Dia::UpdateInfo() {
    const auto info = _data.As<Info>();
    // Data that is no `Info` leaves the item showing what it showed before.
    if (!info) return;
    EventWindow->SetActive(info->Event);
    NonEventWindow->SetActive(!info->Event);
    Name->SetText(TextManager::GetText(info->Name));
    for (const Ref<Label>& label : PriceTexts) label->SetText(info->CurrencyString.Str() + info->Price.Str());
    ShowSprite(Icon, ResourceLoad::GetIcon(info->IconName));
}
