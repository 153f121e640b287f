#pragma once

#include "game/core/bus/MessageListener.h"

/// Completes the log file on the device when a developer asks for it, once in a run.
class ShareController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Task ShareLog();

    bool _saving = false;
};
