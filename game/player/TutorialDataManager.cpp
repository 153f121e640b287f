#include "game/player/TutorialDataManager.h"

#include "engine/object/Enum.h"
#include "engine/object/RunInstance.h"
#include "game/core/SaveManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"

namespace {

constexpr int FirstTutorialCount = 7;

/// Earlier versions kept the mark on the device.
bool IsMarkedOnDevice(int id) {
    return SaveManager::GetInt(EnumName(SaveManager::Key::CheckOpenContents) + std::to_string(id), 0) == 1;
}

} // namespace

Ref<TutorialDataManager> TutorialDataManager::Instance() {
    return RunInstance<TutorialDataManager>();
}

bool TutorialDataManager::IsAtStep(const String& startEventKey) {
    const auto tutorials = Instance();
    const Ref<Table_Tutorial> step = tutorials->CurrentTutorial;
    return tutorials->IsTutorialPlay && step && step->start_event_key == startEventKey;
}

void TutorialDataManager::Set(int id) {
    if (id < 1) return;
    CurrentTutorialID = id;
    IsTutorialPlay = true;
    CurrentTutorial = nullptr;
    _currentIndex = 0;
    _currentTutorials = Table_Manager::Instance()->GetDataList(&Table_Tutorial::tutorial_id, id);
}

void TutorialDataManager::Add(int id) {
    if (id >= 1) _currentTutorials.AddRange(Table_Manager::Instance()->GetDataList(&Table_Tutorial::tutorial_id, id));
}

void TutorialDataManager::SetTestMode(int id) {
    FirstTutorialType = id;
    IsTestMode = true;
    Set(id);
}

void TutorialDataManager::SetTutorials(const List<int>& tutorials) {
    _checkTutorials = tutorials ? tutorials : List<int>();
}

bool TutorialDataManager::IsCompleteContentOpenTutorial(int t) {
    if (IsMarkedOnDevice(t)) SetContentOpenTutorial(t);
    return _checkTutorials.Contains(t);
}

void TutorialDataManager::InitFirstTutorial(int checkID) {
    if (IsTestMode) return;
    FirstTutorialType = checkID;
    for (const int done : _checkTutorials) FirstTutorialType = std::max(FirstTutorialType, done - Tutorial_First);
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

bool TutorialDataManager::CheckFirstTutorial() const {
    return !SkipTutorial && FirstTutorialType >= 1 && FirstTutorialType <= FirstTutorialCount;
}

bool TutorialDataManager::SetEnterTutorial(int t) {
    return CheckTutorial(t + Tutorial_Enter);
}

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

void TutorialDataManager::SendTutorials() const {
    const auto packet = New<Network::Packet_UserTutorials>();
    packet->Request->tutorials = _checkTutorials;
    MessageManager::SendMessage(MessageID::Request_Net_Packet, packet);
}
