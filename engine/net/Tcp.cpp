/*
 * Offers TCP sockets and a listening port on Boost.Asio to callers that ask again each frame. A
 * TcpSocket is a handle on a shared TcpConnection, in which the handlers of a lookup or an attempt
 * hold a share, so that they may finish after the socket has gone. They run while some socket's
 * IsConnecting polls the common network, which moves the attempts of the others on as well; a
 * failure therefore waits in refusal until its own socket asks.
 */
#include "engine/net/Tcp.h"

#include <fcntl.h>

#include <boost/asio/connect.hpp>
#include <boost/asio/ip/tcp.hpp>

namespace asio = boost::asio;

using asio::ip::tcp;
using Failure = boost::system::error_code;

namespace {

// Never destructed, since that would wait for a name lookup that is under way.
asio::io_context& Network() {
    static auto* network = new asio::io_context;
    return *network;
}

/// A browser that the game has opened must not keep its ports.
void KeepFromChildren(int descriptor) {
    fcntl(descriptor, F_SETFD, FD_CLOEXEC);
}

// Adding to an asio buffer moves its start and shortens it: 10 bytes from 4 on leave 6, and a
// start past the end leaves an empty buffer.
asio::mutable_buffer RestOf(const Bytes& bytes, int start) {
    return asio::buffer(bytes.View().data(), bytes.View().size()) + start;
}

} // namespace

namespace Internal {

struct TcpConnection : std::enable_shared_from_this<TcpConnection> {
    void ConnectTo(const tcp::resolver::results_type& endpoints) {
        asio::async_connect(socket, endpoints, [this, keep = shared_from_this()](const Failure& failure, auto) {
            // Close has cleared the flag if it came first, and the late result is then dropped.
            if (!std::exchange(connecting, false)) return;
            refusal = failure;
            if (!failure) Open();
        });
    }

    void Open() {
        Failure ignored;
        // From here on, a read or write that cannot go on reports would_block instead of holding
        // up the frame.
        socket.non_blocking(true, ignored);
        socket.set_option(tcp::no_delay(true), ignored);
        socket.set_option(tcp::socket::keep_alive(keepAlive), ignored);
        KeepFromChildren(socket.native_handle());
        connected = true;
    }

    void Close() {
        Failure ignored;
        connecting = connected = false;
        resolver.cancel();
        socket.close(ignored);
    }

    // Nothing to do at the moment is no failure, and the peer's hanging up closes without an
    // error; the rest closes and throws.
    void Check(Failure failure) {
        if (!failure || failure == asio::error::would_block) return;
        Close();
        if (failure != asio::error::eof) throw SocketError(failure.message());
    }

    tcp::resolver resolver{Network()};
    tcp::socket socket{Network()};
    Failure refusal;
    bool keepAlive = false;
    bool connecting = false;
    std::atomic<bool> connected = false;
};

struct TcpAcceptor {
    tcp::endpoint place;
    tcp::acceptor acceptor{Network()};
};

} // namespace Internal

TcpSocket::TcpSocket() : _connection(std::make_shared<Internal::TcpConnection>()) {}

TcpSocket::~TcpSocket() {
    _connection->Close();
}

void TcpSocket::SetKeepAlive(bool keepAlive) {
    _connection->keepAlive = keepAlive;
}

void TcpSocket::Connect(const String& host, int port) {
    _connection->connecting = true;
    Failure isName;
    // An address in numbers needs no lookup and is tried at once; any other text sets isName and
    // goes to the resolver.
    if (const tcp::endpoint place(asio::ip::make_address(host.Str(), isName), port); !isName)
        return _connection->ConnectTo(tcp::resolver::results_type::create(place, "", ""));

    const auto onResolved = [connection = _connection](const Failure& failure, const auto& endpoints) {
        if (!connection->connecting) return;
        if (!failure) return connection->ConnectTo(endpoints);
        connection->connecting = false;
        connection->refusal = failure;
    };
    _connection->resolver.async_resolve(host.Str(), std::to_string(port), onResolved);
}

bool TcpSocket::IsConnecting() {
    // A context that has run out of work stays stopped, and poll would do nothing until it is
    // restarted.
    Network().restart();
    Network().poll();
    _connection->Check(std::exchange(_connection->refusal, {}));
    return _connection->connecting;
}

bool TcpSocket::IsConnected() const {
    return _connection->connected;
}

// A result of 0 means that nothing has arrived yet or that the peer has hung up; IsConnected tells
// the two apart.
int TcpSocket::Read(const Bytes& buffer, int start) {
    Failure failure;
    const size_t count = _connection->socket.read_some(RestOf(buffer, start), failure);
    _connection->Check(failure);
    return int(count);
}

// Part of the bytes may be taken: after 600 of 1000, the caller goes on with a start of 600.
int TcpSocket::Write(const Bytes& bytes, int start) {
    Failure failure;
    const size_t count = _connection->socket.write_some(RestOf(bytes, start), failure);
    _connection->Check(failure);
    return int(count);
}

void TcpSocket::Close() {
    _connection->Close();
}

TcpListener::TcpListener(const String& address, int port) : _acceptor(std::make_shared<Internal::TcpAcceptor>()) {
    Failure failure;
    _acceptor->place = tcp::endpoint(asio::ip::make_address(address.Str(), failure), port);
    // The port is checked as it was given, because the endpoint holds 16 bits and would have
    // turned 70000 into 4464.
    if (failure || port < 0 || port > 0xFFFF) throw FormatError(fmt::format("{}:{} is no address", address, port));
}

void TcpListener::Start() {
    auto& [place, acceptor] = *_acceptor;
    try {
        acceptor = tcp::acceptor(Network(), place);
        acceptor.non_blocking(true);
        KeepFromChildren(acceptor.native_handle());
        // The place keeps the port actually bound, so a Start after Stop asks for the same one
        // even if port 0 was given at first.
        place = acceptor.local_endpoint();
    } catch (const boost::system::system_error& error) {
        throw SocketError(fmt::format("Port {} cannot be listened on: {}", place.port(), error.code().message()));
    }
}

void TcpListener::Stop() {
    Failure ignored;
    _acceptor->acceptor.close(ignored);
}

int TcpListener::GetPort() const {
    return _acceptor->place.port();
}

Ref<TcpSocket> TcpListener::Accept() {
    Failure failure;
    tcp::socket accepted = _acceptor->acceptor.accept(failure);
    if (failure) return nullptr;
    const Ref<TcpSocket> socket = New<TcpSocket>();
    socket->_connection->socket = std::move(accepted);
    socket->_connection->Open();
    return socket;
}
