#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/String.h"

namespace Internal {
class SocketConnection;
}

/// A connection to a ws or wss address. Its events come from the frame's network step, never from inside a call, and
/// their handlers may close the socket or let go of it. One that nobody holds closes itself and raises no more events.
class WebSocket : public Object {
public:
    static constexpr int NormalClosure = 1000;

    /// The connection could not be made, or it broke.
    static constexpr int AbnormalClosure = 1006;

    Event<void()> Opened;
    Event<void(const String&)> TextReceived; // binary messages are passed over

    /// Comes exactly once and last, also if the socket never opened: with the server's code and reason if that closed
    /// it, or with `AbnormalClosure` and what went wrong.
    Event<void(int code, const String& reason)> Closed;

    /// Begins to connect, and gives up after so many seconds.
    explicit WebSocket(const String& url, float connectSeconds = 15);
    ~WebSocket() override;

    /// Messages leave in order. Before the socket is open they wait; after `Close` they are dropped.
    void SendText(const String& text);

    /// What was sent on the open socket still leaves. The only event that follows is `Closed`.
    void Close();

    /// The frame's step.
    static void UpdateAll();

    /// Cuts every connection, without events.
    static void AbortAll();

private:
    std::shared_ptr<Internal::SocketConnection> _connection;
};
