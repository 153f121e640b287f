#pragma once

#include <memory>

#include "engine/object/Error.h"
#include "engine/object/List.h"

namespace Internal {
struct TcpConnection;
struct TcpAcceptor;
} // namespace Internal

class SocketError : public Error {
public:
    using Error::Error;
};

/// One TCP connection. No call waits: each does what can be done now, so its owner asks again in a later frame.
/// What fails closes the socket and throws a `SocketError`.
class TcpSocket : public Object {
public:
    TcpSocket();
    ~TcpSocket() override;

    /// Before `Connect`.
    void SetKeepAlive(bool keepAlive);

    /// Begins to connect. `IsConnecting` moves the attempt on, and throws its failure.
    void Connect(const String& host, int port);
    bool IsConnecting();

    virtual bool IsConnected() const;

    /// Fills the buffer from `start` on with what has arrived, and tells how much that was. Once the peer has hung up
    /// and all has been read, the socket closes.
    virtual int Read(const Bytes& buffer, int start);

    /// Tells how many of the bytes from `start` on have been taken.
    virtual int Write(const Bytes& bytes, int start);

    virtual void Close();

private:
    friend class TcpListener;

    std::shared_ptr<Internal::TcpConnection> _connection;
};

/// A port that takes connections, from `Start` until `Stop` or its own end.
class TcpListener : public Object {
public:
    /// Throws `FormatError` unless the address is in numbers. Port 0 stands for any that is free.
    TcpListener(const String& address, int port);

    /// Throws a `SocketError` when the port cannot be had.
    void Start();
    void Stop();

    /// After `Start`, the one that was really taken.
    int GetPort() const;

    /// None when nobody is waiting.
    Ref<TcpSocket> Accept();

private:
    std::shared_ptr<Internal::TcpAcceptor> _acceptor;
};
