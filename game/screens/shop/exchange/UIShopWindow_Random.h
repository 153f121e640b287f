#pragma once

#include "game/net/records/ShopRecords.h"
#include "game/screens/shop/UIShopWindow.h"
#include "game/ui/lists/UIListHorizontal.h"

class Label;
class UICommonRewardSlot;

/// The tab of the goods for gold, which the server changes from time to time. It asks for them whenever it is shown.
class UIShopWindow_Random : public UIShopWindowBase {
protected:
    void OnEnable() override;
};

/// Lists the offers, counts their time down, and asks for the next ones.
class UIShopWindow_Trade_List_Random : public UIListHorizontal {
public:
    Ref<Label> TMP_Duration;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void UpdateImpl() override;

private:
    void ShowOffers(const Ref<Network::RandomShopInfo>& shop);
    /// After a purchase; each offer keeps its place.
    void RefreshOffers(const Ref<Network::RandomShopInfo>& shop);
    void NoteNextChange();
    void ShowDuration();

    int _duration = 1; // seconds; below 0 while the next offers are asked for
    float _deltaTime = 0;
};

class UIShopWindow_Trade_List_ItemRandom : public UIListItemBase {
public:
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Stock;
    Ref<Label> TMP_Cost;
    Ref<UICommonRewardSlot> Slot_Prod;
    Ref<GameObject> SoldOut;
    Ref<GameObject> SoldOutBack;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};
