#pragma once

#include "game/core/bus/MessageListener.h"

/// Takes objects onto the scene's topmost canvas, which lies above the dialogs.
class UIGlobalCanvas : public MessageListener {
public:
    Ref<Transform> TopUIPlace;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
