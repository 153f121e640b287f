/*
 * Runs WebSockets on Boost.Beast from the game's frame. UpdateAll first polls the network for a
 * short while, during which the library's handlers fill queues and move stages on, and then lets
 * each connection raise its events from them. A WebSocket is a handle on a SocketConnection, which
 * stays in Connections() until its Closed event is due, even if the socket has gone by then.
 * Nothing is locked, so all calls belong on one thread.
 */
#include "engine/net/WebSocket.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>

#include <deque>

#include "engine/net/Stopwatch.h"
#include "engine/net/Url.h"
#include "engine/object/Log.h"

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;

using asio::ip::tcp;
using Failure = boost::system::error_code;

namespace Internal {

/// What a socket and the network have in common: the stage, and the queues in both directions. It outlives the socket
/// until it has closed, and the network only ever adds to a queue, so no handler of the game runs inside the library.
class SocketConnection : public std::enable_shared_from_this<SocketConnection> {
public:
    SocketConnection(WebSocket* socket, float connectSeconds) : _socket(socket), _connectSeconds(connectSeconds) {}
    virtual ~SocketConnection() = default;

    virtual void Connect(const Url& url) = 0;

    void Send(std::string text) {
        // The stages are compared by their order, so a text is discarded once closing has begun;
        // while connecting it is queued, and Upgrade starts the writing.
        if (_stage > Stage::Open) return;
        _outbox.push_back(std::move(text));
        // The library allows one write at a time. A longer queue means that one is under way, and
        // its end will fetch this text.
        if (_stage == Stage::Open && _outbox.size() == 1) WriteNext();
    }

    // Stops Opened and TextReceived at once, though Closed still follows. Texts already in the
    // outbox are sent before the closing frame: if a write is under way, WriteNext gets to that
    // frame after the last of them. A second call changes nothing.
    void Close() {
        _listening = false;
        if (_stage == Stage::Connecting) End("it was closed before it was open");
        if (_stage != Stage::Open) return;
        BeginClosing();
        if (_outbox.empty()) WriteNext();
    }

    /// The reason counts unless a closing code has been settled before.
    void End(const String& reason) {
        // Cut makes pending steps fail, and their handlers come back here with that failure; the
        // first call has settled the matter.
        if (_stage == Stage::Ended) return;
        _stage = Stage::Ended;
        if (!_closure) _closure = {WebSocket::AbnormalClosure, reason};
        Cut();
    }

    void Abort() {
        // Without a socket, Raise has nobody to tell, so an aborted connection ends in silence.
        _socket = nullptr;
        End(nullptr);
    }

    // Must run each frame, because the stopwatch counts at most 0.1 seconds between two looks. The
    // first limit spans lookup, connecting, TLS and handshake together; BeginClosing starts the
    // clock afresh for the second.
    void CheckLimits() {
        if (_stage == Stage::Connecting && _waited.Passed(_connectSeconds)) End("the server was not reached in time");
        if (_stage == Stage::Closing && _waited.Passed(CloseSeconds)) End("the server did not confirm the closing");
    }

    /// True once the last event has been raised.
    bool RaiseEvents() {
        if (std::exchange(_justOpened, false) && _listening) Raise(&WebSocket::Opened);
        for (const std::string& text : std::exchange(_inbox, {})) {
            // A handler may have closed the socket just now, and the texts left over are then
            // dropped.
            if (!_listening) break;
            Raise(&WebSocket::TextReceived, String(text));
        }
        // Looked at last, so that texts which came in the same poll as the end are still delivered
        // before Closed.
        if (_stage != Stage::Ended) return false;
        Raise(&WebSocket::Closed, _closure->code, _closure->reason);
        return true;
    }

protected:
    enum class Stage { Connecting, Open, Closing, Ended };

    struct Closure {
        int code;
        String reason;
    };

    /// Writes the first message of the outbox, or else the closing frame if that is due.
    virtual void WriteNext() = 0;
    virtual void Cut() = 0;

    void BeginClosing() {
        _stage = Stage::Closing;
        _waited = {};
    }

    Stage _stage = Stage::Connecting;
    bool _justOpened = false;
    std::vector<std::string> _inbox;
    std::deque<std::string> _outbox; // the first is being written
    // Set once the closing code is known; from then on WriteNext writes nothing more.
    std::optional<Closure> _closure;

private:
    static constexpr float CloseSeconds = 2;

