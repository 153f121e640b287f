/*
 * Tells the player about a new grade, after a battle or at the end of a week, in either arena. The
 * change after a battle is kept in the screen state: IsWaiting compares the two grades there, the
 * popup shows them, and its close button makes them equal so that the change is not announced
 * twice. The weekly popup does not use that state. It takes its figures from a message and then
 * requests the reward.
 */
#include "game/battle/arena/results/GradePopups.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/arena/Data_PvPStanding.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;

struct GradeKeys {
    State::Key before, after, reward;
};

// The flag selects all three keys together, so the grades of the two arenas never mix.
GradeKeys KeysOf(bool pvp3vs3) {
    using enum State::Key;
    return pvp3vs3 ? GradeKeys{PvP3vs3_Result_PrevGrade, PvP3vs3_Result_CurrentGrade, PvP3vs3_Result_GradeReward}
                   : GradeKeys{PvP_Result_PrevGrade, PvP_Result_CurrentGrade, PvP_Result_GradeReward};
}

// A missing value, or one that is not an int, reads as 0.
int Read(State::Key key) {
    return State::GetInfo(key).As<int>().value_or(0);
}

} // namespace

bool ArenaGradeChange::IsWaiting(bool pvp3vs3) {
    const GradeKeys keys = KeysOf(pvp3vs3);
    // The key has to be tested first. With no earlier grade stored, a later grade of 3 would be
    // compared with 0 and look like a change.
    return State::ContainsKey(keys.before) && Read(keys.before) != Read(keys.after);
}

// Both grades become 0 and not just one, because IsWaiting looks for a difference: the keys still
// exist, but 0 equals 0.
void ArenaGradeChange::Forget(bool pvp3vs3) {
    if (!pvp3vs3) State::Remove(State::Key::PvP_Quick);
    State::SetInfo(KeysOf(pvp3vs3).before, 0);
    State::SetInfo(KeysOf(pvp3vs3).after, 0);
}

void ArenaGradePopup::ShowGrade(int grade) {
    ArenaViews::ShowGradeIcon(PvPRankGradeIcon1, grade);
    ArenaViews::ShowGradeIcon(PvPRankGradeIcon2, grade);
    PvPRankGradeName->SetText(GameUtil::PvPGradeToText(grade));
}

void UIPvPBattleResultInfo::OnFirstFrame() {
    const GradeKeys keys = KeysOf(_pvp3vs3);
    // A higher number is the better grade: from 2 to 3 counts as risen, from 3 to 2 as fallen.
    const bool risen = Read(keys.after) > Read(keys.before);
    ShowGrade(Read(keys.after));
    GradeUp->SetActive(risen);
    GradeDown->SetActive(!risen);

    const int diamonds = Read(keys.reward);
    GradeReward->SetActive(diamonds >= 1);
    GradeUpInfo->SetActive(diamonds < 1);
    if (diamonds >= 1) GradeItem->Set(ID_Currency::Diamond, 0, diamonds);
}

void UIPvPBattleResultInfo_Button_Close::OnClickImpl() {
    // Cleared before the screen closes, so IsWaiting is already false by then.
    ArenaGradeChange::Forget(_pvp3vs3);
    CloseScreen();
}

void UIPvPBattleResultWeekly::AddMessageListener() {
    ArenaGradePopup::AddMessageListener();
    AddListener(_pvp3vs3 ? Call_PvP3vs3_SetWeeklyResultInfo : Call_PvP_SetWeeklyResultInfo);
}

void UIPvPBattleResultWeekly::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaGradePopup::OnMessage(msgID, sender, data);
    const auto standing = data.As<Data_PvPStanding>();
    if (!standing) return;
    ShowGrade(standing->WeeklyGrade);
    Ranking->SetText(GameUtil::NumberToText(standing->WeeklyRank));
    Score->SetText(GameUtil::NumberToText(standing->WeeklyRating));

    // The two packets are different types with the same list of rewards, so one generic lambda
    // serves both. The callback holds the packet until its response has been read.
    const auto claim = [this](const auto& packet) {
        _claim->Send(packet, Callback<void()>(this, [this, packet] { ListRewards(packet->Response->rewards); }));
    };
    if (_pvp3vs3) claim(New<Network::Packet_GroupArenaGradeReward>());
    else claim(New<Network::Packet_PvP_GradeReward>());
}

void UIPvPBattleResultWeekly::ListRewards(const List<Ref<Network::RewardInfo>>& rewards) {
    for (const auto& reward : rewards)
        Instantiate<UICommonRewardSlot>(RewardObject, Rewards)->Set(reward->type, reward->id, reward->amount);
}
