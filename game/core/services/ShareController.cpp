#include "game/core/services/ShareController.h"

#include "game/core/LogManager.h"

void ShareController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Share_Log);
}

void ShareController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Call_Share_Log && !std::exchange(_saving, true)) Start(ShareLog());
}

Task ShareController::ShareLog() {
    co_await EndOfFrame();
    // Without `Call_Net_DisableInputLock`, which leaves the player nothing but a last dialog: the game goes on.
    SendMessageImmediate(MessageID::Call_InputEvent_Unlock);
    SendMessageImmediate(MessageID::Call_InputEvent_BackKey_Lock);
    LogManager::Instance()->Save();
}
