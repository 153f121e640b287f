#pragma once

#include "game/core/bus/MessageListener.h"

/// Locks and unlocks the widgets. It is a switch, not a count: one unlock undoes any number of locks.
class InputEventController : public MessageListener {
protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
