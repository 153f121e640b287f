/*
 * Fills target textures, with what a camera sees or with a filtered copy of another texture,
 * through `Display::DrawInto`. `Copy` first shrinks a large source in steps, each a plain copy,
 * and then lays one shifted layer for each tap into a single batch. While no display is open,
 * nothing is drawn.
 */
#include "engine/draw/OffScreen.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/draw/Renderer.h"

using Internal::Batch;

namespace {

/// Smoothing reads two pixels each way, so shrinking further in one go would skip some.
Ref<Texture> HalvedTowards(const Ref<Texture>& source, const Texture& target) {
    // Each side goes by itself: from 1000 towards 200 it becomes 500, then 250, and the final copy
    // does the rest.
    const auto halved = [](int side, int goal) { return side > 2 * goal ? (side + 1) / 2 : side; };
    const int width = halved(source->GetWidth(), target.GetWidth());
    const int height = halved(source->GetHeight(), target.GetHeight());
    if (width == source->GetWidth() && height == source->GetHeight()) return source;
    const Ref<Texture> smaller = Texture::CreateTarget(width, height);
    // This calls `HalvedTowards` again, which returns at once because no side is more than twice
    // its goal.
    OffScreen::Copy(source, smaller);
    return HalvedTowards(smaller, target);
}

void AddLayer(Batch& batch, Vector2 offset, float alpha) {
    const uint8_t level = std::lround(alpha * 255);
    // Comes before the corners are added, while their count is still the index of the first new
    // one.
    for (const int index : {0, 1, 2, 0, 2, 3}) batch.indices.push_back(batch.corners.size() + index);
    for (const Vector2 uv : {Vector2{0, 0}, {1, 0}, {1, 1}, {0, 1}})
        batch.corners.push_back({uv * batch.clip.Size() + offset, uv, {level, level, level, level}});
}

} // namespace

Ref<Filter> Filter::Gaussian() {
    // The weights 1 4 6 4 1; a point between two pixels reads both at once.
    constexpr std::pair<float, float> Line[] = {{0, 6}, {-1.2f, 5}, {1.2f, 5}};
    // The 4 at one pixel and the 1 at two merge into 5 at (4 + 2) / 5 = 1.2.
    const auto filter = New<Filter>();
    for (const auto& [x, across] : Line)
        for (const auto& [y, upright] : Line) filter->Taps.Add({{x, y}, across * upright});
    return filter;
}

Ref<Texture> OffScreen::Photograph(const Ref<Camera>& camera) {
    const Ref<Texture> picture = Texture::CreateTarget(Display::GetWidth(), Display::GetHeight());
    if (Display::IsOpen()) Display::DrawInto(*picture, Renderer::PaintFrame(camera));
    return picture;
}

void OffScreen::Copy(const Ref<Texture>& source, const Ref<Texture>& target, const Ref<Filter>& filter) {
    // A texture cannot be read while it is drawn into.
    if (!target->IsTarget() || source == target) throw ArgumentError("A copy needs a target of its own");
    if (!Display::IsOpen()) return;

    // Each layer covers those below by its share of the weight so far, which leaves the weighted mean.
    Batch batch = {.texture = HalvedTowards(source, *target), .clip = Rect::Between({}, target->GetSize())};
    // Three taps of equal weight get the alphas 1, 1/2 and 1/3, so each ends up with a third.
    float weight = 0;
    for (const Filter::Tap& tap : filter ? filter->Taps : List<Filter::Tap>{Filter::Tap()})
        if (tap.weight > 0) AddLayer(batch, {-tap.offset.x, tap.offset.y}, tap.weight / (weight += tap.weight));
    // Without any layer no batch is passed on, as `Gpu::Draw` needs corners, and the target is
    // only cleared.
    Display::DrawInto(*target, std::span(&batch, batch.corners.empty() ? 0 : 1));
}
