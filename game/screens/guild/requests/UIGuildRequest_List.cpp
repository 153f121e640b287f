/*
 * Lists the guild's requests, shows the chosen one in the ready panel and starts its battle.
 * Event_Guild_Request_Enter brings the guild, from which SetRequestList builds the row records; a
 * click on a row comes back as a message with its index, and Select marks that row and updates the
 * panel. Starting uses up the free plays of the day first. After that it takes enough guild coins
 * and a confirmation in the popup, whose callback leads to the same StartBattle.
 */
#include "game/screens/guild/requests/UIGuildRequest_List.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/guild/GuildParts.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "game/tables/GuildTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

int FreePlaysPerDay() {
    return GameDefine::Instance()->ServerSetting->guild_stage_free_play;
}

int CountFreePlays(const Ref<Data_User>& user) {
    // Never below zero: with 3 free plays and 5 already made the result is 0, not -2.
    return std::max(FreePlaysPerDay() - user->DailyPlayGuildStage, 0);
}

} // namespace

void UIGuildRequest_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Guild_Request_Enter, Event_Guild_Request_Index, Event_Select_Guild_Request,
                 Event_Change_Team_Index, Event_ReadyBattle_StartBattle});
}

void UIGuildRequest_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    switch (msgID) {
    // The guild must come before the rows can be built; until then SetRequestList returns without
    // doing anything.
    case Event_Guild_Request_Enter: _dataGuild = data.As<Data_Guild>(); return SetRequestList();
    case Event_Guild_Request_Index:
    case Event_Select_Guild_Request: return Select(data.As<int>().value_or(0));
    // Only remembered here; StartBattle reads it when the battle really begins.
    case Event_Change_Team_Index: _curTeamIndex = data.As<int>().value_or(0); break;
    case Event_ReadyBattle_StartBattle: return OnClickStart();
    default: break;
    }
}

void UIGuildRequest_List::SetUserData(const Ref<Data_User>& userData) {
    // Starts with the team of the last battle. Later updates of the user data leave the index
    // alone, so they do not undo the player's choice.
    _curTeamIndex = userData->LastPlayedTeamIndex;
    ShowAllowance();
}

void UIGuildRequest_List::UpdateUserData(const Ref<Data_User>&) {
    // The rows are rebuilt because each record holds the user data, from which the row tells
    // whether a play is still free.
    SetRequestList();
    ShowAllowance();
}

void UIGuildRequest_List::ShowAllowance() {
    TMP_PvpCoin->SetText(GameUtil::ToNumberText(_userData->GuildCoin));
    TMP_Count->SetText(
        Format(TextManager::GetText("ui_daily_entercount"), CountFreePlays(_userData), FreePlaysPerDay()));
}

void UIGuildRequest_List::SetRequestList() {
    if (!_dataGuild) return;
    _listInfo.Clear();
    const auto requests = Table_Manager::Instance()->GetDataList<Table_Guild_request_info>();
    for (int index = 0; index < requests.Count(); ++index) {
        // A request whose stage is not in the tables gets no row.
        if (!Table_Manager::Instance()->GetData<Table_Stage>(requests[index]->stage_id)) continue;
        const auto info = New<UIGuildRequest_List_Item::RequestInfo>();
        // The position in the table, not in _listInfo. If the second of three requests is skipped,
        // the rows carry 0 and 2, and an index of 2 means the second row.
        info->Index = index;
        info->Table_Request = requests[index];
        info->DataGuild = _dataGuild;
        info->DataUser = _userData;
        info->DataStage = New<Data_Stage>(requests[index]->stage_id, "", 0);
        // Rebuilding keeps the selection, since _curIndex outlives the records.
        info->Selected = index == _curIndex;
        _listInfo.Add(info);
    }
    CreateSlots();
    SelectStage();
}

void UIGuildRequest_List::CreateSlots() {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listInfo);
}

void UIGuildRequest_List::Select(int index) {
    _curIndex = index;
    // Clears the old mark and sets the new one in a single pass. An index without a row leaves
    // nothing selected, and SelectStage then clears the panel.
    for (const auto& info : _listInfo) info->Selected = info->Index == index;
    UpdateInfos();
    SelectStage();
}

