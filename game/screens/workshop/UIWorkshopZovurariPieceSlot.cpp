/*
 * Picks the slot's kind by whether the character is new, and writes its name and count as one
 * text, such as "Name 3".
 */
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

void UIWorkshopZovurariPieceSlot::Set(const Ref<SlotInfo>& info) {
    CharacterSlot->Set(info->New ? ID_Currency::Zovurari : ID_Currency::ZovurariAvatar, info->ZovurariID, 0);
    Value->SetText(Format("{0} {1}", info->ZovurariName, info->ProducedAvaterCount));
}
