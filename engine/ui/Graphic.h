#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/GameObject.h"

/// Anything that is drawn with a colour, in a canvas or in the world. By itself it draws nothing, and serves as an
/// area that takes touches.
class Graphic : public Component {
public:
    /// Whether its rectangle catches the pointer, and so shields what lies behind.
    bool TakesTouches = true;

    ::Blend Blend = ::Blend::Normal;

    /// In the world a higher order is in front, whatever the z. In a canvas only the canvas's order counts.
    int SortingOrder = 0;

    /// Multiplies all that the graphic paints.
    Color GetColor() const { return _color; }
    void SetColor(Color color) { _color = color; }
    float GetAlpha() const { return _color.a; }
    void SetAlpha(float alpha) { _color.a = alpha; }

protected:
    /// Called for each camera that shows the graphic, and never while nothing is drawn.
    virtual void Paint(Painter& painter) {}

private:
    friend class Renderer;

    Color _color;
};
