/*
 * Lets a player without a guild search for one and shows what was found. Each of the three
 * searches sends its own packet type as Request_Net_Guild, and the reply is told apart by that
 * type when it comes back. OnFound then fills the list and swaps the form for the results. A
 * result row opens the guild's popup, and once a join reply arrives the list marks that guild as
 * waiting.
 */
#include "game/screens/guild/search/UIGuild_UnJoinedWindow.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

namespace {

// Both bounds are allowed: names of length 2 and 8 are searched for, 1 and 9 are refused.
constexpr int ShortestSearch = 2;
constexpr int LongestSearch = 8;

} // namespace

void UIGuild_UnJoinedWindow::AwakeImpl() {
    UIBase::AwakeImpl();
    _shape->Bind(Shape);
    _limit->Bind(Limit);
    ShowExplanation();
}

// The window starts afresh whenever it is enabled: form in front, first choices selected, no name
// and no results. The user data goes unused for an empty list, so it need not have been set by
// now.
void UIGuild_UnJoinedWindow::OnEnable() {
    ShowResults(false);
    _shape->Select(0);
    _limit->Select(0);
    GuildName->SetText("");
    ListSearch->SetSearchList({}, _userData, false);
}

void UIGuild_UnJoinedWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Guild, Event_TextManager_ChangedLanguage});
    _shape->BindButtons(PreShapeButton, NextShapeButton);
    _limit->BindButtons(PreLimitButton, NextLimitButton);
    NameSearchButton->Clicked.Add(this, &UIGuild_UnJoinedWindow::OnClickNameSearch);
    ConditionSearchButton->Clicked.Add(this, &UIGuild_UnJoinedWindow::OnClickConditionSearch);
    ButtonConfirmWaiting->Clicked.Add(this, &UIGuild_UnJoinedWindow::OnClickConfirmWaiting);
}

void UIGuild_UnJoinedWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_TextManager_ChangedLanguage) ShowExplanation();
    // `As` gives nothing for other payloads, so these lines can simply be tried in turn. The last
    // argument is true only for the waiting search, where the player has applied to each guild
    // returned.
    if (const auto packet = data.As<GuildPacket_GuildSearch>()) OnFound(packet->Response->Guilds, false);
    if (const auto packet = data.As<GuildPacket_GuildSearchCondition>()) OnFound(packet->Response->Guilds, false);
    if (const auto packet = data.As<GuildPacket_GuildSearchWaiting>()) OnFound(packet->Response->Guilds, true);
    // A cancelled application empties the list without a new search. ShowResults is not called, so
    // whichever side is in front stays there.
    if (data.Is<GuildPacket_JoinCancel>()) ListSearch->SetSearchList({}, _userData, false);
}

void UIGuild_UnJoinedWindow::ShowExplanation() {
    SearchExplanation->SetText(TextManager::GetText("ui_guild_name_notice"));
}

void UIGuild_UnJoinedWindow::ShowResults(bool shown) {
    SearchWindow->SetActive(shown);
    UnJoindWindow->SetActive(!shown);
}

// The list is replaced even when nothing was found, so old results do not linger. In that case a
// notice appears and the side in front does not change: a first search that finds nothing leaves
// the player on the form.
void UIGuild_UnJoinedWindow::OnFound(const List<Ref<SearchGuildInfo>>& guilds, bool isWaiting) {
    ListSearch->SetSearchList(guilds, _userData, isWaiting);
    if (guilds.IsEmpty()) ShowGuildNotice("ui_information", "ui_guidsearch_empty_1");
    else ShowResults(true);
}

void UIGuild_UnJoinedWindow::OnClickNameSearch() {
    PlayGuildClick();
    const String name = GuildName->GetText();
    // A name of the wrong length is turned down here, without asking the server.
    if (name.Length() < ShortestSearch || name.Length() > LongestSearch) return ShowGuildToast("ui_faile_search_guild");
    RequestGuild<GuildPacket_GuildSearch>(name);
}

