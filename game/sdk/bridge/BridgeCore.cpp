/*
 * Matches messages of the native side with the game code that waits for them. Call stores a
 * callback under a fresh id, and the answer bearing that id takes it out again; if none comes, the
 * timer thread takes it out and queues its timeout for the main thread. Calls from the native side
 * go to registered APIs, and events to the one listener of their name. The static methods share a
 * single instance, whose lock covers only the waiting calls and the default timeout.
 */
#include "game/sdk/bridge/BridgeCore.h"

#include <condition_variable>

#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/bridge/Loom.h"

namespace GantrelLib {

namespace {

constexpr std::chrono::seconds TimerInterval{1};

BridgeCore& Core() {
    return *RunInstance<BridgeCore>();
}

// Counts in units of 100 nanoseconds, so 10,000 make a millisecond. Being steady, it keeps a
// change of the system time from expiring calls early or late.
int64_t SteadyTicks() {
    return std::chrono::steady_clock::now().time_since_epoch() / std::chrono::nanoseconds(100);
}

/// Gives the condition back, with a warning if it is false.
bool Check(bool condition, const char* warning) {
    if (!condition) LogUtils::W(warning);
    return condition;
}

void AddOnce(const List<String>& names, const String& name) {
    if (!names.Contains(name)) names.Add(name);
}
} // namespace

void GantrelContext::CallBackResult(const Any& data) {
    Gantrel::Send(MsgUtils::PacketSuccessBackMsg(Msg, data));
}

void GantrelContext::CallBackFailed(int code, const String& failMsg) {
    Gantrel::Send(MsgUtils::PacketFailedMsg(Msg, code, failMsg));
}

// Only registers the callback, which must not be null; the caller still has to send the message
// with the id returned. Waiting time counts from here, not from the sending.
int64_t BridgeCore::Call(const String& target, const Any& param, const Ref<BridgeCallBack>& callBack, int64_t timeout) {
    if (!Check(!target.IsEmpty(), "Call:target can't be null.")) return 0;
    callBack->TimeoutTime = timeout;
    callBack->AddTime = SteadyTicks();
    const int64_t id = MsgUtils::GetCallBackId();
    const std::scoped_lock lock(Core()._lock);
    Core().CallbackMap.Add(id, callBack);
    return id;
}

void BridgeCore::CallMock(const String& target, const Any& param, const Any& mock,
                          const Ref<BridgeCallBack>& callBack) {
    // Answers on the spot without registering anything, so no id is used and no timeout can
    // follow. An empty mock gives no answer at all, whereas ListenMock passes it on.
    if (Check(!target.IsEmpty(), "CallMock:target can't be null.") && callBack && mock) callBack->OnSuccess(mock);
}

void BridgeCore::Listen(const String& target, bool overOld, const Ref<BridgeCallBack>& callBack) {
    if (!Check(!target.IsEmpty(), "Listen:target can't be null.")) return;
    if (overOld || !Core().EventMap.ContainsKey(target)) Core().EventMap.Set(target, callBack);
}

void BridgeCore::ListenMock(const String& target, const Any& mock, const Ref<BridgeCallBack>& callBack) {
    if (Check(!target.IsEmpty(), "ListenMock:target can't be null.") && callBack) callBack->OnSuccess(mock);
}

void BridgeCore::UnListen(const String& target) {
    if (Check(!target.IsEmpty(), "UnListen:target can't be null.")) Core().EventMap.Remove(target);
}

void BridgeCore::RegisterAPI(const String& name, const Ref<IBridgeAPI>& api) {
    if (Check(!name.IsEmpty() && api, "RegisterAPI:param can't be null.")) Core().ApiMap.TryAdd(name, api);
}

void BridgeCore::RegisterAPI(const String& name, const Ref<BridgeAPI>& api) {
    if (Check(!name.IsEmpty() && api, "RegisterAPI:param can't be null.")) Core().BridgeDelegateMap.TryAdd(name, api);
}

void BridgeCore::RegisterEvent(const String& target) {
    if (Check(!target.IsEmpty(), "RegisterEvent:target can't be null.")) AddOnce(Core().LocalEventList, target);
}

bool BridgeCore::SendEvent(const String& target, const Any& data) {
    // The first list is filled by RegisterEvent and the second by the native side's listen
    // messages, in whichever order they come.
    const bool isAwaited = Core().LocalEventList.Contains(target) && Core().RemoteEventList.Contains(target);
    return Check(!target.IsEmpty(), "RegisterAPI:param null.") &&
           Check(isAwaited, "LoalEventMap & RemoteEventMap is emtpy.");
}

void BridgeCore::HandleMsgFromNative(const String& json) {
    Ref<BridgeMsg> msg;
    try {
        msg = MsgUtils::ParseMsg(json);
    } catch (const Error& error) {
        return LogUtils::E("A message of the native side cannot be read: " + error.GetMessage());
    }
    LogUtils::D("HandleMsgFromNative:" + msg->Target); // the rest may hold a token
    // The source names the side that began the exchange, not the sender of this message: an answer
    // to the game's own call comes back with the game's number. Other numbers are dropped.
    if (msg->Source == SOURCE_ZEMRA) Core().HandleNativeCallBack(msg);
    else if (msg->Source == SOURCE_NATIVE || msg->Source == SOURCE_WEBGL) Core().HandleNativeCall(msg);
}

void BridgeCore::HandleNativeCallBack(const Ref<BridgeMsg>& msg) {
    LogUtils::D("HandleNativeCallBack");
    // A success counts only for a call. A failure goes on whatever its type, so a refused
    // subscription can still be reported.
    if (msg->Code == SUCCESS && msg->Type != TYPE_CALL) return;

    // It is taken out first, so that it cannot also time out while it runs.
    std::unique_lock lock(_lock);
    const Ref<BridgeCallBack> waiting = CallbackMap.Get(msg->CallbackId);
    CallbackMap.Remove(msg->CallbackId);
    // The lock is released before the callback runs, because a callback that makes a new Call
    // would take the same mutex and block forever.
    lock.unlock();

    // The id is unknown if the call has already timed out or been answered.
    if (!waiting) return;
    if (msg->Code == SUCCESS) waiting->OnSuccess(msg->Data);
    else waiting->OnFailed(msg->Code, msg->FailMsg);
}

void BridgeCore::HandleNativeCall(const Ref<BridgeMsg>& msg) {
    LogUtils::D("HandleNativeCall");
    if (msg->Target.IsEmpty()) return;
    switch (msg->Type) {
    case TYPE_CALL: return CallAPI(msg);
    case TYPE_LISTEN: return AddOnce(RemoteEventList, msg->Target);
    case TYPE_UNLISTEN: RemoteEventList.Remove(msg->Target); return;
    // The listener stays in the map, so it hears each further event until it is replaced or
    // UnListen is called.
    case TYPE_EVENT:
        if (const Ref<BridgeCallBack> listener = EventMap.Get(msg->Target)) listener->OnSuccess(msg->Data);
    }
}

void BridgeCore::CallAPI(const Ref<BridgeMsg>& msg) {
    const auto context = New<GantrelContext>(msg);
    if (const Ref<IBridgeAPI> api = ApiMap.Get(msg->Target)) {
        LogUtils::D("OnCall:" + msg->Target);
        return api->OnCall(context, msg->Param);
    }
    // Reached only if no IBridgeAPI has the name, so that kind wins when both are registered. An
    // entry with an empty callback counts as not registered, and the native side gets code 100 as
    // its answer.
    if (const Ref<BridgeAPI> api = BridgeDelegateMap.Get(msg->Target); api && api->OnCallBridgeAPI) {
        LogUtils::D("OnCallBridgeAPI:" + msg->Target);
        return api->OnCallBridgeAPI(context, msg->Param);
    }
    const String complaint = Format("There is No Api Named[{0}],Are you had registered?", msg->Target);
    LogUtils::W(complaint);
    context->CallBackFailed(ERROR_UNSUPPORT, complaint);
}

void BridgeCore::setCallBackTimeout(int64_t time) {
    if (time < 1) return LogUtils::E("timeout must > 0");
    const std::scoped_lock lock(Core()._lock);
    Core().MaxTimeoutTime = time;
}

void BridgeCore::StartTimer() {
    if (Core().IsTimerStarted()) return;
    Core().Timer = std::jthread([core = &Core()](std::stop_token stop) {
        // This mutex guards no data; the condition variable merely needs one to wait on. The wait
        // ends after a second for the next pass, or at once when a stop is requested.
        std::mutex mutex;
        std::unique_lock lock(mutex);
        std::condition_variable_any sleep;
        while (!sleep.wait_for(lock, stop, TimerInterval, [&] { return stop.stop_requested(); }))
            Guarded([&] { core->Timer_Elapsed(); });
    });
    LogUtils::D("Start Timer");
}

void BridgeCore::StopTimer() {
    // Assigning an empty thread requests the stop and joins, so a pass under way is finished
    // first. Never call this while holding _lock, which that pass may be waiting for.
    Core().Timer = {};
}

bool BridgeCore::IsTimerStarted() const {
    return Timer.joinable();
}

void BridgeCore::Timer_Elapsed() {
    const std::scoped_lock lock(_lock);
    for (const auto& [id, waiting] : CallbackMap) {
        const int64_t elapsed = (SteadyTicks() - waiting->AddTime) / TimeSpan::TicksPerMillisecond;
        // A call's own positive timeout goes before the default. With the default of 10000, a call
        // waiting for 10000 ms stays and one at 10001 goes; as passes are a second apart, it may
        // go that much later.
        if (elapsed <= (waiting->TimeoutTime > 0 ? waiting->TimeoutTime : MaxTimeoutTime)) continue;
        // Only queued here, since callbacks belong on the main thread and _lock is held. The entry
        // is removed in the same pass, so a late answer finds nothing and the call is not ended
        // twice.
        Loom::QueueOnMainThread({nullptr, [id, waiting] {
                                     LogUtils::D(Format("Remove timeout callback:{0}", id));
                                     waiting->OnTimeout();
                                 }});
        CallbackMap.Remove(id);
    }
}

} // namespace GantrelLib
