#pragma once

#include "game/screens/shop/UIShopWindow.h"
#include "game/ui/lists/UIListHorizontal.h"

class Image;
class Label;
class Table_Shop;
class UICommonRewardSlot;
enum class Type_ShopPlace;

/// The tab of the packages, which has tabs of its own.
class UIShopWindow_Shop : public UIShopWindowBase {
public:
    enum class ShopTab { Event, Summon, Growth, Advancement, Expendable, TapEnd };

    List<Ref<GameObject>> Lists; // each with a `UIShopWindow_Shop_ListPackage`, in the order of the tabs

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnable() override;

private:
    void BuildList();

    ShopTab _curTab = ShopTab::Event;
};

class UIShopWindow_Shop_Tab : public ShopTabButton {
public:
    UIShopWindow_Shop::ShopTab Tap = UIShopWindow_Shop::ShopTab::Event;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    UIShopWindow_Shop::ShopTab _curTap = UIShopWindow_Shop::ShopTab::Event;
};

/// The products of one place.
class ProductList : public UIListHorizontal {
public:
    void SetListInfo(const Ref<Data_User>& userData);

protected:
    void UpdateUserData(const Ref<Data_User>& userData) override;
    virtual Type_ShopPlace GetPlace() const = 0;
};

class UIShopWindow_Shop_ListPackage : public ProductList {
public:
    static constexpr int PlaceOffset = 1; // from a tab's number to that of its place

    UIShopWindow_Shop::ShopTab Type = UIShopWindow_Shop::ShopTab::Event;

protected:
    Type_ShopPlace GetPlace() const override;
};

class UIShopWindow_CommonList : public ProductList {
public:
    static constexpr int PlaceOffset = 4;

    UIShopWindow_Tap Type = UIShopWindow_Tap::StarLight;

protected:
    Type_ShopPlace GetPlace() const override;
};

/// A tab with one list of products.
class UIShopWindow_Common : public UIShopWindowBase {
public:
    Ref<UIShopWindow_CommonList> List;

protected:
    void OnEnable() override;
};

/// A product on its shelf. A tap opens the popup that sells it.
class UIShopWindow_Shop_List_ItemPackage : public UIListItemBase {
public:
    class PackageInfo : public Object {
    public:
        Ref<Table_Shop> TableShop;
        Ref<Data_User> UserData;
        bool IsBoosterSouldOut = false; // it runs, or waits in the locker
        int Count = 0;                  // of purchases
        bool NewCheck = false;          // it has been shown
    };

    Ref<Label> TMP_Name;
    Ref<Label> TMP_Content;
    Ref<Label> TMP_Value;
    Ref<Label> TMP_EnableCount;
    Ref<UICommonRewardSlot> Dia;
    Ref<Image> Image_Icon;
    Ref<GameObject> IconPref;
    Ref<GameObject> Best;
    Ref<GameObject> Event; // marks the double bonus
    Ref<GameObject> NewMark;
    // Never shown; either may be none.
    Ref<GameObject> ToLobby;
    Ref<GameObject> ToLocker;
    List<Ref<GameObject>> SoldOuts;

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};
