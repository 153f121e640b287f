/*
 * Lets the spawner start and time a pooled effect without knowing how it is animated. Play counts
 * the use and calls PlayImpl, which each subclass turns into a restart of the part it found in
 * OnCreate. Where that part is missing, the base answers hold: no loop and 10 seconds.
 */
#include "game/battle/presentation/effects/Fx_Base.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Particles.h"
#include "engine/anim/Skeleton.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/core/LogManager.h"

void Fx_Base::Play(const Ref<ObjectSpawnPool>& pool) {
    _spawnPool = pool;
    ++_plays;
    PlayImpl();
}

void Fx_Base::PlayImpl() {}

bool Fx_Base::IsLoop() const {
    return false;
}

float Fx_Base::GetDuration() const {
    return DefaultDuration;
}

// The third use gives 3, the pool 0 and the next use 4, so a remembered ticket that no longer
// matches means the object has moved on.
int Fx_Base::GetTicket() const {
    return GetGameObject()->IsActive() ? _plays : 0;
}

void Fx_Animator::OnCreate() {
    _animator = GetComponentInChildren<Animator>(Search::IncludeInactive);
}

void Fx_Animator::PlayImpl() {
    if (_animator) _animator->Restart();
}

bool Fx_Animator::IsLoop() const {
    return _animator && _animator->IsLooping();
}

float Fx_Animator::GetDuration() const {
    return _animator ? _animator->GetLength() : Fx_Base::GetDuration();
}

void Fx_Particle::OnCreate() {
    _particleSystem = GetComponentInChildren<Particles>(Search::IncludeInactive);
    // OnEnable below starts the system instead.
    if (_particleSystem) _particleSystem->PlaysOnEnable = false;
}

void Fx_Particle::OnEnable() {
    PlayImpl();
}

// Particles keep the base GetDuration, so they are timed at 10 seconds.
void Fx_Particle::PlayImpl() {
    if (_particleSystem) _particleSystem->Play();
}

bool Fx_Particle::IsLoop() const {
    return _particleSystem && _particleSystem->Loops;
}

void Fx_Spine::OnCreate() {
    _skeletonAnimation = GetComponentInChildren<Skeleton>(Search::IncludeInactive);
}

void Fx_Spine::PlayImpl() {
    if (!_skeletonAnimation) return;
    const Ref<SkeletonData> data = _skeletonAnimation->GetData();
    const List<String> animations = data ? data->GetAnimationNames() : List<String>();
    if (animations.IsEmpty()) {
        LogManager::LogError("Animation not found!! : " + GetGameObject()->GetName());
    } else {
        // A track already set is kept; otherwise the first animation is played. Either way it is
        // rewound below, so a reused object starts from the beginning.
        _currentTrack = _skeletonAnimation->GetCurrent();
        if (!_currentTrack) _currentTrack = _skeletonAnimation->Play(animations.First(), _skeletonAnimation->Loops);
    }
    if (_currentTrack) _currentTrack->SetTime(0);
}

bool Fx_Spine::IsLoop() const {
    return _currentTrack && _currentTrack->IsLooping();
}

float Fx_Spine::GetDuration() const {
    return _currentTrack ? _currentTrack->GetDuration() : Fx_Base::GetDuration();
}
