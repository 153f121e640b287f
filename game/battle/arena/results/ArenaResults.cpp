/*
 * Takes the player from the end of a single-team battle to the filled result screen. In a normal
 * battle the result message is stored and the statistics are requested; their arrival sends the
 * report, and the server's answer starts SetResult. A quick game brings its figures along, so it
 * skips the report and goes straight to SetResult_Quick. Both ways meet in ShowResult, which reads
 * _pvpData and _userData, so these must be set by then.
 */
#include "game/battle/arena/results/ArenaResults.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/battle/messages/ResultMessages.h"
#include "game/battle/screens/results/UICommonBattleResultCharacterInfo.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeManager.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

void UIPvPBattleResultUserInfo::Set(const String& resourceKey, int level, int acquiredExp, int rankScore,
                                    int acquireScore, int rankGrade, float expRate) {
    ArenaViews::ShowPortrait(MainImage, resourceKey);
    UserLevel->SetText(std::to_string(level));
    AddedExp->SetText(fmt::format("+{}", acquiredExp));
    ArenaViews::ShowGradeIcon(RankGradeIcon, rankGrade);
    // Only the plus sign has to be added, since a negative number brings its own minus: a change
    // of 15 reads (+15), 0 reads (0) and -8 reads (-8).
    RankScore->SetText(
        fmt::format("{} ({}{})", GameUtil::ToNumberText(rankScore), acquireScore >= 1 ? "+" : "", acquireScore));
    RankGradeName->SetText(GameUtil::PvPGradeToText(rankGrade));
    ExpBar->SetValue(expRate);
}

void UIPvPBattleResultBase::AwakeImpl() {
    UIBattleResultBase::AwakeImpl();
    // The result runs at base speed 1, whatever speed was set during the battle.
    TimeManager::SetBaseSpeed(1);
    // The window and the banner stay hidden until ShowResult turns them on.
    Window->SetActive(false);
    GetBanner()->SetActive(false);
}

void UIPvPBattleResultBase::AddMessageListener() {
    UIBattleResultBase::AddMessageListener();
    AddListener({Event_PvPBattle_GameResult_Info, Response_BattleStaistics_JsonInfo});
}

void UIPvPBattleResultBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleResultBase::OnMessage(msgID, sender, data);
    // The statistics answer the request sent at the end of this method, so the result has been
    // stored before they are reported.
    if (msgID == Response_BattleStaistics_JsonInfo) return ReportBattle(data.As<String>());

    const auto result = data.As<Msg_PvPBattleResultInfo>();
    if (!result) return;
    PlayJingle(IsVictory());
    // A group arena result goes no further than the jingle: nothing is stored and no statistics
    // are requested from here.
    if (result->PvP3vs3) return;
    _pvpData = result->PvPData;
    _playSecond = result->PlaySecond;
    SendMessage(Request_BattleStaistics_JsonInfo);
}

void UIPvPBattleResultBase::ReportBattle(const String& statistics) {
    if (!_pvpData) return OnReportRefused(); // a battle that the server has never heard of
    const auto packet = New<Network::Packet_PvP_BattleComplete>();
    packet->Request->star = IsVictory() ? 1 : 0;
    packet->Request->playtime = _playSecond;
    packet->Request->token = _pvpData->Token;
    packet->Request->custom = statistics.Str();
    // The lambda holds the packet, so its response can still be read when the answer comes. An
    // answer without inc_rating counts as a change of 0.
    Report(packet, {this, [this, packet] { Start(SetResult(packet->Response->inc_rating.value_or(0))); }});
}

void UIPvPBattleResultBase::ShowResult(int ratingChange, int userExp, int zovurariExp) {
    Window->SetActive(true);
    GetBanner()->SetActive(true);
    BattleResultCharacterInfos->SetTeam(_pvpData->AttackTeam, zovurariExp, IsVictory());
    // The change is only passed on for display. It is not added to the rating, which is shown as
    // _pvpData holds it.
    BattleResultUserInfo->Set(_userData->ResourceKey(), _userData->Level, userExp, _pvpData->Rating, ratingChange,
                              _pvpData->Grade, _userData->ExpRate());
}

void UIPvPBattleResultSuccess::AwakeImpl() {
    UIPvPBattleResultBase::AwakeImpl();
    // SetResult turns both buttons on again. SetResult_Quick turns on only the OK button, so a
    // quick game offers no statistics.
    StatisticsButton->SetActive(false);
    OkButton->SetActive(false);
}

void UIPvPBattleResultSuccess::AddMessageListener() {
    UIPvPBattleResultBase::AddMessageListener();
    AddListener({Event_PvPBattle_QuickGameResult_Info, Response_Net_Error});
}

void UIPvPBattleResultSuccess::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIPvPBattleResultBase::OnMessage(msgID, sender, data);
    // A quick game that failed on the network has no result to show, so it takes the same way out
    // as a refused report.
    if (data.As<Network::Packet_PvP_Quick>()) return OnReportRefused();
    if (const auto result = data.As<Msg_PvPBattleQuickGameResultInfo>()) {
        PlayJingle(true);
        Start(SetResult_Quick(result));
    }
}

Ref<GameObject> UIPvPBattleResultSuccess::GetBanner() const {
    return WinText;
}

List<String> UIPvPBattleResultSuccess::GetCoveringScreens() const {
    // The level-up popup belongs in this list because SetResult_Quick can open it over the result.
    return {WindowUIName::Battle_Staistics, WindowUIName::AccountLevelUp};
}

bool UIPvPBattleResultSuccess::IsVictory() const {
    return true;
}

// The OK button follows one frame after the window, so the result cannot be left before it has
// been filled.
Task UIPvPBattleResultSuccess::SetResult(int ratingChange) {
    co_await NextFrame();
    ShowResult(ratingChange, 0, 0);
    StatisticsButton->SetActive(true);
    co_await NextFrame();
    OkButton->SetActive(true);
}

// The message is taken by value, so the coroutine holds its own reference across the waits. Its
// user and arena data go into the fields first, because ShowResult reads them from there.
Task UIPvPBattleResultSuccess::SetResult_Quick(Ref<Msg_PvPBattleQuickGameResultInfo> result) {
    co_await NextFrame();
    _userData = result->UserData;
    _pvpData = result->PvPData;
    ShowResult(result->DiffScore, result->AcquiredUserExp, result->AcquiredZovurariExp);
    if (result->IsAccountLevelUp) OpenPopup(WindowUIName::AccountLevelUp);
    co_await NextFrame();
    OkButton->SetActive(true);
    // Input is unlocked last, when the figures and the OK button are in place.
    SendMessage(Call_InputEvent_Unlock);
}

Ref<GameObject> UIPvPBattleResultFailure::GetBanner() const {
    return LoseText;
}

List<String> UIPvPBattleResultFailure::GetCoveringScreens() const {
    return {WindowUIName::Battle_Staistics};
}

bool UIPvPBattleResultFailure::IsVictory() const {
    return false;
}

// A defeat has no buttons to reveal here; once the figures stand, it goes on to the offer of help.
Task UIPvPBattleResultFailure::SetResult(int ratingChange) {
    co_await NextFrame();
    ShowResult(ratingChange, 0, 0);
    OfferHelpAfterDefeat();
}