void UIGuild_UnJoinedWindow::OnClickConditionSearch() {
    PlayGuildClick();
    const auto terms = New<GuildPacket_GuildSearchCondition::Request_SearchCondition>();
    terms->isPublic = _shape->IsPublic();
    terms->userLevel = _limit->UserLevel();
    const auto packet = New<GuildPacket_GuildSearchCondition>();
    packet->SetReuqsetObject_SearchCondition(terms);
    SendMessage(Request_Net_Guild, packet);
}

void UIGuild_UnJoinedWindow::OnClickConfirmWaiting() {
    PlayGuildClick();
    SendMessage(Request_Net_Guild, New<GuildPacket_GuildSearchWaiting>());
}

// The results

void UIGuild_ListSearch::AddMessageListener() {
    // The list listens for replies on its own: the window handles the searches, the list handles
    // the joins.
    UIListVertical::AddMessageListener();
    AddListener(Response_Net_Guild);
}

// The entries are marked, and not their slots, which pass on to other guilds as the list moves.
void UIGuild_ListSearch::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    const auto application = data.As<GuildPacket_Join>();
    if (!application) return;
    // `|=` keeps the marks already set. If A is waiting and the player applies to B, a plain
    // assignment would mark B but clear A. The guild's ID is expected as the first request object
    // of the packet.
    for (const auto& entry : _listInfo)
        entry->IsWaiting |= entry->GuildInfo->guild_id == application->RequestObjects.First().As<String>();
    // The slots read IsWaiting only in UpdateInfo, so they have to be redrawn after the marks
    // change.
    UpdateInfos();
    SendMessage(Call_Corvane_Event, "guild_Join");
}

void UIGuild_ListSearch::SetSearchList(const List<Ref<SearchGuildInfo>>& data, const Ref<Data_User>& userData,
                                       bool isWaiting) {
    _listInfo.Clear();
    for (const Ref<SearchGuildInfo>& guild : data) {
        const auto entry = New<UIGuild_List_ItemSearch::SearchInfo>();
        entry->GuildInfo = guild;
        entry->UserData = userData;
        // The waiting search marks every guild; for the other searches the guild's own flag
        // decides.
        entry->IsWaiting = isWaiting || guild->waiting;
        _listInfo.Add(entry);
    }
    CreateSlots();
}

void UIGuild_ListSearch::SetWaitingList(const Ref<Data_Guild>&) {}

void UIGuild_ListSearch::CreateSlots() {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listInfo);
}

void UIGuild_List_ItemSearch::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    ButtonJoint->Clicked.Add(this, &UIGuild_List_ItemSearch::OnClickJoin);
}

// A slot is reused for other guilds, so every label and both states are set again each time.
// Storing the entry also tells OnClickJoin which guild the slot now stands for.
void UIGuild_List_ItemSearch::UpdateInfo() {
    _info = _data.As<SearchInfo>();
    const SearchGuildInfo& guild = *_info->GuildInfo;
    // A guild may come without an owner. An empty one takes its place, so that the portrait and
    // level below need no null check.
    const Ref<GuildUser> owner = guild.owner ? guild.owner : New<GuildUser>();
    Name->SetText(guild.name);
    Notice->SetText(guild.message);
    ShowProfileHero(Portrait, owner->profile_hero_id);
    OwnerLevel->SetText(FormatValue(owner->level));
    // The guild's level is not sent as such but worked out from its total experience.
    Level->SetText(Format("Lv <size=+8>{0}", GameUtil::GuildMaxExpToGuildLevel(guild.total_exp)));
    Condition->SetText(TextManager::GetText(GuildSelector::ShapeKey(guild.is_public)));
    MemberStatus->SetText(Format("{0} / {1}", guild.member_count, GameDefine::Guild_Max_People));
    JoinAble->SetActive(!_info->IsWaiting);
    Waiting->SetActive(_info->IsWaiting);
}

void UIGuild_List_ItemSearch::OnClickJoin() {
    PlayGuildClick();
    // No application is sent from here; the popup is only told which guild to show.
    OpenPopup(WindowUIName::InfoGuild, {{Event_Guild_Popup, _info->GuildInfo->guild_id}});
}
