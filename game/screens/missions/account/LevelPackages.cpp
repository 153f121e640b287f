/*
 * Offers the account-level packages that the player does not own yet, one at a time. Each refresh
 * rebuilds the list from the table rows, leaves out the owned ones and hands the first to the
 * goods panel; the arrow buttons then step through the rest. Buying only sends a request, so a
 * package leaves the list when a later refresh finds it owned.
 */
#include "game/screens/missions/account/LevelPackages.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr int PackageIDs[] = {ID_ShopGoods::AccountLevelPackage1, ID_ShopGoods::AccountLevelPackage2,
                              ID_ShopGoods::AccountLevelPackage3};

// Any one of three signs is enough: a recorded purchase of the shop row, at least one of the item
// in `goods2_id`, or a vault for the product.
bool Owns(const Ref<Data_User>& user, const Ref<Table_Shop>& package) {
    return user->ActivityInfo->shop_purchases.Contains(package->id) || user->GetItemCount(package->goods2_id) > 0 ||
           user->VaultData->HasVault(package->product_id);
}

} // namespace

void UIAccountReward_GoodsInfo::SetGoodsInfo(const Ref<Table_Shop>& row) {
    _info = row;
    TMP_Name->SetText(TextManager::GetText(row->name));
    TMP_Explain->SetText(TextManager::GetText(row->expain));
    TMP_Cost->SetText(row->currency + row->amount);
    Image_Icon->Sprite = ResourceLoad::GetIcon(row->image_file);
}

// Needs a row from `SetGoodsInfo` first; the list hides this panel while it has nothing to offer.
void UIAccountReward_GoodsInfo::OnClickBuy() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Request_Shop_Commodity, _info->product_id);
}

void UIAccountReward_GoodsList::SetUserInfo(const Ref<Data_User>& userData) {
    _userData = userData;
    SetGoodsList();
}

void UIAccountReward_GoodsList::SetUserData(const Ref<Data_User>&) {
    SetGoodsList();
}

void UIAccountReward_GoodsList::UpdateUserData(const Ref<Data_User>&) {
    SetGoodsList();
}

void UIAccountReward_GoodsList::SetGoodsList() {
    _goodsList.Clear();
    _curIndex = 0;
    for (const int id : PackageIDs) {
        const auto package = Table_Manager::Instance()->GetData<Table_Shop>(id);
        if (package && !Owns(_userData, package)) _goodsList.Add(package);
    }
    AllBuy->SetActive(_goodsList.IsEmpty());
    GoodsInfo->GetGameObject()->SetActive(!_goodsList.IsEmpty());
    Pre->SetActive(_goodsList.Count() > 1);
    Next->SetActive(_goodsList.Count() > 1);
    if (!_goodsList.IsEmpty()) GoodsInfo->SetGoodsInfo(_goodsList.First());
}

void UIAccountReward_GoodsList::OnClickNext() {
    Turn(1);
}

void UIAccountReward_GoodsList::OnClickPre() {
    Turn(-1);
}

void UIAccountReward_GoodsList::Turn(int steps) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_goodsList.IsEmpty()) return;
    // Adding the count keeps a step back from the first in range: with 3 packages, index 0 and -1
    // give (0 - 1 + 3) % 3 = 2. An empty list has to return before this, or the modulo would
    // divide by zero.
    _curIndex = (_curIndex + steps + _goodsList.Count()) % _goodsList.Count();
    GoodsInfo->SetGoodsInfo(_goodsList[_curIndex]);
}
