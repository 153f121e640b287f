#include "game/screens/collection/view/UICollection_CharacterInfo_CelAnimationController.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"
#include "game/core/TimeManager.h"
#include "game/tables/CharacterTables.h"

using enum MessageID;

void UICollection_CharacterInfo_Button_PlayCelAni::OnCharacter() {
    const Data_Character_Zovurari& character = *_currentZovurari;
    const String clip = Format("cel_ally_{0}_{1}", character.ResourceKey(), character.TableData->image_id);
    const bool hasClip = character.Grade() >= Type_ZovurariGrade::SSR &&
                         Files::Exists(UICollection_CharacterInfo_CelAnimationController::GetPath(clip));
    _videoFile = hasClip ? clip : "";
    Window->SetActive(hasClip);
    Dim->SetActive(!character.IsEnable());
}

void UICollection_CharacterInfo_Button_PlayCelAni::OnClickImpl() {
    if (!Dim->IsActive() && !_videoFile.IsEmpty())
        SendMessage(Call_CollectionCharacterInfo_PlayCelAnimation, _videoFile);
}

String UICollection_CharacterInfo_CelAnimationController::GetPath(const String& clipName) {
    return Files::Join(Folders::GetReadOnly(), clipName + ".mp4");
}

void UICollection_CharacterInfo_CelAnimationController::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    if (_state != State::None) SendMessage(Call_InputEvent_Unlock);
}

void UICollection_CharacterInfo_CelAnimationController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_CollectionCharacterInfo_PlayCelAnimation);
}

void UICollection_CharacterInfo_CelAnimationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (_state == State::None && IsRunning()) Begin(data.As<String>());
}

void UICollection_CharacterInfo_CelAnimationController::Begin(const String& clipName) {
    SendMessage(Call_InputEvent_Lock);
    Back->GetGameObject()->SetActive(true);
    Back->SetAlpha(1);
    CelAnimationImage->GetGameObject()->SetActive(false);
    _currentAniName = clipName;
    _state = State::Ready;

    if (!_currentVideoPlayer) {
        _currentVideoPlayer = GameObject::Create(clipName, GetGameObject())->AddComponent<VideoPlayer>();
        _currentVideoPlayer->Failed.Add(this, [this](const String&) { Finish(); });
    }
    _currentVideoPlayer->Speed = TimeManager::CurrentTimeScale();
    _currentVideoPlayer->Url = GetPath(clipName);
    _currentVideoPlayer->GetGameObject()->SetActive(true);
    _currentVideoPlayer->Play();
}

void UICollection_CharacterInfo_CelAnimationController::OnFrame() {
    if (_state == State::Ready && _currentVideoPlayer->IsPlaying()) ShowPictures();
    if (_state == State::Play && !_currentVideoPlayer->IsPlaying()) Finish();
}

void UICollection_CharacterInfo_CelAnimationController::ShowPictures() {
    SendMessage(Event_Battle_CelAnimation_Begin, _currentAniName);
    SendMessageImmediate(Event_BattleSound_SkillCelAniBegin);
    CelAnimationImage->Texture = _currentVideoPlayer->GetTexture();
    CelAnimationImage->GetGameObject()->SetActive(true);
    _state = State::Play;
}

void UICollection_CharacterInfo_CelAnimationController::Finish() {
    _state = State::None;
    CelAnimationImage->GetGameObject()->SetActive(false);
    _currentVideoPlayer->GetGameObject()->SetActive(false);
    Back->GetGameObject()->SetActive(false);
    SendMessage(Call_InputEvent_Unlock);
}
