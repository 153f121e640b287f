/*
 * Draws the daily and weekly reward tracks of both arenas and claims their rewards. The tables'
 * rows are read into a common Step, so one set of classes serves both arenas, with _pvp3vs3
 * choosing the tables, messages and packets. Progress comes from the standing and is redrawn when
 * an answer brings new counters. A click on a slot's button or a chest sends a claim message with
 * the step's index; the track checks the order, sends the request and shows the rewards from the
 * response.
 */
#include "game/screens/arena/info/RewardTracks.h"

#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/arena/Data_PvPStanding.h"
#include "game/tables/ArenaTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Rocking.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using namespace Network;

namespace {

/// A row of either arena's table.
struct Step {
    struct Reward {
        int type, id, count;
    };

    int index = 0;
    int goal = 0; // games or wins
    // Filled for daily steps only. Weekly steps leave it empty and name a package instead, whose
    // contents ShowContents looks up.
    std::vector<Reward> rewards;
    int packageID = 0;
};

// The daily tables of both arenas have the same columns, so one template reads either.
template <class Row>
List<Step> ReadDailySteps() {
    List<Step> steps;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Row>())
        steps.Add({row->index,
                   row->pvp_play_count,
                   {{row->daily_reward_type1, row->daily_reward_id_1, row->daily_reward_count1},
                    {row->daily_reward_type2, row->daily_reward_id_2, row->daily_reward_count2},
                    {row->daily_reward_type3, row->daily_reward_id_3, row->daily_reward_count3}}});
    return steps;
}

template <class Row>
List<Step> ReadWeeklySteps() {
    List<Step> steps;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Row>())
        steps.Add({row->index, row->pvp_point, {}, row->week_reward_id});
    return steps;
}

List<Step> DailySteps(bool pvp3vs3) {
    return pvp3vs3 ? ReadDailySteps<Table_Pvp_TtT_reward_daily>() : ReadDailySteps<Table_Pvp_reward_daily>();
}

List<Step> WeeklySteps(bool pvp3vs3) {
    return pvp3vs3 ? ReadWeeklySteps<Table_Pvp_TtT_reward_week>() : ReadWeeklySteps<Table_Pvp_reward_week>();
}

// Searches by the row's index, which need not be its place in the list. Gives nothing when no row
// has it.
std::optional<Step> FindStep(const List<Step>& steps, int index) {
    const int place = steps.FindIndex([&](const Step& step) { return step.index == index; });
    return place < 0 ? std::nullopt : std::optional(steps[place]);
}

List<int> IndexesOf(const List<Step>& steps) {
    List<int> indexes;
    for (const Step& step : steps) indexes.Add(step.index);
    return indexes;
}

// The highest goal serves as the full length of the track; 0 when the table is empty.
int TopOf(const List<Step>& steps) {
    int top = 0;
    for (const Step& step : steps) top = std::max(top, step.goal);
    return top;
}

// Progress past the top is cut off: 3 of 5 gives "3/5", and 7 of 5 gives "5/5".
String ProgressText(int progress, int top) {
    return fmt::format("{}/{}", std::min(progress, top), top);
}

/// The first handing out of the player's data, and the answers that bring an arena's counters.
bool BringsProgress(MessageID msgID, const Any& data) {
    using enum PacketID;
    // Holds the answers of both arenas. A track may thus redraw on the other arena's packet, which
    // does no harm, as it reads its own standing.
    const List<PacketID> ids = {PvP_User,
                                PvP_Quick,
                                PvP_DailyReward,
                                PvP_WeeklyReward,
                                GroupArenaUser,
                                GroupArenaDailyReward,
                                GroupArenaWeeklyReward};
    const auto packet = data.As<Packet_Base>();
    return msgID == Event_Info_UserData || (packet && ids.Contains(packet->PacketID));
}

// The buttons send this message and the track listens for it, so both must take it from here with
// the same flag.
MessageID DailyClaim(bool pvp3vs3) {
    return pvp3vs3 ? Event_PvP3vs3_Click_DailyRewardAcquire : Event_PvP_Click_DailyRewardAcquire;
}

MessageID WeeklyClaim(bool pvp3vs3) {
    return pvp3vs3 ? Event_PvP3vs3_Click_WeeklyRewardAcquire : Event_PvP_Click_WeeklyRewardAcquire;
}

} // namespace

void ArenaRewardTrack::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void ArenaRewardTrack::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    // Derived classes can count on UpdateInfo getting a standing that isn't null.
    if (standing && BringsProgress(msgID, data)) UpdateInfo(standing);
}

