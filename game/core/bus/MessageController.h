#pragma once

#include "game/core/bus/MessageListener.h"

/// The relay: sends the message that `Call_Message_Delay` carries, which thus arrives one frame later still.
class MessageController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
