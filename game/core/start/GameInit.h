#pragma once

#include "game/core/bus/MessageListener.h"

class Image;
class Label;

/// Where the client begins: loads the static data, hands over to `InitMgr`, and keeps the log until the end.
class GameInit : public MessageListener {
public:
    Ref<Image> cover; // over the whole screen; the lobby takes it away
    Ref<Label> loading;

    static Ref<GameInit> Instance();

    /// The data is loaded once in a run; the passes start anew with every call.
    void StartGame();
    void Blink();

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnQuit() override;

private:
    /// The cover is drawn once before the long load.
    Task StartGameNextFrame();
};
