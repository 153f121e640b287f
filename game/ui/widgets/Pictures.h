#pragma once

#include "engine/object/List.h"

class Image;
class Sprite;

/// Switches the image's object on if there is a sprite, and off if there is none.
void ShowSprite(const Ref<Image>& image, const Ref<Sprite>& sprite);
/// Of sprites for the grades or steps from 1 on; none for one that has no sprite.
Ref<Sprite> SpriteOfStep(const List<Ref<Sprite>>& sprites, int step);
