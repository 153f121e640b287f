/*
 * Pairs a server event with a countdown, and calls it active only while the event's own check
 * passes and seconds are left.
 */
#include "game/screens/events/GameEventInfo.h"

#include "game/core/GameUtil.h"
#include "game/player/ReminingTimeChecker.h"

GameEventInfo::GameEventInfo() : _timeChecker(New<ReminingTimeChecker>(0, 1, 1, 0, 0)) {}

int GameEventInfo::LeftTime() const {
    return _timeChecker->RemainingTime();
}

void GameEventInfo::SetLeftTime(int seconds) {
    _timeChecker->SetRemainingTime(seconds);
}

bool GameEventInfo::IsActive() const {
    return GameUtil::GameEventActiveCheck(EventInfo) && LeftTime() > 0;
}
