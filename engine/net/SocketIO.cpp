/*
 * Keeps a Socket.IO session going over one WebSocket at a time. Arriving texts pass from OnText
 * through OnMessage to the step for their kind, while Watch calls CheckClocks once a frame to
 * notice silence, end a pause or settle a closed client. An event stays in _emissions until it is
 * sent and, if it wants an answer, until that comes. A loss leads through Drop, which gives up the
 * socket, sets the next stage and then tells the handlers.
 */
#include "engine/net/SocketIO.h"

#include "engine/net/Url.h"
#include "engine/net/WebSocket.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"

namespace {

// A text on the wire is one of the transport's kinds. A message goes on with a kind of its own, then perhaps the
// number of an acknowledgement, then JSON: 421["name",7].
enum Transport : char { Greeting = '0', Farewell = '1', Ping = '2', Pong = '3', Message = '4' };
enum Kind : char { Join = '0', Leave = '1', NamedEvent = '2', Answer = '3', Refusal = '4' };

/// An address that is none stays as it is, for the socket to refuse.
String SocketUrl(const String& address, const Map<String, String>& query) {
    if (!Url::IsHttp(address)) return address;
    Url url = *Url::Parse(address);
    url.scheme = url.scheme == "https" ? "wss" : "ws";
    url.target += Strings::Contains(url.target, "?") ? "&" : "?";
    url.target += "EIO=4&transport=websocket";
    for (const auto& [name, value] : query) url.target += fmt::format("&{}={}", Url::Escape(name), Url::Escape(value));
    return url.ToString();
}

} // namespace

SocketIO::SocketIO(const String& address, const Map<String, String>& query) : _url(SocketUrl(address, query)) {
    Connect();
    Tasks::Run(Watch(this));
}

SocketIO::~SocketIO() = default;

void SocketIO::On(const String& name, const Handler& handler) {
    _handlers.Set(name, handler);
}

void SocketIO::Emit(const String& name, const List<Any>& arguments, const Acknowledgement& acknowledged) {
    const List<Any> event = {name};
    event.AddRange(arguments);

    const auto emission = New<Emission>();
    emission->id = _nextId++;
    emission->acknowledged = acknowledged;
    // Emission 1 of "move" with 3 and 4 reads 421["move",3,4], or 42["move",3,4] when no answer is
    // wanted, since an answer is matched by that number.
    emission->unsentText = std::string{Message, NamedEvent} + (acknowledged ? std::to_string(emission->id) : "") +
                           Json::Write(event).Str();
    _emissions.Add(emission);
    if (IsConnected()) SendWaiting();
}

// Handlers are not told here: CheckClocks finds the closed stage in the next frame and calls
// ReportEnd, so none of them runs inside this call.
void SocketIO::Close() {
    if (IsConnected()) _socket->SendText(std::string{Message, Leave});
    LetGoOfSocket();
    _stage = Stage::Closed;
}

Task SocketIO::Watch(Weak<SocketIO> client) {
    for (co_await NextFrame(); client; co_await NextFrame()) client->CheckClocks();
}

void SocketIO::CheckClocks() {
    if (_stage == Stage::Closed) ReportEnd();
    else if (_stage == Stage::Pausing && _quiet.Passed(_pauseSeconds)) Connect();
    else if (_socket && _quiet.Passed(_heartbeatSeconds.value_or(GreetingSeconds)))
        Drop(Stage::Pausing, "the server is silent");
}

void SocketIO::Connect() {
    _stage = Stage::Connecting;
    _quiet = {};
    // The limit of an earlier connection must not outlive it; until the new greeting is read,
    // GreetingSeconds holds.
    _heartbeatSeconds.reset();
    _socket = New<WebSocket>(_url);
    _socket->TextReceived.Add(this, &SocketIO::OnText);
    _socket->Closed.Add(this, [this](int, const String& reason) { Drop(Stage::Pausing, reason); });
}

