#include "game/battle/presentation/BattleCelAnimationController.h"

#include "engine/files/Folders.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"

void BattleCelAnimationController::AwakeImpl() {
    MessageListener::AwakeImpl();
    VideoPlayer::Prepare(Folders::GetReadOnly());
}

void BattleCelAnimationController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Battle_PlayCelAnimation);
}

void BattleCelAnimationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_Battle_PlayCelAnimation && _state == State::None) PlayStreamingClip(data.ToString());
}

void BattleCelAnimationController::PlayStreamingClip(const String& videoFile) {
    Back->GetGameObject()->SetActive(true);
    Back->SetAlpha(1);
    CelAnimationImage->GetGameObject()->SetActive(false);
    _currentAniName = videoFile;

    if (!_videoPlayer) {
        _videoPlayer = GameObject::Create(videoFile, GetGameObject())->AddComponent<VideoPlayer>();
        _videoPlayer->Failed.Add(this, [this](const String& reason) { ErrorEventHandler(_videoPlayer, reason); });
    }
    _videoPlayer->Speed = TimeManager::CurrentTimeScale();
    _videoPlayer->Url = Folders::GetReadOnly() + "/" + videoFile + ".mp4";
    _videoPlayer->GetGameObject()->SetActive(true);
    _videoPlayer->Play();
    _state = State::Ready;
}

void BattleCelAnimationController::ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message) {
    LogManager::LogError("PlayStreamingClip ErrorEventHandler:" + message);
    if (_state != State::None) Finish();
}

void BattleCelAnimationController::OnFrame() {
    if (_state == State::Ready && _videoPlayer->IsPlaying()) Begin();
    else if (_state == State::Play && !_videoPlayer->IsPlaying()) Finish();
}

void BattleCelAnimationController::Begin() {
    SendMessage(MessageID::Event_Battle_CelAnimation_Begin, _currentAniName);
    SendMessageImmediate(MessageID::Event_BattleSound_SkillCelAniBegin);
    CelAnimationImage->Texture = _videoPlayer->GetTexture();
    CelAnimationImage->GetGameObject()->SetActive(true);
    _state = State::Play;
}

void BattleCelAnimationController::Finish() {
    CelAnimationImage->GetGameObject()->SetActive(false);
    _videoPlayer->GetGameObject()->SetActive(false);
    _state = State::None;
    Back->GetGameObject()->SetActive(false);
    SendMessage(MessageID::Event_Battle_CelAnimation_End, _currentAniName);
    SendMessageImmediate(MessageID::Event_BattleSound_SkillCelAniEnd);
}

void CellAnimationController::Play(const String& fileName) {
    VideoPlayer->Url = Folders::GetReadOnly() + fileName;
}
