/*
 * Fills the ranking board: a table of grades, a list of rankers, the player's own standing and the
 * reward buttons. Tabs talk through Event_Rank_ChangedTap, while the ranker list and the standing
 * listen for network answers. The list builds its rows from the packet itself; the standing, the
 * lit tier and the reward button read RankingInfo from the player's data and redraw when that data
 * is set or updated. Grades count from 0 for the lowest, and the grade table turns them round to
 * put the best first.
 */
#include "game/screens/ranking/RankBoard.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/net/packets/RankingPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/ranking/ShowRank.h"
#include "game/tables/AccountTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

constexpr int TiersPerMark = 3;
// Grades run from 0 to 11, which with three tiers to a mark makes four marks.
constexpr int GradeCount = 12;

/// From 1, as the boxes count.
int MarkOf(int grade) {
    // Grades 0 to 2 give mark 1, and grade 11 gives 11 / 3 + 1 = 4.
    return grade / TiersPerMark + 1;
}

// Gives null both without a user and for a user without a ranking, so callers need a single check.
Ref<Network::UserRankingInfo> RankingOf(const Ref<Data_User>& user) {
    return user ? user->RankingInfo : nullptr;
}

// Callers must expect null for a grade that the table lacks; the grade table even asks for one
// past the best.
Ref<Table_Account_rank_reward> RowOf(int grade) {
    return Table_Manager::Instance()->GetData(&Table_Account_rank_reward::index, grade);
}

} // namespace

void UIRankTab::AwakeImpl() {
    MessageListener::AwakeImpl();
    // None matches no page, so all stay hidden until the first frame announces Grade.
    ChangeTap(Tap::None);
}

void UIRankTab::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Rank_ChangedTap);
}

void UIRankTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The type of the data is the filter here, not the message's id: whatever carries a Tap
    // switches the page.
    if (const auto tap = data.As<Tap>()) ChangeTap(*tap);
}

void UIRankTab::OnFirstFrame() {
    SendMessage(Event_Rank_ChangedTap, Tap::Grade);
}

void UIRankTab::ChangeTap(Tap tap) {
    for (int page = 0; page < TapWindowList.Count(); ++page) TapWindowList[page]->SetActive(page == int(tap) - 1);
}

void UIRankTab::OnClickTap(Tap tap) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_tab);
    // Goes out as a message rather than a direct ChangeTap, so that other listeners to the event
    // learn of the choice too.
    SendMessage(Event_Rank_ChangedTap, tap);
}

Any UIRank_Button_Tap::GetChoice() const {
    return Tap;
}

void UIRank_Grade::SetGradeData(int index, const Ref<Table_Account_rank_reward>& row, float minStandard) {
    const bool isBest = row->index == GradeCount - 1;
    // Turns the grade into a place from the top: grade 11 shows 1, grade 0 shows 12.
    Number->SetText(std::to_string(GradeCount - row->index));
    Grade->SetText(GameUtil::GetContentName(Type_ContentResources::AccountGrade, row->index));
    // The best grade is written without forced decimals, the others with one. A row with min_per
    // 10 below a better grade that ends at 5 reads "5.0% - 10.0%".
    Standard->SetText(Format(isBest ? "{0}% - {1}%" : "{0:f1}% - {1:f1}%", minStandard, row->min_per));
    Income->SetText(Format("{0:0,000}", row->gold));
    RewardBox->SetText(TextManager::GetText(row->reward_name));
    Back1->SetActive(index % 2 == 0);
    Back2->SetActive(index % 2 != 0);
}

void UIRank_GradeTable::AwakeImpl() {
    UIBase::AwakeImpl();
    for (int mark = 0; mark < Icon_Mark.Count(); ++mark) Icon_Mark[mark]->Sprite = SpriteOfStep(MarkImages, mark + 1);
    // Place 0 holds grade 11 and looks for a better grade 12. Where that row is missing, its range
    // starts at 0. Place 1 holds grade 10 and starts where grade 11 ends. Places without a row of
    // their own are hidden.
    for (int place = 0; place < Grades.Count(); ++place) {
        const auto row = RowOf(GradeCount - 1 - place);
        const auto better = RowOf(GradeCount - place);
        Grades[place]->GetGameObject()->SetActive(bool(row));
        if (row) Grades[place]->SetGradeData(place, row, better ? float(better->min_per) : 0);
    }
}

void UIRank_GradeTable::SetUserData(const Ref<Data_User>&) {
    SetGradeTier();
}

void UIRank_GradeTable::UpdateUserData(const Ref<Data_User>&) {
    SetGradeTier();
}

void UIRank_GradeTable::SetGradeTier() {
    const auto ranking = RankingOf(_userData);
    // Without a ranking, or with a grade outside the list, the light stays as it was.
    if (!ranking || !Tiers.HasIndex(ranking->user_grade)) return;
    // The old tier must get its own sprite back before the new one is lit. When the grade has not
    // changed, both are the same image, and without this step the lit sprite would be saved as the
    // unlit one.
    if (_litTier) _litTier->Sprite = _unlitSprite;
    _litTier = Tiers[ranking->user_grade];
    // Swaps in the lit sprite and keeps the one it replaces. Grade 7 lights Tiers[7] with step 7 %
    // 3 + 1 = 2.
    _unlitSprite = std::exchange(_litTier->Sprite, SpriteOfStep(OnImages, ranking->user_grade % TiersPerMark + 1));
}

