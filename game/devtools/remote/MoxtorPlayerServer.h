#pragma once

#include "engine/scene/GameObject.h"
#include "game/devtools/remote/Endpoints.h"
#include "game/devtools/remote/StaticTools.h"

namespace Ostrel::Moxtor {

/// The tool's presence in the running game: it serves both channels, and keeps the device known to the discovery
/// service. `MoxtorSettings::Instance` must be set before it is made.
class MoxtorPlayerServer : public Component {
public:
    static constexpr int PORT = StaticTools::TCP_SERVER_PORT;
    static inline Ref<MoxtorPlayerServer> ServerInstance;

    String DiscoverRegisterTime = "null";

    static Ref<MoxtorPlayerServer> Instance();

    /// The one that it really listens on.
    int GetPort() const;

    /// For the editor's channel, and for the connections that are still to come.
    void RegisterRpcHandler(const Ref<MoxtorRpcHandler>& handler);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnFocus(bool focused) override;
    void OnQuit() override;

private:
    void OnNewConnection(const Ref<SimpleTcpProxy>& proxy);
    void OnMessage(const Bytes& message);
    Task KeepDiscoverable();

    Ref<CancellationTokenSource> m_CancellationTokenSource = New<CancellationTokenSource>();
    Ref<SimpleTcpServerBase> m_SimpleTcpServer;
    Ref<SimplePlayerServer> m_SimplePlayerServer;
    List<Ref<MoxtorRpcHandler>> TcpServerRpcHandlers;
};

} // namespace Ostrel::Moxtor
