#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

// Small pieces of display that the screens of the world share.

class Data_Character;
class Data_Team_Zovurari;
class Label;
class Sprite;
class Table_World;
class UICommonSDImage;

/// "2. Lighthouse Coast".
String NumberedWorldName(const Ref<Table_World>& world);

Ref<Sprite> GetWorldBackground(int worldID);

/// None empties the widget. One that is hidden gets the figure, but not the animation.
void ShowCharacterFigure(const Ref<UICommonSDImage>& figure, const Ref<Data_Character>& character,
                         const String& animation, bool loop = true, int index = 0);

/// The figure, level and name of a team's leader, if it has one.
void ShowLeader(const Ref<Data_Team_Zovurari>& team, const Ref<UICommonSDImage>& figure, const Ref<Label>& level,
                const Ref<Label>& name);
