/*
 * Answers four buttons of a character's screen, each acting on the character held in
 * `_currentZovurari`. The favourite is switched and redrawn here, paging is only announced by
 * message, and the illustration opens in a popup.
 */
#include "game/screens/characters/info/CharacterInfoButtons.h"

#include "engine/scene/GameObject.h"
#include "game/screens/characters/CharacterOrder.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

void UICharacterInfo_Button_Favorite::OnClickImpl() {
    if (!_currentZovurari) return;
    // The new state is the opposite of the stored one, so the store decides and not the marks;
    // `UpdateInfo` then reads it back.
    CharacterOrder::SetFavorite(_currentZovurari->ID(), !CharacterOrder::IsFavorite(_currentZovurari->ID()));
    UpdateInfo();
}

void UICharacterInfo_Button_Favorite::UpdateInfo() {
    const bool favorite = CharacterOrder::IsFavorite(_currentZovurari->ID());
    On->SetActive(favorite);
    Off->SetActive(!favorite);
}

void UICharacterInfo_Button_Next::OnClickImpl() {
    // The character shown goes along as the starting point of the step.
    if (_currentZovurari) SendMessage(MessageID::Event_CharacterInfo_NextCharacter, _currentZovurari);
}

void UICharacterInfo_Button_Prev::OnClickImpl() {
    if (_currentZovurari) SendMessage(MessageID::Event_CharacterInfo_PrevCharacter, _currentZovurari);
}

void UICharacterInfo_Button_IllustMode::OnClickImpl() {
    if (!_currentZovurari) return;
    OpenPopup(WindowUIName::CharacterInfo_IllustMode,
              {{MessageID::Call_CharacterInfo_SetIllust, _currentZovurari->ResourceKey()}});
}
