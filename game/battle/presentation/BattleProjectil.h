#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Projectile_Base;
class Data_Projectile_Target;
class ObjectSpawnPool;

/// The root of a projectile's template. It brings its damage along, and deals it on arrival.
class BattleProjectil : public Component {
public:
    static constexpr float DespawnTime = 2; // real seconds

    // Each may be none.
    Ref<GameObject> FlyingFx;
    Ref<GameObject> CollisionFx;
    Ref<GameObject> DestroyFx;

    void Set(const Ref<Data_Projectile_Base>& projectileData, const Ref<ObjectSpawnPool>& pool);

    /// Counts once for each flight. `delay` is the game time until `DestroyFx` shows.
    void Collision(float delay);

protected:
    void OnDisable() override;
    virtual void SetImpl(const Ref<Data_Projectile_Base>& projectileData);

    /// Nothing when the shot carries no attack, or one of its two fighters is gone.
    void Hit(const Ref<Data_Projectile_Target>& shot, bool withSound);

private:
    Task Vanish(float delay);

    Ref<ObjectSpawnPool> _pool;
    bool _despawn = false;
};

/// Flies, straight or on an arc.
class BattleProjectil_Target : public BattleProjectil {
protected:
    void SetImpl(const Ref<Data_Projectile_Base>& projectileData) override;

private:
    void Arrive();

    Ref<Data_Projectile_Target> _projectileData;
};

/// Grows from the attacker to the target. Its template is one unit long, along x.
class BattleProjectil_Laser : public BattleProjectil {
protected:
    void SetImpl(const Ref<Data_Projectile_Base>& projectileData) override;

private:
    void Arrive();

    Ref<Data_Projectile_Target> _projectileData;
};

/// Launches the projectiles that graphs ask for, from the pool on the same object.
class BattleProjectilController : public MessageListener {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<ObjectSpawnPool> _spawnPool;
};