// Lets a claim through when the step just before it in the table is the last one claimed. With
// steps 1, 2, 3 and 1 claimed, step 2 sits at place 1 and the step before it is 1, so it passes;
// step 3 finds 2 before it and gets the toast. The first step, and one that isn't in the table,
// pass without a check.
bool ArenaRewardTrack::CheckOrder(int step, const List<int>& steps, int lastClaimed) {
    const int place = step > 0 ? steps.IndexOf(step) : -1;
    if (place < 1 || steps[place - 1] == lastClaimed) return true;
    ShowToast(TextManager::GetText("ui_reward_check_notice"), Timing::AtOnce);
    return false;
}

// The body stands in this file, so only code here can use it with a new request type.
template <class Request>
void ArenaRewardTrack::Claim() {
    const auto packet = New<Request>();
    // The callback holds the packet, which keeps it alive until its response is read.
    _claim->Send(packet, {this, [packet] { ShowRewards(packet->Response->rewards, false, Timing::AtOnce); }});
}

void UIPvPInfoDailyReward::AwakeImpl() {
    ArenaRewardTrack::AwakeImpl();
    const List<Step> steps = DailySteps(_pvp3vs3);
    // Stops at the shorter of table and slots; slots left over keep their default index.
    for (int place = 0; steps.HasIndex(place) && RewardSlots.HasIndex(place); ++place) {
        const auto slot = RewardSlots[place];
        // The acquire button finds its step through this index, so it has to be set before the
        // button can show a state.
        slot->Index = steps[place].index;
        slot->ChallengeNumber->SetText(std::to_string(steps[place].goal));
        // Counts along with the rewards, so a slot needs an item slot for each of the three in its
        // row.
        for (int item = 0; const auto& [type, id, count] : steps[place].rewards) {
            slot->ItemSlots[item]->Set(type, id, count);
            slot->ItemSlots[item++]->SetEnableBack(true);
        }
    }
}

void UIPvPInfoDailyReward::AddMessageListener() {
    ArenaRewardTrack::AddMessageListener();
    AddListener(DailyClaim(_pvp3vs3));
}

void UIPvPInfoDailyReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaRewardTrack::OnMessage(msgID, sender, data);
    if (msgID != DailyClaim(_pvp3vs3)) return;
    const int claimed = ArenaTeams::GetStanding(_userData, _pvp3vs3)->PvPDailyPlayReward;
    // A message without a step counts as step 0, which CheckOrder lets through. The request
    // carries no step; the check is there for the player's sake.
    if (!CheckOrder(data.As<int>().value_or(0), IndexesOf(DailySteps(_pvp3vs3)), claimed)) return;
    if (_pvp3vs3) Claim<Packet_GroupArenaDailyReward>();
    else Claim<Packet_PvP_DailyReward>();
}

void UIPvPInfoDailyReward::UpdateInfo(const Ref<Data_PvPStanding>& standing) {
    // The count is measured against the largest goal, not the next one.
    CheckCount->SetText(ProgressText(standing->PvPDailyPlayCount, TopOf(DailySteps(_pvp3vs3))));
}

void UIPvPInfoDailyRewardSlot_Button_Acquire::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // No face shows until the first progress has come.
    for (const Ref<GameObject>& face : {Enable, Disable, Acquired}) face->SetActive(false);
}

void UIPvPInfoDailyRewardSlot_Button_Acquire::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIPvPInfoDailyRewardSlot_Button_Acquire::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (BringsProgress(msgID, data)) UpdateButtonState();
}

// At most one face shows. With step 2 claimed and 5 games played, step 2 is acquired, step 3 with
// a goal of 5 can be claimed, and step 4 with a goal of 10 is still disabled.
void UIPvPInfoDailyRewardSlot_Button_Acquire::UpdateButtonState() {
    if (_pvp3vs3) Log::Info("UpdateButtonState");
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    const std::optional<Step> step = FindStep(DailySteps(_pvp3vs3), Slot->Index);
    if (!standing || !step) return;

    // Steps are claimed in order, so one number tells them all: every index up to the last claimed
    // is done. This needs indexes that rise along the table.
    const bool acquired = standing->PvPDailyPlayReward >= step->index;
    const bool reached = standing->PvPDailyPlayCount >= step->goal;
    Acquired->SetActive(acquired);
    Enable->SetActive(!acquired && reached);
    Disable->SetActive(!acquired && !reached);
}

