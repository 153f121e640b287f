/*
 * Lists the enabled cameras in the order in which they were switched on, and converts points
 * through one matrix, which `WorldToScreen` applies and `ScreenToWorld` undoes.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/Display.h"

namespace {

std::vector<Camera*> runningCameras;

} // namespace

Ref<Camera> Camera::GetMain() {
    const auto main = std::find_if(runningCameras.rbegin(), runningCameras.rend(), std::mem_fn(&Camera::Main));
    return main != runningCameras.rend() ? *main : nullptr;
}

List<Ref<Camera>> Camera::GetAll() {
    const List<Ref<Camera>> cameras(runningCameras.begin(), runningCameras.end());
    cameras.Sort([](const Ref<Camera>& a, const Ref<Camera>& b) { return a->Order < b->Order; });
    return cameras;
}

Vector3 Camera::ScreenToWorld(Vector2 screenPoint) const {
    return GetWorldToScreen().Unapply(WithZ(screenPoint));
}

Vector2 Camera::WorldToScreen(Vector3 worldPoint) const {
    return GetWorldToScreen().Apply(worldPoint).XY();
}

Matrix Camera::GetWorldToScreen() const {
    const Vector2 screen = Display::GetSize();
    const float scale = Size != 0 ? screen.y / 2 / Size : 0;
    const Ref<Transform> transform = GetTransform();
    // Read from the right: the camera's position goes to the origin, then the world is turned
    // against the camera, scaled and moved to the middle of the screen. With 720 lines and a
    // `Size` of 3.6, a unit is 720 / 2 / 3.6 = 100 pixels.
    return Matrix::Place(WithZ(screen / 2), {0, 0, -transform->GetRotation().z}, {scale, scale, 1}) *
           Matrix{.origin = WithZ(-transform->GetPosition().XY())};
}

void Camera::OnEnable() {
    runningCameras.push_back(this);
}

void Camera::OnDisable() {
    std::erase(runningCameras, this);
}
