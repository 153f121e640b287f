#pragma once

#include "game/screens/shop/UIShopWindow.h"
#include "game/ui/lists/UIListHorizontal.h"

class Image;
class Label;
class Table_Shop;
class UICommonIllustImage;
class UICommonRewardSlot;
class UICommonSpeechNPC;

/// The recommended products of all tabs.
class UIShopWindow_Lobby_List : public UIListHorizontal {
public:
    void SetListInfo(const Ref<Data_User>& userData);

protected:
    void AwakeImpl() override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

/// A recommended product, with a way to the tab that sells it.
class UIShopWindow_Lobby_ListItem : public UIListItemBase {
public:
    class LobbyPackage : public Object {
    public:
        Ref<Table_Shop> TableShop;
        Ref<Data_User> DataUser;

        bool IsSoldOut() const;
    };

    Ref<Label> TMP_Name;
    Ref<Label> TMP_Explain;
    Ref<Label> TMP_Cost;
    Ref<UICommonRewardSlot> Slot_Cost;
    Ref<Image> Image_Goods;
    Ref<GameObject> IconPref;
    Ref<GameObject> Best;
    List<Ref<GameObject>> SoldOut;
    Ref<::Button> Button_ShortCut;

    void UpdateInfo() override;
    void OnClickShortCut();

protected:
    void AwakeImpl() override;
};

/// The shop's first tab: the shopkeeper, and what she recommends.
class UIShopWindow_Lobby : public UIShopWindowBase {
public:
    Ref<UICommonSpeechNPC> NPC;
    Ref<UICommonIllustImage> NPCIllust;
    Ref<UIShopWindow_Lobby_List> List;

protected:
    void AwakeImpl() override;
    void OnEnable() override;
};

/// The products that sell diamonds, to look at only. It is built on `Call_Shop_Init_DiaWindow`.
class UIShopList_Dia : public UIListHorizontal {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIShopListItem_Dia : public UIListItemBase {
public:
    class Info : public Object {
    public:
        int ShopID = 0;
        bool Event = false;
        String Name; // text key
        String IconName;
        String CurrencyString;
        String Price; // a decimal number
        int NewPrice = 0;
        int PurchaseCount = 0;
        int MaxPurchaseCount = 0;
    };

    Ref<GameObject> EventWindow;
    Ref<GameObject> NonEventWindow;
    Ref<Label> Name;
    List<Ref<Label>> PriceTexts;
    Ref<Image> Icon;

    void UpdateInfo() override;
};
