/*
 * Shows the team on the board and turns taps on its places into messages; the team is changed by
 * whoever handles them. Event_Team_UpdateTeamInfo hands each slot its SlotInfo, and the slot draws
 * the character it finds there. Event_Team_CharacterPlacement or Event_Team_StartLeaderChange
 * makes the slots choosable, a tap on one announces the choice, and that announcement brings them
 * all back to rest. The close button ends a placement without a choice, and the blur is switched
 * by the same kind of messages.
 */
#include "game/screens/teams/UITeamCharacterPlacement.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"
#include "game/ui/figures/UICommonSDImage.h"

using enum MessageID;

namespace {

constexpr int TutorialSlotIndex = 2;

} // namespace

void UITeamCharacterSlot::AwakeImpl() {
    UIBase::AwakeImpl();
    SelectionButton->Clicked.Add(this, &UITeamCharacterSlot::OnClickSelection);
    TeamEditButton->Clicked.Add(this, &UITeamCharacterSlot::OnClickEdit);
}

void UITeamCharacterSlot::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_UI_Showed, Event_Team_CharacterPlacement, Event_Team_SelectCharacter,
                 Event_Team_SelectionPlaceCharacter, Event_Team_UnselectionCharacter, Event_Team_StartLeaderChange,
                 Event_Team_EndLeaderChange, Event_Team_Click_ReadyCharacterEdit, Event_Team_Click_EndCharacterEdit,
                 Event_Team_Click_ReleaseFromTeam, Call_Team_ReleaseFormTeam, Call_Tutorial_SetPlacement});
}

void UITeamCharacterSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_UI_Showed:
        // The exchange lets this run at the first showing only; a character set before then has
        // been recorded but not loaded.
        if (!std::exchange(_init, true)) LoadFigure();
        break;
    // The mode decides what a tap will send, so it is set before the slot becomes choosable.
    case Event_Team_StartLeaderChange: leaderChangeMode = true; [[fallthrough]];
    case Event_Team_CharacterPlacement: return SetChoosable(true);
    case Event_Team_EndLeaderChange: leaderChangeMode = false; [[fallthrough]];
    case Event_Team_SelectionPlaceCharacter:
    case Event_Team_UnselectionCharacter: return SetChoosable(false);
    case Event_Team_SelectCharacter:
    case Event_Team_Click_ReadyCharacterEdit: return SetEditable(false);
    case Event_Team_Click_EndCharacterEdit: CharacterEdit->SetActive(false); [[fallthrough]];
    case Event_Team_Click_ReleaseFromTeam: return SetEditable(true);
    case Call_Team_ReleaseFormTeam:
        // Every slot hears the call; the one that holds this same SlotInfo object redraws.
        if (data.As<UITeamWindow_SlotInfo>() == _slotInfo) UpdateSlot();
        break;
    case Call_Tutorial_SetPlacement:
        // Acts like a tap on that one place, but without the click sound.
        if (_slotInfo && _slotInfo->SlotIndex == TutorialSlotIndex) Choose();
        break;
    default: break;
    }
}

void UITeamCharacterSlot::Set(const Ref<UITeamWindow_SlotInfo>& slotInfo) {
    _slotInfo = slotInfo;
    UpdateSlot();
}

void UITeamCharacterSlot::UpdateSlot() {
    if (!_slotInfo) return;
    Show(_slotInfo->CharacterInfo);
    // A redraw can arrive while a character is being placed or the panel is open; the edit button
    // must not come back then.
    SetEditable(_currentCharacterInfo && !Change->IsActive() && !CharacterEdit->IsActive());
}

void UITeamCharacterSlot::Show(const Ref<UITeamWindow_CharacterInfo>& character) {
    CharRenderImage->GetGameObject()->SetActive(bool(character));
    // The exchange stores the new character before LoadFigure reads it. The figure is reloaded
    // only for a different character, while the stand and the level below are refreshed on each
    // call, since they can change for the same one.
    if (std::exchange(_currentCharacterInfo, character) != character) LoadFigure();
    Empty->SetActive(!character);
    Leader->SetActive(character && character->Leader);
    Normal->SetActive(character && !character->Leader);
    if (!character) return;
    for (const Ref<Label>& level : {Level1, Level2}) level->SetText(FormatValue(character->ZovurariData->Level));
}

void UITeamCharacterSlot::LoadFigure() {
    // Removed before the checks, so that a place that has become empty loses its old figure too.
    CharRenderImage->RemoveSDCharacter();
    if (!_init || !_currentCharacterInfo) return;
    const Data_Character_Zovurari& character = *_currentCharacterInfo->ZovurariData;
    CharRenderImage->SetSDCharacter(character.ID(), character.SDResourceName(), character.SDSubResourceName1(),
                                    character.SDSubResourceName2());
}

