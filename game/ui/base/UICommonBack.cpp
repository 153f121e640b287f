/*
 * Asks for the options on waking and swaps the two backdrops when they arrive; only the message's
 * arrival counts, as its data is not read.
 */
#include "game/ui/base/UICommonBack.h"

void UICommonBack::AwakeImpl() {
    MessageListener::AwakeImpl();
    SendMessageImmediate(MessageID::Call_Option_Get); // the answer is posted
}

void UICommonBack::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_Option_Data);
}

void UICommonBack::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_Option_Data) return;
    BlurBack->SetActive(false);
    NormalBack->SetActive(true);
}
