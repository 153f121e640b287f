/*
 * Shows the reward track of the season pass and claims its rewards. The page asks the server for
 * the season on its first frame; the answer reaches both the page, which fills the labels and the
 * bar, and the list, which turns each of the season's contents into a step. Steps combine the
 * season with the player's points and claimed ids, and are worked out again when the player's data
 * changes. A click on a claimable reward sends its step's id to the server.
 */
#include "game/screens/pass/UILustrelPassReward.h"

#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/screens/missions/MissionFace.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using Season = Network::LustrelPassContentInfo;
using StepInfo = UILustrelPassReward_ListItem::Info;

constexpr float RoomBehindTrack = 50;

/// None for any other message.
Ref<Season> SeasonIn(MessageID msgID, const Any& data) {
    // The cast gives nothing for other packets, so callers can pass in whatever message they
    // receive and just test the result.
    const auto packet = data.As<Network::Packet_GameContens>();
    return msgID == Response_Net_Packet && packet ? OrDefault(packet->Response->lustrel_pass) : nullptr;
}

bool HasPass(const Ref<Data_User>& user) {
    return user->GetItemCount(ID_Item::LustrelPath) > 0;
}

void Update(const Ref<StepInfo>& step, const Ref<Data_User>& user) {
    // The id serves twice: as the key in the lists of claimed rewards, and as the points that the
    // step takes.
    const int id = step->RewardContents->id;
    step->PremiumEnable = HasPass(user);
    step->Rewarded = user->LustrelPassRewardIDs.Contains(id);
    step->PremiumRewarded = user->LustrelPassPremiumRewardIDs.Contains(id);
    // A claimed step counts as reached even if the points are below it. Otherwise a step with id
    // 300 is reached at 300 points, not at 299.
    step->RewardEanble = step->Rewarded || user->LustrelPassPoint >= id;
}

/// The bar begins at the first step. Between two steps it falls a little short, until the next is reached.
float BarValue(const List<Ref<Season::Contents>>& steps, int points) {
    // Finds the first step that is still out of reach, which relies on the steps being sorted by
    // rising id. With ids 100, 200 and 300, 150 points give index 1 and 250 points give index 2.
    const int next = steps.FindIndex([&](const auto& step) { return step->id > points; });
    // A negative index means that no step is left to reach, so the bar is full; index 0 means that
    // even the first is not reached, so it is empty. Past this line there are at least two steps,
    // so Count() - 1 is not zero.
    if (next <= 0) return next < 0 ? 1 : 0;
    const int from = steps[next - 1]->id;
    // The progress within a gap is divided by the number of steps, not by the number of gaps,
    // which is one less. That is why the bar lags slightly and then catches up at the next step.
    return ShareOf(points - from, steps[next]->id - from) / steps.Count() + ShareOf(next - 1, steps.Count() - 1);
}

} // namespace

void UILustrelPassReward_ListItem_Button_Reward::Set(const Ref<Network::LustrelPassContentInfo::Contents>& contents,
                                                     bool enable, bool rewarded) {
    // Kept for the click, which needs the id of the step.
    _contens = contents;
    ShowFace(FaceOf(enable, rewarded), nullptr, Enable, Disable);
    const auto reward = OrDefault(RewardType == Type::Extra ? contents->preward : contents->reward);
    Reward->Set(reward->type, reward->id, reward->amount);
}

void UILustrelPassReward_ListItem_Button_Reward::OnClickImpl() {
    // Enable is set by ShowFace, so what the player sees also decides whether a claim is sent.
    if (!Enable->IsActive()) return;
    if (RewardType == Type::Extra) _claim->Send(New<Network::Packet_LustrelPassPremium>(_contens->id));
    else _claim->Send(New<Network::Packet_LustrelPass>(_contens->id));
}

void UILustrelPassReward_ListItem::UpdateInfo() {
    const auto info = _data.As<Info>();
    Reward->Set(info->RewardContents, info->RewardEanble, info->Rewarded);
    // The premium reward needs both the pass and a reached step, and it shows as claimed only
    // while the player has the pass.
    PremiumReward->Set(info->RewardContents, info->PremiumEnable && info->RewardEanble,
                       info->PremiumEnable && info->PremiumRewarded);
    CheckOn->SetActive(false);
    CheckComplete->SetActive(info->RewardEanble);
    PointValue->SetText(Format("{0:N0}P", info->RewardContents->id));
}

