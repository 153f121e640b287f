/*
 * Lets the player choose one group of a custom gacha. ShowGroups loads the groups into
 * _checkGroups and fills the cards; a click sends the card's index back as a message, and
 * OpenGroup, like TurnPage later, passes an index to Select, which records the group for Confirm.
 * Confirm sends the recorded group to the server, and on success the group is announced and the
 * screens close. The indices refer to the list as ShowGroups last filled it.
 */
#include "game/screens/gacha/UIGacha_CustomPopup.h"

#include "game/net/packets/GachaPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/gacha/UIGachaReward.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GachaTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UIGacha_CustomPopup_Button_Slot::Set(int groupID, const Ref<Table_Character>& characterTable, bool disable) {
    GroupID = groupID;
    const auto card = GetComponent<UIGachaReward_Slot>();
    // Without a UIGachaReward_Slot on the same object only GroupID is stored, and the look of the
    // card is left alone.
    if (!card) return;
    // The character is never a piece here, so the token is switched off.
    card->Set(characterTable, false);
    Disable->SetActive(disable);
    Window->SetActive(true);
    ShowGradeEffect(GradeFx, characterTable->grade);
    ShineFx->SetActive(true);
}

void UIGacha_CustomPopup_Button_Slot::OnClickImpl() {
    SendMessage(Event_Gacha_OnClick_CustomCharacterGroup, GroupID);
}

void UIGacha_CustomPopup::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Gacha_SelectionCustomGachaID, Event_Gacha_OnClick_CustomCharacterGroup,
                 Event_CollectionCharacterInfo_NextCharacter, Event_CollectionCharacterInfo_PrevCharacter,
                 Event_Gacha_OnClick_Character, Event_UI_Hidden});
}

void UIGacha_CustomPopup::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Gacha_SelectionCustomGachaID: return ShowGroups(data.To<int>());
    case Event_Gacha_OnClick_CustomCharacterGroup: return OpenGroup(data.To<int>());
    case Event_CollectionCharacterInfo_NextCharacter: return TurnPage(1);
    case Event_CollectionCharacterInfo_PrevCharacter: return TurnPage(-1);
    case Event_Gacha_OnClick_Character: return Confirm();
    case Event_UI_Hidden:
        // After a confirmed choice the character's page closes first, and its hiding closes this
        // popup in turn. A page left without a choice keeps the popup open for another card.
        if (_selectionCharacter && data.As<String>() == WindowUIName::Collection_CharacterInfo) CloseScreen();
        break;
    default: break;
    }
}

void UIGacha_CustomPopup::ShowGroups(int gachaID) {
    _customGachaID = gachaID;
    _checkGroups.Clear();
    for (const auto& card : Characters) card->GetGameObject()->SetActive(false);

    int shown = 0;
    for (const auto& group : Table_Manager::Instance()->GetDataList(&Table_Gacha_custom_group::id, gachaID)) {
        // Groups beyond the last card are not loaded, so paging does not reach them either.
        if (shown == Characters.Count()) break;
        if (const auto character = Table_Manager::Instance()->GetData<Table_Character>(group->sorvel1_id)) {
            Characters[shown]->GetGameObject()->SetActive(true);
            // The count is the index this group gets when it is added below. It can run ahead of
            // the card's own place: if the second of three groups has no character, the first two
            // cards carry 0 and 2.
            Characters[shown++]->Set(_checkGroups.Count(), character, false);
        }
        _checkGroups.Add(group);
    }
}

// The index must lie within _checkGroups. It is recorded even when null is returned, so the next
// turn of the page goes on from there.
Ref<Data_Character_Zovurari> UIGacha_CustomPopup::Select(int index) {
    _currentIndex = index;
    _selectionGroupTable = _checkGroups[index];
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(_selectionGroupTable->sorvel1_id);
    if (!row) return nullptr;
    const auto own = _userData->GetZovurari(row->id);
    return own ? own : New<Data_Character_Zovurari>(row);
}

void UIGacha_CustomPopup::OpenGroup(int index) {
    const auto character = Select(index);
    if (!character) return;
    OpenPopup(WindowUIName::Collection_CharacterInfo,
              {{Call_CollectionCharacterInfo_SetZovurariData, character},
               {Call_CollectionCharacterInfo_CustomGacha, _checkGroups.Count()}});
}

void UIGacha_CustomPopup::TurnPage(int step) {
    // An empty list would make the modulo below divide by zero.
    if (_checkGroups.IsEmpty()) return;
    // Adding the count keeps the sum from going negative. Of three groups, one step back from 0
    // gives (0 - 1 + 3) % 3 = 2, and one step on from 2 gives (2 + 1 + 3) % 3 = 0.
    if (const auto character = Select((_currentIndex + step + _checkGroups.Count()) % _checkGroups.Count()))
        SendMessage(Call_CollectionCharacterInfo_SetZovurariData, character);
}

void UIGacha_CustomPopup::Confirm() {
    // Once the server has taken a choice, a further click sends nothing.
    if (_selectionCharacter) return;
    if (!_selectionGroupTable) {
        CloseScreen(); // the character's page
        return SendMessage(Call_UI_Pop);
    }

    const auto packet = New<Network::Packet_GachaCustomGroup>(_customGachaID);
    packet->Request->custom_group = _selectionGroupTable->group;
    // The flag is set before the screen closes, because OnMessage looks at it when the character's
    // page has hidden.
    _choice->Send(packet, {this, [this] {
                               _selectionCharacter = true;
                               SendMessage(Event_Gacha_CustomCharacterGroupTable, _selectionGroupTable);
                               CloseScreen();
                           }});
}
