#include "tests/support/Pictures.h"

#include "engine/draw/Display.h"
#include "engine/math/Numbers.h"
#include "tests/support/Printers.h"

namespace {

struct ColorMatcher {
    using is_gtest_matcher = void;

    bool MatchAndExplain(Color color, std::ostream*) const {
        const Color off = color - expected;
        return std::max({std::abs(off.r), std::abs(off.g), std::abs(off.b), std::abs(off.a)}) <= tolerance;
    }
    void DescribeTo(std::ostream* stream) const { *stream << "is near " << testing::PrintToString(expected); }
    void DescribeNegationTo(std::ostream* stream) const {
        *stream << "is not near " << testing::PrintToString(expected);
    }

    Color expected;
    float tolerance;
};

/// With the lower left corner of each.
void ForEachMatch(const Bitmap& bitmap, const testing::Matcher<Color>& matcher, auto visit) {
    for (int y = 0; y < bitmap.GetHeight(); ++y)
        for (int x = 0; x < bitmap.GetWidth(); ++x)
            if (matcher.Matches(bitmap.GetPixel(x, y)))
                visit(Vector2{x - bitmap.GetWidth() / 2.0f, bitmap.GetHeight() / 2.0f - y - 1});
}

} // namespace

Color Picture::At(float x, float y) const {
    return _bitmap.GetPixel(FloorToInt(_bitmap.GetWidth() / 2.0f + x),
                            _bitmap.GetHeight() - 1 - FloorToInt(_bitmap.GetHeight() / 2.0f + y));
}

Rect Picture::BoundsOf(const testing::Matcher<Color>& matcher) const {
    Vector2 low = {INFINITY, INFINITY};
    Vector2 high = -low;
    ForEachMatch(_bitmap, matcher, [&](Vector2 corner) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x + 1), std::max(high.y, corner.y + 1)};
    });
    return low.x < high.x ? Rect::Between(low, high) : Rect();
}

int Picture::Count(const testing::Matcher<Color>& matcher) const {
    int count = 0;
    ForEachMatch(_bitmap, matcher, [&](Vector2) { ++count; });
    return count;
}

Picture TakePicture(const std::string& name) {
    Picture picture(Display::TakePicture());
    picture.GetBitmap().SavePng(std::filesystem::path(BUILD_FOLDER) / "pictures" / (name + ".png"));
    return picture;
}

testing::Matcher<Color> IsColor(Color expected, float tolerance) {
    return ColorMatcher{expected, tolerance};
}
