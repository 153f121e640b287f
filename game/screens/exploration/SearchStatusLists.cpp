/*
 * Lists the worlds with the state of their expeditions, and a sample list of numbers. The world
 * list builds one Info per world the player has data for and starts over when the user data is
 * set, the language changes, or an expedition starts or completes. Each row then reads the
 * remaining time from its world data, counts down by itself, and on a tap opens the set-up or asks
 * for completion.
 */
#include "game/screens/exploration/SearchStatusLists.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_World.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

constexpr int RowsInView = 3;
constexpr int SampleCount = 30;

} // namespace

void UISearchStatus_List_WorldItem::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    SearchButton->Clicked.Add(this, &UISearchStatus_List_WorldItem::SearchActive);
}

// Left empty on purpose: the override replaces whatever the base class does in this hook.
void UISearchStatus_List_WorldItem::OnClickAudio() {}

void UISearchStatus_List_WorldItem::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    _info = _data.As<Info>();
    if (!_info) return;
    LocalName->SetText(TextManager::GetText(_info->TableWorld->local_name));
    LocalPower->SetText(FormatValue(_info->TableWorld->local_attackpoint, "0,000"));
    ShowState();
}

// Only a running expedition is redrawn here. ShowState clears isSearching once the time reaches 0,
// so the redrawing ends by itself.
void UISearchStatus_List_WorldItem::vUpdate() {
    if (isSearching) ShowState();
}

// The sign of the remaining time picks the view. Above 0 both labels show, with the time left; at
// 0 only the status shows, as complete; below 0 only the info shows, with the progress of an open
// world or the note that it is closed.
void UISearchStatus_List_WorldItem::ShowState() {
    const int seconds = _info->DataWorld->SearchRemainingTime();
    isSearching = seconds > 0;
    WorkStatus->SetEnabled(seconds >= 0);
    WorkStatus->SetText(TextManager::GetText(isSearching ? "ui_searching" : "ui_search_complete"));
    WorkInfo->SetEnabled(seconds != 0);
    if (isSearching) WorkInfo->SetText(GameUtil::ToTimeString_Type1(seconds));
    else if (Expeditions::IsOpen(_info->DataUser, _info->TableWorld))
        WorkInfo->SetText(Format("{0}%", _info->DataWorld->Progress));
    else WorkInfo->SetText(TextManager::GetText("ui_search_impossible"));
}

// A tap does nothing while the party is away. With no party it leads to the set-up, if the world
// may be entered; otherwise the party is back and its completion is requested.
void UISearchStatus_List_WorldItem::SearchActive() {
    if (!_info || isSearching) return;
    if (_info->DataWorld->IsSearchEmpty()) {
        if (Expeditions::MayEnter(_info->DataUser, _info->TableWorld)) Expeditions::OpenSetUp(_info->TableWorld);
        return;
    }
    // Copied before the request goes out, so that the result shows this party even if the world
    // data's list changes before the answer arrives.
    _searchMember = _info->DataWorld->SearchHeroIDList.Copy();
    const auto packet = New<Network::Packet_WorldSearchComplete>(_info->TableWorld->id);
    _completion->Send(packet, {this, [this, packet] { ResearchPop(packet); }});
}

void UISearchStatus_List_WorldItem::ResearchPop(const Ref<Network::Packet_WorldSearchComplete>& packet) {
    Expeditions::OpenResult(packet, _info->TableWorld, _info->DataWorld, _searchMember);
}

void UISearchStatus_List_World::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_TextManager_ChangedLanguage, Response_Net_Packet});
}

void UISearchStatus_List_World::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage || data.As<Network::Packet_WorldSearchStart>() ||
        data.As<Network::Packet_WorldSearchComplete>())
        CreateList();
}

void UISearchStatus_List_World::SetUserData(const Ref<Data_User>&) {
    CreateList();
}

void UISearchStatus_List_World::CreateList() {
    if (!_userData) return;
    List<Ref<UISearchStatus_List_WorldItem::Info>> infos;
    for (const Ref<Table_World>& row : Table_Manager::Instance()->GetDataList<Table_World>()) {
        const auto info = New<UISearchStatus_List_WorldItem::Info>();
        info->TableWorld = row;
        info->DataWorld = _userData->GetWorldData(row->id);
        info->DataUser = _userData;
        // Worlds without player data get no row, so ShowState can use DataWorld without a test.
        if (info->DataWorld) infos.Add(info);
    }
    CreateSlots(infos);
}

void UISearchStatus_List_World::CreateSlots(const List<Ref<UISearchStatus_List_WorldItem::Info>>& infos) {
    ScrollableMaxItemCount = RowsInView;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

// Each pass adds the count plus 1, so an empty list starts with 1 and the loop ends at 30.
void UISearchCharacterList::OnFirstFrame() {
    List<int> numbers;
    while (numbers.Count() < SampleCount) numbers.Add(numbers.Count() + 1);
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, numbers);
}

void UISearchCharacterInfoSlot::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    Test_ID->SetText(_data.ToString());
}
