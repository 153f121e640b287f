#include "engine/ui/RawImage.h"

void RawImage::Paint(Painter& painter) {
    if (Texture) painter.DrawTexture(Texture, painter.GetRect());
}
