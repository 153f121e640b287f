/*
 * Ties a component's life to its registrations on the bus. Creation runs the set-up and then
 * registers; destruction unregisters and then runs the end. The listener keeps its own list of
 * ids, which prevents double registration and tells what to take back. The sends pass this
 * component as the sender.
 */
#include "game/core/bus/MessageListener.h"

#include "game/core/bus/MessageManager.h"

void MessageListener::AddListener(MessageID msgID) {
    if (_messageList.Contains(msgID)) return;
    _messageList.Add(msgID);
    _bus = MessageManager::Instance();
    _bus->Add(msgID, {.listener = this});
}

void MessageListener::AddListener(const List<MessageID>& msgIDs) {
    for (const MessageID msgID : msgIDs) AddListener(msgID);
}

void MessageListener::RemoveMessageListener() {
    // Uses the remembered bus, since `Instance()` would make a new one if the old one has already
    // gone.
    if (_bus)
        for (const MessageID msgID : _messageList) _bus->Remove(msgID, {.listener = this});
    // Emptied so that a later `AddListener` for the same id registers again.
    _messageList.Clear();
}

void MessageListener::SendMessage(MessageID msgID, const Any& data) {
    MessageManager::Instance()->Send(msgID, this, data);
}

void MessageListener::SendMessageDelay(MessageID msgID, const Any& data, float delay) {
    MessageManager::Instance()->SendDelay(msgID, this, data, delay);
}

void MessageListener::SendMessageDelayRealtime(MessageID msgID, const Any& data, float delay) {
    MessageManager::Instance()->SendDelayRealtime(msgID, this, data, delay);
}

void MessageListener::SendMessageImmediate(MessageID msgID, const Any& data) {
    MessageManager::Instance()->SendImmediate(msgID, this, data);
}

void MessageListener::DirectMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnMessage(msgID, sender, data);
}

void MessageListener::AwakeImpl() {}

void MessageListener::OnDestroyImpl() {}

void MessageListener::AddMessageListener() {}

void MessageListener::OnMessage(MessageID msgID, const Any& sender, const Any& data) {}

void MessageListener::OnCreate() {
    AwakeImpl();
    AddMessageListener();
}

void MessageListener::OnDestroy() {
    RemoveMessageListener();
    OnDestroyImpl();
}
