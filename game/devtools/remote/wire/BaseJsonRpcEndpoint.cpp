#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

#include "engine/object/Log.h"
#include "engine/types/Members.h"

namespace Ostrel::Moxtor {

using Internal::MessagePack;
using MessageType = BaseJsonRpcEndpoint::MessageType;

namespace {

constexpr int RawHeadSize = 5;

const MethodInfo& MethodOf(const ObjMethodBind& bind) {
    const TypeInfo& type = bind.BindObj->GetType();
    const std::vector<const MethodInfo*> methods = type.FindMethods(bind.BindMethod);
    if (methods.empty()) throw MissingMember(fmt::format("{} has no method {}", type.GetName(), bind.BindMethod));
    return *methods.front();
}

Bytes Serialize(int64_t requestId, const String& name, const List<Any>& values) {
    const auto description = New<RpcDescription>();
    description->RequestId = requestId;
    description->MethodName = name;
    for (const Any& value : values) description->Args.Add(MessagePack::Write(value));
    const Bytes message = MessagePack::Write(description);
    message.Insert(0, uint8_t(MessageType::RPC));
    return message;
}

/// Hands on a failure in its own class; one of the standard library's as a plain `Error`.
void Show(const std::exception_ptr& failure, const auto& visit) {
    try {
        std::rethrow_exception(failure);
    } catch (const Error& error) {
        visit(error);
    } catch (const std::exception& error) {
        visit(Error(error.what()));
    }
}

} // namespace

Ref<BaseJsonRpcEndpoint> MoxtorRpcHandler::GetEndpoint() const {
    return m_Endpoint.Lock();
}

void MoxtorRpcHandler::SetEndpoint(const Ref<BaseJsonRpcEndpoint>& endpoint) {
    m_Endpoint = endpoint;
}

Ref<SimpleTcpProxy> BaseJsonRpcEndpoint::GetProxy() const {
    return Proxy.Lock();
}

void BaseJsonRpcEndpoint::SetProxy(const Ref<SimpleTcpProxy>& proxy) {
    Proxy = proxy;
}

void BaseJsonRpcEndpoint::OnOpen() {}

void BaseJsonRpcEndpoint::OnClose() {}

void BaseJsonRpcEndpoint::RegisterHandler(const Ref<Object>& obj) {
    const String className = obj->GetType().GetFullName();
    if (Components.ContainsKey(className) && GetComponent(className) == obj) return;
    Components.Add(className, obj.Identity() == this ? nullptr : obj);

    const auto marked = obj.As<IMarkedMethods>();
    if (!marked) return;
    for (const auto& [name] : marked->GetRpcMarks())
        if (!RpcDict.TryAdd(name, {obj, name})) Log::Error("Method {}() already exists!!!", name);
    for (const auto& [name, id] : marked->GetRawMessageMarks())
        if (!RawMessageHandlerDict.TryAdd(id, {obj, name})) Log::Error("RawMessageHandler {} already exists!!!", id);
}

Ref<Object> BaseJsonRpcEndpoint::GetComponent(const String& className) {
    const Ref<Object> handler = Components[className];
    return handler.Identity() ? handler : Ref<Object>(this);
}

Bytes BaseJsonRpcEndpoint::SerializeRpcCall(const String& name, const List<Any>& args) {
    return Serialize(0, name, args);
}

Bytes BaseJsonRpcEndpoint::SerializeResponse(int64_t requestId, const Any& result) {
    return Serialize(requestId, "", List<Any>::Filled(1, result));
}

Bytes BaseJsonRpcEndpoint::SerializeRawMessageId(uint32_t messageId) const {
    return ToBytes(char(MessageType::RAW) + Internal::ToBigEndian(messageId, 4));
}

void BaseJsonRpcEndpoint::Response(int64_t requestId, const Any& result) {
    Proxy->SendMessage(SerializeResponse(requestId, result));
}

void BaseJsonRpcEndpoint::Call(const String& name, const List<Any>& args) {
    Proxy->SendMessage(SerializeRpcCall(name, args));
}

Task BaseJsonRpcEndpoint::CallAsync(String name, List<Any> args) {
    const Ref<Operation> written = Proxy->SendMessageAsync(SerializeRpcCall(name, args));
    co_await written;
}

void BaseJsonRpcEndpoint::CallRaw(uint32_t messageId, const Bytes& data) {
    Proxy->SendMessage(SerializeRawMessageId(messageId), data);
}

void BaseJsonRpcEndpoint::CallRawAsync(uint32_t messageId, const Bytes& data) {
    Proxy->SendMessageAsync(SerializeRawMessageId(messageId), data);
}

Ref<TaskCompletionSource> BaseJsonRpcEndpoint::RequestImpl(const String& name, const List<Any>& args) {
    const int64_t id = m_NextRequestId++;
    const auto answer = New<TaskCompletionSource>();
    m_RequestTasks.Add(id, answer);
    Tasks::Run(RemoveTimeoutTasksLater(id));

    const List<Any> idAndArgs = {id};
    idAndArgs.AddRange(args);
    Call(name, idAndArgs);
    return answer;
}

Task BaseJsonRpcEndpoint::RemoveTimeoutTasksLater(int64_t requestId) {
    co_await RealSeconds(TimeoutMilliseconds / 1000.0f);
    if (const auto answer = TakeRequest(requestId)) answer->SetException(Error("莫拓请求超时"));
}

Ref<TaskCompletionSource> BaseJsonRpcEndpoint::TakeRequest(int64_t requestId) {
    const Ref<TaskCompletionSource> answer = m_RequestTasks.Get(requestId);
    m_RequestTasks.Remove(requestId);
    m_RequestReturnTypes.erase(requestId);
    return answer;
}

void BaseJsonRpcEndpoint::OnMessage(const Bytes& message) {
    if (message.IsEmpty()) return;
    if (MessageType(message[0]) == MessageType::RPC) OnRpcMessage(message);
    if (MessageType(message[0]) == MessageType::RAW) OnRawMessage(message);
}

void BaseJsonRpcEndpoint::OnRpcMessage(const Bytes& message) {
    const Any read = MessagePack::Read(AsText(message).substr(1), TypeOf<RpcDescription>());
    const auto description = read.As<RpcDescription>();
    if (!description) throw FormatError("a call is nil");
    if (description->RequestId > 0) OnResponse(*description);
    else OnCall(*description);
}

void BaseJsonRpcEndpoint::OnResponse(const RpcDescription& response) {
    const auto expected = m_RequestReturnTypes.find(response.RequestId);
    if (expected == m_RequestReturnTypes.end()) return;
    if (response.Args.Count() != 1) return Log::Error("请检查{}方法是否有发送有且仅有一个参数！", response.MethodName);

    const TypeInfo& type = *expected->second;
    const Ref<TaskCompletionSource> answer = TakeRequest(response.RequestId);
    try {
        answer->SetResult(MessagePack::Read(AsText(response.Args[0]), type));
    } catch (const Error& failure) {
        answer->SetException(failure);
    }
}

void BaseJsonRpcEndpoint::OnCall(const RpcDescription& call) {
    if (!RpcDict.ContainsKey(call.MethodName)) return Log::Error("{} not found", call.MethodName);
    const ObjMethodBind bind = RpcDict[call.MethodName];
    const std::span<const ParameterInfo> parameters = MethodOf(bind).GetParameters();
    if (call.Args.Count() != std::ssize(parameters))
        return Log::Error("请检查{}方法调用参数是否匹配！", call.MethodName);

    const List<Any> arguments;
    for (int index = 0; index < call.Args.Count(); ++index)
        arguments.Add(MessagePack::Read(AsText(call.Args[index]), *parameters[index].type));
    Invoke(bind, arguments);
}

void BaseJsonRpcEndpoint::OnRawMessage(const Bytes& message) {
    if (message.Count() < RawHeadSize) throw FormatError("a raw message has no id");
    const auto id = uint32_t(Internal::FromBigEndian(AsText(message).substr(1, 4)));
    if (!RawMessageHandlerDict.ContainsKey(id)) throw FormatError(fmt::format("nobody takes raw message {}", id));
    Invoke(RawMessageHandlerDict.Get(id), {Any(ToBytes(AsText(message).substr(RawHeadSize)))});
}

void BaseJsonRpcEndpoint::Invoke(const ObjMethodBind& bind, const List<Any>& arguments) {
    try {
        MethodOf(bind).Invoke(bind.BindObj.Lock(), arguments.View());
    } catch (const std::exception& failure) {
        if (!ExceptionHandler) return Log::Exception(failure);
        Show(std::current_exception(), [&](const Error& error) { ForEachNested(error, ExceptionHandler); });
    }
}

void BaseJsonRpcEndpoint::ForEachNested(const Error& failure, const Callback<void(const Error&)>& visit) {
    visit(failure);
    if (failure.GetInner()) Show(failure.GetInner(), [&](const Error& inner) { ForEachNested(inner, visit); });
}

} // namespace Ostrel::Moxtor
