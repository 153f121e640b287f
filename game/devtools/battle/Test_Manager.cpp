/*
 * Keeps the loaded shortcuts by key and the functions by type, and brings the two together when a
 * key goes down.
 */
#include "game/devtools/battle/Test_Manager.h"

#include "engine/device/Input.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"

Ref<Test_Manager> Test_Manager::Instance() {
    return RunInstance<Test_Manager>();
}

Ref<Tool_GameTestSaveData::PlayOptionInfo> Test_Manager::Option() const {
    return TestData->Option;
}

void Test_Manager::Load() {
    TestMode = true;
    TestData->Load();
    // Only the keys are rebuilt. `_functions` stays, so a second Load needs no new registration,
    // which would be refused.
    _keys.Clear();
    for (const auto& shortcut : TestData->Shortcuts->ShortcutsInfoList)
        if (shortcut) _keys.TryAdd(shortcut->KeyCode, shortcut);
}

void Test_Manager::AddShortcutsFunc(FuncType type, const Test_Func& func) {
    if (!TestMode) return;
    if (_functions.Get(type)) return Log::Error("The shortcut {} has a function already", EnumName(type));
    _functions.Set(type, func);
}

void Test_Manager::CheckShortcuts() {
    if (!TestMode || !Input::AnyKeyWentDown()) return;
    for (const auto& [key, shortcut] : _keys) {
        if (!Input::KeyWentDown(key)) continue;
        // Looked up at the press and not in Load, so functions may be registered after the keys
        // are read.
        const Test_Func func = _functions.Get(shortcut->FuncType);
        if (!func) return Log::Error("The shortcut {} has no function", EnumName(shortcut->FuncType));
        return func(shortcut->GroupID, shortcut->Slot, shortcut->Turn);
    }
}
