/*
 * Runs the party of an exploration: slots that hold characters, and the group that adds up their
 * power and sends the expedition off. A `Request_Search_Enrollment` goes to the first free slot,
 * which answers with `Response_Search_Enrollment`. The power then passes through SetPower to the
 * panel of the world, and comes back as a percentage in `Event_Search_Percent`, on which
 * StartSearch depends. The group adds the power of a character that joins, but the slot itself
 * takes it off again when the character leaves, so the two must stay in step.
 */
#include "game/screens/exploration/setup/UISearch_SearchMember.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/screens/exploration/setup/UISearch_SearchInfo.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/StageTables.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UISearch_Button_SearchMember::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Call_Tutorial_Search_Unselect);
}

void UISearch_Button_SearchMember::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The slots all hear this message, but it empties just the one whose character has the index
    // 1.
    if (msgID == Call_Tutorial_Search_Unselect && _info && _info->Index == 1) ClearMember();
}

void UISearch_Button_SearchMember::OnClickImpl() {
    ClearMember();
}

bool UISearch_Button_SearchMember::EnrollMentMember(const Ref<UISearch_Portrait_ListItem::Info>& info) {
    // Refuses before it changes anything, so that EnrollMember can go on to the next slot.
    if (_info) return false;
    _info = info;
    Announce(info->Index, true);
    Name->SetText(info->ZovurariData->Name());
    Level->SetText(GameUtil::ToLevelText(info->ZovurariData->Level));
    ShowCharacterFigure(UICharacter, info->ZovurariData, "Idle", true, Index);
    return true;
}

int UISearch_Button_SearchMember::ClearMember() {
    // The slot is emptied before anyone is told, so GetInfo already gives null to whoever asks
    // meanwhile. A second call finds nothing and returns 0, and the power is not taken off twice.
    const auto leaving = std::exchange(_info, nullptr);
    if (!leaving) return 0;
    Announce(leaving->Index, false);
    const int power = leaving->ZovurariData->Power;
    MemberGroup->GetComponent<UISearch_SearchMember>()->SetPower(-power);
    return power;
}

// A record for each change, since a slot may be emptied and filled again before the list hears of either.
void UISearch_Button_SearchMember::Announce(int character, bool enrolled) {
    EmptySlot->SetActive(!enrolled);
    EnrolledSlot->SetActive(enrolled);
    _state = New<MemberState>();
    _state->Index = character;
    _state->Enrolled = enrolled;
    SendMessage(Response_Search_Enrollment, _state);
}

Ref<UISearch_Portrait_ListItem::Info> UISearch_Button_SearchMember::GetInfo() const {
    return _info;
}

void UISearch_SearchMember::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Search_Enter, Request_Search_Enrollment, Event_Search_ClearMember, Event_Search_Percent,
                 Call_Tutorial_Search_Start});
    StartSearchButton->Clicked.Add(this, &UISearch_SearchMember::StartSearch);
}

void UISearch_SearchMember::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Search_Enter: _tableWorld = data.As<Table_World>(); break;
    case Request_Search_Enrollment: return EnrollMember(data.As<UISearch_Portrait_ListItem::Info>());
    case Event_Search_ClearMember: return ClearMember();
    // A message without a number counts as 0 percent, which keeps StartSearch from sending.
    case Event_Search_Percent: _searchPercent = data.As<int>().value_or(0); break;
    // The tutorial takes the same way as a click on the button, with the same checks.
    case Call_Tutorial_Search_Start: return StartSearch();
    default: break;
    }
}

void UISearch_SearchMember::EnrollMember(const Ref<UISearch_Portrait_ListItem::Info>& info) {
    // A character that is already in a slot is refused, or its power would count twice.
    if (!info || Member.Exists([&](const auto& slot) { return slot->GetInfo() == info; })) return;
    // The power is added once a slot has accepted. When all are taken, the loop runs out and the
    // total stays as it was.
    for (const auto& slot : Member)
        if (slot->EnrollMentMember(info)) return SetPower(info->ZovurariData->Power);
}

void UISearch_SearchMember::ClearMember() {
    // Each filled slot subtracts its own power through SetPower, so the percentage is worked out
    // anew for each of them.
    for (const auto& slot : Member) slot->ClearMember();
}

void UISearch_SearchMember::SetPower(int power) {
    // The argument is a change, not a total. For a world that asks for 1,000, adding 600 and then
    // 500 gives 110 percent; a slot that then passes -500 brings it down to 60.
    _totalPower += power;
    SearchInfo->GetComponent<UISearch_SearchInfo>()->SetIcomePercent(_totalPower);
}

void UISearch_SearchMember::StartSearch() {
    if (!Expeditions::MayStartAnother(_userData)) return;
    if (_searchPercent < SearchEnablePercent) return ShowToast(TextManager::GetText("popup_msg_research_under"));

    const auto packet = New<Network::Packet_WorldSearchStart>(_tableWorld->id);
    // Empty slots are passed over, so the request may name fewer characters than there are slots.
    for (const auto& slot : Member)
        if (const auto info = slot->GetInfo()) packet->Request->hero_ids.Add(info->ZovurariData->ID());
    // Off while the request is under way, so that a second click sends nothing. The last callback
    // turns it on again; SearchResponse need not, since it closes the screen.
    StartSearchButton->Interactable = false;
    _start->Send(packet, {this, &UISearch_SearchMember::SearchResponse},
                 {this, [this] { StartSearchButton->Interactable = true; }});
}

void UISearch_SearchMember::SearchResponse() {
    ShowToast(TextManager::GetText("ui_alarm_startsearch"), Timing::AtOnce);
    CloseScreen();
}
