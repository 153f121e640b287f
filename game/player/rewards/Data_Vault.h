#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Network {
class VaultInfo;
}

/// The locker of purchases that wait to be collected.
class Data_Vault : public Object {
public:
    List<Ref<Network::VaultInfo>> Vaults;
    int Count = 0; // follows purchases and collections until the server sends the list again

    void SetInfos(const List<Ref<Network::VaultInfo>>& vaults);
    void AddCount();
    void MinusCount();

    Ref<Network::VaultInfo> GetVaultInfoByID(const String& id) const;
    Ref<Network::VaultInfo> GetVaultInfo(const String& productID) const;
    Ref<Network::VaultInfo> GetVaultInfo(int shopID) const;
    bool HasVault(const String& productID) const;
    bool HasVault(int shopID) const;
};