void SocketIO::OnText(const String& text) {
    _quiet = {};
    if (text.IsEmpty()) return;
    const std::string_view rest = std::string_view(text).substr(1);
    try {
        switch (text.Str().front()) {
        case Greeting: return OnGreeting(rest);
        case Farewell: return Drop(Stage::Pausing, "the server has closed the connection");
        case Ping: return _socket->SendText(std::string{Pong});
        case Message: return rest.empty() ? void() : OnMessage(rest.front(), rest.substr(1));
        }
    } catch (const Error& error) {
        Guarded([&] { Failed("unreadable packet: " + error.GetMessage()); });
    }
}

void SocketIO::OnGreeting(std::string_view json) {
    const auto greeting = Json::Parse(json).To<Map<String, Any>>();
    // The greeting states milliseconds: 25000 and 20000 make a limit of 45 seconds.
    _heartbeatSeconds = (greeting["pingInterval"].To<float>() + greeting["pingTimeout"].To<float>()) / 1000;
    _socket->SendText(std::string{Message, Join});
}

void SocketIO::OnMessage(char kind, std::string_view rest) {
    if (rest.starts_with('/')) return; // of another namespace
    // The wire text 437["ok"] arrives here as 7["ok"], so the id is 7 and the JSON ["ok"]; without
    // digits the id is empty.
    const std::string_view id = rest.substr(0, rest.find_first_not_of("0123456789"));
    const String json = rest.substr(id.size());
    switch (kind) {
    case Join: return OnAdmitted();
    case Leave: return Drop(Stage::Closed, "the server has ended the session");
    case NamedEvent: return OnEvent(json);
    // Emission numbers count up from 0, so -1 stands for an unreadable one and fits none.
    case Answer: return OnAcknowledgement(Strings::ParseInt(id).value_or(-1), json);
    case Refusal: return Drop(Stage::Closed, "the server refuses: " + json);
    }
}

void SocketIO::OnAdmitted() {
    if (IsConnected()) return;
    _stage = Stage::Connected;
    _owesDisconnected = true;
    _pauseSeconds = 0;
    // Waiting events go out first, so that they precede whatever a handler of Connected emits.
    SendWaiting();
    Guarded(Connected);
}

void SocketIO::OnEvent(const String& payload) {
    const auto arguments = Json::Parse(payload).To<List<Any>>();
    const Handler handler = _handlers.Get(arguments.First().ToString());
    arguments.RemoveAt(0);
    Guarded([&] { handler(payload, arguments); });
}

// The emission is removed before its callback runs, so a second answer with the same number finds
// nothing to call.
void SocketIO::OnAcknowledgement(int id, const String& payload) {
    const Ref<Emission> emission = _emissions.Find([&](const Ref<Emission>& open) { return open->id == id; });
    if (_emissions.Remove(emission)) Guarded([&] { emission->acknowledged(payload); });
}

void SocketIO::SendWaiting() {
    // Taking the text out marks an emission as sent; one that still awaits its answer is then
    // passed over by the next call.
    for (const Ref<Emission>& emission : _emissions)
        if (!emission->unsentText.IsNone()) _socket->SendText(std::exchange(emission->unsentText, nullptr));
    _emissions.RemoveAll([](const Ref<Emission>& emission) { return !emission->acknowledged; });
}

void SocketIO::Drop(Stage next, const String& reason) {
    const bool wasAttempt = _stage == Stage::Connecting;
    LetGoOfSocket();
    _stage = next;
    _quiet = {};
    // With the default limits, failures in a row give pauses of 1, 2, 4, 5 and 5 seconds;
    // OnAdmitted starts the row again.
    _pauseSeconds = std::min(std::max(_pauseSeconds * 2, FirstPauseSeconds), LongestPauseSeconds);
    ReportEnd();
    if (wasAttempt) Guarded([&] { Failed(reason); });
}

void SocketIO::LetGoOfSocket() {
    if (!_socket) return;
    // The handlers go first, or the Closed event of a socket given up on purpose would still reach
    // Drop and end the attempt that followed it.
    _socket->TextReceived.Clear();
    _socket->Closed.Clear();
    std::exchange(_socket, nullptr)->Close();
}

void SocketIO::ReportEnd() {
    for (const Ref<Emission>& emission : _emissions) OnAcknowledgement(emission->id, nullptr);
    if (std::exchange(_owesDisconnected, false)) Guarded(Disconnected);
}
