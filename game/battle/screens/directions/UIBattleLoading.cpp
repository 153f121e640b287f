#include "game/battle/screens/directions/UIBattleLoading.h"

#include "engine/device/Memory.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

using enum MessageID;

void UIBattleLoading::OnDestroyImpl() {
    ResumeGame();
}

void UIBattleLoading::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Battle_LoadingStart, Call_InputEvent_Unlock});
}

void UIBattleLoading::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_InputEvent_Unlock && !_loaded) Start(Relock());
    if (msgID != Call_Battle_LoadingStart) return;
    SendMessageImmediate(Call_InputEvent_Lock);
    Window->SetActive(true);
    _pause->Hold(true);
    Start(Load(data));
}

Task UIBattleLoading::Relock() {
    if (_relockTiming == Timing::NextFrame) co_await NextFrame();
    if (!_loaded) SendMessageImmediate(Call_InputEvent_Lock); // after the loading nobody would lift it
}

Task UIBattleLoading::Load(Any) {
    co_return;
}

void UIBattleLoading::ResumeGame() {
    _pause->Hold(false);
}

void UIBattlePictureLoading::AwakeImpl() {
    UIBattleLoading::AwakeImpl();
    LoadingImage->SetAlpha(0);
}

void UIBattlePictureLoading::FadeIn() {
    Tween::Fade(LoadingText, 1, FadeDuration).WithClock(Clock::Real);
    Tween::Fade(LoadingImage, 1, FadeDuration).WithClock(Clock::Real);
}

Task UIBattlePictureLoading::FadeOut() {
    Memory::Reserve(32); // for the glyphs, sounds and film of a battle
    Tween::Fade(LoadingImage, 0, FadeDuration).WithClock(Clock::Real);
    Tween::Fade(Background, 0, FadeDuration).WithClock(Clock::Real);
    co_await RealSeconds(FadeDuration);
    ResumeGame();
}
