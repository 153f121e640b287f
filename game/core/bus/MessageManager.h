#pragma once

#include "game/core/bus/MessageID.h"
#include "game/core/bus/Singleton.h"

class MessageListener;

/// The bus: components hold no links to each other's services, but ask by message and answer by message.
///
/// The handlers of a message are those registered when it is delivered, called in the order of their registration. An
/// error in one skips those behind it and goes to whoever delivers. A message that nobody wants is dropped.
class MessageManager : public Singleton<MessageManager> {
public:
    using MessageDelegate = Callback<void(MessageID msgID, const Any& sender, const Any& data)>;

    /// Hears of every delivery before the handlers do, for tests and tools. It outlives the bus.
    static Event<void(MessageID msgID, const Any& sender, const Any& data)> Delivering;

    // For code that is no listener: the four sends below, without a sender.
    static void SendMessage(MessageID msgID, const Any& data = nullptr);
    static void SendMessageDelay(MessageID msgID, const Any& data, float delay);
    static void SendMessageDelayRealtime(MessageID msgID, const Any& data, float delay);
    static void SendMessageImmediate(MessageID msgID, const Any& data = nullptr);

    /// Delivers in the next frame, in the order of sending. Like the delayed sends it outlives sender, scene and reset.
    void Send(MessageID msgID, const Any& sender, const Any& args);

    /// After so many game seconds, and never in this frame.
    void SendDelay(MessageID msgID, const Any& sender, const Any& args, float delay);
    void SendDelayRealtime(MessageID msgID, const Any& sender, const Any& args, float delay);

    /// Delivers before it returns. What the handlers register or unregister counts from the next delivery.
    void SendImmediate(MessageID msgID, const Any& sender, const Any& args);

    void AddListener(MessageID msgId, const MessageDelegate& regEventFunc);

    /// Takes away the last equal handler, if there is one.
    void RemoveListener(MessageID msgId, const MessageDelegate& regEventFunc);

    bool HasListener(MessageID msgId) const;

    /// Who would hear a message now, in their order. For a plain function that is its owner, who may be none.
    List<Ref<Object>> GetReceivers(MessageID msgId) const;

    /// Forgets all handlers. Messages under way go to those who register afterwards.
    void Clear();

private:
    friend class MessageListener;

    /// One of the two is set. Listeners are called directly: a callback costs ten times a plain call.
    struct Handler {
        Ref<MessageListener> listener;
        MessageDelegate function;

        bool operator==(const Handler&) const = default;
    };

    void Add(MessageID msgID, const Handler& handler);
    void Remove(MessageID msgID, const Handler& handler);
    Task SendCoroutine(MessageID msgID, Any sender, Any args);
    Task SendCoroutineDealy(MessageID msgID, Any sender, Any args, float delay);
    Task SendCoroutineDealyRealtime(MessageID msgID, Any sender, Any args, float delay);

    Map<MessageID, List<Handler>> _eventDic;
};
