#pragma once

#include "engine/object/String.h"
#include "engine/scene/Component.h"

class Label;
class UICommonRewardSlot;

/// A character that the workshop has made.
class UIWorkshopZovurariPieceSlot_SlotInfo : public Object {
public:
    int ZovurariID = 0;
    String ZovurariResourceKey;
    String ZovurariName;
    int ZovurariGrade = 0;
    int ProducedAvaterCount = 1;
    bool New = false; // the player did not have it
};

/// Shows such a character: as a card if it is new, else as a token.
class UIWorkshopZovurariPieceSlot : public Component {
public:
    using SlotInfo = UIWorkshopZovurariPieceSlot_SlotInfo;

    Ref<UICommonRewardSlot> CharacterSlot;
    Ref<Label> Value;

    void Set(const Ref<SlotInfo>& info);
};
