/*
 * Fills the rows for the day's guild missions and the two daily rewards, and sends the claims for
 * them. The player's data and the mission table come in separately. The list hands both to its
 * rows, and each row picks its face from the day's progress and the ids already claimed. The daily
 * rewards are worked out from the same table and the same ids. Claims go out through RewardClaim,
 * and the faces are chosen afresh when UpdateUserData runs.
 */
#include "game/screens/guild/hall/GuildMissions.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/net/packets/GuildRewardPackets.h"
#include "game/player/Data_User.h"
#include "game/screens/guild/GuildParts.h"
#include "game/screens/missions/MissionFace.h"
#include "game/tables/GuildTables.h"
#include "game/tables/Table_Manager.h"
#include "game/tables/Type_Achievement.h"
#include "game/ui/controls/UIProgressBarBase.h"

using namespace Network;

namespace {

bool IsClaimed(const Ref<Data_User>& user, const Ref<Table_Guild_mission>& mission) {
    return user->ActivityInfo->daily_guild_complete_missions.Contains(mission->id);
}

} // namespace

void UIGuild_List_ItemMission::AddMessageListener() {
    UIBase::AddMessageListener();
    Button_Reward->Clicked.Add(this, &UIGuild_List_ItemMission::OnClickReward);
}

void UIGuild_List_ItemMission::UpdateUserData(const Ref<Data_User>&) {
    MissionCheck();
}

void UIGuild_List_ItemMission::SetUserInfo(const Ref<Data_User>& data) {
    _userData = data;
    MissionCheck();
}

// The info must not be null. The labels are set at once, while the face waits in MissionCheck
// until the player is known too.
void UIGuild_List_ItemMission::SetMissionInfo(const Ref<Table_Guild_mission>& info) {
    _info = info;
    MissionName->SetText(TextManager::GetText(info->mission_title));
    Exp->SetText(FormatValue(info->exp));
    Gold->SetText(FormatValue(info->reward_count));
    MissionCheck();
}

void UIGuild_List_ItemMission::MissionCheck() {
    // The player and the mission may arrive in either order, and whichever comes second gets past
    // this line.
    if (!_userData || !_info) return;
    const int progress = _userData->GetAchievementInfo(_info->achievement_type)->daily;
    const bool isVisit = _info->achievement_type == int(Type_Achievement::GuildVisit); // whoever sees it has done it
    // The first argument says whether the goal is reached, the second whether its reward is taken.
    // With 3 needed, a progress of 3 or more counts as reached.
    ShowFace(FaceOf(isVisit || progress >= _info->achievement_count, IsClaimed(_userData, _info)), Count, Reward,
             Complete);
    ClearCount->SetText(Format("{0}/{1}", progress, _info->achievement_count));
}

void UIGuild_List_ItemMission::OnClickReward() {
    if (!_info) return;
    PlayGuildClick();
    // The claim is handed MissionCheck as its callback, so that the row can choose its face again.
    _claim->Send(New<Packet_GuildDailyMission>(_info->id), {this, &UIGuild_List_ItemMission::MissionCheck});
}

// The list

void UIGuild_ListMission::SetUserInfo(const Ref<Data_User>& data) {
    // ShowDeadLine reads _userData, so it has to be set first.
    _userData = data;
    for (const auto& item : Items) item->SetUserInfo(data);
    ShowDeadLine();
}

void UIGuild_ListMission::SetMissionList() {
    const auto missions = Table_Manager::Instance()->GetDataList<Table_Guild_mission>();
    for (int index = 0; index < Items.Count(); ++index) {
        // Rows and missions are paired by index. With 5 rows and 3 missions, rows 3 and 4 are
        // switched off; missions beyond the last row are not shown.
        Items[index]->GetGameObject()->SetActive(missions.HasIndex(index));
        if (missions.HasIndex(index)) Items[index]->SetMissionInfo(missions[index]);
    }
}

void UIGuild_ListMission::OnFrame() {
    if (!_userData) return;
    const int left = _userData->TimeLeftUntilMidnight();
    // The time left only falls within a day, so a rise means that midnight has passed, as from 1
    // to 86399. This must be tested before ShowDeadLine overwrites _secondsLeft.
    if (left > _secondsLeft) SetMissionList(); // a new day
    if (left != _secondsLeft) ShowDeadLine();
}

void UIGuild_ListMission::ShowDeadLine() {
    _secondsLeft = _userData->TimeLeftUntilMidnight();
    TMP_DeadLine->SetText(ToWaitText("ui_guild_left_time", _secondsLeft));
}

// The rewards of the day

void UIGuild_PublicMission::AddMessageListener() {
    UIBase::AddMessageListener();
    Button_RewardAttendance->Clicked.Add(this, &UIGuild_PublicMission::OnClickRewardAttendance);
    Button_RewardPrivate->Clicked.Add(this, &UIGuild_PublicMission::OnClickRewardPrivate);
}

void UIGuild_PublicMission::UpdateUserData(const Ref<Data_User>&) {
    SetMissionInfo();
}

void UIGuild_PublicMission::SetUserInfo(const Ref<Data_User>& user) {
    _userData = user;
    SetMissionInfo();
}

// Needs _userData to be set, as it is read without a check.
void UIGuild_PublicMission::SetMissionInfo() {
    const UserActivityInfo& activity = *_userData->ActivityInfo;
    ShowFace(FaceOf(true, activity.guild_attendance_reward), ProgressAttendance->GetGameObject(), RewardAttendance,
             CompleteAttendance);

    int total = 0;
    int done = 0;
    for (const auto& mission : Table_Manager::Instance()->GetDataList<Table_Guild_mission>()) {
        total += mission->exp;
        // Progress is weighed by exp and counts claimed missions, not those merely reached. With
        // missions of 10, 20 and 30 exp and the first two claimed, it stands at 30 of 60.
        if (IsClaimed(_userData, mission)) done += mission->exp;
    }
    const bool allDone = done >= total;
    ShowProgress(ProgressPrivate, TMP_RatioPrivate, done, total);
    // The reward counts as taken only while all missions are claimed too; otherwise the progress
    // bar's face is asked for, whatever the flag says.
    ShowFace(FaceOf(allDone, allDone && activity.guild_mission_reward), ProgressPrivate->GetGameObject(), RewardPrivete,
             CompletePrivate);
}

void UIGuild_PublicMission::OnClickRewardAttendance() {
    PlayGuildClick();
    // No callback is passed here; UpdateUserData brings the new face.
    _claim->Send(New<Packet_GuildAttendance>());
}

void UIGuild_PublicMission::OnClickRewardPrivate() {
    PlayGuildClick();
    _claim->Send(New<Packet_GuildMissionReward>());
}
