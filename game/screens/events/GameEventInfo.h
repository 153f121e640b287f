#pragma once

#include "engine/object/Ref.h"

class ReminingTimeChecker;

namespace Network {
struct Game_events;
}

/// One of the server's timed events, with a countdown that ends it even if the device's clock is put back.
class GameEventInfo : public Object {
public:
    Ref<Network::Game_events> EventInfo;

    GameEventInfo();

    /// In seconds.
    int LeftTime() const;
    void SetLeftTime(int seconds);

    bool IsActive() const;

private:
    Ref<ReminingTimeChecker> _timeChecker;
};
