/*
 * Offers a character's clip and plays it under an input lock. The button works out the clip's name
 * for each character and sends it on a click, and the controller locks the input and starts
 * playing. The lock is released in `OnEnded`, or in `OnDestroyImpl` if the controller goes while a
 * clip is on.
 */
#include "game/screens/collection/view/UICollection_CharacterInfo_CelAnimationController.h"

#include "engine/files/Files.h"
#include "engine/text/Format.h"
#include "game/tables/CharacterTables.h"

using enum MessageID;

void UICollection_CharacterInfo_Button_PlayCelAni::OnCharacter() {
    const Data_Character_Zovurari& character = *_currentZovurari;
    const String clip = Format("cel_ally_{0}_{1}", character.ResourceKey(), character.TableData->image_id);
    // The grade is tested first, so files are looked up only from SSR on. With key `a01` and image
    // 2, the clip is `cel_ally_a01_2`; if it is not there, `_videoFile` is emptied and the window
    // hidden.
    const bool hasClip = character.Grade() >= Type_ZovurariGrade::SSR && Files::Exists(CelFilm::GetPath(clip));
    _videoFile = hasClip ? clip : "";
    Window->SetActive(hasClip);
    Dim->SetActive(!character.IsEnable());
}

void UICollection_CharacterInfo_Button_PlayCelAni::OnClickImpl() {
    // `Dim` doubles as the ownership state that `OnCharacter` set.
    if (!Dim->IsActive() && !_videoFile.IsEmpty())
        SendMessage(Call_CollectionCharacterInfo_PlayCelAnimation, _videoFile);
}

void UICollection_CharacterInfo_CelAnimationController::OnDestroyImpl() {
    CelFilm::OnDestroyImpl();
    // A clip cut off by the destruction would otherwise leave the input locked.
    if (_state != State::None) SendMessage(Call_InputEvent_Unlock);
}

void UICollection_CharacterInfo_CelAnimationController::AddMessageListener() {
    CelFilm::AddMessageListener();
    AddListener(Call_CollectionCharacterInfo_PlayCelAnimation);
}

void UICollection_CharacterInfo_CelAnimationController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CelFilm::OnMessage(msgID, sender, data);
    // A request during a clip is dropped, so the input is not locked a second time.
    if (_state != State::None || !IsRunning()) return;
    SendMessage(Call_InputEvent_Lock);
    PlayStreamingClip(data.As<String>());
}

void UICollection_CharacterInfo_CelAnimationController::OnEnded() {
    SendMessage(Call_InputEvent_Unlock);
}
