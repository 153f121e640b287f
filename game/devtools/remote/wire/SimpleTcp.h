#pragma once

#include <deque>
#include <mutex>

#include "engine/net/Tcp.h"
#include "engine/object/Any.h"
#include "engine/task/Task.h"

// Whole messages over TCP: each is a frame of its length, in four bytes from the highest down, and its body.

namespace Ostrel::Moxtor {

class SimpleTcpProxy;

class CancellationTokenSource : public Object {
public:
    void Cancel();
    bool IsCancellationRequested() const;

private:
    bool _cancelled = false;
};

/// A result that is still to come. A task that awaits it gets its failure thrown.
class TaskCompletionSource : public Operation {
public:
    bool IsDone() const override;
    Any GetResult() const;

    void SetResult(const Any& result);
    void SetException(const Error& failure);

private:
    Any _result;
    std::exception_ptr _failure;
    std::atomic<bool> _done = false;
};

/// What a connection hands its messages to. All of it is called on the main thread.
class ISimpleTcpEndpoint {
public:
    virtual ~ISimpleTcpEndpoint() = default;

    virtual Ref<SimpleTcpProxy> GetProxy() const = 0;
    virtual void SetProxy(const Ref<SimpleTcpProxy>& proxy) = 0;
    virtual void OnOpen() = 0;

    /// An error that leaves it ends the connection.
    virtual void OnMessage(const Bytes& message) = 0;
    virtual void OnClose() = 0;
};

/// One connection, with its endpoint. It is never opened a second time.
class SimpleTcpProxy : public Object {
public:
    /// A peer that announces more, or less than nothing, is hung up on.
    static constexpr int LongestMessage = 64 << 20;

    struct MessageToSend {
        Bytes Head = nullptr;
        Bytes Data = nullptr;
        Ref<Moxtor::TaskCompletionSource> TaskCompletionSource;
    };

    SimpleTcpProxy(const Ref<TcpSocket>& socket, const Ref<ISimpleTcpEndpoint>& endpoint);

    Ref<ISimpleTcpEndpoint> GetEndpoint() const;
    bool Connected() const;
    bool CanWrite() const;

    /// From any thread. Head and message travel as one body.
    void SendMessage(const Bytes& message);
    void SendMessage(const Bytes& head, const Bytes& message);

    /// Done once the frame has been written; it fails if the connection ends before.
    Ref<TaskCompletionSource> SendMessageAsync(const Bytes& message);
    Ref<TaskCompletionSource> SendMessageAsync(const Bytes& head, const Bytes& message);

    /// Ends when the buffer is full, or the connection has ended.
    Task FullReadAsync(Bytes buffer);

    Task MainLoop();
    Task SendLoop();
    Task RecvLoop();

    void Close();

protected:
    Ref<CancellationTokenSource> m_CancellationTokenSource = New<CancellationTokenSource>();
    Ref<TcpSocket> m_TcpClient;
    Ref<ISimpleTcpEndpoint> m_SimpleTcpEndpoint;

private:
    bool IsAlive() const;
    void Enqueue(const MessageToSend& message);

    /// As much as the socket takes. False when a write has failed.
    bool WriteQueued();

    std::mutex _queueLock;
    std::deque<MessageToSend> m_MessagesToSend;
    bool m_IsClosed = false;
    Bytes _frame = nullptr; // of the first message, once its writing has begun
    int _written = 0;
};

/// The side that connects.
class SimpleTcpClient : public SimpleTcpProxy {
public:
    explicit SimpleTcpClient(const Ref<ISimpleTcpEndpoint>& endpoint);

    /// Gives up after three seconds; `Connected` tells how it went.
    Task ConnectWithoutLoop(String host, int port);

    /// Connects and runs the connection, in the background.
    void Connect(const String& host, int port);

private:
    Task ConnectAndRun(String host, int port);
};

/// The side that accepts, with a new endpoint for each connection.
class SimpleTcpServerBase : public Object {
public:
    /// After the endpoint's `OnOpen`, and before its first message.
    Callback<void(const Ref<SimpleTcpProxy>&)> OnNewConnection;

    SimpleTcpServerBase(const String& address, int port);

    /// Listens, in the background, until the token is cancelled; then every connection is closed.
    void Start(const Ref<CancellationTokenSource>& token);
    void HandleConnection(const Ref<TcpSocket>& socket);

    int GetPort() const;

protected:
    virtual Ref<ISimpleTcpEndpoint> MakeEndpoint() const = 0;

private:
    Task AcceptLoop(Ref<CancellationTokenSource> token);
    Task Serve(Ref<TcpSocket> socket);

    Ref<TcpListener> m_TcpListener;
    List<Ref<SimpleTcpProxy>> m_Proxies;
};

template <class T>
class SimpleTcpServer final : public SimpleTcpServerBase {
public:
    using SimpleTcpServerBase::SimpleTcpServerBase;

protected:
    Ref<ISimpleTcpEndpoint> MakeEndpoint() const override { return New<T>(); }
};

} // namespace Ostrel::Moxtor
