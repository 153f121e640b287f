/*
 * Remembers the slot whose edit panel is open and acts on it when a button of the panel is
 * clicked. The ready message stores the slot and the end message clears it. The base class checks
 * that the slot is filled and hands it to Edit, where each button does its own work.
 */
#include "game/screens/teams/CharacterEditButtons.h"

#include "engine/text/Format.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/characters/info/UICharacterInfo.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"

using enum MessageID;

void CharacterEditButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_Team_Click_ReadyCharacterEdit, Event_Team_Click_EndCharacterEdit});
}

void CharacterEditButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Team_Click_ReadyCharacterEdit) _slotInfo = data.As<UITeamWindow_SlotInfo>();
    if (msgID == Event_Team_Click_EndCharacterEdit) _slotInfo = nullptr;
}

void CharacterEditButton::OnClickImpl() {
    if (!_slotInfo || !_slotInfo->CharacterInfo) return;
    // OnMessage clears _slotInfo when this message arrives, so Edit depends on its not being
    // handled before the next line.
    SendMessage(Event_Team_Click_EndCharacterEdit);
    Edit(_slotInfo);
}

void UITeam_Button_CharacterDetail::Edit(const Ref<UITeamWindow_SlotInfo>& slot) {
    UICharacterInfo::Open(slot->CharacterInfo->ZovurariData);
}

void UITeam_Button_CharacterRelease::Edit(const Ref<UITeamWindow_SlotInfo>& slot) {
    SendMessage(Event_Team_Click_ReleaseFromTeam, slot);
}

void UITeam_Button_LeaderChange::Edit(const Ref<UITeamWindow_SlotInfo>& slot) {
    SendMessage(Event_Team_SelectedLeader, slot);
}

void UITeam_Button_PlacementChange::Edit(const Ref<UITeamWindow_SlotInfo>& slot) {
    using Report = GameAnalyticsManager;
    const Ref<Data_Character_Zovurari> character = slot->CharacterInfo->ZovurariData;
    // Counts the click itself, before a new place has been chosen.
    Report::Instance()->DesignEvent(Report::Event1::Teams, Report::Event2::SorvelChange,
                                    Format("CharacterID{0}", character->ID()));
    SendMessage(Event_Team_CharacterPlacement, character);
}
