/*
 * Draws the sprite with its pivot on the object's origin.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/ui/Canvas.h"

void SpriteRenderer::Paint(Painter& painter) {
    if (!Sprite) return;
    const Vector2 size = Sprite->GetSize() / Canvas::UnitsPerWorldUnit;
    // A size of 2 by 1 with the pivot (0.5, 0) begins at (-1, 0).
    const Vector2 corner = -size * Sprite->GetPivot();
    painter.DrawSprite(*Sprite, {corner.x, corner.y, size.x, size.y});
}
