/*
 * Compares the shape of the screen with the reference size and fits a canvas, a background and a
 * camera to it. Each component keeps the display size it was last fitted to in `_screenSize`, and
 * its late-frame check repeats the work when that differs. The two helpers scale the screen to the
 * reference height or width: 2400 x 1080 gives a width of 1600 or a height of 576.
 */
#include "game/ui/resolution/UIResolution.h"

#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/GameDefine.h"

namespace {

constexpr float Width = GameDefine::ScreenWidth;
constexpr float Height = GameDefine::ScreenHeight;

float WidthAtReferenceHeight() {
    return Display::GetSize().x * Height / Display::GetSize().y;
}

float HeightAtReferenceWidth() {
    return Display::GetSize().y * Width / Display::GetSize().x;
}

} // namespace

void UIResolutionCanvas::UpdateReference() {
    _screenSize = Display::GetSize();
    const Ref<Canvas> canvas = GetComponent<Canvas>();
    // A wide screen would give less than `Height`, which is therefore the lower limit.
    canvas->SetReferenceSize({canvas->GetReferenceSize().x, std::max(HeightAtReferenceWidth(), Height)});
}

void UIResolutionCanvas::OnFirstFrame() {
    UpdateReference();
}

void UIResolutionCanvas::OnLateFrame() {
    if (_screenSize != Display::GetSize()) UpdateReference();
}

void UIResolutionBackground::UpdateScale() {
    const Ref<Transform> transform = GetTransform();
    if (const Ref<Image> image = GetComponent<Image>()) {
        image->TakeNativeSize();
        const Vector2 size = transform->GetSize();
        // Brings the picture to the reference height in proportion, but at least to the reference
        // width: 500 x 500 would be 720 wide and is stretched to 1280. A height of zero is not
        // divided by.
        transform->SetSize({size.y > 0 ? std::max(size.x * Height / size.y, Width) : Width, Height});
    }

    _screenSize = Display::GetSize();
    const float width = WidthAtReferenceHeight();
    // Either branch gives 1 or more: 960 / 720 = 1.33 for 1024 x 768, and 1600 / 1280 = 1.25 for
    // 2400 x 1080.
    const float scale = width < Width ? HeightAtReferenceWidth() / Height : width / Width;
    transform->SetLocalScale({scale, scale, 1});
}

void UIResolutionBackground::OnFirstFrame() {
    UpdateScale();
}

void UIResolutionBackground::OnLateFrame() {
    if (_screenSize != Display::GetSize()) UpdateScale();
}

void UIResolutionCamera::UpdateResolution() {
    _screenSize = Display::GetSize();
    const float height = WidthAtReferenceHeight() <= Width ? Height : HeightAtReferenceWidth();
    GetComponent<Camera>()->Size = height / 2 / Canvas::UnitsPerWorldUnit;
}

void UIResolutionCamera::OnFirstFrame() {
    UpdateResolution();
}

void UIResolutionCamera::OnLateFrame() {
    if (_screenSize != Display::GetSize()) UpdateResolution();
}
