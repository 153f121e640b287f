#pragma once

#include "engine/object/Ref.h"

/// What a developer has set up in the battle test tool.
class Tool_GameTestSaveData : public Object {
public:
    class PlayOptionInfo : public Object {
    public:
        bool Invincibility_Ally = false;
        bool Invincibility_Enemy = false; // opponents and monsters alike
    };

    Ref<PlayOptionInfo> Option = New<PlayOptionInfo>();
};

/// The switches of the battle test tool that a battle asks about.
class Test_Manager : public Object {
public:
    bool TestMode = false;
    Ref<Tool_GameTestSaveData> TestData = New<Tool_GameTestSaveData>();

    static Ref<Test_Manager> Instance();
    Ref<Tool_GameTestSaveData::PlayOptionInfo> Option() const;
};
