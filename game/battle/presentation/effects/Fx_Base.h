#pragma once

#include "engine/scene/GameObject.h"

class Animator;
class ObjectSpawnPool;
class Particles;
class Skeleton;
class TrackEntry;

/// What the spawner knows of a pooled effect, whichever way that is animated.
class Fx_Base : public Component {
public:
    static constexpr float DefaultDuration = 10;

    void Play(const Ref<ObjectSpawnPool>& pool);

    virtual void PlayImpl();

    /// Whether it repeats until it is removed.
    virtual bool IsLoop() const;
    virtual float GetDuration() const;

    /// Tells one use of the pooled object from the next; 0 while it lies in the pool.
    int GetTicket() const;

private:
    Ref<ObjectSpawnPool> _spawnPool;
    int _plays = 0;
};

class Fx_Animator : public Fx_Base {
public:
    void PlayImpl() override;
    bool IsLoop() const override;
    float GetDuration() const override;

protected:
    void OnCreate() override;

private:
    Ref<Animator> _animator;
};

class Fx_Particle : public Fx_Base {
public:
    void PlayImpl() override;
    bool IsLoop() const override;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Ref<Particles> _particleSystem;
    int _originSortOrder = 0;
};

class Fx_Spine : public Fx_Base {
public:
    void PlayImpl() override;
    bool IsLoop() const override;
    float GetDuration() const override;

protected:
    void OnCreate() override;

private:
    Ref<Skeleton> _skeletonAnimation;
    Ref<TrackEntry> _currentTrack;
    int _originSortOrder = 0;
};
