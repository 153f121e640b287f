/*
 * Turns a row of Table_Shop into what the shop's views show: its goods, price and picture, and
 * whether the double bonus still applies. The functions keep no state; the caller passes in the
 * row and the widgets to fill.
 */
#include "game/screens/shop/products/Products.h"

#include <locale>

#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

// Empty slots keep their place, so index 0 is always goods1. Code that shows the list has to skip
// them, as UIShopDetail_List::ShowGoods does.
List<Ref<Network::RewardInfo>> GoodsOf(const Table_Shop& product) {
    const List<Ref<Network::RewardInfo>> goods;
    const auto add = [&](int type, int id, int amount) {
        goods.Add(New<Network::RewardInfo>());
        goods.Last()->type = type;
        goods.Last()->id = id;
        goods.Last()->amount = amount;
    };
    add(product.goods1_type, product.goods1_id, product.goods1_count);
    add(product.goods2_type, product.goods2_id, product.goods2_count);
    add(product.goods3_type, product.goods3_id, product.goods3_count);
    add(product.goods4_type, product.goods4_id, product.goods4_count);
    add(product.goods5_type, product.goods5_id, product.goods5_count);
    add(product.goods6_type, product.goods6_id, product.goods6_count);
    add(product.goods7_type, product.goods7_id, product.goods7_count);
    add(product.goods8_type, product.goods8_id, product.goods8_count);
    return goods;
}

// The bonus is gone once the product is in the vault or among the recorded bonus purchases. Both
// are looked up by the row's id, not by product_id.
bool HasDoubleBonus(const Table_Shop& product, const Data_User& user) {
    return product.double_event == 1 && !user.VaultData->HasVault(product.id) &&
           !user.ActivityInfo->shop_double_bonus_purchases.Contains(product.id);
}

String NameBeforeCount(int kind, int id) {
    const std::string name = GameUtil::GetRewardName(kind, id);
    // Tests the last byte in the classic locale, where only ASCII letters and digits count, so a
    // name that ends in another script gets no space. The check for an empty name must come first,
    // as back() needs a character.
    return !name.empty() && std::isalnum(name.back(), std::locale::classic()) ? name + " " : name;
}

String MoneyPriceOf(const Table_Shop& product) {
    return product.currency.Str() + product.amount.Str();
}

void ShowPrice(const Table_Shop& product, const Ref<UICommonRewardSlot>& slot, const Ref<Label>& label) {
    slot->GetGameObject()->SetActive(product.money_type != 0);
    if (product.money_type == 0) return label->SetText(MoneyPriceOf(product));
    slot->Set(product.money_type, 0, 0);
    label->SetText(std::to_string(product.price));
}

void ShowProductPicture(const Table_Shop& product, const Ref<Image>& plain, const Ref<GameObject>& holder) {
    // Most products have none, so this goes past `ResourceLoad`, which would report it as missing.
    const Template moving = Template::Load("UIBundle/icon_fx/" + product.image_file);
    // Clears the picture of the product shown before, or the pictures would pile up in a holder
    // that is used again.
    holder->DestroyChildren();
    holder->SetActive(bool(moving));
    if (moving) Instantiate(moving, holder);
    plain->Sprite = ResourceLoad::GetIcon(product.image_file);
    plain->SetEnabled(!moving);
}
