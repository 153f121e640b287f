/*
 * Asks for an automatic line-up, and runs the panel that floats over the picked character. The
 * panel opens and closes through messages: a selection makes Follow attach it to the slot, and a
 * placement or unselection hides it again. While it is open, OnLateFrame keeps it on the slot. Its
 * buttons use the character stored at the time of the pick, not what the slot holds by then.
 */
#include "game/screens/teams/TeamListButtons.h"

#include "engine/ui/Button.h"
#include "game/content/audio/Audio.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/teams/UITeamCharacterList.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UITeam_Button_AutoSelection::OnClickImpl() {
    using Report = GameAnalyticsManager;
    Report::Instance()->DesignEvent(Report::Event1::Teams, Report::Event2::AutoChange, "On");
    SendMessage(Event_Team_Click_CharacterAutoSelection);
}

void UITeamCharacterInfoButton::AwakeImpl() {
    UIBase::AwakeImpl();
    CloseButton->Clicked.Add(this, &UITeamCharacterInfoButton::OnClickClose);
    CharacterDetailButton->Clicked.Add(this, &UITeamCharacterInfoButton::OnClickDetail);
    Follow(nullptr);
}

void UITeamCharacterInfoButton::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Team_SelectCharacter, Event_Team_SelectionPlaceCharacter, Event_Team_UnselectionCharacter});
}

void UITeamCharacterInfoButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Team_SelectCharacter: return Follow(data.As<UITeamCharacterListSlot>());
    case Event_Team_SelectionPlaceCharacter:
    case Event_Team_UnselectionCharacter: return Follow(nullptr);
    default: break;
    }
}

void UITeamCharacterInfoButton::Follow(const Ref<UITeamCharacterListSlot>& slot) {
    _target = slot;
    Window->SetActive(bool(slot));
    CloseButton->GetGameObject()->SetActive(bool(slot));
    // Without a slot the panel is hidden, but _selectionCharacterData keeps its last value.
    if (!slot) return;
    _selectionCharacterData = slot->GetInfo()->ZovurariData;
    // Picking a character also starts its placement, so that needs no further click on the panel.
    SendMessage(Event_Team_CharacterPlacement, _selectionCharacterData);
}

void UITeamCharacterInfoButton::OnLateFrame() {
    // A slot that has scrolled out of sight is given another character.
    if (_target && _target->GetInfo()->ZovurariData == _selectionCharacterData)
        Window->GetTransform()->SetPosition(_target->GetTransform()->GetPosition());
}

void UITeamCharacterInfoButton::OnClickClose() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_back);
    // The panel is not hidden here: this message comes back to OnMessage, and the slots drop their
    // mark on it too.
    SendMessage(Event_Team_UnselectionCharacter, _selectionCharacterData);
}

void UITeamCharacterInfoButton::OnClickDetail() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The unselection travels with the messages for the opening screen instead of being sent by
    // itself.
    OpenBehindCurtain(WindowUIName::CharacterInfo, {{Event_CharacterInfo_ZovurariData, _selectionCharacterData},
                                                    {Event_Team_UnselectionCharacter, _selectionCharacterData}});
}
