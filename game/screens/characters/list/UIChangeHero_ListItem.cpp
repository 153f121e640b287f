/*
 * Draws one character to choose from and announces a click with its ID. The selection is not
 * changed here; the marks only repeat the flags in `_info`.
 */
#include "game/screens/characters/list/UIChangeHero_ListItem.h"

#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/player/characters/Data_Character_Zovurari.h"

void UIChangeHero_ListItem::UpdateInfo() {
    _info = _data.As<UIChangeHero_List_SelectInfo>();
    // Without data the old look stays, and clicks are ignored.
    if (!_info) return;
    Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(_info->ZovurariData->ResourceKey());
    Selected->SetActive(_info->IsSelected);
    Equiped->SetActive(_info->IsEquiped);
}

void UIChangeHero_ListItem::OnClickImpl() {
    if (_info) SendMessage(MessageID::Evenet_HeroChange_SelectChange, _info->ZovurariData->ID());
}
