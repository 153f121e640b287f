/*
 * Holds the input and the game's time when a battle starts loading, then runs Load as a task. An
 * override of Load has to give both back: ResumeGame ends the pause, and ReleaseInput the hold on
 * the input. Destruction gives back the pause alone.
 */
#include "game/battle/screens/directions/UIBattleLoading.h"

#include "engine/device/Memory.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/scenes/InputEventController.h"

using enum MessageID;

void UIBattleLoading::OnDestroyImpl() {
    ResumeGame();
}

void UIBattleLoading::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_Battle_LoadingStart);
}

void UIBattleLoading::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != Call_Battle_LoadingStart) return;
    InputEventController::Hold(this);
    Window->SetActive(true);
    _pause->Hold(true);
    Start(Load(data));
}

Task UIBattleLoading::Load(Any) {
    co_return;
}

void UIBattleLoading::ResumeGame() {
    _pause->Hold(false);
}

void UIBattleLoading::ReleaseInput() {
    InputEventController::Release(this);
    SendMessageImmediate(Call_InputEvent_Unlock); // whoever has started the battle has locked it too
}

void UIBattlePictureLoading::AwakeImpl() {
    UIBattleLoading::AwakeImpl();
    LoadingImage->SetAlpha(0);
}

void UIBattlePictureLoading::FadeIn() {
    // The game is paused during loading, so a fade on the game clock would not move.
    Tween::Fade(LoadingText, 1, FadeDuration).WithClock(Clock::Real);
    Tween::Fade(LoadingImage, 1, FadeDuration).WithClock(Clock::Real);
}

Task UIBattlePictureLoading::FadeOut() {
    Memory::Reserve(32); // for the glyphs, sounds and film of a battle
    Tween::Fade(LoadingImage, 0, FadeDuration).WithClock(Clock::Real);
    Tween::Fade(Background, 0, FadeDuration).WithClock(Clock::Real);
    // Waits as long as the fades take, so the battle moves once the picture is gone.
    co_await RealSeconds(FadeDuration);
    ResumeGame();
}
