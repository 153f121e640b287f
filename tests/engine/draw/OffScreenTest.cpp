/*
 * Copies textures to render targets and reads the result back from a picture of the screen, where
 * each texture pixel covers one screen pixel.
 */
#include "engine/draw/OffScreen.h"

#include "engine/ui/RawImage.h"
#include "tests/engine/draw/Stage.h"

namespace {

/// Pixel for pixel, with its lower left corner in the middle of the screen.
Picture Show(const Ref<Texture>& texture, const std::string& name) {
    AddAt<RawImage>(AddCanvas(), Rect::Between({}, texture->GetSize()))->Texture = texture;
    return TakePicture(name);
}

} // namespace

TEST(OffScreen, ShrinkingKeepsTheWayUpAndSkipsNoPixel) {
    Display::OpenOffScreen();
    const auto stripes = New<Texture>(MakeBitmap(64, 64, [](int x, int y) {
        return y < 32 ? Red : x % 4 == 0 ? Color::White : Color::Black;
    }));
    const Ref<Texture> large = Texture::CreateTarget(64, 64);
    const Ref<Texture> small = Texture::CreateTarget(8, 8);
    // The source is first a loaded bitmap and then a render target, so both kinds have to come out
    // the right way up.
    OffScreen::Copy(stripes, large);
    OffScreen::Copy(large, small);
    const Picture picture = Show(small, "off-screen-shrunk");
    EXPECT_THAT(picture.At(3, 6), IsColor(Red));
    // Each small pixel covers eight columns, two of them white, so a true average is 0.25.
    // Sampling just a few neighbours would give black or a brighter grey.
    EXPECT_THAT(picture.At(3, 1), IsColor({0.25f, 0.25f, 0.25f}));
    // A texture made from a bitmap is no target to draw to.
    EXPECT_THROW(OffScreen::Copy(small, stripes), ArgumentError);
}

TEST(OffScreen, TheGaussianSpreadsALineAndLeavesPlainColoursAlone) {
    Display::OpenOffScreen();
    const auto line = New<Texture>(MakeBitmap(16, 16, [](int x, int) { return x == 8 ? Yellow : Green; }));
    const Ref<Texture> blurred = Texture::CreateTarget(16, 16);
    OffScreen::Copy(line, blurred, Filter::Gaussian());
    const Picture picture = Show(blurred, "off-screen-line");
    // The weights 1, 4, 6, 4 and 1 add up to 16, so green, which is 1 everywhere, stays 1 and just
    // red spreads. Columns 0 and 15 show that the edges stay unchanged.
    for (const auto& [x, sixteenths] : {std::pair(0, 0), {5, 0}, {6, 1}, {7, 4}, {8, 6}, {9, 4}, {10, 1}, {15, 0}})
        EXPECT_THAT(picture.At(x, 8), IsColor({sixteenths / 16.0f, 1, 0})) << x;
}
