#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class GameEventInfo;

namespace Network {
struct Game_events;
}

/// Keeps the server's game events for whoever asks, and opens the events screen once its data is fresh.
class EventController : public UIBase {
public:
    using GameEventInfo = ::GameEventInfo;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SetGameEvents(const List<Ref<Network::Game_events>>& events);

    List<Ref<GameEventInfo>> _listGameEvent; // refilled in place, since screens keep it
    Ref<PendingRequest> _attendance = New<PendingRequest>();
};
