/*
 * Puts the products of a shop place on a shelf and keeps the package window's inner tabs in step.
 * A tab button only sends `Event_Shop_Click_ShopTap`; the window answers by switching lists and
 * building the chosen one, and the buttons mark themselves on the same message. `ProductList` does
 * the building for both kinds of list, which differ in how `GetPlace` derives the place from their
 * tab. Purchase count and booster state are captured in a `PackageInfo` at that moment, and items
 * draw themselves from it.
 */
#include "game/screens/shop/products/UIShopWindow_Shop.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/screens/shop/PurchaseLimit.h"
#include "game/screens/shop/products/Products.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Showing.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using PackageInfo = UIShopWindow_Shop_List_ItemPackage::PackageInfo;

namespace {

using Key = SaveManager::Key;

// The products that the player has seen, for the places from 1 on.
constexpr Key SeenProducts[] = {
    Key::New_ShopGoods_Special,  Key::New_ShopGoods_Gacha, Key::New_ShopGoods_Growth,  Key::New_ShopGoods_Awake,
    Key::New_ShopGoods_Currency, Key::New_ShopGoods_Comet, Key::New_ShopGoods_Booster,
};

/// True the first time.
bool NoteAsSeen(const Table_Shop& product) {
    // Places count from 1 and the array from 0: place 3 uses `SeenProducts[2]`, the key for
    // Growth. A place without a key, such as 0 or 8, reports false, so its products get no new
    // mark.
    if (product.place_type < 1 || product.place_type > std::ssize(SeenProducts)) return false;
    const Key seen = SeenProducts[product.place_type - 1];
    const String id = std::to_string(product.id);
    if (SaveManager::ContainsStringListItem(seen, id)) return false;
    SaveManager::AddStringListItem(seen, id);
    return true;
}

// The two checks use different ids: the subscription is matched by `goods1_id`, the vault by
// `product_id`. A subscription that is not found, or whose `expires` is 0, leaves the decision to
// the vault.
bool HasBooster(const Table_Shop& product, const Data_User& user) {
    const auto subscription =
        user.SubscriptionInfos.Find([&](const auto& info) { return info->subscription_id == product.goods1_id; });
    return (subscription && subscription->expires > 0) || user.VaultData->HasVault(product.product_id);
}

PurchaseLimit LimitOf(const PackageInfo& package) {
    return {package.TableShop->sell_type, package.TableShop->sell_count, package.Count};
}

} // namespace

void UIShopWindow_Shop::AddMessageListener() {
    UIShopWindowBase::AddMessageListener();
    AddListener(Event_Shop_Click_ShopTap);
}

void UIShopWindow_Shop::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIShopWindowBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Click_ShopTap) return;
    const ShopTab tab = data.As<ShopTab>().value_or(_curTab);
    // `exchange` stores the new tab and returns the old one. Choosing the current tab again stops
    // here, as does a message without a `ShopTab`, for which `value_or` supplies the current one.
    if (std::exchange(_curTab, tab) == tab) return;
    // Goes out before the new list is built: items drop their new mark on this message, and those
    // just filled would lose theirs.
    SendMessageImmediate(Call_ContentNotice_Update);
    ShowOnly(Lists, int(tab));
    BuildList();
}

void UIShopWindow_Shop::OnEnable() {
    BuildList();
}

// Does nothing before user data has arrived or for a tab without a list, such as `TapEnd` when
// there are five lists.
void UIShopWindow_Shop::BuildList() {
    if (_userData && Lists.HasIndex(int(_curTab)))
        Lists[int(_curTab)]->GetComponent<UIShopWindow_Shop_ListPackage>()->SetListInfo(_userData);
}

void UIShopWindow_Shop_Tab::AddMessageListener() {
    ShopTabButton::AddMessageListener();
    AddListener(Event_Shop_Click_ShopTap);
}

void UIShopWindow_Shop_Tab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ShopTabButton::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Click_ShopTap) return;
    _curTap = data.As<UIShopWindow_Shop::ShopTab>().value_or(_curTap);
    ShowChosen(_curTap == Tap);
}

