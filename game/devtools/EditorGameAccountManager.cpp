/*
 * Manages a list of test accounts, each known by its device id, of which one can be selected.
 * InfoController holds the list and finds, adds and changes entries. The manager hands out the
 * controller and answers which device id to use, falling back to the first account when none is
 * selected.
 */
#include "game/devtools/EditorGameAccountManager.h"

#include "engine/math/Random.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"

void EditorGameAccountManager::InfoController::AddNew() {
    // The number is padded to eight digits, so 1234 becomes A00001234.
    Add(Format("A{0:D8}", Random::Range(0, 1'000'000)));
}

void EditorGameAccountManager::InfoController::SetName(const String& name, const String& deviceID) {
    const Ref<Info> known = Find(deviceID);
    (known ? known : Add(deviceID))->Name = name;
}

void EditorGameAccountManager::InfoController::SetLevel(int level, const String& deviceID) {
    // An unknown id is ignored, so a level alone creates no account.
    if (const Ref<Info> info = Find(deviceID)) info->Level = level;
}

void EditorGameAccountManager::InfoController::Select(const Ref<Info>& info) {
    // Goes through the whole list, so the same pass that sets the new selection clears the old
    // one.
    for (const Ref<Info>& other : Infos) other->Selection = other == info;
}

void EditorGameAccountManager::InfoController::Delete(const Ref<Info>& info) {
    Infos.Remove(info);
}

Ref<EditorGameAccountManager::Info> EditorGameAccountManager::InfoController::Find(const String& deviceID) const {
    // Gives the first entry with this id, or none, which the callers use to choose between
    // changing and adding.
    return Infos.Find([&](const Ref<Info>& info) { return info->DeviceID == deviceID; });
}

// Does not look for an existing entry itself; SetName does so before calling it.
Ref<EditorGameAccountManager::Info> EditorGameAccountManager::InfoController::Add(const String& deviceID) {
    Infos.Add(New<Info>());
    Infos.Last()->DeviceID = deviceID;
    return Infos.Last();
}

Ref<EditorGameAccountManager> EditorGameAccountManager::Instance() {
    return RunInstance<EditorGameAccountManager>();
}

Ref<EditorGameAccountManager::InfoController> EditorGameAccountManager::Data() const {
    return _infoController;
}

void EditorGameAccountManager::Init() {
    Load();
}

String EditorGameAccountManager::GetSelectedDeviceID() {
    // Loads first, so the answer rests on what Load provides.
    Load();
    if (!Data()) return nullptr;
    const List<Ref<Info>> infos = Data()->Infos;
    if (const auto selected = infos.Find([](const Ref<Info>& info) { return info->Selection; }))
        return selected->DeviceID;

    if (infos.IsEmpty()) AddNew();
    // AddNew need not have added anything, so the list is tested again before its first entry is
    // read.
    if (infos.IsEmpty()) return nullptr;
    Select(infos.First());
    return infos.First()->DeviceID;
}

void EditorGameAccountManager::Load() {}

void EditorGameAccountManager::Save() {}

void EditorGameAccountManager::AddNew() {}

void EditorGameAccountManager::Select(const Ref<Info>&) {}

void EditorGameAccountManager::Delete(const Ref<Info>&) {}

void EditorGameAccountManager::SetName(const String&, const String&) {}

void EditorGameAccountManager::SetLevel(int, const String&) {}
