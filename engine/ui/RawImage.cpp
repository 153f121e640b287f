/*
 * Draws its own texture or else the global one.
 */
#include "engine/ui/RawImage.h"

void RawImage::Paint(Painter& painter) {
    const Ref<::Texture> shown = Texture ? Texture : ::Texture::GetGlobal(GlobalTexture);
    if (shown) painter.DrawTexture(shown, painter.GetRect());
}