    void Raise(auto event, const auto&... arguments) {
        // The lock holds the socket for the length of the call, so a handler may let go of the
        // last other reference to it.
        if (const Ref<WebSocket> socket = _socket.Lock()) Guarded([&] { (*socket.*event)(arguments...); });
    }

    Weak<WebSocket> _socket;
    bool _listening = true;
    float _connectSeconds;
    Stopwatch _waited;
};

} // namespace Internal

namespace {

using Internal::SocketConnection;

constexpr std::chrono::milliseconds ShareOfFrame(4);

// Never destructed, since that would wait for a name lookup that is under way.
asio::io_context& Network() {
    static auto* network = new asio::io_context;
    return *network;
}

std::vector<std::shared_ptr<SocketConnection>>& Connections() {
    static auto* connections = new std::vector<std::shared_ptr<SocketConnection>>;
    return *connections;
}

void PollNetwork() {
    const auto deadline = std::chrono::steady_clock::now() + ShareOfFrame;
    Network().restart();
    // The clock is looked at after each handler, so at least one that is ready gets its turn in
    // every frame and the rest wait for the next.
    while (Network().poll_one() > 0 && std::chrono::steady_clock::now() < deadline) {}
}

/// Trusts the same authorities as an HTTP request does.
asio::ssl::context MakeTlsContext() {
    asio::ssl::context context(asio::ssl::context::tls_client);
    context.set_verify_mode(asio::ssl::verify_peer);
    SSL_CTX_set_min_proto_version(context.native_handle(), TLS1_2_VERSION);
    SSL_CTX_set_default_verify_dir(context.native_handle());
    // OpenSSL loads a certificate file whole, while it searches the directory when a certificate
    // is needed; the file is read just when the variable names one.
    if (std::getenv("SSL_CERT_FILE")) SSL_CTX_set_default_verify_file(context.native_handle());
    return context;
}

// A connection over a plain socket or a TLS stream. Its steps follow one another through Then:
// lookup, connecting, Secure, Upgrade, and after that ReadNext and WriteNext, each of which starts
// itself again.
template <class Transport>
class BeastConnection final : public SocketConnection {
public:
    BeastConnection(WebSocket* socket, float connectSeconds, auto&... tls)
        : SocketConnection(socket, connectSeconds), _stream(Network(), tls...) {}

    void Connect(const Url& url) override {
        _url = url;
        const int port = url.port != 0 ? url.port : IsSecure ? 443 : 80;
        _resolver.async_resolve(GetHost(), std::to_string(port), Then([this](const auto& endpoints) {
                                    asio::async_connect(GetSocket(), endpoints, Then([this](auto) { Secure(); }));
                                }));
    }

private:
    static constexpr bool IsSecure = !std::is_same_v<Transport, tcp::socket>;

    /// What follows a step of the library, unless that failed or the connection has ended meanwhile.
    auto Then(auto next) {
        // The share in keep holds the connection until the step has come back. A failure ends the
        // connection, so next runs after a success alone.
        return [this, keep = shared_from_this(), next](const Failure& failure, const auto&... results) {
            if (failure) End(failure.message());
            if (_stage != Stage::Ended) next(results...);
        };
    }

    tcp::socket& GetSocket() { return boost::beast::get_lowest_layer(_stream); }

    std::string GetHost() const {
        const std::string& host = _url.host;
        // The resolver and the certificate check take an IPv6 address bare: "[::1]" becomes "::1".
        return host.starts_with('[') ? host.substr(1, host.size() - 2) : host;
    }

    void Secure() {
        Failure ignored;
        GetSocket().set_option(tcp::no_delay(true), ignored);
        if constexpr (IsSecure) {
            Failure noAddress;
            asio::ip::make_address(GetHost(), noAddress);
            // TLS lets a client announce a host name but not an address in numbers, so the latter
            // is left out.
            if (noAddress) SSL_set_tlsext_host_name(_stream.next_layer().native_handle(), GetHost().c_str());
            // Verifying the peer proves the chain of the certificate; this ties it to the host and
            // must be set before the handshake.
            _stream.next_layer().set_verify_callback(asio::ssl::host_name_verification(GetHost()));
            _stream.next_layer().async_handshake(asio::ssl::stream_base::client, Then([this] { Upgrade(); }));
        } else {
            Upgrade();
        }
    }

