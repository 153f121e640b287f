/*
 * Keeps a list of handlers for each message id and calls them on delivery. The static sends
 * forward to the instance with no sender. Next-frame and delayed sends start a coroutine that
 * waits and then ends in `SendImmediate`, so every delivery takes the same path. Handlers are
 * looked up after the wait, not at the time of sending.
 */
#include "game/core/bus/MessageManager.h"

#include "game/core/bus/MessageListener.h"

Event<void(MessageID, const Any&, const Any&)> MessageManager::Delivering;

void MessageManager::SendMessage(MessageID msgID, const Any& data) {
    Instance()->Send(msgID, nullptr, data);
}

void MessageManager::SendMessageDelay(MessageID msgID, const Any& data, float delay) {
    Instance()->SendDelay(msgID, nullptr, data, delay);
}

void MessageManager::SendMessageDelayRealtime(MessageID msgID, const Any& data, float delay) {
    Instance()->SendDelayRealtime(msgID, nullptr, data, delay);
}

void MessageManager::SendMessageImmediate(MessageID msgID, const Any& data) {
    Instance()->SendImmediate(msgID, nullptr, data);
}

void MessageManager::Send(MessageID msgID, const Any& sender, const Any& args) {
    Tasks::Run(SendCoroutine(msgID, sender, args));
}

void MessageManager::SendDelay(MessageID msgID, const Any& sender, const Any& args, float delay) {
    Tasks::Run(SendCoroutineDealy(msgID, sender, args, delay));
}

void MessageManager::SendDelayRealtime(MessageID msgID, const Any& sender, const Any& args, float delay) {
    Tasks::Run(SendCoroutineDealyRealtime(msgID, sender, args, delay));
}

void MessageManager::SendImmediate(MessageID msgID, const Any& sender, const Any& args) {
    // Raised before the lookup, so it also reports messages without a handler.
    Delivering(msgID, sender, args);
    for (const Handler& handler : _eventDic.Get(msgID, nullptr)) {
        if (MessageListener* listener = handler.listener.Get()) listener->OnMessage(msgID, sender, args);
        else handler.function(msgID, sender, args);
    }
}

void MessageManager::AddListener(MessageID msgId, const MessageDelegate& regEventFunc) {
    // A handler whose owner has gone cannot take itself off.
    _eventDic.GetOrAdd(msgId).RemoveAll([](const Handler& handler) { return !handler.listener && !handler.function; });
    Add(msgId, {.function = regEventFunc});
}

void MessageManager::RemoveListener(MessageID msgId, const MessageDelegate& regEventFunc) {
    Remove(msgId, {.function = regEventFunc});
}

bool MessageManager::HasListener(MessageID msgId) const {
    // Removing the last handler leaves an empty list under the id, so the list is tested and not
    // the key.
    return !_eventDic.Get(msgId, nullptr).IsEmpty();
}

List<Ref<Object>> MessageManager::GetReceivers(MessageID msgId) const {
    List<Ref<Object>> receivers;
    for (const Handler& handler : _eventDic.Get(msgId, nullptr))
        receivers.Add(handler.listener ? Ref<Object>(handler.listener) : handler.function.GetOwner());
    return receivers;
}

void MessageManager::Clear() {
    // Waiting coroutines are not cancelled. `SceneController` therefore lets a frame pass before
    // it restarts, so that next-frame messages find no handlers.
    _eventDic.Clear();
}

void MessageManager::Add(MessageID msgID, const Handler& handler) {
    // Duplicates are not checked here: a function added twice is called twice and needs two
    // removals. Listeners guard against this with their own list.
    _eventDic.GetOrAdd(msgID).Add(handler);
}

void MessageManager::Remove(MessageID msgID, const Handler& handler) {
    const List<Handler> handlers = _eventDic.Get(msgID, nullptr);
    // Searches from the end: with A, B, A registered, removing A leaves A, B.
    for (int index = handlers.Count() - 1; index >= 0; --index)
        if (handlers[index] == handler) return handlers.RemoveAt(index);
}

// The payload and sender are taken by value because the coroutine outlives the call; references
// would dangle after the wait.
Task MessageManager::SendCoroutine(MessageID msgID, Any sender, Any args) {
    co_await NextFrame();
    SendImmediate(msgID, sender, args);
}

Task MessageManager::SendCoroutineDealy(MessageID msgID, Any sender, Any args, float delay) {
    co_await Seconds(delay);
    SendImmediate(msgID, sender, args);
}

Task MessageManager::SendCoroutineDealyRealtime(MessageID msgID, Any sender, Any args, float delay) {
    co_await RealSeconds(delay);
    SendImmediate(msgID, sender, args);
}
