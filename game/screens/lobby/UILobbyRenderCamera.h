#pragma once

#include "game/core/bus/MessageListener.h"

/// Keeps its object switched on only while the title, the lobby or the lobby's customisation is in front.
class UILobbyRenderCamera : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
