#include "game/content/visual/BlurRenderer_Mobile.h"

#include "engine/draw/Camera.h"
#include "engine/draw/OffScreen.h"

namespace {

constexpr int BlurTextureSide = 256;
constexpr float FixedFrameSeconds = 0.02f;

} // namespace

Ref<BlurRenderer_Mobile> BlurRenderer_Mobile::Create() {
    return Create(Camera::GetMain());
}

Ref<BlurRenderer_Mobile> BlurRenderer_Mobile::Create(const Ref<Camera>& ThisCamera) {
    return ThisCamera ? ThisCamera->GetGameObject()->GetOrAddComponent<BlurRenderer_Mobile>() : nullptr;
}

void BlurRenderer_Mobile::OnFirstFrame() {
    BlurTexture = Texture::CreateTarget(BlurTextureSide, BlurTextureSide);
    if (!mat) mat = Filter::Gaussian();
}

void BlurRenderer_Mobile::OnLateFrame() {
    if (const Ref<Camera> camera = GetComponent<Camera>(); camera && camera->IsRunning()) Start(UpdateAfterDrawing());
}

Task BlurRenderer_Mobile::UpdateAfterDrawing() {
    co_await EndOfFrame();
    if (UpdateBlur && timeSinceUpdate >= UpdateRate) {
        timeSinceUpdate = 0;
        Blur();
    }
    Texture::SetGlobal("_MobileBlur", BlurTexture);
    timeSinceUpdate += updateUsingGameTime ? Time::GetDelta() : FixedFrameSeconds;
}

void BlurRenderer_Mobile::Blur() {
    const Ref<Texture> picture = OffScreen::Photograph(GetComponent<Camera>());
    const int halvings = std::clamp(DownRes, 0, 30);
    const auto makeTarget = [&] {
        return Texture::CreateTarget(picture->GetWidth() >> halvings, picture->GetHeight() >> halvings);
    };
    Ref<Texture> blurred = makeTarget();
    Ref<Texture> spare = makeTarget();
    OffScreen::Copy(picture, blurred);
    for (int pass = 0; pass < Iterations; ++pass) {
        OffScreen::Copy(blurred, spare, mat);
        std::swap(blurred, spare);
    }
    OffScreen::Copy(blurred, BlurTexture);
}
