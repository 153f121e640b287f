/*
 * Creates the battle's background on the first frame, if `CreateStartup` is set, and then moves
 * the camera along x at a steady pace.
 */
#include "game/devtools/battle/Tool_GameBackgroundTest.h"

#include "engine/device/Application.h"
#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "engine/scene/GameObject.h"
#include "game/battle/presentation/stage/BattleStageBackgroundLayerController.h"

namespace {

constexpr float UnitsPerSecond = 8;

} // namespace

void Tool_GameBackgroundTest::SetBackground(Name_IngameBackground backgroundName) {
    BackgroundName = backgroundName;
    BattleBackgroundLayerController->CreateBackground(EnumName(backgroundName));
}

void Tool_GameBackgroundTest::OnFirstFrame() {
    _frameSeconds = Time::GetDelta();
    if (CreateStartup)
        SetBackground(ParseEnum<Name_IngameBackground>(Application::GetSetting("map", EnumName(BackgroundName))));
}

void Tool_GameBackgroundTest::OnFrame() {
    // Goes a fifth of the way to the newest frame time: from 0.010 s, one frame of 0.020 s gives
    // 0.012 s, so a single slow frame hardly jerks the camera.
    _frameSeconds = Lerp(_frameSeconds, Time::GetDelta(), 0.2f);
    MainCamera->SetPosition(MainCamera->GetPosition() + Vector3{UnitsPerSecond * _frameSeconds, 0, 0});
}

Ref<Tool_CharacterInfoManager> Tool_CharacterInfoManager::Instance() {
    return RunInstance<Tool_CharacterInfoManager>();
}