// Switches between choosing and rest. The two buttons exclude each other, and at rest only an
// occupied place can be edited.
void UITeamCharacterSlot::SetChoosable(bool choosable) {
    Change->SetActive(choosable);
    SelectionButton->GetGameObject()->SetActive(choosable);
    CharacterEdit->SetActive(false);
    SetEditable(!choosable && _currentCharacterInfo);
}

void UITeamCharacterSlot::SetEditable(bool editable) {
    TeamEditButton->GetGameObject()->SetActive(editable);
}

void UITeamCharacterSlot::OnClickSelection() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    Choose();
}

// The slot returns to rest first. In leader mode the end of the mode is announced before the
// chosen slot; otherwise the slot goes out as the target of the placement.
void UITeamCharacterSlot::Choose() {
    SetChoosable(false);
    if (!leaderChangeMode) return SendMessage(Event_Team_SelectionPlaceCharacter, _slotInfo);
    SendMessage(Event_Team_EndLeaderChange);
    SendMessage(Event_Team_SelectedLeader, _slotInfo);
}

void UITeamCharacterSlot::OnClickEdit() {
    // The button can be on over an empty place, because closing the panel turns it on in every
    // slot.
    if (!_currentCharacterInfo) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(Event_Team_Click_ReadyCharacterEdit, _slotInfo);
    CharacterEdit->SetActive(true);
    // Moved at each tap, or the panel would still stand over the slot that was edited last.
    CharacterEdit->GetTransform()->SetPosition(GetTransform()->GetPosition());
}

void UITeamCharacterPlacement::AwakeImpl() {
    UIBase::AwakeImpl();
    CloseButton->Clicked.Add(this, &UITeamCharacterPlacement::OnClickClose);
}

void UITeamCharacterPlacement::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Team_UpdateTeamInfo, Event_Team_CharacterPlacement, Event_Team_SelectionPlaceCharacter,
                 Event_Team_UnselectionCharacter, Event_Team_Click_ReleaseFromTeam});
}

void UITeamCharacterPlacement::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Team_UpdateTeamInfo: return ShowTeam(data.As<UITeamWindow_TeamInfo>());
    case Event_Team_CharacterPlacement:
        // Kept so that OnClickClose can tell whose placement was given up.
        _selectedCharacter = data.As<Data_Character>();
        return CloseButton->GetGameObject()->SetActive(true);
    case Event_Team_SelectionPlaceCharacter:
    case Event_Team_UnselectionCharacter:
    case Event_Team_Click_ReleaseFromTeam: return CloseButton->GetGameObject()->SetActive(false);
    default: break;
    }
}

void UITeamCharacterPlacement::UpdateUserData(const Ref<Data_User>&) {
    for (const auto& slot : SlotList) slot->UpdateSlot();
}

void UITeamCharacterPlacement::ShowTeam(const Ref<UITeamWindow_TeamInfo>& team) {
    // Slots are paired by index, so the team needs at least as many slots as the board.
    for (int index = 0; index < SlotList.Count(); ++index) SlotList[index]->Set(team->SlotList[index]);

    // Who stands lower stands in front.
    const auto byHeight = SlotList.Copy();
    // Sorts a copy, because SlotList must keep the order of the slot indices. Each slot is then
    // moved to first place in turn, which reverses the order: heights -50, 0 and 30 end up as 30,
    // 0, -50, with the lowest last.
    byHeight.Sort([](const auto& a, const auto& b) {
        return a->GetTransform()->GetPosition().y < b->GetTransform()->GetPosition().y;
    });
    for (const auto& slot : byHeight) slot->GetGameObject()->MoveToFirst();
}

void UITeamCharacterPlacement::OnClickClose() {
    CloseButton->GetGameObject()->SetActive(false);
    SendMessage(Event_Team_UnselectionCharacter, _selectedCharacter);
}

void UITeamBackground::AwakeImpl() {
    MessageListener::AwakeImpl();
    BlurBackGround->SetActive(false);
}

void UITeamBackground::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Team_SelectCharacter, Event_Team_CharacterPlacement, Event_Team_Click_ReadyCharacterEdit,
                 Event_Team_SelectionPlaceCharacter, Event_Team_UnselectionCharacter,
                 Event_Team_Click_EndCharacterEdit});
}

void UITeamBackground::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Each message heard sets the blur anew. One that is added to the listener list hides it
    // unless it is named here as well.
    BlurBackGround->SetActive(msgID == Event_Team_SelectCharacter || msgID == Event_Team_CharacterPlacement ||
                              msgID == Event_Team_Click_ReadyCharacterEdit);
}
