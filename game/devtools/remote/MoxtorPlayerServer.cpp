#include "game/devtools/remote/MoxtorPlayerServer.h"

#include "engine/device/Application.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/Log.h"
#include "engine/types/Json.h"

namespace Ostrel::Moxtor {

namespace {

void Register(const Ref<MoxtorRpcHandler>& handler, const Ref<BaseJsonRpcEndpoint>& endpoint) {
    handler->SetEndpoint(endpoint);
    endpoint->RegisterHandler(handler);
}

} // namespace

Ref<MoxtorPlayerServer> MoxtorPlayerServer::Instance() {
    return ServerInstance;
}

int MoxtorPlayerServer::GetPort() const {
    return m_SimpleTcpServer->GetPort();
}

void MoxtorPlayerServer::OnCreate() {
    ServerInstance = this;
    if (const String probe = MoxtorSettings::GetProbeAddress(); !probe.IsEmpty()) HttpRequest::Get(probe);

    m_SimplePlayerServer = New<SimplePlayerServer>(New<PlayerSideEndpoint>());
    EditorChannel::Register(StaticTools::PLAYER_MESSAGE_ID, {this, &MoxtorPlayerServer::OnMessage});

    m_SimpleTcpServer = New<SimpleTcpServer<ServerSideRpcEndpoint>>(MoxtorSettings::GetListenAddress(),
                                                                    MoxtorSettings::GetListenPort());
    m_SimpleTcpServer->OnNewConnection = {this, &MoxtorPlayerServer::OnNewConnection};
    m_SimpleTcpServer->Start(m_CancellationTokenSource);
    MoxtorSettings::LogProgress("listening");
    Start(KeepDiscoverable());
}

void MoxtorPlayerServer::OnEnable() {
    GetGameObject()->SetLifetime(Lifetime::WholeRun);
}

// Whoever types at the desktop's end has taken the focus from the game, which would rest and answer nothing.
void MoxtorPlayerServer::OnFocus(bool focused) {
    if (!focused && !Device::IsMobile()) Application::SetRunningInBackground(true);
}

void MoxtorPlayerServer::OnQuit() {
    m_CancellationTokenSource->Cancel();
    EditorChannel::Unregister(StaticTools::PLAYER_MESSAGE_ID);
    MoxtorSettings::LogProgress("Stopped");
}

void MoxtorPlayerServer::RegisterRpcHandler(const Ref<MoxtorRpcHandler>& handler) {
    Register(handler, m_SimplePlayerServer->GetEndpoint());
    TcpServerRpcHandlers.Add(handler);
}

void MoxtorPlayerServer::OnNewConnection(const Ref<SimpleTcpProxy>& proxy) {
    for (const Ref<MoxtorRpcHandler>& handler : TcpServerRpcHandlers)
        Register(handler, proxy->GetEndpoint().As<BaseJsonRpcEndpoint>());
}

void MoxtorPlayerServer::OnMessage(const Bytes& message) {
    m_SimplePlayerServer->OnMessage(message);
}

Task MoxtorPlayerServer::KeepDiscoverable() {
    const String service = StaticTools::DISCOVER_SERVICE_ADDR();
    if (service.IsNone()) co_return;
    const String address = "http://" + service + "/register/" + MoxtorSettings::Instance->projectKey;
    const Map<String, Any> device = {
        {"DeviceId", Device::GetUniqueId()}, {"DeviceName", Device::GetName()}, {"DeviceModel", Device::GetModel()}};

    while (!m_CancellationTokenSource->IsCancellationRequested()) {
        if (MoxtorSettings::Instance->allowMoxtorRegisterDevice) {
            const Ref<HttpRequest> request = StaticTools::PostText(address, Json::Write(device));
            co_await request;
            if (!request->HasAnswer()) co_return Log::Info("无法连接到Moxtor设备发现服务!");
            DiscoverRegisterTime = DateTime::Now().ToString();
        }
        co_await RealSeconds(StaticTools::MOXTOR_MS / 1000.0f);
    }
}

} // namespace Ostrel::Moxtor
