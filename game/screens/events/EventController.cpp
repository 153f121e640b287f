#include "game/screens/events/EventController.h"

#include "engine/math/Numbers.h"
#include "engine/text/DateTime.h"
#include "game/net/packets/EventPackets.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void EventController::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_Event_Show_Net, Request_GameEvent_List, Response_Net_Packet});
}

void EventController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Event_Show_Net:
        _attendance->Send(New<Network::Packet_UserAttendances>(), {this, [] { OpenPopup(WindowUIName::Event); }});
        break;
    case Request_GameEvent_List: return SendMessageImmediate(Response_GameEvent_List, _listGameEvent);
    case Response_Net_Packet:
        if (const auto packet = data.As<Network::Packet_GameEvents>()) SetGameEvents(packet->Response->game_events);
        break;
    default: break;
    }
}

void EventController::SetGameEvents(const List<Ref<Network::Game_events>>& events) {
    _listGameEvent.Clear();
    const DateTime now = DateTime::UtcNow();
    for (const Ref<Network::Game_events>& event : events) {
        const auto info = New<GameEventInfo>();
        info->EventInfo = event;
        info->SetLeftTime(ToInt((DateTime::ParseToUtc(event->until).value_or(now) - now).InSeconds()));
        _listGameEvent.Add(info);
    }
}
