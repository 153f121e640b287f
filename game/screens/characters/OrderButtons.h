#pragma once

#include "game/ui/controls/UIButtonBase.h"

// The three buttons above a list of characters. A screen's own are these with its messages:
//
//     class UIRoster_Button_Order : public OrderButton {
//     public:
//         UIRoster_Button_Order() : OrderButton(MessageID::Event_Roster_Click_Order, MessageID::Event_Roster_Order) {}
//     };

/// Sends `click`, and shows the `CharacterOrder::Type_Sort` that the list announces with `changed`.
class SortTypeButton : public UIButtonBase {
public:
    List<Ref<GameObject>> SortTypes; // one for each

protected:
    SortTypeButton(MessageID click, MessageID changed) : _click(click), _changed(changed) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    MessageID _click;
    MessageID _changed;
};

/// The same for a `CharacterOrder::Type_Order`.
class OrderButton : public UIButtonBase {
public:
    Ref<GameObject> Up;
    Ref<GameObject> Down;

protected:
    OrderButton(MessageID click, MessageID changed) : _click(click), _changed(changed) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    MessageID _click;
    MessageID _changed;
};

/// Turns itself on and off, and sends `click` each time.
class FavoriteFilterButton : public UIButtonBase {
public:
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    explicit FavoriteFilterButton(MessageID click) : _click(click) {}

    void OnClickImpl() override;

private:
    MessageID _click;
};
