#pragma once

#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

// The device's end of the tool's two channels.

namespace Ostrel::Moxtor {

/// One TCP connection, with handlers of its own. What fails in them is told to the peer, not to the log.
class ServerSideRpcEndpoint : public BaseJsonRpcEndpoint, public IMarkedMethods {
public:
    ServerSideRpcEndpoint();

    void OnOpen() override;
    void OnClose() override;
    List<MoxtorRpcAttribute> GetRpcMarks() const override;

    void RequestOperatingSystemName(int64_t requestId);

private:
    void ReportToPeer(const Error& failure);
};

/// Whole messages, under ids, between the game and an editor that runs it. No such editor exists: what is sent goes to
/// whoever has registered for its id in this process, and else nowhere.
class EditorChannel : public Object {
public:
    using Receiver = Callback<void(const Bytes&)>;

    static void Register(const String& messageId, const Receiver& receiver);
    static void Unregister(const String& messageId);
    static void Send(const String& messageId, const Bytes& message);

private:
    Map<String, Receiver> _receivers;
};

/// The same handlers on the editor's channel. It has no proxy, and is never opened or closed.
class PlayerSideEndpoint : public ServerSideRpcEndpoint {
public:
    void Response(int64_t requestId, const Any& result) override;
    void Call(const String& name, const List<Any>& args) override;
    Task CallAsync(String name, List<Any> args) override;
    void CallRaw(uint32_t messageId, const Bytes& data) override;
    void CallRawAsync(uint32_t messageId, const Bytes& data) override;
};

class SimplePlayerServer : public Object {
public:
    explicit SimplePlayerServer(const Ref<BaseJsonRpcEndpoint>& endpoint);

    Ref<BaseJsonRpcEndpoint> GetEndpoint() const;
    void OnMessage(const Bytes& data);

private:
    Ref<BaseJsonRpcEndpoint> m_Endpoint;
};

} // namespace Ostrel::Moxtor
