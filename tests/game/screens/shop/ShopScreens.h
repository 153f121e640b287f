/*
 * Shared ground for the shop tests: looking up a product's row, putting a parcel in the locker,
 * opening the shop on a tab, and clicking or reading its lists. The fixture adds these to
 * OfflineScreen, whose stage opens the screens.
 */
#pragma once

#include "engine/text/DateTime.h"
#include "engine/ui/Button.h"
#include "game/net/packets/ShopPackets.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "tests/support/OfflineScreen.h"
#include "tests/support/Tables.h"

inline Ref<Table_Shop> Product(int id) {
    return Table_Manager::Instance()->GetData<Table_Shop>(id);
}

// Every parcel gets the same id and name, so tests can tell them apart by product alone.
inline Ref<Network::VaultInfo> PutInLocker(const Ref<Data_User>& user, const String& productID) {
    const auto vault = New<Network::VaultInfo>();
    vault->_id = "parcel";
    vault->product_id = productID;
    vault->string_id = "shop_pinch_name";
    user->VaultData->Vaults.Add(vault);
    return vault;
}

class ShopScreens : public OfflineScreen {
protected:
    void OpenShop(UIShopWindow_Tap tab) { stage.Open(WindowUIName::Shop, {{MessageID::Event_Shop_Click_Tap, tab}}); }

    /// Before any frame has passed.
    static void ClickTwice(const String& path) {
        // The button is looked up once, so the second click reaches it even if the first has
        // closed its screen.
        const Ref<Button> button = FindActive(path)->GetComponent<Button>();
        button->Click();
        button->Click();
        StepFrames(3);
    }

    static bool IsUsable(const String& path) { return FindActive(path)->GetComponent<Button>()->IsUsable(); }

    /// What that label says in each slot of a list.
    static std::vector<std::string> Column(const String& list, const String& label) {
        std::vector<std::string> texts;
        // The number of texts so far is the index of the next slot. Reading ends at the first slot
        // not shown, and an empty list gives no texts.
        while (IsShown(fmt::format("{}/Slot_{}", list, texts.size())))
            texts.push_back(TextOf(fmt::format("{}/Slot_{}/{}", list, texts.size(), label)));
        return texts;
    }
};
