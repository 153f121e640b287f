/*
 * Declares the list of potions and its entries. The list keeps one `Info` for each potion and
 * renews the stock in it, while each entry keeps the state of its own hold and the character it
 * would feed.
 */
#pragma once

#include "game/ui/lists/UIListVertical.h"

class Data_Character_Zovurari;
class Image;
class Label;
class Table_Item;
class UICommonRewardSlot;

/// One kind of potion. The `HoldRepeat` of its template calls the three public steps of a hold.
class UICharacterInfo_Level_ListItem : public UIListItemBase {
public:
    // What the list tells an entry. `Count` is the stock, and an entry below 1 is disabled.
    class Info : public Object {
    public:
        Ref<Table_Item> LevelUpItemData;
        Ref<Data_User> UserData;
        int Count = 0;
    };

    Ref<Label> Name;
    Ref<Label> Explanation;
    Ref<UICommonRewardSlot> ItemSlot;
    Ref<Image> CostButtonImage; // only the template's
    // Active while the user has none of this potion; `OnPress` and `OnRelease` then do nothing.
    Ref<GameObject> Disable;

    // Must succeed before `UpdateCount` has any effect. It refuses a disabled entry, a missing
    // character and one at the maximum level.
    void OnPress();
    /// Uses one.
    void UpdateCount();
    void OnRelease();

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateText();
    void SetEnable(bool enable);
    void UseForTutorial();

    Ref<Info> _info;
    Ref<Data_Character_Zovurari> _currentZovurari;
    bool _press = false; // the hold still feeds
};

class UICharacterInfo_Level_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 283;
    static constexpr float SlotStart_Y = -49;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 94;
    static constexpr int ListLine = 1;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void CreateList();

    // Empty until the user arrives, which is also how the list knows that it has yet to be built.
    List<Ref<UICharacterInfo_Level_ListItem::Info>> _infos;
};
