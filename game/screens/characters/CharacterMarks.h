#pragma once

#include "engine/object/List.h"
#include "engine/object/Ref.h"

class Data_Character_Zovurari;
class GameObject;
class Image;
class Sprite;
class UICommonCharacterSlot;

// What tells a character's rank, wherever it is shown. The sprites are those for the values from 1 on.

void ShowGradeMark(const Ref<Image>& mark, const List<Ref<Sprite>>& sprites, const Data_Character_Zovurari& character);

/// Hidden before the first awakening.
void ShowAwakenMark(const Ref<Image>& mark, const List<Ref<Sprite>>& sprites, const Data_Character_Zovurari& character);

/// Shows that many of the row's children, and hides the row for none.
void ShowStars(const Ref<GameObject>& row, int count, bool fromTheLast = false);

/// The player has looked at it: it loses the mark of a new character, in every list and badge.
void ClearNewMark(const Data_Character_Zovurari& character);

/// With all its marks but the leader's.
void ShowPortrait(const Ref<UICommonCharacterSlot>& slot, const Data_Character_Zovurari& character);
