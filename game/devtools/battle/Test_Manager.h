#pragma once

#include "engine/object/Callback.h"
#include "game/devtools/battle/Tool_GameTestSaveData.h"

/// The root of the battle test tool: whether it runs, its set-up, and the keys that give commands to fighters.
class Test_Manager : public Object {
public:
    using Test_Func = Callback<void(int groupID, int slot, int turn)>;
    using FuncType = Tool_GameTestSaveData::ShortcutsInfo::FuncType;

    bool TestMode = false; // from the first `Load` to the end of the run
    Ref<Tool_GameTestSaveData> TestData = New<Tool_GameTestSaveData>();

    static Ref<Test_Manager> Instance();
    Ref<Tool_GameTestSaveData::PlayOptionInfo> Option() const;

    /// Of two shortcuts on one key the first counts.
    void Load();
    /// Only in the test mode. A second function for a type is an error.
    void AddShortcutsFunc(FuncType type, const Test_Func& func);
    /// Once a frame; fires one shortcut at the most.
    void CheckShortcuts();

private:
    Map<FuncType, Test_Func> _functions;
    Map<KeyCode, Ref<Tool_GameTestSaveData::ShortcutsInfo::Info>> _keys;
};
