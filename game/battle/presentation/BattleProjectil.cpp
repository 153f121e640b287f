/*
 * Carries a shot from its launch to the damage it does. The controller takes a pooled object for
 * each shot message and calls `Set`, which resets the visuals and lets `SetImpl` start a tween.
 * When that completes, `Arrive` calls `Collision` to swap the effects and `Hit` to deal the
 * damage. `Vanish` then waits, shows the last effect and returns the object to the pool.
 */
#include "game/battle/presentation/BattleProjectil.h"

#include <numbers>

#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/skills/Data_Projectile.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/ResourceLoad.h"
#include "game/core/bus/MessageManager.h"

namespace {

// The three effects are optional, so a missing one is passed over.
void Show(const Ref<GameObject>& visual, bool shown) {
    if (visual) visual->SetActive(shown);
}

} // namespace

void BattleProjectil::Set(const Ref<Data_Projectile_Base>& projectileData, const Ref<ObjectSpawnPool>& pool) {
    Show(FlyingFx, true);
    Show(CollisionFx, false);
    Show(DestroyFx, false);
    // Reset before `SetImpl`, as the flight started there ends in `Collision`, which reads this
    // flag, and in `Vanish`, which needs the pool.
    _despawn = false;
    _pool = pool;
    SetImpl(projectileData);
    MessageManager::SendMessageImmediate(MessageID::Event_BattleSound_SkillProjectileStart);
}

void BattleProjectil::SetImpl(const Ref<Data_Projectile_Base>& projectileData) {}

void BattleProjectil::OnDisable() {
    for (const Ref<GameObject>& visual : {FlyingFx, CollisionFx, DestroyFx}) Show(visual, false);
}

void BattleProjectil::Collision(float delay) {
    // Keeps a second collision in the same flight from starting another `Vanish` and returning the
    // object twice.
    if (_despawn) return;
    _despawn = true;
    if (CollisionFx) MessageManager::SendMessageImmediate(MessageID::Event_BattleSound_SkillProjectileCollision);
    Show(CollisionFx, true);
    Show(FlyingFx, false);
    Start(Vanish(delay));
}

Task BattleProjectil::Vanish(float delay) {
    co_await Seconds(delay);
    if (DestroyFx) MessageManager::SendMessageImmediate(MessageID::Event_BattleSound_SkillProjectileDestroy);
    Show(DestroyFx, true);
    _pool->Despawn(GetGameObject(), DespawnTime);
}

void BattleProjectil::Hit(const Ref<Data_Projectile_Target>& shot, bool withSound) {
    // A shot without an attack type, a target or an attacker is only for show: it brings neither
    // damage nor a hit message.
    if (shot->AttackType == Type_Attack::None || !shot->Target || !shot->Attacker) return;
    shot->Target->Damage_Apply(shot->Attacker, shot->Damage, 1, 1, shot->Critical, nullptr, shot->AttackType,
                               shot->AttackMethod, true);
    if (!withSound) return;
    const auto hit = New<Msg_BattleSoundSkillHit>();
    hit->Target = shot->Target;
    // Damage of 0 is still applied above, but the sound is told that the strike has not landed;
    // from 1 on it has.
    hit->Hit = shot->Damage >= 1;
    MessageManager::SendMessageImmediate(MessageID::Event_BattleSound_SkillHit, hit);
}

void BattleProjectil_Target::SetImpl(const Ref<Data_Projectile_Base>& projectileData) {
    const auto shot = _projectileData = projectileData.As<Data_Projectile_Target>();
    const Ref<Transform> place = GetTransform();
    place->SetPosition(shot->StartPosition);
    Vector3 scale = place->GetLocalScale();
    // Keeps the size and takes only the sign from the attacker: 1.5 becomes -1.5 when the
    // attacker's scale is negative. This also replaces the sign left by an earlier shot.
    scale.x = std::copysign(scale.x, shot->Attacker ? shot->Attacker->GetTransform()->GetWorldScale().x : 1);
    place->SetLocalScale(scale);

    Vector3 apex = Lerp(shot->StartPosition, shot->EndPosition, 0.5f);
    // The height is absolute, not a rise above the line: from y 1 to y 3 with an `ArcHeight` of 5,
    // the middle point lies at 5.
    apex.y = shot->ArcHeight;
    const Tween flight = shot->ArcHeight > 0
                             ? Tween::MoveAlong(place, {shot->StartPosition, apex, shot->EndPosition}, shot->Duration)
                             : Tween::Move(place, shot->EndPosition, shot->Duration);
    flight.WithEase(shot->MoveEase).OnComplete(this, &BattleProjectil_Target::Arrive);
}

void BattleProjectil_Target::Arrive() {
    Collision(_projectileData->DestroyDelay);
    // A shot on an arc deals its damage without the hit message; a straight one sends it.
    Hit(_projectileData, !(_projectileData->ArcHeight > 0));
}

void BattleProjectil_Laser::SetImpl(const Ref<Data_Projectile_Base>& projectileData) {
    const auto shot = _projectileData = projectileData.As<Data_Projectile_Target>();
    // A way of (3, 4) gives a length of 5 and a turn of about 53 degrees.
    const Vector2 way = (shot->EndPosition - shot->StartPosition).XY();
    const Ref<Transform> place = GetTransform();
    // Begins with no length and is stretched to the whole distance, so the visual has to be one
    // unit long at a scale of 1.
    place->SetLocalScale({0, 1, 1});
    place->SetLocalRotation({0, 0, std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>});
    place->SetPosition(shot->StartPosition);

    const float depth = shot->Attacker ? shot->Attacker->GetTransform()->GetPosition().z : 0;
    for (const Ref<GameObject>& part : GetGameObject()->GetChildren())
        part->GetTransform()->SetLocalPosition(WithZ(part->GetTransform()->GetLocalPosition().XY(), depth));
    Tween::ScaleX(place, way.Length(), shot->Duration)
        .WithEase(shot->MoveEase)
        .OnComplete(this, &BattleProjectil_Laser::Arrive);
}

void BattleProjectil_Laser::Arrive() {
    Collision(_projectileData->DestroyDelay);
    // The beam's own position stays at its start, so the effect has to be moved to the far end.
    if (CollisionFx) CollisionFx->GetTransform()->SetPosition(_projectileData->EndPosition);
    Hit(_projectileData, true);
}

void BattleProjectilController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _spawnPool = GetComponent<ObjectSpawnPool>();
}

void BattleProjectilController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Battle_ShotArrow);
}

void BattleProjectilController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto shot = data.As<Msg_BattleShotArrow>();
    if (!shot) return;
    const String name = shot->ObjectName;
    // The first shot of a name adds its template to the pool and later ones find it there. If that
    // fails the shot is dropped, and its damage with it, since the projectile is what deals it.
    if (!_spawnPool->ContainsObject(name) && !_spawnPool->AddObject(name, ResourceLoad::GetProjectile(name))) return;
    _spawnPool->Spawn(name)->GetComponent<BattleProjectil>()->Set(shot->ProjectileData, _spawnPool);
}
