#pragma once

#include "game/core/bus/MessageListener.h"

/// Takes objects onto the canvas above the dialogs. That outlives scene changes, and so does a screen on it, which then
/// has to destroy itself.
class UIGlobalCanvas : public MessageListener {
public:
    Ref<Transform> TopUIPlace;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
