#pragma once

#include "game/core/bus/MessageListener.h"

/// Ties an object outside the window stack to the back key, under the object's name.
class UIBackBase : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