    void Upgrade() {
        _stream.control_callback([this](websocket::frame_type kind, auto) {
            if (kind == websocket::frame_type::close) NoteClosingFrame();
        });
        _stream.async_handshake(_url.GetAuthority().Str(), _url.target.Str(), Then([this] {
                                    // The stage comes first, then reading begins, and WriteNext
                                    // sends what was queued while connecting.
                                    _stage = Stage::Open;
                                    _justOpened = true;
                                    ReadNext();
                                    WriteNext();
                                }));
    }

    /// The library answers the frame and then waits for the server to hang up, which needs a limit too.
    void NoteClosingFrame() {
        if (_stage == Stage::Ended) return;
        const websocket::close_reason& given = _stream.reason();
        // A closing frame may carry no code, which the library shows as 0 and which counts as a
        // normal closure. With the closure settled here, the read that fails afterwards cannot
        // replace the code.
        _closure = {given.code != 0 ? given.code : WebSocket::NormalClosure, std::string(given.reason.c_str())};
        if (_stage == Stage::Open) BeginClosing();
    }

    void ReadNext() {
        _stream.async_read(_incoming, Then([this](size_t size) {
                               // A binary message is read to its end and thrown away.
                               if (_stream.got_text())
                                   _inbox.emplace_back(static_cast<const char*>(_incoming.data().data()), size);
                               _incoming.consume(size);
                               ReadNext();
                           }));
    }

    void WriteNext() override {
        if (_closure) return;
        if (!_outbox.empty()) {
            // The library sees the bytes without copying them, so the text stays at the front
            // until it is written. Send may add more meanwhile, since push_back on a deque leaves
            // the others in place.
            _stream.async_write(asio::buffer(_outbox.front()), Then([this](size_t) {
                                    _outbox.pop_front();
                                    WriteNext();
                                }));
        } else if (_stage == Stage::Closing) {
            // Completes when the server has confirmed the closing; the null reason below goes
            // unused, because NoteClosingFrame has settled the closure.
            _stream.async_close(websocket::close_code::normal, Then([this] {
                                    NoteClosingFrame();
                                    End(nullptr);
                                }));
        }
    }

    void Cut() override {
        Failure ignored;
        _resolver.cancel();
        GetSocket().close(ignored);
    }

    Url _url;
    tcp::resolver _resolver{Network()};
    websocket::stream<Transport, false> _stream; // without compression
    boost::beast::flat_buffer _incoming;
};

std::shared_ptr<SocketConnection> MakeConnection(WebSocket* socket, float connectSeconds, bool secure) {
    if (!secure) return std::make_shared<BeastConnection<tcp::socket>>(socket, connectSeconds);
    asio::ssl::context tls = MakeTlsContext(); // the stream takes a share in it
    return std::make_shared<BeastConnection<boost::beast::ssl_stream<tcp::socket>>>(socket, connectSeconds, tls);
}

} // namespace

WebSocket::WebSocket(const String& url, float connectSeconds) {
    // A text that cannot be parsed yields an empty scheme and ends the connection below. Even then
    // Closed waits for the next UpdateAll, so the owner can still attach handlers after
    // construction.
    const Url address = Url::Parse(url).value_or(Url());
    _connection = MakeConnection(this, connectSeconds, address.scheme == "wss");
    Connections().push_back(_connection);
    if (address.scheme == "ws" || address.scheme == "wss") _connection->Connect(address);
    else _connection->End("this is no ws or wss address");
}

WebSocket::~WebSocket() {
    Close();
}

void WebSocket::SendText(const String& text) {
    _connection->Send(text);
}

void WebSocket::Close() {
    _connection->Close();
}

void WebSocket::UpdateAll() {
    if (Connections().empty()) return;
    PollNetwork();
    // Goes through a copy, because handlers may open sockets and finished connections are erased
    // on the way; a socket opened here has its turn in the next frame.
    for (const auto& connection : std::vector(Connections())) {
        connection->CheckLimits();
        if (connection->RaiseEvents()) std::erase(Connections(), connection);
    }
}

void WebSocket::AbortAll() {
    if (Connections().empty()) return;
    for (const auto& connection : std::exchange(Connections(), {})) connection->Abort();
    PollNetwork(); // the cancelled steps still hold their connections
}
