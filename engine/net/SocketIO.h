#pragma once

#include "engine/net/Stopwatch.h"
#include "engine/object/Any.h"
#include "engine/task/Task.h"

class WebSocket;

/// A Socket.IO client (protocol 5) of the default namespace, on a WebSocket alone and without binary events.
///
/// It answers the server's heartbeat and takes a server that misses its own for lost. A lost connection is made anew,
/// for ever, but not one that the server has refused or ended. Handlers are called from the frame, never from inside a
/// call, and may close the client or let go of it; an error in one is logged.
class SocketIO : public Object {
public:
    /// `payload` is the event as it came: a JSON array of its name and its arguments.
    using Handler = Callback<void(const String& payload, const List<Any>& arguments)>;

    /// Called exactly once: with the JSON array of the server's arguments, however late, or with none when the
    /// connection has ended before.
    using Acknowledgement = Callback<void(const String& payload)>;

    /// The pause before connecting anew. It doubles with each attempt that fails, up to the longest.
    float FirstPauseSeconds = 1;
    float LongestPauseSeconds = 5;

    /// How long the server's greeting is waited for.
    float GreetingSeconds = 20;

    Event<void()> Connected;

    /// Once for each `Connected`.
    Event<void()> Disconnected;

    /// An attempt to connect has failed, or the server has sent something unreadable.
    Event<void(const String& reason)> Failed;

    /// Begins to connect. The address is http or https, and its path takes the place of "/socket.io/".
    explicit SocketIO(const String& address, const Map<String, String>& query = nullptr);
    ~SocketIO() override;

    /// An event has one handler.
    void On(const String& name, const Handler& handler);

    /// Without a connection the event waits for the next attempt, and is dropped if that fails.
    void Emit(const String& name, const List<Any>& arguments, const Acknowledgement& acknowledged = nullptr);

    /// For good. Open acknowledgements and `Disconnected` follow in the next frame, if the client is held until then.
    void Close();

    bool IsConnected() const { return _stage == Stage::Connected; }

    /// True once it will never connect again.
    bool IsClosed() const { return _stage == Stage::Closed; }

private:
    enum class Stage { Connecting, Connected, Pausing, Closed };

    struct Emission : Object {
        int id = 0;
        String unsentText;
        Acknowledgement acknowledged;
    };

    static Task Watch(Weak<SocketIO> client);
    void CheckClocks();

    void Connect();
    void OnText(const String& text);
    void OnGreeting(std::string_view json);
    void OnMessage(char kind, std::string_view rest);
    void OnAdmitted();
    void OnEvent(const String& payload);
    void OnAcknowledgement(int id, const String& payload);
    void SendWaiting();

    /// Ends the present connection or attempt; `next` is `Pausing` or `Closed`.
    void Drop(Stage next, const String& reason);
    void LetGoOfSocket();
    void ReportEnd();

    String _url;
    Ref<WebSocket> _socket;
    Stage _stage = Stage::Connecting;
    bool _owesDisconnected = false;
    Map<String, Handler> _handlers;
    List<Ref<Emission>> _emissions; // not yet sent, or not yet acknowledged
    int _nextId = 0;

    Internal::Stopwatch _quiet;             // since the server's last word, or the start of the attempt or pause
    std::optional<float> _heartbeatSeconds; // how long the server may be quiet, by its greeting
    float _pauseSeconds = 0;
};
