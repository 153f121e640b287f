#include "game/content/visual/Movers.h"

#include "engine/anim/RigidBody.h"
#include "engine/math/Random.h"

void FunnyRotation::OnFirstFrame() {
    const int count = std::ranges::count_if(targets, [](const Ref<Transform>& target) { return bool(target); });
    const int degreesApart = 360 / std::max(count, 1);
    const Vector2 spoke = {(minRadialDistance + maxRadialDistance) * 0.5f, 0};
    int placed = 0;
    for (const Ref<Transform>& target : targets)
        if (target) target->SetLocalPosition(WithZ(spoke.Rotated(degreesApart * placed++)));
}

void FunnyRotation::OnStep() {
    while (_curRadialDirection.Count() < targets.Count()) _curRadialDirection.Add(1);
    for (int index = 0; index < targets.Count(); ++index) {
        if (!targets[index]) continue;
        Orbit(targets[index]);
        Swing(index);
    }
}

void FunnyRotation::Orbit(const Ref<Transform>& target) {
    const float degrees = angularVelocity * Time::FixedStep;
    const Vector3 hub = GetTransform()->GetPosition();
    const Vector3 spoke = target->GetPosition() - hub;
    target->SetPosition(hub + WithZ(spoke.XY().Rotated(degrees), spoke.z));
    target->SetRotation(target->GetRotation() + Vector3{0, 0, degrees});
}

void FunnyRotation::Swing(int index) {
    constexpr float Near = 0.001f;
    const Vector3 position = targets[index]->GetLocalPosition();
    const float distance = position.Length();
    if (std::abs(distance - minRadialDistance) < Near) _curRadialDirection[index] = 1;
    else if (std::abs(maxRadialDistance - distance) < Near) _curRadialDirection[index] = -1;

    if (distance == 0) return;
    const float moved = distance + Time::FixedStep * radialVelocity * _curRadialDirection[index];
    targets[index]->SetLocalPosition(position / distance *
                                     std::min(maxRadialDistance, std::max(minRadialDistance, moved)));
}

void Move::OnFirstFrame() {
    originalPos = GetTransform()->GetPosition();
}

void Move::OnStep() {
    const float offset = float(std::sin(Time::GetNow())) * amp;
    GetTransform()->SetPosition(originalPos + Vector3{moveOnX ? offset : 0, moveOnY ? offset : 0, 0});
}

void AddTorqueOnStart::OnFirstFrame() {
    const auto draw = [this] { return Random::Range(-RandonAmmount, RandonAmmount); };
    if (const Ref<RigidBody> body = GetComponent<RigidBody>()) body->AddTorque({draw(), draw(), draw()});
}
