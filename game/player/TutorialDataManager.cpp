/*
 * Leads the player through tutorial steps taken from the tables and keeps the marks of what is
 * done. `Set` loads the steps of one tutorial and `TakeStep` moves through them;
 * `NextFirstTutorial` also advances the opening chain when they run out. The marks of all kinds
 * share one list of IDs, kept apart by the offsets `Tutorial_Enter` and `Tutorial_First`.
 * `SetTutorials` has to fill that list before `InitFirstTutorial` derives the place in the chain
 * from it.
 */
#include "game/player/TutorialDataManager.h"

#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/core/TimeManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int ChainEnd = int(TutorialDataManager::ID_FirstTutorial::End);

/// Earlier versions kept the mark on the device.
bool IsMarkedOnDevice(int id) {
    return SaveManager::GetInt(EnumName(SaveManager::Key::CheckOpenContents) + std::to_string(id), 0) == 1;
}

} // namespace

Ref<TutorialDataManager> TutorialDataManager::Instance() {
    return RunInstance<TutorialDataManager>();
}

// The flag is needed besides the step, because `CurrentTutorial` keeps the last step after the
// list has run out.
bool TutorialDataManager::IsAtStep(const String& startEventKey) {
    const auto tutorials = Instance();
    const Ref<Table_Tutorial> step = tutorials->CurrentTutorial;
    return tutorials->IsTutorialPlay && step && step->start_event_key == startEventKey;
}

// Only loads: until the first step is taken `CurrentTutorial` is null and `IsAtStep` is false. An
// ID below 1 leaves a running tutorial untouched.
void TutorialDataManager::Set(int id) {
    if (id < 1) return;
    CurrentTutorialID = id;
    IsTutorialPlay = true;
    CurrentTutorial = nullptr;
    _currentIndex = 0;
    _currentTutorials = Table_Manager::Instance()->GetDataList(&Table_Tutorial::tutorial_id, id);
}

// Appends to the loaded steps without moving the position, so both tutorials run on as one.
void TutorialDataManager::Add(int id) {
    if (id >= 1) _currentTutorials.AddRange(Table_Manager::Instance()->GetDataList(&Table_Tutorial::tutorial_id, id));
}

bool TutorialDataManager::TakeStep(const String& caller) {
    // Assigns and returns false at once: with two steps, the third call ends the play.
    if (_currentIndex >= _currentTutorials.Count()) return IsTutorialPlay = false;
    CurrentTutorial = _currentTutorials[_currentIndex++];
    LogManager::Log(fmt::format("{} 1: idx:{}, id:{}, tid:{}", caller, _currentIndex, CurrentTutorial->id,
                                CurrentTutorial->tutorial_id));
    return true;
}

bool TutorialDataManager::NextTutorial() {
    return TakeStep("NextTutorial");
}

bool TutorialDataManager::NextFirstTutorial() {
    if (TakeStep("NextFirstTutorial")) return true;

    const Ref<GameAnalyticsManager> analytics = GameAnalyticsManager::Instance();
    if (FirstTutorialType > 0) analytics->ProgressionEvent_Tutorial(ProgressionStatus::Complete, FirstTutorialType);
    // Moving on to `ChainEnd` sends nothing yet; only the step beyond it reports the completion,
    // and the number is held at `ChainEnd`.
    if (++FirstTutorialType > ChainEnd) {
        FirstTutorialType = ChainEnd;
        MessageManager::SendMessage(MessageID::Call_Corvane_Event, "tutorial_completion");
    }
    analytics->ProgressionEvent_Tutorial(ProgressionStatus::Start, FirstTutorialType);
    if (CurrentTutorial)
        LogManager::Log(fmt::format("NextFirstTutorial -1: idx:{}, id:{}, tid:{}, count:{}", _currentIndex,
                                    CurrentTutorial->id, CurrentTutorial->tutorial_id, _currentTutorials.Count()));
    // Marks the number just reached, not the one finished, so `InitFirstTutorial` can resume
    // there. Test mode leaves no mark.
    if (!IsTestMode) SetCheckFirstTutorial(FirstTutorialType);
    return false;
}

// With the index at the end, the next `TakeStep` fails instead of resuming the abandoned steps.
void TutorialDataManager::Abandon() {
    _currentIndex = _currentTutorials.Count();
    IsTutorialPlay = false;
}