void UIPvPInfoDailyRewardSlot_Button_Acquire::OnClickImpl() {
    // The visible face decides, so a step that is out of reach or already claimed sends nothing.
    if (Enable->IsActive()) SendMessage(DailyClaim(_pvp3vs3), Slot->Index);
}

void UIPvPInfoWeeklyReward_Button_Chest::Set(int index, int pvpPoint, bool available, bool acquired) {
    _index = index;
    // Kept for OnClickImpl, which has no standing at hand.
    _claimable = available && !acquired;
    ChestImage->GetGameObject()->SetActive(!acquired);
    Score->GetGameObject()->SetActive(!acquired);
    Score->SetText(std::to_string(pvpPoint));
    // Runs on every redraw, so the rocking has to be stopped again once the chest is claimed.
    if (_claimable) StartRocking(ChestImage, Ani_Degree, Ani_Duration);
    else StopRocking(ChestImage);
}

void UIPvPInfoWeeklyReward_Button_Chest::OnClickImpl() {
    // An acquired chest has its image hidden and so does nothing when clicked.
    if (_claimable) SendMessage(WeeklyClaim(_pvp3vs3), _index);
    else if (ChestImage->GetGameObject()->IsActive()) ShowContents();
}

// Gathers the rows of the step's package. If there are none, no empty popup opens.
void UIPvPInfoWeeklyReward_Button_Chest::ShowContents() {
    const std::optional<Step> step = FindStep(WeeklySteps(_pvp3vs3), _index);
    if (!step) return;
    const auto contents = New<Msg_RewardInfo>();
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Package_reward::id, step->packageID))
        contents->Add(row->reward_type, row->reward_id, row->reward_count);
    if (!contents->Rewards.IsEmpty()) OpenPopup(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, contents}});
}

void UIPvPInfoWeeklyReward::AwakeImpl() {
    ArenaRewardTrack::AwakeImpl();
    // Taken from the parent for UpdateInfo, which places the chests along the bar.
    _barWidth = PvPPointBar->GetGameObject()->GetParent()->GetTransform()->GetWidth();
    Window->SetActive(false);
}

void UIPvPInfoWeeklyReward::AddMessageListener() {
    ArenaRewardTrack::AddMessageListener();
    AddListener(WeeklyClaim(_pvp3vs3));
}

void UIPvPInfoWeeklyReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaRewardTrack::OnMessage(msgID, sender, data);
    if (msgID != WeeklyClaim(_pvp3vs3)) return;
    const int claimed = ArenaTeams::GetStanding(_userData, _pvp3vs3)->PvPWeeklyPlayReward;
    // Same order rule as for the daily track, but against the weekly table and the last weekly
    // claim.
    if (!CheckOrder(data.As<int>().value_or(0), IndexesOf(WeeklySteps(_pvp3vs3)), claimed)) return;
    if (_pvp3vs3) Claim<Packet_GroupArenaWeeklyReward>();
    else Claim<Packet_PvP_WeeklyReward>();
}

void UIPvPInfoWeeklyReward::UpdateInfo(const Ref<Data_PvPStanding>& standing) {
    const List<Step> steps = WeeklySteps(_pvp3vs3);
    const int wins = standing->PvPWeeklyWinCount;
    const int top = TopOf(steps);
    // Gives a share from 0 to 1 for both the bar and the chests, so a chest sits where the bar
    // ends when its goal is met. An empty table has a top of 0, and the check avoids dividing by
    // it.
    const auto shareOf = [top](int count) { return top > 0 ? float(std::min(count, top)) / float(top) : 0; };
    Window->SetActive(true);
    PvPPoint->SetText(ProgressText(wins, top));
    PvPPointBar->SetValue(shareOf(wins));

    for (int place = 0; place < Chests.Count(); ++place) {
        const auto chest = Chests[place];
        // Chests beyond the table's steps are hidden.
        chest->GetGameObject()->SetActive(steps.HasIndex(place));
        if (!steps.HasIndex(place)) continue;
        const Step& step = steps[place];
        chest->Set(step.index, step.goal, wins >= step.goal, standing->PvPWeeklyPlayReward >= step.index);
        Vector3 position = chest->GetTransform()->GetLocalPosition();
        // Positions count from the bar's middle, hence the half width taken off. With a width of
        // 200 and a top of 20, a goal of 10 gives 100 - 100 + 18 = 18, and a goal of 20 gives 200
        // - 100 + 18 = 118.
        position.x = _barWidth * shareOf(step.goal) - _barWidth * 0.5f + RewardIconHarfWidth;
        chest->GetTransform()->SetLocalPosition(position);
    }
}
