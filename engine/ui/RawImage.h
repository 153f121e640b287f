#pragma once

#include "engine/ui/Graphic.h"

/// A whole texture stretched over the object's rectangle, such as a picture from the web. None draws nothing.
class RawImage : public Graphic {
public:
    Ref<::Texture> Texture;

    /// Without a texture of its own it shows the global one of this name.
    String GlobalTexture;

protected:
    void Paint(Painter& painter) override;
};
