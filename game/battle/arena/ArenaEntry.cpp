/*
 * Leads the player from a challenge into an arena battle and keeps the score of a group series.
 * The button sends its request, and on acceptance opens the versus screen; when that screen
 * reports ready, the button gathers both sides into one message and asks for the battle scene. The
 * series lives in UIStateInfoManager under a few keys, so it outlasts each scene. It has to be
 * reset before the first versus screen, because the stored match number picks the teams shown
 * there.
 */
#include "game/battle/arena/ArenaEntry.h"

#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStaistics.h"
#include "game/core/GameDefine.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/SceneName.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

using State = UIStateInfoManager;
using Key = State::Key;

// Indexed by match number. IsMatch lets through numbers up to PvP3vs3_TeamCount, so there must be
// a key for each of them.
constexpr Key OutcomeKeys[] = {Key::PvP3vs3_Result_1, Key::PvP3vs3_Result_2, Key::PvP3vs3_Result_3};

bool IsMatch(int match) {
    return match >= 0 && match < GameDefine::PvP3vs3_TeamCount;
}

void ReadySingle(Msg_BattlePvPReady& ready, const Ref<Data_PvPEnemy>& enemy) {
    ready.PvPData = ready.UserData->PvPData;
    ready.AllyTeamData = ready.PvPData->AttackTeam;
    // For the single arena OfEnemy makes exactly one team, even for an opponent who has none
    // listed, so there is a first one to take.
    ready.EnemyTeamData = ArenaTeams::OfEnemy(enemy, false).First().As<Data_Team_Enemy>();
    ready.AllyTeamData->PlayPvPReady();
    ready.EnemyTeamData->PlayPvPReady();
}

void ReadyGroup(Msg_BattlePvPReady& ready, const Ref<Data_PvPEnemy>& enemy) {
    ready.PvP3vs3 = true;
    ready.PvP3vs3Data = ready.UserData->PvP3vs3Data;
    ready.PvP3vs3EnemyData = enemy;
    ready.PvP3vs3AllyTeams = ready.PvP3vs3Data->AttackTeams;
    for (const auto& team : ArenaTeams::OfEnemy(enemy, true)) ready.PvP3vs3EnemyTeams.Add(team.As<Data_Team_Enemy>());
    for (const auto& team : ready.PvP3vs3AllyTeams) team->PlayPvP3vs3Ready();
    for (const auto& team : ready.PvP3vs3EnemyTeams) team->PlayPvP3vs3Ready();
}

} // namespace

void ArenaSeries::Reset() {
    State::SetInfo(Key::PvP3vs3_Play, 0);
    for (const Key key : OutcomeKeys) State::Remove(key);
    State::Remove(Key::PvP3vs3_PlayTime);
    State::Remove(Key::PvP3vs3_Staistics);
}

int ArenaSeries::GetMatch() {
    // A missing entry counts as match 0, so a series that was never started reads like one just
    // reset.
    return State::GetInfo(Key::PvP3vs3_Play).As<int>().value_or(0);
}

std::optional<bool> ArenaSeries::GetOutcome(int match) {
    return IsMatch(match) ? State::GetInfo(OutcomeKeys[match]).As<bool>() : std::nullopt;
}

int ArenaSeries::CountWins() {
    int wins = 0;
    // An unfought match holds no value and so is not equal to true. A win, a loss and an unfought
    // match add up to 1.
    for (int match = 0; IsMatch(match); ++match) wins += GetOutcome(match) == true;
    return wins;
}

int ArenaSeries::GetPlayTime() {
    return State::GetInfo(Key::PvP3vs3_PlayTime).As<int>().value_or(0);
}

List<Ref<Msg_BattleStaistics>> ArenaSeries::GetStatistics() {
    using Records = List<Ref<Msg_BattleStaistics>>;
    // Stored before it is handed out, so that records a caller adds stay in the screen state for
    // the next scene.
    if (!State::ContainsKey(Key::PvP3vs3_Staistics)) State::SetInfo(Key::PvP3vs3_Staistics, Records());
    return State::GetInfo(Key::PvP3vs3_Staistics).As<Records>();
}

void ArenaSeries::EndMatch(bool win, int seconds) {
    // Read before the number moves on, as the outcome belongs to the match just fought. Winning
    // match 0 in 90 seconds stores true under the first key, makes the match number 1 and adds 90
    // to the total time.
    const int match = GetMatch();
    if (IsMatch(match)) State::SetInfo(OutcomeKeys[match], win);
    State::SetInfo(Key::PvP3vs3_Play, match + 1);
    State::SetInfo(Key::PvP3vs3_PlayTime, GetPlayTime() + seconds);
}

