#pragma once

#include "game/screens/bag/UIBag_ListSlot.h"

class UICommonItemNavigationList;

/// The entry that was selected last, with the places where it is to be had or those where it is used.
class UIBag_SelectedItem : public UIBase {
public:
    enum class NaviTag { Get, Use };

    Ref<Label> TMP_Count;
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Explain;
    Ref<UICommonRewardSlot> Slot;
    Ref<UICommonItemNavigationList> NaviList;
    Ref<UICommonItemNavigationList> UseNaviList;
    Ref<GameObject> NoSelection; // covers the panel until there is an entry to show

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetSelectInfo(const Ref<UIBag_ListSlot::ItemInfo>& info);
    void ShowPlaces(NaviTag tag);
};