void TutorialDataManager::ReportStepStart(int stepID) {
    dictStartTime.Set(stepID, TimeManager::GetRealTimeMS());
    // Starting step 3 closes step 2 as complete if no end was noted for it.
    if (stepID > 1 && dictEndTime.Get(stepID - 1) < 1) ReportStepEnd(stepID - 1, FlowAction::Complete);
    // Forgets an earlier end, so that a repeated step can be closed again by the one after it.
    dictEndTime.Remove(stepID);
    GameNimblaMgr::SendSDKTutorialFlow(stepID, int(FlowAction::Start), 0);
}

void TutorialDataManager::ReportStepEnd(int stepID, FlowAction action) {
    const int64_t now = TimeManager::GetRealTimeMS();
    const int64_t start = dictStartTime.Get(stepID);
    dictEndTime.Set(stepID, now);
    // Whole seconds from milliseconds: 3700 gives 3. Without a known start, or if the clock went
    // backwards, it is 0.
    GameNimblaMgr::SendSDKTutorialFlow(stepID, int(action),
                                       start < 1 ? 0 : int(std::max<int64_t>(now - start, 0) / 1000));
}

void TutorialDataManager::SetTestMode(int id) {
    FirstTutorialType = id;
    IsTestMode = true;
    Set(id);
}

void TutorialDataManager::SetTutorials(const List<int>& tutorials) {
    _checkTutorials = tutorials ? tutorials : List<int>();
}

// A mark found on the device is first taken over into the list and sent. Later calls find it there
// and send nothing.
bool TutorialDataManager::IsCompleteContentOpenTutorial(int t) {
    if (IsMarkedOnDevice(t)) SetContentOpenTutorial(t);
    return _checkTutorials.Contains(t);
}

void TutorialDataManager::InitFirstTutorial(int checkID) {
    if (IsTestMode) return;
    FirstTutorialType = checkID;
    // The furthest mark wins: with a `checkID` of 1 and marks at `Tutorial_First` plus 2 and plus
    // 4, the chain resumes at 4.
    for (const int done : _checkTutorials) FirstTutorialType = std::max(FirstTutorialType, done - Tutorial_First);
    // A resumed chain reports no start; only one that begins at 1 does.
    if (FirstTutorialType > 0) return;

    FirstTutorialType = 1;
    GameAnalyticsManager::Instance()->ProgressionEvent_Tutorial(ProgressionStatus::Start, FirstTutorialType);
}

bool TutorialDataManager::IsCompleteEnterTutorial(int t) {
    if (IsMarkedOnDevice(t)) SetEnterTutorial(t);
    return _checkTutorials.Contains(t + Tutorial_Enter);
}

bool TutorialDataManager::SetContentOpenTutorial(int t) {
    return CheckTutorial(t);
}

// Reaching `ChainEnd` already counts as finished, so the chain is active from 1 to the number
// before it.
bool TutorialDataManager::CheckFirstTutorial() const {
    return !SkipTutorial && FirstTutorialType >= 1 && FirstTutorialType < ChainEnd;
}

bool TutorialDataManager::SetEnterTutorial(int t) {
    return CheckTutorial(t + Tutorial_Enter);
}

bool TutorialDataManager::SetCheckFirstTutorial(int t) {
    return CheckTutorial(t + Tutorial_First);
}

void TutorialDataManager::CheckFirstTutorialCheck(int t) {
    SetCheckFirstTutorial(t);
}

// Tells whether the mark was there before the call: the first call adds it, sends the list and
// returns false, the second returns true and sends nothing.
bool TutorialDataManager::CheckTutorial(int t) {
    if (_checkTutorials.Contains(t)) return true;
    _checkTutorials.Add(t);
    SendTutorials();
    return false;
}

void TutorialDataManager::Reset() {
    _checkTutorials.Clear();
    SendTutorials();
}

// Takes the ID as stored, so the offset of its kind must already be added.
void TutorialDataManager::Reset(int t) {
    _checkTutorials.Remove(t);
    SendTutorials();
}

// Carries the full list each time, not just the change.
void TutorialDataManager::SendTutorials() const {
    const auto packet = New<Network::Packet_UserTutorials>();
    packet->Request->tutorials = _checkTutorials;
    MessageManager::SendMessage(MessageID::Request_Net_Packet, packet);
}