bool ArenaEntry::CheckTicket(const Ref<Data_User>& user, bool pvp3vs3) {
    if ((pvp3vs3 ? user->PvP3vs3Ticket : user->PvPTicket) >= 1) return true;
    SendTimed(Timing::AtOnce, pvp3vs3 ? Call_Popup_ShowDialog_LackPvP3vs3Ticket : Call_Popup_ShowDialog_LackPvPTicket);
    return false;
}

void ArenaEntry::ShowVersus(const Ref<Data_User>& user, const Ref<Data_PvPEnemy>& enemy, bool pvp3vs3) {
    // Index into both team lists below. It must be under the number of teams, so a finished series
    // cannot be shown here.
    const int match = pvp3vs3 ? ArenaSeries::GetMatch() : 0;
    const auto standing = ArenaTeams::GetStanding(user, pvp3vs3);
    const auto info = New<Msg_PvPBattleLoading>();
    info->PvP3vs3 = pvp3vs3;
    info->UserData = user;
    info->UserGrade = standing->Grade;
    info->Ally = ArenaTeams::OfPlayer(standing)[match].As<Data_Team_Zovurari>();
    info->EnemyUser = enemy;
    info->Enemy = ArenaTeams::OfEnemy(enemy, pvp3vs3)[match].As<Data_Team_Enemy>();
    OpenScreen(WindowUIName::PvP_Loading, {{Event_PvPBattle_LoadingInfo, info}});
}

Ref<Msg_BattlePvPReady> ArenaEntry::CreateReady(const Ref<Data_User>& user, const Ref<Data_PvPEnemy>& enemy,
                                                bool pvp3vs3) {
    const auto ready = New<Msg_BattlePvPReady>();
    ready->EnemyUserID = enemy->UserID;
    ready->MapName = GameDefine::Resource_Map_Arena;
    ready->UserData = user;
    ready->AllyUserName = user->UserName;
    ready->EnemyUserName = enemy->Name;
    // Left until UserData is set, since both helpers read the player's arena data through it.
    if (pvp3vs3) ReadyGroup(*ready, enemy);
    else ReadySingle(*ready, enemy);
    return ready;
}

void ArenaEntry::LoadBattle(const Ref<Msg_BattlePvPReady>& ready) {
    // The battle data travels inside a delivery message, which is sent ahead of the request to
    // load the scene.
    SendTimed(Timing::NextFrame, Call_Scene_MesssageAfterLoad, New<Msg_DeliveryData>(Call_Battle_LoadingStart, ready));
    SendTimed(Timing::NextFrame, Call_Scene_Load, SceneName::BattlePvPScene);
}

void ArenaChallengeButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_PvPBattle_LoadingReady);
}

void ArenaChallengeButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // The versus screen also opens between the matches of a series, so the message is heeded only
    // after this button's own request was accepted.
    if (msgID == Event_PvPBattle_LoadingReady && _start)
        ArenaEntry::LoadBattle(ArenaEntry::CreateReady(_userData, _enemyData, _pvp3vs3));
}

void ArenaChallengeButton::Challenge(const Ref<Network::Packet_Base>& packet) {
    if (_start || _request->IsOpen()) return;
    SendMessageImmediate(Call_InputEvent_Lock);
    // Only the second callback unlocks the input. OnAccepted leaves it locked while the versus
    // screen leads on to the battle.
    _request->Send(packet, {this, &ArenaChallengeButton::OnAccepted},
                   {this, [this] { SendMessageImmediate(Call_InputEvent_Unlock); }});
}

void ArenaChallengeButton::OnAccepted() {
    // The answer tells how the opponent stands now. One that is listed no more is still fought: the battle is paid.
    const auto enemies = ArenaTeams::GetStanding(_userData, _pvp3vs3)->Enemies;
    if (const auto listed = enemies.Find([this](const auto& enemy) { return enemy->UserID == _enemyData->UserID; }))
        _enemyData = listed;

    _start = true;
    // A finished series leaves the match number at 3, which would point past the last team in
    // ShowVersus.
    if (_pvp3vs3) ArenaSeries::Reset();
    ArenaEntry::ShowVersus(_userData, _enemyData, _pvp3vs3);
}
