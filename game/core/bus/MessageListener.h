#pragma once

#include "engine/scene/GameObject.h"
#include "game/core/bus/MessageID.h"

class MessageManager;

/// The base of the components on the bus. One hears its messages from its creation to its destruction, also while its
/// object is switched off.
///
/// An override of `AddMessageListener` or `OnMessage` calls its base first. A payload's type is tested before it is
/// read, and one of another type counts as none.
class MessageListener : public Component {
public:
    /// Registering an id twice changes nothing.
    void AddListener(MessageID msgID);
    void AddListener(const List<MessageID>& msgIDs);
    void RemoveMessageListener();

    /// Delivered in the next frame.
    void SendMessage(MessageID msgID, const Any& data = nullptr);
    void SendMessageDelay(MessageID msgID, const Any& data, float delay);
    void SendMessageDelayRealtime(MessageID msgID, const Any& data, float delay);
    void SendMessageImmediate(MessageID msgID, const Any& data = nullptr);

    /// Hands a message to this listener alone, past the bus.
    void DirectMessage(MessageID msgID, const Any& sender, const Any& data);

protected:
    /// The set-up, before the listener registers.
    virtual void AwakeImpl();

    /// The end, after the listener has unregistered.
    virtual void OnDestroyImpl();

    virtual void AddMessageListener();
    virtual void OnMessage(MessageID msgID, const Any& sender, const Any& data);

private:
    friend class MessageManager;

    void OnCreate() final;
    void OnDestroy() final;

    List<MessageID> _messageList;
    Weak<MessageManager> _bus; // which may go first when the run ends
};

/// A listener that wants no message, for an object that only sends.
class MessageListenerMockup : public MessageListener {};
