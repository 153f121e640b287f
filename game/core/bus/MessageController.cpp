/*
 * Unwraps the message inside a `Call_Message_Delay` and sends it on by the ordinary next-frame
 * send.
 */
#include "game/core/bus/MessageController.h"

#include "game/core/messages/Msg_DeliveryData.h"

void MessageController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Message_Delay);
}

void MessageController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Call_Message_Delay) return;
    // Data of another type is dropped. The receivers see this relay as the sender.
    if (auto delivery = data.As<Msg_DeliveryData>()) SendMessage(delivery->SendMessageID, delivery->SendMessageData);
}
