#pragma once

#include <gmock/gmock.h>

#include "engine/draw/Bitmap.h"
#include "engine/math/Geometry.h"

/// A frame as it was drawn. Points count in pixels from its middle with y up, so that on the default screen they are
/// those of a canvas.
class Picture {
public:
    explicit Picture(Bitmap bitmap) : _bitmap(std::move(bitmap)) {}

    const Bitmap& GetBitmap() const { return _bitmap; }

    /// The pixel that has this point as its lower left corner.
    Color At(float x, float y) const;

    /// The rectangle around all pixels that match; empty when none does.
    Rect BoundsOf(const testing::Matcher<Color>& matcher) const;
    int Count(const testing::Matcher<Color>& matcher) const;

private:
    Bitmap _bitmap;
};

/// Draws everything as it stands, without stepping a frame, and keeps it as build/pictures/NAME.png.
Picture TakePicture(const std::string& name);

/// Matches a colour none of whose channels is further off than the tolerance.
testing::Matcher<Color> IsColor(Color expected, float tolerance = 0.02f);
