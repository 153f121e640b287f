/*
 * Maps step 1 to index 0 and a step without a sprite to null, for which ShowSprite hides the
 * image.
 */
#include "game/ui/widgets/Pictures.h"

#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"

void ShowSprite(const Ref<Image>& image, const Ref<Sprite>& sprite) {
    image->Sprite = sprite;
    image->GetGameObject()->SetActive(bool(sprite));
}

Ref<Sprite> SpriteOfStep(const List<Ref<Sprite>>& sprites, int step) {
    return sprites.HasIndex(step - 1) ? sprites[step - 1] : nullptr;
}