Ref<UIGuildRequest_List_Item::RequestInfo> UIGuildRequest_List::FindSelected() const {
    return _listInfo.Find([](const auto& info) { return info->Selected; });
}

void UIGuildRequest_List::SelectStage() {
    // Stored even when no row matches, so the remembered index follows _curIndex.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::Battle_GuildRequestIndex, _curIndex);
    const auto selected = FindSelected();
    if (!selected) return ReadyBattle->ClearStageInfo();
    const Ref<Table_Stage> stage = selected->DataStage->TableData;
    ReadyBattle->SetActivePoint(stage->need_energy, stage->need_energy);
    ReadyBattle->SetStageInfo(stage, nullptr, true);
}

void UIGuildRequest_List::OnClickStart() {
    const auto selected = FindSelected();
    if (!selected) return;
    const int stageID = selected->Table_Request->stage_id;
    // With a free play left the coins are not looked at. Otherwise a balance equal to the cost is
    // enough: 50 coins pay for a request that costs 50, while 49 bring the toast.
    if (CountFreePlays(_userData) > 0) return StartBattle(stageID);
    if (_userData->GuildCoin < selected->Table_Request->cost_guild_coin)
        return ShowToast(TextManager::GetText("msg_popup_guildcoin_leak"));

    const auto offer = New<UIUseGuildCoin_Popup::UseCoinInfo>();
    offer->Table_Request = selected->Table_Request;
    offer->DataStage = _userData->GetStageData(stageID);
    // The stage is fixed when the offer is made, so a later selection does not change what is paid
    // for. The team is read only when the callback runs.
    offer->CallBack = {this, [this, stageID] { StartBattle(stageID); }};
    OpenPopup(WindowUIName::UseGuildCoin, {{Event_Use_GuildCoin, offer}});
}

void UIGuildRequest_List::StartBattle(int stageID) {
    RequestStageStart(_userData, stageID, _curTeamIndex, GameAnalyticsManager::ResourceItemID::GuildRequestGame);
}

void UIGuildRequest_List_Item::UpdateInfo() {
    _info = _data.As<RequestInfo>();
    const Table_Guild_request_info& request = *_info->Table_Request;
    const Ref<Data_Character_Monster> boss = _info->DataStage->BossMonsterData();
    // A stage without boss data shows no portrait; clearing it matters because a row may have
    // shown another request before.
    Image_Portrait->Sprite = boss ? ResourceLoad::GetCharacterPotraitImage(boss->ResourceKey()) : nullptr;
    TMP_StageName->SetText(TextManager::GetText(_info->DataStage->TableData->stage_name));
    TMP_Cost->SetText(Format("x{0}", request.cost_guild_coin));
    TMP_OpenCondition->SetText(Format(TextManager::GetText("ui_open_condition_guild_level"), request.open_guild_lv));

    // Reaching the level is enough: a request that opens at 5 is locked at 4 and free to choose at
    // 5.
    const bool isLocked = _info->DataGuild->Level() < request.open_guild_lv;
    Lock->SetActive(isLocked);
    Button->SetEnabled(!isLocked);
    Free->SetActive(CountFreePlays(_info->DataUser) > 0);
    // Must follow the line above, as it reads back what that line has just set. Either the free
    // mark or the cost is shown, not both.
    Cost->SetActive(!Free->IsActive());
    Selected->SetActive(_info->Selected);
}

void UIGuildRequest_List_Item::OnClickImpl() {
    // Sends the table index and leaves the marking to the list, which has to update the other rows
    // as well.
    SendMessage(Event_Select_Guild_Request, _info->Index);
}

// Paying with coins

void UIUseGuildCoin_Popup::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Use_GuildCoin);
    Button_OK->Clicked.Add(this, &UIUseGuildCoin_Popup::OnClickOK);
}

void UIUseGuildCoin_Popup::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto info = data.As<UseCoinInfo>();
    // A message without an offer leaves the former one in place.
    if (!info) return;
    _info = info;
    TMP_Count->SetText(FormatValue(info->Table_Request->cost_guild_coin));
}

void UIUseGuildCoin_Popup::OnClickOK() {
    PlayGuildClick();
    // Before an offer has arrived there is nothing to confirm, and the click only makes its sound.
    if (_info) _info->CallBack();
}