void UIShopWindow_Shop_Tab::OnClickImpl() {
    // `_curTap` is not set here. It changes when the message comes back to `OnMessage`, which
    // keeps all the tab buttons in agreement, also when another sender switches the tab.
    if (_curTap != Tap) SendMessage(Event_Shop_Click_ShopTap, Tap);
}

void ProductList::UpdateUserData(const Ref<Data_User>& userData) {
    UIListHorizontal::UpdateUserData(userData);
    if (GetGameObject()->IsActiveInTree()) SetListInfo(userData);
}

void ProductList::SetListInfo(const Ref<Data_User>& userData) {
    _userData = userData;
    const Type_ShopPlace place = GetPlace();
    const List<Ref<PackageInfo>> packages;
    for (const auto& row : InShelfOrder(Table_Manager::Instance()->GetDataList(&Table_Shop::place_type, int(place)))) {
        const auto package = New<PackageInfo>();
        package->TableShop = row;
        package->UserData = userData;
        package->Count = userData->GetShopPurchaseCount(row->id);
        package->IsBoosterSouldOut = place == Type_ShopPlace::Booster && HasBooster(*row, *userData);
        packages.Add(package);
    }

    // In these two places a product keeps its position at its limit.
    const bool keepsOrder = place == Type_ShopPlace::Awake || place == Type_ShopPlace::Booster;
    // In Awake the flag is false for each package, so nothing moves. In Booster, one that runs or
    // waits in the locker goes to the end, while one merely at its limit stays put. Elsewhere
    // reaching the limit moves a product back.
    Refill({{122.6f, -260}, {250.4f, 0}}, SoldOutLast(packages, [&](const Ref<PackageInfo>& package) {
               return keepsOrder ? package->IsBoosterSouldOut : LimitOf(*package).IsReached();
           }));
}

Type_ShopPlace UIShopWindow_Shop_ListPackage::GetPlace() const {
    return Type_ShopPlace(int(Type) + PlaceOffset);
}

// The reverse of the lobby's shortcut: window tab 2 gives place 2 + 4 = 6, and the shortcut
// subtracts the same 4.
Type_ShopPlace UIShopWindow_CommonList::GetPlace() const {
    return Type_ShopPlace(int(Type) + PlaceOffset);
}

void UIShopWindow_Common::OnEnable() {
    if (_userData) List->SetListInfo(_userData);
}

void UIShopWindow_Shop_List_ItemPackage::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Call_ContentNotice_Update);
}

void UIShopWindow_Shop_List_ItemPackage::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    if (_data) NewMark->SetActive(false);
}

void UIShopWindow_Shop_List_ItemPackage::UpdateInfo() {
    const auto package = _data.As<PackageInfo>();
    const Table_Shop& product = *package->TableShop;
    SetAllActive({ToLobby, ToLocker}, false);
    Best->SetActive(product.recommend == 1);
    TMP_Name->SetText(TextManager::GetText(product.name));
    TMP_Content->SetText(TextManager::GetText(product.expain));
    ShowPrice(product, Dia, TMP_Value);
    ShowProductPicture(product, Image_Icon, IconPref);
    Event->SetActive(package->UserData && HasDoubleBonus(product, *package->UserData));
    LimitOf(*package).ShowOn(TMP_EnableCount);

    // Broader than the test used for sorting: a product in Awake or Booster that is at its limit
    // looks sold out here and still keeps its position.
    const bool isSoldOut = LimitOf(*package).IsReached() || package->IsBoosterSouldOut;
    SetAllActive(SoldOuts, isSoldOut);
    Button->Interactable = !isSoldOut;
    // On a package's first display `exchange` returns false, so `NoteAsSeen` runs and decides the
    // mark while saving the id. A second `UpdateInfo` of the same package hides it. A rebuilt list
    // starts with `NewCheck` false again, but the saved id then keeps the mark off.
    NewMark->SetActive(!std::exchange(package->NewCheck, true) && NoteAsSeen(product));
}

void UIShopWindow_Shop_List_ItemPackage::OnClickImpl() {
    OpenPopup(WindowUIName::ShopDetail, {{Event_Shop_Production_Detail, _data.As<PackageInfo>()->TableShop}},
              Timing::AtOnce);
}
