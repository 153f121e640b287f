/*
 * Declares the list of a piece's stats and the item that draws one of them. The list works out
 * plain numbers into Info objects, and an item only formats what its Info holds, so an item needs
 * no access to the piece.
 */
#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/lists/UIListVertical.h"

class Data_Equipment;
class Image;
class Label;
class Sprite;

class UICharacterInfo_Equipment_StatListItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Type_Attribution Attribution = Type_Attribution::None;
        int Value = 0; // the piece's own share, and that of its next level
        int NextValue = 0;
        // When set, the item hides the next value, whatever NextValue holds.
        bool IsMax = false;
        // Kept apart from both values above, and added to each when drawn.
        int EnchantValue = 0;
    };

    Ref<Image> Icon;
    Ref<Label> StatName;
    Ref<Label> StatValue;
    Ref<Label> NextStatValue;
    Ref<GameObject> Next;
    Ref<GameObject> NextBox;
    List<Ref<Sprite>> StatIcons;

    void UpdateInfo() override;
};

/// What the selected piece adds now, and after its next enhancement.
class UICharacterInfo_Equipment_StatList : public UIListVertical {
public:
    static constexpr float SlotStart_X = 124;
    static constexpr float SlotStart_Y = -19.5f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 32;
    static constexpr int ListLine = 1;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void UpdateStat();

    // Empty until a piece is first selected; UpdateStat does nothing before that.
    Ref<Data_Equipment> _currentEquipment;
};
