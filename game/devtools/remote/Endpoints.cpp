#include "game/devtools/remote/Endpoints.h"

#include "engine/device/Device.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "game/devtools/remote/FileHandler.h"
#include "game/devtools/remote/RemoteGameObject.h"
#include "game/devtools/remote/StaticTools.h"

namespace Ostrel::Moxtor {

ServerSideRpcEndpoint::ServerSideRpcEndpoint() {
    RegisterHandler(New<FileHandler>(this));
    RegisterHandler(New<FileDownLoader>(this));
    RegisterHandler(New<RemoteGameObject>(this));
    RegisterHandler(this);
    ExceptionHandler = {this, &ServerSideRpcEndpoint::ReportToPeer};
}

void ServerSideRpcEndpoint::OnOpen() {
    Log::Info("Player SimpleTcp OnOpen");
}

void ServerSideRpcEndpoint::OnClose() {
    Log::Info("Player SimpleTcp OnClose");
}

List<MoxtorRpcAttribute> ServerSideRpcEndpoint::GetRpcMarks() const {
    return {MoxtorRpcAttribute{"RequestOperatingSystemName"}};
}

void ServerSideRpcEndpoint::RequestOperatingSystemName(int64_t requestId) {
    Response(requestId, Device::GetOperatingSystem());
}

void ServerSideRpcEndpoint::ReportToPeer(const Error& failure) {
    int depth = 0;
    const auto report = [&](const Error& each) {
        Call("OnCaughtException", {fmt::format("({}){}", depth++, each.GetMessage()), each.GetStackText()});
    };
    ForEachNested(failure, {this, report});
}

void EditorChannel::Register(const String& messageId, const Receiver& receiver) {
    RunInstance<EditorChannel>()->_receivers.Set(messageId, receiver);
}

void EditorChannel::Unregister(const String& messageId) {
    RunInstance<EditorChannel>()->_receivers.Remove(messageId);
}

void EditorChannel::Send(const String& messageId, const Bytes& message) {
    Guarded([&] { RunInstance<EditorChannel>()->_receivers.Get(messageId)(message); });
}

void PlayerSideEndpoint::Response(int64_t requestId, const Any& result) {
    EditorChannel::Send(StaticTools::EDITOR_MESSAGE_ID, SerializeResponse(requestId, result));
}

void PlayerSideEndpoint::Call(const String& name, const List<Any>& args) {
    EditorChannel::Send(StaticTools::EDITOR_MESSAGE_ID, SerializeRpcCall(name, args));
}

Task PlayerSideEndpoint::CallAsync(String name, List<Any> args) {
    Call(name, args);
    co_await RealSeconds(0.015f); // the channel does not tell when a message has left
}

void PlayerSideEndpoint::CallRaw(uint32_t messageId, const Bytes& data) {
    const Bytes message = SerializeRawMessageId(messageId);
    message.AddRange(data);
    EditorChannel::Send(StaticTools::EDITOR_MESSAGE_ID, message);
}

void PlayerSideEndpoint::CallRawAsync(uint32_t messageId, const Bytes& data) {
    CallRaw(messageId, data);
}

SimplePlayerServer::SimplePlayerServer(const Ref<BaseJsonRpcEndpoint>& endpoint) : m_Endpoint(endpoint) {}

Ref<BaseJsonRpcEndpoint> SimplePlayerServer::GetEndpoint() const {
    return m_Endpoint;
}

void SimplePlayerServer::OnMessage(const Bytes& data) {
    m_Endpoint->OnMessage(data);
}

} // namespace Ostrel::Moxtor
