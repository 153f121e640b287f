/*
 * Hands out copies of registered templates and takes them back, so that a copy is used again
 * instead of being built anew. AddObject puts a template into _objectPool, MakeCopy enters its
 * copies in _objectDic, and Spawn marks one in _spawnList until a despawn takes the mark away.
 * _spawnDelayRemoveCoroutine holds the delayed despawns still to come. A name must be registered
 * before PreSpawn or Spawn can make anything of it.
 */
#include "game/content/ObjectSpawnPool.h"

#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"

void ObjectSpawnPool::OnCreate() {
    try {
        for (const Template& entry : ObjectList) {
            // An empty slot is passed over quietly; AddObject would log it as an error.
            if (!entry) continue;
            AddObject(entry.GetName(), entry);
            if (PreloadCount > 0) PreSpawn(entry.GetName(), PreloadCount);
        }
    } catch (const Error& error) {
        LogManager::LogError("ObjectSpawnPool:" + GetGameObject()->GetName() + "/" + error.ToString());
    }
}

bool ObjectSpawnPool::AddObject(const String& objname, const Template& obj) {
    if (!obj) {
        LogManager::LogError("AddObject:" + objname);
        return false;
    }
    // The result is true for a name already taken as well, though the new template is then
    // dropped.
    _objectPool.TryAdd(objname, obj);
    return true;
}

void ObjectSpawnPool::AddObject(const String& objname, const String& objPath) {
    // Checked first, so that a known name costs no load. The key is the short name, without
    // objPath.
    if (ContainsObject(objname)) return;
    if (const Template found = ResourceLoad::GetObject(objPath + objname)) AddObject(objname, found);
}

bool ObjectSpawnPool::ContainsObject(const String& objname) const {
    return _objectPool.ContainsKey(objname);
}

void ObjectSpawnPool::PreSpawn(const String& objName, int count) {
    _objectDic.GetOrAdd(objName);
    if (!ContainsObject(objName)) return;
    // Free copies are not counted: with 2 free, a count of 3 leaves 5.
    for (int made = 0; made < count; ++made) MakeCopy(objName)->SetActive(false);
}

Ref<GameObject> ObjectSpawnPool::Spawn(const String& objName) {
    if (!ContainsObject(objName)) return nullptr;
    Ref<GameObject> copy = FindFree(objName);
    if (!copy) copy = MakeCopy(objName);
    _spawnList.Set(copy, true); // first, so that a copy may despawn itself as it is switched on
    copy->SetActive(true);
    return copy;
}

Ref<GameObject> ObjectSpawnPool::Spawn() {
    return _objectPool.IsEmpty() ? nullptr : Spawn(String(_objectPool.begin()->key));
}

void ObjectSpawnPool::Despawn(const Ref<GameObject>& spawnObj) {
    if (!spawnObj) return;
    const Ref<GameObject> copy = spawnObj; // the caller's link may be cleared by the copy's own hooks
    // A delayed call left running could switch the copy off after it had been spawned again.
    CancelDespawn(copy);
    // A copy that is already back, or was never spawned here, is left as it is.
    if (!_spawnList.Remove(copy)) return;
    // Brought home from any parent it was lent to, so that it does not perish with that one.
    copy->SetParent(GetGameObject());
    copy->SetActive(false);
}

void ObjectSpawnPool::Despawn(const Ref<GameObject>& spawnObj, float delay) {
    if (!spawnObj) return;
    if (delay == 0) return Despawn(spawnObj);
    // With a delay of 2 and then one of 5, the copy goes after the 5.
    CancelDespawn(spawnObj);
    _spawnDelayRemoveCoroutine.Set(spawnObj, After(this, delay, Clock::Real, [this, spawnObj] { Despawn(spawnObj); }));
}

void ObjectSpawnPool::DespawnAll() {
    CancelAllDespawns();
    const List<Ref<GameObject>> spawned = SpawnList();
    // Emptied before the copies are switched off: a copy that despawns itself in its hooks then
    // finds no mark and changes nothing.
    _spawnList.Clear();
    for (const Ref<GameObject>& copy : spawned)
        if (copy) copy->SetActive(false);
}

void ObjectSpawnPool::DestroyAll() {
    CancelAllDespawns();
    for (const auto& [name, copies] : _objectDic)
        for (const Ref<GameObject>& copy : copies)
            if (copy) copy->Destroy();
    _objectDic.Clear();
    _spawnList.Clear();
}

void ObjectSpawnPool::DeactiveDestroyAll() {
    for (const auto& [name, copies] : _objectDic) {
        for (const Ref<GameObject>& copy : copies) {
            if (copy && copy->IsActive()) continue;
            if (copy) copy->Destroy();
            copies.Remove(copy);
        }
        // Spawn then gives none for this name until AddObject registers it again.
        if (copies.IsEmpty()) _objectPool.Remove(name);
    }
}

int ObjectSpawnPool::SpawnCount() const {
    return _spawnList.Count();
}

List<Ref<GameObject>> ObjectSpawnPool::SpawnList() const {
    return _spawnList.Keys();
}

Ref<GameObject> ObjectSpawnPool::MakeCopy(const String& objName) {
    // The name must be registered; both callers check this first.
    const Template original = _objectPool[objName];
    const Ref<GameObject> copy = original.Instantiate(ReParentTranform ? ReParentTranform : GetGameObject());
    _objectDic.GetOrAdd(objName).Add(copy);
    return copy;
}

Ref<GameObject> ObjectSpawnPool::FindFree(const String& objName) {
    const List<Ref<GameObject>> copies = _objectDic.GetOrAdd(objName);
    for (const Ref<GameObject>& copy : copies) {
        // A spawned copy that something else has switched off still belongs to its user, hence
        // both tests.
        if (copy && !_spawnList.ContainsKey(copy) && !copy->IsActive()) return copy;
        if (copy) continue;
        // A spawned one may well go with the parent that it was lent to.
        if (!_spawnList.Remove(copy)) LogManager::Log("Spawn:" + objName + " e:a free copy has been destroyed");
        CancelDespawn(copy);
        copies.Remove(copy);
    }
    return nullptr;
}

void ObjectSpawnPool::CancelDespawn(const Ref<GameObject>& spawnObj) {
    _spawnDelayRemoveCoroutine.Get(spawnObj).Stop();
    _spawnDelayRemoveCoroutine.Remove(spawnObj);
}

void ObjectSpawnPool::CancelAllDespawns() {
    for (const auto& [copy, delayedCall] : _spawnDelayRemoveCoroutine) delayedCall.Stop();
    _spawnDelayRemoveCoroutine.Clear();
}
