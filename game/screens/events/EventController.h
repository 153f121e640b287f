#pragma once

#include "game/player/rewards/Data_EventBase.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class GameEventInfo;

namespace Network {
struct Game_events;
class GoalUserInfo;
class UserAttendanceInfo;
} // namespace Network

/// Keeps the server's game events and the entries of the events screen for whoever asks, and opens that screen.
class EventController : public UIBase {
public:
    using GameEventInfo = ::GameEventInfo;
    using EventTag = Data_EventBase::EventTag;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void OnAnswer(const Any& answer);
    void SetGameEvents(const List<Ref<Network::Game_events>>& events);
    void SetAttendances(const Ref<Network::UserAttendanceInfo>& info);
    void SetPeriodAttendance(const Ref<Network::UserAttendanceInfo>& info);
    void SetAttendance(EventTag tag, int day, bool hasReward);
    Ref<Network::GoalUserInfo> GetGoal() const;

    Ref<Data_EventBase> GetOrAddEntry(EventTag tag);
    void RemoveEntry(EventTag tag);

    Map<EventTag, Ref<Data_EventBase>> _listEvent; // in the order of the tabs
    List<EventTag> _places;                        // that order, with the gaps that removed entries have left
    List<int> _gaps;                               // the next new entry fills the last of these
    List<Ref<GameEventInfo>> _listGameEvent;       // refilled in place, since screens keep it
    Ref<PendingRequest> _showEventUI = New<PendingRequest>();
};
