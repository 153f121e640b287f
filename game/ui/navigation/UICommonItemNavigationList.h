#pragma once

#include "game/core/Type_Navigation.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class RichLabel;

/// One place where an item is to be had, or is used. A tap goes there.
class UICommonItemNaviationItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        int CurrencyID = 0;
        int ItemID = 0;
        Type_Navigation Navigation = Type_Navigation::Shop;
    };

    Ref<RichLabel> NaviSiteLabel;
    Ref<Image> Image_Mark;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<Info> _info;
};

class UICommonItemNavigationList : public UIListVertical {
public:
    static constexpr float SlotStart_X = 164;
    static constexpr float SlotStart_Y = -27.8f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 55;
    static constexpr int ListLine = 1;

    /// The numbers in an item's list of places, such as `GameUtil::GetNavigation` gives. What is no number is left out.
    static List<int> ParseNaviList(const String& navigations);

    void CreateNaviList(const List<int>& idList, int currencyID, int itemID);
    void CreateSlots(const List<Ref<UICommonItemNaviationItem::Info>>& infoList);
};
