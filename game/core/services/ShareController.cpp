#include "game/core/services/ShareController.h"

#include "game/core/LogManager.h"
#include "game/core/scenes/InputEventController.h"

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
    InputEventController::ClearWayForLastDialog();
    LogManager::Instance()->Save();
}
