/*
 * Fills the list of characters that can be ground and keeps each entry's number in step with the
 * grinder. A tap on an entry is announced as a message, and the list itself hears that message and
 * moves the highlight, so entries never mark themselves. Counts come back the same way, as
 * messages from elsewhere in the tab. Between the sent grind packet and its end or error, changes
 * of the user data do not rebuild the list.
 */
#include "game/screens/workshop/grinder/UIWorkshopGrinderCharList.h"

#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

void UIWorkshopGrinderCharListSlot::UpdateInfo() {
    const auto info = _data.As<Info>();
    CharacterSlot->Set(ID_Currency::ZovurariAvatar, info->ZovurariData->ID(), 0);
    SelectWindow->SetActive(info->Selection);
    // With 5 copies owned and 2 selected this shows 3; the owned number itself is not changed.
    ValueText->SetText(GameUtil::ToNumberText(info->ZovurariData->Avatar - info->SelectedCount));
}

void UIWorkshopGrinderCharListSlot::OnClickImpl() {
    const auto info = _data.As<Info>();
    const auto selection = New<Msg_LabGrinderSelectedCharacter>();
    selection->ZovurariData = info->ZovurariData;
    selection->SelectedCount = info->SelectedCount;
    SendMessage(Event_Workshop_Grinder_SelectedCharacter, selection);
}

void UIWorkshopGrinderCharList::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Workshop_ChangedTap, Event_Workshop_Grinder_SelectedCharacter,
                 Event_Workshop_Grinder_UpdateCharacterCount, Event_Workshop_Grinder_RemoveCharacter,
                 Event_Workshop_Grinder_Click_Reset, Event_Workshop_Grinder_SentGrindPacket,
                 Event_Workshop_Grinder_GrindError, Event_Workshop_Grinder_GrindFxEnd});
}

void UIWorkshopGrinderCharList::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_ChangedTap:
        if (data.As<UIWorkshopTap_Tap>() == UIWorkshopTap_Tap::ZovurariGrind) UpdateCharacterList();
        break;
    case Event_Workshop_Grinder_SelectedCharacter:
        if (const auto selection = data.As<Msg_LabGrinderSelectedCharacter>()) Highlight(selection->ZovurariData);
        break;
    case Event_Workshop_Grinder_UpdateCharacterCount:
        if (const auto update = data.As<Msg_LabGrinderZovurariNumber>())
            SetSelectedCount(update->ZovurariData, update->Count);
        break;
    // Here the data is the character itself, not a message object as in the two cases above. A
    // count of 0 also drops its highlight.
    case Event_Workshop_Grinder_RemoveCharacter: return SetSelectedCount(data.As<Data_Character_Zovurari>(), 0);
    case Event_Workshop_Grinder_Click_Reset:
        for (const auto& info : _slotInfos) info->SelectedCount = 0;
        return Highlight(nullptr);
    // The selected counts stay as they are, so the numbers remain reduced while the grind runs.
    case Event_Workshop_Grinder_SentGrindPacket: _updateList = false; return Highlight(nullptr);
    case Event_Workshop_Grinder_GrindError:
    // The flag must be raised again on an error too, or later user data would no longer reach the
    // list. The rebuild catches up on what was held back.
    case Event_Workshop_Grinder_GrindFxEnd: _updateList = true; return UpdateCharacterList();
    default: break;
    }
}

void UIWorkshopGrinderCharList::SetUserData(const Ref<Data_User>&) {
    UpdateCharacterList();
}

void UIWorkshopGrinderCharList::UpdateUserData(const Ref<Data_User>&) {
    if (_updateList) UpdateCharacterList();
}

void UIWorkshopGrinderCharList::UpdateCharacterList() {
    if (!_userData) return;
    // The entries are built anew, so each starts unselected and with a count of 0.
    _slotInfos = {};
    for (const auto& character : _userData->Zovuraris) {
        if (character->Avatar == 0 || character->AffiliationType() == Type_Affiliation::Tessarian) continue;
        _slotInfos.Add(New<UIWorkshopGrinderCharListSlot::Info>());
        _slotInfos.Last()->ZovurariData = character;
    }
    EmptyNotice->SetActive(_slotInfos.IsEmpty());
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _slotInfos);
}

void UIWorkshopGrinderCharList::Highlight(const Ref<Data_Character_Zovurari>& character) {
    // Null matches no entry, because each one holds a character, and so clears all highlights.
    for (const auto& info : _slotInfos) info->Selection = info->ZovurariData == character;
    UpdateInfos();
}

void UIWorkshopGrinderCharList::SetSelectedCount(const Ref<Data_Character_Zovurari>& character, int count) {
    const auto info = _slotInfos.Find([&](const auto& each) { return each->ZovurariData == character; });
    // A character that is not listed is passed over.
    if (!info) return;
    info->SelectedCount = count;
    if (count == 0) info->Selection = false;
    UpdateInfos();
}
