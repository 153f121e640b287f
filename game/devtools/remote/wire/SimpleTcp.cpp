#include "game/devtools/remote/wire/SimpleTcp.h"

#include "engine/object/Log.h"
#include "engine/types/Types.h"
#include "game/devtools/remote/wire/MessagePack.h"

namespace Ostrel::Moxtor {

namespace {

constexpr float SendSeconds = 0.033f;
constexpr float AcceptSeconds = 0.1f;
constexpr float ConnectSeconds = 3;

/// A body is read in pieces, so that a length alone takes no memory.
constexpr int PieceSize = 1 << 14;

/// A peer that never pauses must not hold up the frame.
constexpr int MostMessagesAtOnce = 64;

Bytes FrameOf(const SimpleTcpProxy::MessageToSend& message) {
    std::string frame = Internal::ToBigEndian(message.Head.Count() + message.Data.Count(), 4);
    frame += AsText(message.Head);
    frame += AsText(message.Data);
    return ToBytes(frame);
}

void Abandon(const SimpleTcpProxy::MessageToSend& message) {
    if (message.TaskCompletionSource) message.TaskCompletionSource->SetException(Error("The connection is closed"));
}

} // namespace

void CancellationTokenSource::Cancel() {
    _cancelled = true;
}

bool CancellationTokenSource::IsCancellationRequested() const {
    return _cancelled;
}

bool TaskCompletionSource::IsDone() const {
    if (!_done) return false;
    if (_failure) std::rethrow_exception(_failure);
    return true;
}

Any TaskCompletionSource::GetResult() const {
    return IsDone() ? _result : Any();
}

void TaskCompletionSource::SetResult(const Any& result) {
    _result = result;
    _done = true;
}

void TaskCompletionSource::SetException(const Error& failure) {
    try {
        Types::FindNearest(typeid(failure))->GetOperations().raise(&failure); // in its own class
    } catch (const Error&) {
        _failure = std::current_exception();
    }
    _done = true;
}

SimpleTcpProxy::SimpleTcpProxy(const Ref<TcpSocket>& socket, const Ref<ISimpleTcpEndpoint>& endpoint)
    : m_TcpClient(socket), m_SimpleTcpEndpoint(endpoint) {
    endpoint->SetProxy(this);
}

Ref<ISimpleTcpEndpoint> SimpleTcpProxy::GetEndpoint() const {
    return m_SimpleTcpEndpoint;
}

bool SimpleTcpProxy::Connected() const {
    return m_TcpClient && m_TcpClient->IsConnected();
}

bool SimpleTcpProxy::CanWrite() const {
    return Connected();
}

bool SimpleTcpProxy::IsAlive() const {
    return Connected() && !m_CancellationTokenSource->IsCancellationRequested();
}

void SimpleTcpProxy::SendMessage(const Bytes& message) {
    SendMessage(nullptr, message);
}

void SimpleTcpProxy::SendMessage(const Bytes& head, const Bytes& message) {
    Enqueue({head, message});
}

Ref<TaskCompletionSource> SimpleTcpProxy::SendMessageAsync(const Bytes& message) {
    return SendMessageAsync(nullptr, message);
}

Ref<TaskCompletionSource> SimpleTcpProxy::SendMessageAsync(const Bytes& head, const Bytes& message) {
    const auto written = New<TaskCompletionSource>();
    Enqueue({head, message, written});
    return written;
}

void SimpleTcpProxy::Enqueue(const MessageToSend& message) {
    const std::scoped_lock lock(_queueLock);
    if (m_IsClosed) Abandon(message);
    else m_MessagesToSend.push_back(message);
}

bool SimpleTcpProxy::WriteQueued() {
    const std::scoped_lock lock(_queueLock);
    while (Connected() && !m_MessagesToSend.empty()) {
        const Ref<TaskCompletionSource> written = m_MessagesToSend.front().TaskCompletionSource;
        if (!_frame) _frame = FrameOf(m_MessagesToSend.front());
        try {
            _written += m_TcpClient->Write(_frame, _written);
        } catch (const SocketError& failure) {
            m_MessagesToSend.pop_front();
            if (written) written->SetException(failure);
            return false;
        }
        if (_written < _frame.Count()) break;

        m_MessagesToSend.pop_front();
        _frame = nullptr;
        _written = 0;
        if (written) written->SetResult(true);
    }
    return true;
}

Task SimpleTcpProxy::SendLoop() {
    while (Connected()) {
        co_await RealSeconds(SendSeconds);
        if (!WriteQueued()) break;
    }
}

Task SimpleTcpProxy::FullReadAsync(Bytes buffer) {
    try {
        for (int filled = 0; filled < buffer.Count() && IsAlive();) {
            const int count = m_TcpClient->Read(buffer, filled);
            filled += count;
            if (count == 0 && Connected()) co_await NextFrame();
        }
    } catch (const SocketError& failure) {
        Log::Info("{}", failure.GetMessage());
    }
    if (!Connected()) m_CancellationTokenSource->Cancel();
}

Task SimpleTcpProxy::RecvLoop() {
    try {
        for (int received = 1;; ++received) {
            const Bytes prefix = Bytes::Filled(4);
            co_await FullReadAsync(prefix);
            if (!IsAlive()) break;
            const auto length = int32_t(Internal::FromBigEndian(AsText(prefix)));
            if (length < 0 || length > LongestMessage) throw FormatError(fmt::format("a frame of {} bytes", length));

            std::string body;
            for (int missing = length; missing > 0 && IsAlive(); missing -= PieceSize) {
                const Bytes piece = Bytes::Filled(std::min(missing, PieceSize));
                co_await FullReadAsync(piece);
                body += AsText(piece);
            }
            if (!IsAlive()) break;
            m_SimpleTcpEndpoint->OnMessage(ToBytes(body));
            if (received % MostMessagesAtOnce == 0) co_await NextFrame();
        }
    } catch (const std::exception& failure) {
        Log::Warning("A connection is closed for what it has sent: {}", failure.what());
    }
    Close();
}

Task SimpleTcpProxy::MainLoop() {
    const TaskHandle sending = Tasks::Run(SendLoop());
    co_await RecvLoop();
    co_await sending;
    Close();
}

void SimpleTcpProxy::Close() {
    {
        const std::scoped_lock lock(_queueLock);
        if (std::exchange(m_IsClosed, true)) return;
        m_CancellationTokenSource->Cancel();
        m_TcpClient->Close();
        for (const MessageToSend& message : std::exchange(m_MessagesToSend, {})) Abandon(message);
    }
    m_SimpleTcpEndpoint->OnClose();
}

SimpleTcpClient::SimpleTcpClient(const Ref<ISimpleTcpEndpoint>& endpoint)
    : SimpleTcpProxy(New<TcpSocket>(), endpoint) {}

Task SimpleTcpClient::ConnectWithoutLoop(String host, int port) {
    const double deadline = Time::GetNow(Clock::Real) + ConnectSeconds;
    try {
        m_TcpClient->SetKeepAlive(true);
        m_TcpClient->Connect(host, port);
        while (m_TcpClient->IsConnecting() && !Time::HasReached(deadline, Clock::Real)) co_await NextFrame();
    } catch (const SocketError&) {
        co_return;
    }
    if (Connected()) m_SimpleTcpEndpoint->OnOpen();
    else m_TcpClient->Close();
}

void SimpleTcpClient::Connect(const String& host, int port) {
    Tasks::Run(ConnectAndRun(host, port));
}

Task SimpleTcpClient::ConnectAndRun(String host, int port) {
    co_await ConnectWithoutLoop(host, port);
    Log::Info("connected: {}", Connected() ? "True" : "False");
    if (Connected()) co_await MainLoop();
}

SimpleTcpServerBase::SimpleTcpServerBase(const String& address, int port)
    : m_TcpListener(New<TcpListener>(address, port)) {}

void SimpleTcpServerBase::Start(const Ref<CancellationTokenSource>& token) {
    Tasks::Run(AcceptLoop(token));
}

void SimpleTcpServerBase::HandleConnection(const Ref<TcpSocket>& socket) {
    Tasks::Run(Serve(socket));
}

int SimpleTcpServerBase::GetPort() const {
    return m_TcpListener->GetPort();
}

Task SimpleTcpServerBase::AcceptLoop(Ref<CancellationTokenSource> token) {
    m_TcpListener->Start();
    while (!token->IsCancellationRequested()) {
        while (const Ref<TcpSocket> socket = m_TcpListener->Accept()) HandleConnection(socket);
        co_await RealSeconds(AcceptSeconds);
    }
    for (const Ref<SimpleTcpProxy>& proxy : m_Proxies) proxy->Close();
    m_TcpListener->Stop();
}

Task SimpleTcpServerBase::Serve(Ref<TcpSocket> socket) {
    const auto proxy = New<SimpleTcpProxy>(socket, MakeEndpoint());
    m_Proxies.Add(proxy);
    const bool welcomed = Guarded([&] {
        proxy->GetEndpoint()->OnOpen();
        OnNewConnection(proxy);
    });
    if (welcomed) co_await proxy->MainLoop();
    else proxy->Close();
    m_Proxies.Remove(proxy);
}

} // namespace Ostrel::Moxtor