void UIRank_ListItem_RankInfo::UpdateInfo() {
    const auto info = _data.As<Info>();
    if (!info) return;
    Name->SetText(info->Name);
    GuildName->SetText(info->GuildName);
    ShowSprite(RankGradeIcon, SpriteOfStep(Icons, MarkOf(info->RankGrade)));
    Level->SetText(std::to_string(info->Level));
    Power->SetText(GameUtil::ToPowerText(info->Power));
    // The order matters: the three medals by rank, then the back for all other ranks.
    ShowRank({Rank1, Rank2, Rank3, Rank}, NormalRank, info->Rank);
}

void UIRank_List_RankTable::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIRank_List_RankTable::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // Answers to other requests arrive under the same message, and the packet's type sorts them
    // out.
    const auto packet = data.As<Network::Packet_RankingAttackPower>();
    if (!packet) return;
    List<Ref<UIRank_ListItem_RankInfo::Info>> infos;
    for (const auto& ranker : packet->Response->ap_rankers) {
        const auto info = New<UIRank_ListItem_RankInfo::Info>();
        info->Rank = ranker->rank;
        info->RankGrade = ranker->grade;
        info->Level = ranker->level;
        info->Power = ranker->attack_power;
        info->ProfileZovurariID = ranker->profile_hero_id;
        info->Name = ranker->name;
        info->GuildName = ranker->guild_name;
        infos.Add(info);
    }
    CreateSlots(infos);
}

void UIRank_List_RankTable::OnFirstFrame() {
    // The answer comes back through OnMessage, which fills the list.
    SendMessage(Request_Net_Packet, New<Network::Packet_RankingAttackPower>());
}

void UIRank_List_RankTable::CreateSlots(const List<Ref<UIRank_ListItem_RankInfo::Info>>& infos) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, infos);
}

void UIRank_RankInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UIRank_RankInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto packet = data.As<Network::Packet_Base>();
    // The packet only serves as a signal; the values shown are read from the player's data.
    if (packet && packet->PacketID == Network::PacketID::Achievements) UpdateInfo();
}

void UIRank_RankInfo::SetUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIRank_RankInfo::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UIRank_RankInfo::UpdateInfo() {
    const auto ranking = RankingOf(_userData);
    // Hides the whole window without a ranking, so the labels left unset below are not seen.
    Window->SetActive(bool(ranking));
    if (!ranking) return;
    Name->SetText(_userData->UserName);
    GuildName->SetText(_userData->GuildName);
    ShowSprite(RankGradeIcon, SpriteOfStep(RankMarks, MarkOf(ranking->user_grade)));
    Level->SetText(std::to_string(_userData->Level));
    Power->SetText(GameUtil::ToPowerText(_userData->Power()));
    CurrentRank->SetText(GameUtil::ToRankText(ranking->user_rank));
    BestRank->SetText(TextManager::GetText("ui_best_rank") + " : " + GameUtil::ToNumberText(ranking->best_user_rank));
}

void UIRank_Button_Reward::SetUserData(const Ref<Data_User>&) {
    UpdateButton();
}

void UIRank_Button_Reward::UpdateUserData(const Ref<Data_User>&) {
    UpdateButton();
}

void UIRank_Button_Reward::UpdateButton() {
    const auto ranking = RankingOf(_userData);
    // This object doubles as the button's state: OnClickImpl reads whether it is active to refuse
    // a claim.
    Disable->SetActive(!ranking || !ranking->user_reward_avail);
    BoxIcon->GetGameObject()->SetActive(bool(ranking));
    if (ranking) BoxIcon->Set(ID_Currency::Box, MarkOf(ranking->user_grade), 0);
}

void UIRank_Button_Reward::OnClickImpl() {
    using Report = GameAnalyticsManager;
    // Refuses when there is nothing to claim, and also while an earlier claim is still open, so
    // that quick taps do not send a second one.
    if (Disable->IsActive() || _claim->IsOpen()) return;
    Report::Instance()->DesignEvent(Report::Event1::AccountPop, Report::Event2::RankReward, nullptr);
    const auto packet = New<Network::Packet_UserRankingReward>();
    // The callback holds the packet itself, so that the rewards can be read from its Response when
    // the callback runs.
    _claim->Send(packet, {this, [packet] { ShowRewards(packet->Response->rewards, false, Timing::AtOnce); }});
}

// Gathers the rewards of all rows in Grades into one preview, skipping grades without a row.
void UIRank_Button_RewardInfo::OnClickImpl() {
    const auto preview = New<Msg_RewardInfo>();
    for (const int grade : Grades) {
        const auto row = RowOf(grade);
        if (!row) continue;
        for (const auto& good : Table_Manager::Instance()->GetDataList(&Table_Package_reward::id, row->reward_id)) {
            const auto isSame = [&](const auto& other) {
                return other->Type == good->reward_type && other->ID == good->reward_id;
            };
            // Type and id together identify a reward. One that several grades share is listed
            // once, at its first place, and amounts play no part.
            if (!preview->Rewards.Exists(isSame)) preview->Add(good->reward_type, good->reward_id);
        }
    }
    OpenPopup(WindowUIName::RewardInfo, {{Event_RewardInfo_Info, preview}});
}
