#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"

/// Keeps templates by name and hands their copies out again and again. A copy is free while it is not spawned and is
/// switched off.
class ObjectSpawnPool : public Component {
public:
    List<Template> ObjectList;        // registered at creation, each under its own name
    int PreloadCount = 0;             // copies made in advance of each of those
    Ref<GameObject> ReParentTranform; // takes the new copies; none for the pool's own object

    /// The first template under a name stays. False, with an error line, for none.
    bool AddObject(const String& objname, const Template& obj);

    /// Registers the template `objPath + objname`, if there is one.
    void AddObject(const String& objname, const String& objPath);
    bool ContainsObject(const String& objname) const;

    void PreSpawn(const String& objName, int count);

    /// A free copy or else a new one, switched on. None for a name without a template.
    Ref<GameObject> Spawn(const String& objName);

    /// Of the first template registered.
    Ref<GameObject> Spawn();

    /// Switches a spawned copy off, under the pool's own object.
    void Despawn(const Ref<GameObject>& spawnObj);

    /// After real seconds. Any later `Despawn` of the copy takes the place of this one.
    void Despawn(const Ref<GameObject>& spawnObj, float delay);

    /// The copies stay where they stand.
    void DespawnAll();

    /// The templates stay.
    void DestroyAll();

    /// Destroys the copies that are switched off, and forgets the templates that this leaves without one.
    void DeactiveDestroyAll();

    int SpawnCount() const;

    /// The caller's own list.
    List<Ref<GameObject>> SpawnList() const;

protected:
    void OnCreate() override;

private:
    Ref<GameObject> MakeCopy(const String& objName);
    Ref<GameObject> FindFree(const String& objName);
    void CancelDespawn(const Ref<GameObject>& spawnObj);
    void CancelAllDespawns();

    Map<String, Template> _objectPool;
    Map<String, List<Ref<GameObject>>> _objectDic; // every copy, spawned or not, oldest first
    Map<Ref<GameObject>, bool> _spawnList;
    Map<Ref<GameObject>, Tween> _spawnDelayRemoveCoroutine;
};
