/*
 * Takes the object's rotation once, then turns that copy and writes it back each frame, over
 * changes made elsewhere.
 */
#include "game/ui/effects/Rotate.h"

#include "engine/scene/Transform.h"

namespace {

constexpr float DegreesPerSecond = 100;

} // namespace

void Rotate::OnFirstFrame() {
    angle = GetTransform()->GetRotation();
}

void Rotate::OnFrame() {
    angle.y += Time::GetDelta() * DegreesPerSecond;
    GetTransform()->SetRotation(angle);
}
