#pragma once

#include <map>

#include "game/devtools/remote/wire/MessagePack.h"
#include "game/devtools/remote/wire/SimpleTcp.h"

namespace Ostrel::Moxtor {

class BaseJsonRpcEndpoint;

/// A call, or the response to a request.
class RpcDescription : public WireRecord {
public:
    int64_t RequestId = 0; // in a call 0
    String MethodName = "";
    List<Bytes> Args; // each is a value of its own
};

/// Lets the peer call a method. One that serves requests takes the request's id first, and answers with `Response`.
struct MoxtorRpcAttribute {
    String MethodName;
};

/// Hands the raw messages of one id to a method that takes their bytes.
struct MoxtorRawMessageAttribute {
    String MethodName;
    uint32_t MessageId = 0;
};

/// An object that can be registered on an endpoint. The peer reaches the methods that it marks here, and no others.
class IMarkedMethods {
public:
    virtual ~IMarkedMethods() = default;

    virtual List<MoxtorRpcAttribute> GetRpcMarks() const = 0;
    virtual List<MoxtorRawMessageAttribute> GetRawMessageMarks() const { return {}; }
};

/// A handler that knows the endpoint on which it was last registered.
class MoxtorRpcHandler : public Object, public IMarkedMethods {
public:
    Ref<BaseJsonRpcEndpoint> GetEndpoint() const;
    void SetEndpoint(const Ref<BaseJsonRpcEndpoint>& endpoint);

private:
    Weak<BaseJsonRpcEndpoint> m_Endpoint;
};

struct ObjMethodBind {
    Weak<Object> BindObj;
    String BindMethod;
};

/// Calls by name between the two ends of a connection, in MessagePack whatever the name says.
class BaseJsonRpcEndpoint : public Object, public ISimpleTcpEndpoint {
public:
    /// The first byte of a message.
    enum class MessageType { RPC, RAW };

    static constexpr int TimeoutMilliseconds = 10'000;

    /// Gets a failure that leaves a handler, and then each that is nested in it. Without one, the log does.
    Callback<void(const Error&)> ExceptionHandler;

    Ref<SimpleTcpProxy> GetProxy() const final;
    void SetProxy(const Ref<SimpleTcpProxy>& proxy) final;
    void OnOpen() override;
    void OnClose() override;

    /// Throws for a message that cannot be read, and for a raw one that nobody handles.
    void OnMessage(const Bytes& message) final;

    /// Throws `ArgumentError` for a second object of one class.
    void RegisterHandler(const Ref<Object>& obj);

    /// The handler of exactly this class; throws `KeyNotFound` if there is none.
    template <class T>
    Ref<T> GetComponent() {
        return GetComponent(TypeOf<T>().GetFullName()).template As<T>();
    }

    Ref<Object> GetComponent(const String& className);

    virtual void Response(int64_t requestId, const Any& result);
    virtual void Call(const String& name, const List<Any>& args);
    virtual Task CallAsync(String name, List<Any> args);
    virtual Bytes SerializeRawMessageId(uint32_t messageId) const;
    virtual void CallRaw(uint32_t messageId, const Bytes& data);
    virtual void CallRawAsync(uint32_t messageId, const Bytes& data);

    /// Its result is a `T` or none. It fails if the peer answers with something else, or not in time.
    template <class T>
    Ref<TaskCompletionSource> Request(const String& name, const List<Any>& args = {}) {
        m_RequestReturnTypes[m_NextRequestId] = &TypeOf<T>();
        return RequestImpl(name, args);
    }

    static Bytes SerializeRpcCall(const String& name, const List<Any>& args);
    static Bytes SerializeResponse(int64_t requestId, const Any& result);

protected:
    /// Visits the failure itself, and those nested in it from the outside in.
    static void ForEachNested(const Error& failure, const Callback<void(const Error&)>& visit);

private:
    Ref<TaskCompletionSource> RequestImpl(const String& name, const List<Any>& args);
    Task RemoveTimeoutTasksLater(int64_t requestId);
    Ref<TaskCompletionSource> TakeRequest(int64_t requestId);

    void OnRpcMessage(const Bytes& message);
    void OnRawMessage(const Bytes& message);
    void OnResponse(const RpcDescription& response);
    void OnCall(const RpcDescription& call);
    void Invoke(const ObjMethodBind& bind, const List<Any>& arguments);

    Weak<SimpleTcpProxy> Proxy;
    Map<String, ObjMethodBind> RpcDict;
    Map<uint32_t, ObjMethodBind> RawMessageHandlerDict;
    Map<String, Ref<Object>> Components; // by class; the endpoint, which must not hold itself, stands here as none
    int64_t m_NextRequestId = 1;
    Map<int64_t, Ref<TaskCompletionSource>> m_RequestTasks;
    std::map<int64_t, const TypeInfo*> m_RequestReturnTypes;
};

} // namespace Ostrel::Moxtor
