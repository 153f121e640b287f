#pragma once

#include "engine/object/String.h"
#include "engine/scene/Component.h"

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

class UIWorkshopZovurariPieceSlot : public Component {
public:
    using SlotInfo = UIWorkshopZovurariPieceSlot_SlotInfo;
};
