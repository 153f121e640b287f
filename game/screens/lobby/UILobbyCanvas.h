#pragma once

#include "game/core/bus/MessageListener.h"

class Canvas;

/// Takes what is sent to it in front of everything on the lobby's canvas.
class UILobbyCanvas : public MessageListener {
public:
    Ref<::Canvas> Canvas;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
