/*
 * Declares the list of characters and the buttons that steer it. A button's click message reaches
 * the list, which owns the setting and changes it; for the sort type and the order it then sends
 * the new value back in a change message.
 */
#pragma once

#include "game/screens/characters/CharacterOrder.h"
#include "game/screens/characters/OrderButtons.h"
#include "game/ui/lists/UIListVertical.h"

/// The cards of the owned characters. The information screen above it pages through them in this list's order.
class UICharacterManagement_List : public UIListVertical {
public:
    using Type_Sort = CharacterOrder::Type_Sort;
    using Type_Order = CharacterOrder::Type_Order;

    // Refill takes these as the start position, the spacing and the line setting of the cards.
    static constexpr float SlotStart_X = 220;
    static constexpr float SlotStart_Y = -70;
    static constexpr float SlotSpace_X = 420;
    static constexpr float SlotSpace_Y = 135;
    static constexpr int ListLine = 3;

    Ref<GameObject> EmptyNotice;

    void UpdateList();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void CreateSlots(const List<Ref<Data_Character_Zovurari>>& infos);
    // The step is 1 for the next character and -1 for the previous one, counted in _zovuraris.
    void Page(const Ref<Data_Character_Zovurari>& shown, int step);

    List<Ref<Data_Character_Zovurari>> _zovuraris; // as shown
    bool _favorite = false;                        // only the favourites
    // The settings live only in this object, so a new list begins with these values again.
    Type_Sort _sortType = Type_Sort::Grade;
    Type_Order _orderType = Type_Order::Down;
};

class UICharacterManagement_Button_SortType : public SortTypeButton {
public:
    UICharacterManagement_Button_SortType()
        : SortTypeButton(MessageID::Event_CharacterManagement_Click_SortType,
                         MessageID::Event_CharacterManagement_ChangeSortType) {}
};

class UICharacterManagement_Button_Order : public OrderButton {
public:
    UICharacterManagement_Button_Order()
        : OrderButton(MessageID::Event_CharacterManagement_Click_Order,
                      MessageID::Event_CharacterManagement_ChangeOrder) {}
};

// Passes a single message ID where the other two pass a pair, as the list announces nothing when
// the filter flips.
class UICharacterManagement_Button_Favorite : public FavoriteFilterButton {
public:
    UICharacterManagement_Button_Favorite()
        : FavoriteFilterButton(MessageID::Event_CharacterManagement_Click_Favorite) {}
};
