/*
 * Plays one video file at a time over a backdrop and reports its end through OnEnded.
 * PlayStreamingClip sets the state to Ready, and OnFrame polls the player: Begin runs once it is
 * really playing, Finish once it has stopped. A failure goes straight to Finish.
 */
#include "game/battle/presentation/CelFilm.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"
#include "game/core/TimeManager.h"

String CelFilm::GetPath(const String& videoFile) {
    return Files::Join(Folders::GetReadOnly(), videoFile + ".mp4");
}

void CelFilm::PlayStreamingClip(const String& videoFile) {
    Back->GetGameObject()->SetActive(true);
    Back->SetAlpha(1);
    CelAnimationImage->GetGameObject()->SetActive(false);
    _currentAniName = videoFile;
    _state = State::Ready;

    // The player is made once and reused, so the failure handler is also added just once.
    if (!_currentVideoPlayer) {
        _currentVideoPlayer = GameObject::Create(videoFile, GetGameObject())->AddComponent<VideoPlayer>();
        _currentVideoPlayer->Failed.Add(
            this, [this](const String& reason) { ErrorEventHandler(_currentVideoPlayer, reason); });
    }
    _currentVideoPlayer->Speed = TimeManager::CurrentTimeScale();
    _currentVideoPlayer->Url = GetPath(videoFile);
    _currentVideoPlayer->GetGameObject()->SetActive(true);
    _currentVideoPlayer->Play();
}

void CelFilm::ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message) {
    // A failure while still Ready ends the film without its Begin messages. In state None there is
    // nothing left to end, so OnEnded is not called a second time.
    if (_state != State::None) Finish();
}

void CelFilm::OnFrame() {
    if (_state == State::Ready && _currentVideoPlayer->IsPlaying()) Begin();
    else if (_state == State::Play && !_currentVideoPlayer->IsPlaying()) Finish();
}

void CelFilm::Begin() {
    SendMessage(MessageID::Event_Battle_CelAnimation_Begin, _currentAniName);
    SendMessageImmediate(MessageID::Event_BattleSound_SkillCelAniBegin);
    CelAnimationImage->Texture = _currentVideoPlayer->GetTexture();
    CelAnimationImage->GetGameObject()->SetActive(true);
    _state = State::Play;
}

void CelFilm::Finish() {
    CelAnimationImage->GetGameObject()->SetActive(false);
    _currentVideoPlayer->GetGameObject()->SetActive(false);
    // All is put back before OnEnded, so that an override can start the next film there without
    // having it hidden again.
    _state = State::None;
    Back->GetGameObject()->SetActive(false);
    OnEnded();
}
