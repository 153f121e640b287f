#pragma once

#include <mutex>
#include <thread>

#include "game/sdk/bridge/BridgeMsg.h"

namespace GantrelLib {

/// The waiting end of a call or a subscription. A call gets at most one of the three, on the main thread.
class BridgeCallBack : public Object {
public:
    using OnSuccessDelegate = Callback<void(const Any& data)>;
    using OnFailedDelegate = Callback<void(int code, const String& failMsg)>;
    using OnTimeoutDelegate = Callback<void()>;

    OnSuccessDelegate OnSuccess;
    OnFailedDelegate OnFailed;
    OnTimeoutDelegate OnTimeout;
    int64_t AddTime = 0;     // in ticks of a clock that nobody can set
    int64_t TimeoutTime = 0; // in milliseconds; 0 takes the bridge's default
};

/// A call that the native side has made, and the way to answer it.
class GantrelContext : public Object {
public:
    explicit GantrelContext(const Ref<BridgeMsg>& msg) : Msg(msg) {}

    Ref<BridgeMsg> Msg;

    void CallBackResult(const Any& data);
    void CallBackFailed(int code, const String& failMsg);
};

/// A method that the game offers to the native side.
class IBridgeAPI {
public:
    virtual ~IBridgeAPI() = default;
    virtual void OnCall(const Ref<GantrelContext>& context, const Any& param) = 0;
};

/// The same as a callback.
class BridgeAPI : public Object {
public:
    Callback<void(const Ref<GantrelContext>& context, const Any& para)> OnCallBridgeAPI;
};

/// Knows who waits for which answer or event, and hands each message of the native side to them. The sending is left
/// to `Gantrel`. A thread of its own looks for overdue calls once a second; all else runs on the main thread.
class BridgeCore : public Object {
public:
    static constexpr int TYPE_CALL = 0;
    static constexpr int TYPE_LISTEN = 1;
    static constexpr int TYPE_UNLISTEN = 2;
    static constexpr int TYPE_EVENT = 3;

    static constexpr int SOURCE_ZEMRA = 1; // the game
    static constexpr int SOURCE_NATIVE = 2;
    static constexpr int SOURCE_WEBGL = 3;

    static constexpr int SUCCESS = 0;
    static constexpr int ERROR_UNSUPPORT = 100;
    static constexpr int ERROR_NOT_SUPPORT_SYNC = 101;
    static constexpr int ERROR_LACK_PARAM = 102;
    static constexpr int ERROR_NOT_SUPPORT_ASYN = 103;

    static constexpr int64_t TIMEOUT_TIME = 10000;

    /// Gives the id to send with the call, or 0.
    static int64_t Call(const String& target, const Any& param, const Ref<BridgeCallBack>& callBack,
                        int64_t timeout = 0);
    static void CallMock(const String& target, const Any& param, const Any& mock, const Ref<BridgeCallBack>& callBack);

    /// An event has one listener.
    static void Listen(const String& target, bool overOld, const Ref<BridgeCallBack>& callBack);
    static void ListenMock(const String& target, const Any& mock, const Ref<BridgeCallBack>& callBack);
    static void UnListen(const String& target);

    /// The first offer of a name stays.
    static void RegisterAPI(const String& name, const Ref<IBridgeAPI>& api);
    static void RegisterAPI(const String& name, const Ref<BridgeAPI>& api);

    static void RegisterEvent(const String& target);
    /// Whether the game has declared the event and the native side listens to it.
    static bool SendEvent(const String& target, const Any& data);

    static void HandleMsgFromNative(const String& json);

    /// In milliseconds. It holds for the calls that are already waiting too.
    static void setCallBackTimeout(int64_t time);
    static void StartTimer();
    static void StopTimer();

private:
    bool IsTimerStarted() const;
    void Timer_Elapsed();
    void HandleNativeCallBack(const Ref<BridgeMsg>& msg);
    void HandleNativeCall(const Ref<BridgeMsg>& msg);
    void CallAPI(const Ref<BridgeMsg>& msg);

    Map<String, Ref<BridgeCallBack>> EventMap;
    Map<String, Ref<IBridgeAPI>> ApiMap;
    Map<String, Ref<BridgeAPI>> BridgeDelegateMap;
    List<String> LocalEventList;
    List<String> RemoteEventList;

    std::mutex _lock; // over the next two, which the timer reads
    Map<int64_t, Ref<BridgeCallBack>> CallbackMap;
    int64_t MaxTimeoutTime = TIMEOUT_TIME;

    std::jthread Timer; // last, so that it ends before the rest
};

} // namespace GantrelLib
