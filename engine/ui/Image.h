#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/IMeasurable.h"

/// The way in which an image shows more as its fill amount grows. The round ones start at the top.
enum class ImageFill { None, FromLeft, FromRight, FromBottom, FromTop, Clockwise, CounterClockwise };

/// A sprite over the object's rectangle. One that has a border is sliced: its corners keep their size, and its edges
/// stretch only along themselves.
class Image : public Graphic, public IMeasurable {
public:
    /// Without one the image draws nothing, but still takes touches.
    Ref<::Sprite> Sprite;

    /// Draws a rectangle of the image's colour while there is no sprite.
    bool Solid = false;

    /// Draws as large as fits the rectangle without distortion, lined up by the pivot.
    bool KeepAspect = false;

    ImageFill Fill = ImageFill::None;

    /// From 0 to 1; what lies beyond counts as the nearer end.
    float FillAmount = 1;

    /// Gives the object the size of the sprite, if there is one.
    void TakeNativeSize();

    float MeasureWidth() const override;
    float MeasureHeight(float width) const override;

protected:
    void Paint(Painter& painter) override;

private:
    Rect GetDrawnArea(Rect rect) const;
};
