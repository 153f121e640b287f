#pragma once

#include "engine/math/Color.h"
#include "game/core/bus/MessageListener.h"

// What an action costs, and whether the player can pay it.

class Button;
class Data_User;
class Label;
class Sprite;

/// Whether the player holds that many of the item. If not, a toast says what is lacking.
bool CheckMaterial(const Data_User& user, int itemID, int count);

/// Writes a count into the label on its object: in red while there is too little, else in the label's own colour.
class UIMaterialString : public Component {
public:
    /// Red below 1.
    void Set(int needCount);
    /// "3/5".
    void Set(int needCount, int possessionCount);
    /// The price alone.
    void SetCost(int needCount, int currentCost);
    /// "3/5" for a counter that runs up or down; grey once it is at its end.
    void SetCount(int maxCount, int currentCount, bool IsAsc);
    /// Leaves the colour as it is.
    void SetText(const String& text);

protected:
    void OnCreate() override;

private:
    void Write(const String& text, bool isFine, Color otherwise);
    void NoteColor();

    std::optional<Color> _originColor; // noted at creation, or at a writing that comes before it
};

/// The icon of a button that costs something. It switches the button off while there is too little.
class UIMaterialImage : public Component {
public:
    List<Ref<Sprite>> Sprites; // for enough, and for too little
    Ref<Button> TargetButton;  // may be none

    void Set(bool enable);
    /// `standardCost` is what the player holds.
    void Set(int needCost, int standardCost);
};

/// What it costs to enter a stage, and beside it the price that an event makes of that.
class UICommonEnterCost : public MessageListener {
public:
    Color EventColor; // of the usual cost during an event
    Ref<Label> DefaultCost;
    Ref<Label> EventCost;
    Ref<GameObject> CostEvnet;

    void SetCost(int defaultCost, int eventCost, bool isEvent);
};
