/*
 * Lets messages drive the film player: a play message names the clip, and the end is announced to
 * the battle and to the sound. The second class here only sets the address of a player.
 */
#include "game/battle/presentation/BattleCelAnimationController.h"

#include "engine/files/Folders.h"
#include "engine/video/VideoPlayer.h"
#include "game/core/LogManager.h"

void BattleCelAnimationController::AwakeImpl() {
    CelFilm::AwakeImpl();
    VideoPlayer::Prepare(Folders::GetReadOnly());
}

void BattleCelAnimationController::AddMessageListener() {
    CelFilm::AddMessageListener();
    AddListener(MessageID::Call_Battle_PlayCelAnimation);
}

void BattleCelAnimationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CelFilm::OnMessage(msgID, sender, data);
    // A request that comes while another clip is under way is dropped, not queued.
    if (msgID == MessageID::Call_Battle_PlayCelAnimation && _state == State::None) PlayStreamingClip(data.ToString());
}

void BattleCelAnimationController::ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message) {
    LogManager::LogError("PlayStreamingClip ErrorEventHandler:" + message);
    CelFilm::ErrorEventHandler(source, message);
}

void BattleCelAnimationController::OnEnded() {
    // This one is queued while the next is delivered at once, so the sound hears of the end first.
    SendMessage(MessageID::Event_Battle_CelAnimation_End, _currentAniName);
    SendMessageImmediate(MessageID::Event_BattleSound_SkillCelAniEnd);
}

void CellAnimationController::Play(const String& fileName) {
    VideoPlayer->Url = Folders::GetReadOnly() + fileName;
}
