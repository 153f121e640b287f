/*
 * Keeps the purchases waiting for collection and a separate count of them. SetInfos brings the two
 * into line; between calls only the count moves, so the lookups still answer from the last list.
 */
#include "game/player/rewards/Data_Vault.h"

#include "game/net/records/ShopRecords.h"
#include "game/player/OrDefault.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"

void Data_Vault::SetInfos(const List<Ref<Network::VaultInfo>>& vaults) {
    Vaults = OrDefault(vaults);
    Count = Vaults.Count();
}

void Data_Vault::AddCount() {
    ++Count;
}

void Data_Vault::MinusCount() {
    // Stops at 0, so a collection too many cannot make the count negative.
    Count = std::max(Count - 1, 0);
}

Ref<Network::VaultInfo> Data_Vault::GetVaultInfoByID(const String& id) const {
    // An empty id could otherwise match a record that has no id itself.
    if (id.IsEmpty()) return nullptr;
    return Vaults.Find([&](const auto& vault) { return vault && vault->_id == id; });
}

Ref<Network::VaultInfo> Data_Vault::GetVaultInfo(const String& productID) const {
    return Vaults.Find([&](const auto& vault) { return vault && vault->product_id == productID; });
}

Ref<Network::VaultInfo> Data_Vault::GetVaultInfo(int shopID) const {
    // Records carry product ids, so the shop id is translated through the shop table first.
    const auto goods = Table_Manager::Instance()->GetData(&Table_Shop::id, shopID);
    return goods ? GetVaultInfo(goods->product_id) : nullptr;
}

bool Data_Vault::HasVault(const String& productID) const {
    return GetVaultInfo(productID) != nullptr;
}

bool Data_Vault::HasVault(int shopID) const {
    return GetVaultInfo(shopID) != nullptr;
}
