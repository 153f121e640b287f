#pragma once

#include "engine/ui/Graphic.h"

/// A sprite in the world: its pivot on the object's position, 100 of its units to one of the object's.
class SpriteRenderer : public Graphic {
public:
    SpriteRenderer() { TakesTouches = false; }

    Ref<::Sprite> Sprite;

protected:
    void Paint(Painter& painter) override;
};
