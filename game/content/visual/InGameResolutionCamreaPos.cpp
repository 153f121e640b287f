#include "game/content/visual/InGameResolutionCamreaPos.h"

#include "engine/draw/Display.h"

namespace {

constexpr Vector2 Design = {1280, 720};
constexpr float DesignHalfHeight = 3.6f;
constexpr float HalfInWorld = 0.005f; // from a length of the design to half of it in world units

/// The share of the screen that a cut-out takes, if it lies wholly before the safe area.
float CutOutBefore(float start, float safeLength, float screenLength) {
    const float covered = screenLength - safeLength;
    return covered > 0 && start >= covered ? start / screenLength : 0;
}

} // namespace

void InGameResolutionCamreaPos::OnFirstFrame() {
    UpdateResolution(Display::GetSafeArea());
}

void InGameResolutionCamreaPos::UpdateResolution(Rect rect) {
    _width = rect.width;
    _height = rect.height;
    const float designWidth = _width * Design.y / _height;
    const float halfHeight = designWidth < Design.x ? _height * Design.x / _width * HalfInWorld : DesignHalfHeight;
    const Vector2 screen = Display::GetSize();
    GetTransform()->SetPosition({designWidth * HalfInWorld * -CutOutBefore(rect.x, _width, screen.x),
                                 halfHeight * -CutOutBefore(rect.y, _height, screen.y),
                                 GetTransform()->GetPosition().z});
}