void UILustrelPassReward_List::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UILustrelPassReward_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    const Ref<Season> season = SeasonIn(msgID, data);
    if (!season) return;
    _networkLustrelPassContentInfo = season;
    CreateList();
}

void UILustrelPassReward_List::SetUserData(const Ref<Data_User>&) {
    CreateList();
}

void UILustrelPassReward_List::UpdateUserData(const Ref<Data_User>&) {
    UpdateList();
}

void UILustrelPassReward_List::CreateList() {
    // Called when the season arrives and when the player is set, in either order; the call that
    // finds both present does the work. Steps that already exist are left alone.
    if (!_infos.IsEmpty() || !_networkLustrelPassContentInfo || !_userData) return;
    int lastTaken = 0;
    for (const auto& contents : _networkLustrelPassContentInfo->contents) {
        const auto step = New<StepInfo>();
        step->RewardContents = contents;
        Update(step, _userData);
        // Read before the step is added, so the count equals the step's index. If the first three
        // steps are claimed, this ends as 2; if none is, it stays 0 and the track opens at its
        // start.
        if (step->Rewarded) lastTaken = _infos.Count();
        _infos.Add(step);
    }
    CreateSlots(_infos);
    MoveToItem(lastTaken);
}

void UILustrelPassReward_List::CreateSlots(const List<Ref<UILustrelPassReward_ListItem::Info>>& infos) {
    _addContentSizeX = RoomBehindTrack;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
    // The bar spans the gaps between slots: five steps give 140 * 4 = 560. The clamp keeps an
    // empty list from giving a negative width.
    ProgressBar->SetWidth(SlotSpace_X * std::max(infos.Count() - 1, 0));
}

void UILustrelPassReward_List::UpdateList() {
    // Changes the existing steps in place, so neither the slots nor the scroll target are set up
    // anew.
    for (const Ref<StepInfo>& step : _infos) Update(step, _userData);
    UpdateInfos();
}

void UILustrelPassReward::AwakeImpl() {
    UIBase::AwakeImpl();
    // Neutral values until data arrives; the locks stay hidden while it is unknown whether the
    // player has the pass.
    ShowLocks(false);
    TotalPoint->SetText("0");
    SeasonValue->SetText(Format(TextManager::GetText("ui_season"), 0));
    EndDate->SetText("");
}

void UILustrelPassReward::OnFirstFrame() {
    // Hidden until the answer brings a season that has steps.
    ListWindow->SetActive(false);
    SendMessage(Request_Net_Packet, New<Network::Packet_GameContens>());
}

void UILustrelPassReward::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UILustrelPassReward::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const Ref<Season> season = SeasonIn(msgID, data);
    if (!season) return;
    _lustrelPassContentInfo = season;
    ListWindow->SetActive(!season->contents.IsEmpty());
    UpdateLustrelPassInfo();
}

void UILustrelPassReward::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UILustrelPassReward::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
    // The bar depends on the player's points as well as on the season, so it must follow each
    // update.
    UpdateLustrelPassInfo();
}

void UILustrelPassReward::UpdateInfo() {
    TotalPoint->SetText(GameUtil::ToNumberText(_userData->LustrelPassPoint));
    ShowLocks(!HasPass(_userData));
}

void UILustrelPassReward::UpdateLustrelPassInfo() {
    const Ref<Season> season = _lustrelPassContentInfo;
    if (!season || season->contents.IsEmpty() || !_userData) return;
    const std::optional<DateTime> end = DateTime::ParseToUtc(season->until);
    // The end is parsed as UTC and shown in the player's local time; text that cannot be parsed
    // leaves the label blank.
    EndDate->SetText(end ? end->ToLocal().ToString("yyyy.MM.dd") : String(""));
    SeasonValue->SetText(Format(TextManager::GetText("ui_season"), season->subject));
    ProgressBar->SetValue(BarValue(season->contents, _userData->LustrelPassPoint));
}

void UILustrelPassReward::ShowLocks(bool isLocked) {
    DisableLustrelReward->SetActive(isLocked);
    DisableLock->SetActive(isLocked);
}
