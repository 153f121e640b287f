#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class Fx_Base;
class Msg_BattleFX;
class ObjectSpawnPool;
class Sprite;

/// Spawns every effect of a battle, from the pool on the same object.
class BattleEffectController : public MessageListener {
public:
    /// None when there is no such effect, or nothing in it moves.
    Ref<Fx_Base> PlayFx(const Ref<Msg_BattleFX>& msgFx);

    void ChangeLayer(const Ref<Transform>& layerRoot, int layer);

    /// After real seconds.
    void DespawnFx(const Ref<GameObject>& fx, float delay);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void LoadFx(const Map<String, int>& counts);

    Ref<ObjectSpawnPool> _pool;
};

/// Loads the icons and effects of all conditions, and the fighters' cards, while the loading cover is still down.
class BattleResourceController : public MessageListener {
public:
    static constexpr int PreloadCount = 5;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Preload();
    void PreloadCards(const Ref<BattleCharacter>& fighter);

    Map<String, int> _preloadFxName;
    List<Ref<Sprite>> _pictures; // what nobody holds is released when the cover lifts
};
