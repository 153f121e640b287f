#pragma once

#include "game/ui/lists/UIListVertical.h"

class Label;
class UICommonRewardSlot;

/// The grid of what the player holds, one tab at a time. It shows the holdings of the moment in which a tab is chosen.
class UIBag_ListSlot : public UIListVertical {
public:
    enum class TabType { Material, Use, Event, Sorvel };

    class ItemInfo : public Object {
    public:
        int Type = 0; // an `ID_Currency`: an item, or a character's pieces or tokens
        int Id = 0;
        int Count = 0;
        bool IsSelected = false;
        String Navigation;
    };

    static constexpr float SlotStart_X = 61.4f;
    static constexpr float SlotStart_Y = -58.5f;
    static constexpr float SlotSpace_X = 111.1f;
    static constexpr float SlotSpace_Y = 111.1f;
    static constexpr int ListLine = 7;

    Ref<GameObject> EmptyNotice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void ShowTab(TabType tab);
    void CreateItemList();
    void CreateSorvelList();
    void AddEntry(int type, int id, int count, const String& navigation);
    void CreateSlots();
    void Select(const Ref<ItemInfo>& selected);

    List<Ref<ItemInfo>> _listItem;
    TabType _curType = TabType::Material;
};

class UIBag_List_ItemSlot : public UIListItemBase {
public:
    Ref<Label> TMP_Count;
    Ref<UICommonRewardSlot> Slot;
    Ref<GameObject> Selected;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<UIBag_ListSlot::ItemInfo> _info;
};
