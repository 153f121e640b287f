/*
 * Carries calls, listeners and events from the game to the native side, and hands what comes back
 * to `BridgeCore`. The game's entry points run `InitBridge` first; calls and listeners then ask
 * `checkMethodEnable`, and what passes is packed and sent by the channel that `OnChannel` picks.
 * `BridgeCore` keeps the callbacks and listeners, while the flags and the list of switched-off
 * names lie in the run's `State`. That list comes over the same bridge, so fetching it has to go
 * round the check it serves.
 */
#include "game/sdk/bridge/Gantrel.h"

#include "engine/device/Device.h"
#include "engine/device/NativeCode.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/scene/GameObject.h"
#include "engine/types/Json.h"
#include "game/sdk/bridge/Loom.h"

namespace GantrelLib {

namespace {

constexpr auto JavaClass = "com.veltora.gantrel.Gantrel";
constexpr auto SwitchKey = "ZemraDisasterRecovery";

/// These cannot be switched off, and some are needed before the native side could say so.
constexpr std::string_view ignoreTarget[] = {"requestSDKInit", "requestPermission", "requestPermissionsResult",
                                             "privacyResult", "setQLPatchVersion"};

/// What is no JSON array names nothing.
bool IsListed(const String& name, const String& list) {
    // Spares the parse where nothing is listed.
    if (list.IsEmpty() || list == "[]") return false;
    try {
        // Whole names are compared: `["pay","share"]` lists `pay`, but not `pa`.
        return Json::Parse(list).As<List<Any>>().Contains(name);
    } catch (const FormatError&) {
        return false;
    }
}

// The action gets an empty object of the platform's class, so its static calls are bound at
// compile time. On other platforms it does not run at all: sends vanish, and synchronous calls
// yield none.
void OnChannel(const auto& action) {
    if (Device::GetPlatform() == Platform::Android) action(AndroidUtils());
    else if (Device::GetPlatform() == Platform::IPhone) action(IosUtils());
}

void SendCall(int type, const String& target, const Any& param, int64_t callbackId) {
    OnChannel([&](auto channel) { channel.CallNative(type, target, param, callbackId); });
}

} // namespace

void Gantrel::InitBridge() {
    // The flag is set before the work, so that a call made during the set-up returns here instead
    // of building a second object.
    if (std::exchange(RunInstance<State>()->initialized, true)) return;
    const Ref<GameObject> object = GameObject::Create("Gantrel");
    object->SetLifetime(Lifetime::WholeRun);
    object->AddComponent<Gantrel>();
    LogUtils::D("InitBridge");
    Loom::Initialize();
    OnChannel([](auto channel) { channel.Init(); });
    BridgeCore::StartTimer();
}

void Gantrel::setCallBackTimeout(int64_t time) {
    InitBridge();
    BridgeCore::setCallBackTimeout(time);
}

void Gantrel::Call(const String& target, const Any& param) {
    InitBridge();
    // The id 0 says that nobody waits. With no callback to tell, a switched-off call just ends
    // here.
    if (checkMethodEnable(target)) SendCall(BridgeCore::TYPE_CALL, target, param, 0);
}

void Gantrel::Call(const String& target, const Any& param, const Ref<BridgeCallBack>& callback, int64_t timeout) {
    InitBridge();
    if (!checkMethodEnable(target)) return callbackRecovery(callback);
    // `BridgeCore` goes first, because its id must travel in the message for the answer to find
    // the callback. Without an id above 0 nothing is sent.
    if (const int64_t id = BridgeCore::Call(target, param, callback, timeout); id > 0)
        SendCall(BridgeCore::TYPE_CALL, target, param, id);
}

void Gantrel::CallMock(const String& target, const Any& param, const Any& mock, const Ref<BridgeCallBack>& callBack) {
    InitBridge();
    BridgeCore::CallMock(target, param, mock, callBack);
}

Any Gantrel::CallSync(const String& target, const Any& param) {
    InitBridge();
    return checkMethodEnable(target) ? CallSyncInternal(target, param) : Any();
}

void Gantrel::Listen(const String& target, const Ref<BridgeCallBack>& callBack) {
    Listen(target, true, callBack);
}

void Gantrel::Listen(const String& target, bool overOld, const Ref<BridgeCallBack>& callBack) {
    InitBridge();
    if (!checkMethodEnable(target)) return callbackRecovery(callBack);
    // The listener is in place before the native side hears of it, so an early event finds it.
    BridgeCore::Listen(target, overOld, callBack);
    SendCall(BridgeCore::TYPE_LISTEN, target, nullptr, 0);
}

void Gantrel::ListenMock(const String& target, const Any& mock, const Ref<BridgeCallBack>& callBack) {
    InitBridge();
    BridgeCore::ListenMock(target, mock, callBack);
}

void Gantrel::UnListen(const String& target) {
    InitBridge();
    BridgeCore::UnListen(target);
    // Sent without asking `checkMethodEnable`, so a listener can be taken off whatever the list
    // says.
    SendCall(BridgeCore::TYPE_UNLISTEN, target, nullptr, 0);
}

void Gantrel::RegisterAPI(const String& name, const Ref<IBridgeAPI>& api) {
    InitBridge();
    BridgeCore::RegisterAPI(name, api);
}

void Gantrel::RegisterAPI(const String& name, const Ref<BridgeAPI>& api) {
    InitBridge();
    BridgeCore::RegisterAPI(name, api);
}

void Gantrel::RegisterEvent(const String& target) {
    InitBridge();
    BridgeCore::RegisterEvent(target);
}

void Gantrel::SendEvent(const String& target, const Any& data) {
    InitBridge();
    if (BridgeCore::SendEvent(target, data)) OnChannel([&](auto channel) { channel.SendEventNative(target, data); });
}

bool Gantrel::checkMethodEnable(const String& target) {
    if (target.IsNone()) return false;
    // The exempt names are looked up first, and the `||` then skips the fetch. Turned round,
    // `requestSDKInit` would itself set off synchronous calls to the native side.
    if (std::ranges::count(ignoreTarget, std::string_view(target)) || !IsListed(target, FetchRecoveryMethods()))
        return true;
    // Gives a line such as `-9999method invalid:share`.
    Log::Info("{}{}:{}", ERROR_CODE_DISASTER_RECOVERY, ERROR_MSG_DISASTER_RECOVERY, target);
    return false;
}

// Works in two steps: the switch is registered, then its value is read. Until the registration is
// answered with true, each call tries it again and returns a list that is still none. Both steps
// use `CallSyncInternal`, as `CallSync` would ask `checkMethodEnable` and end up here again.
String Gantrel::FetchRecoveryMethods() {
    const auto state = RunInstance<State>();
    if (!state->settingRegister) {
        const JsonObject setting{
            {"key", SwitchKey}, {"description", "zemra容灾降级"}, {"owner", "client"}, {"defaultValue", ""}};
        state->settingRegister =
            CallSyncInternal("requestRegisterExperiment", JsonObject{{"data", setting}}) == Any(true);
    }
    if (state->settingRegister && state->recoveryMethods.IsNone()) {
        const JsonObject question{{"key", SwitchKey}, {"withExposure", true}};
        state->recoveryMethods = ""; // what is logged meanwhile comes through here too
        // The list has to come as a text that holds the array. `ToText` turns a real array into
        // the name of its kind, which would switch nothing off.
        state->recoveryMethods = DataUtils::ToText(CallSyncInternal("requestGetExperiment", question));
        Log::Info("recovery methods : {}", state->recoveryMethods);
    }
    return state->recoveryMethods;
}

// The refusal comes through `OnSuccess`, so a caller must look at `code` to tell it from a real
// answer. It runs before the refused call returns.
void Gantrel::callbackRecovery(const Ref<BridgeCallBack>& callBack) {
    if (callBack)
        callBack->OnSuccess(
            JsonObject{{"code", ERROR_CODE_DISASTER_RECOVERY}, {"message", ERROR_MSG_DISASTER_RECOVERY}});
}

void Gantrel::Send(const JsonObject& message) {
    OnChannel([&](auto channel) { channel.CallNative(MsgUtils::Write(message)); });
}

Any Gantrel::CallSyncInternal(const String& target, const Any& param) {
    // Stays none when no channel runs.
    Any value;
    OnChannel([&](auto channel) { value = channel.CallNativeSync(BridgeCore::TYPE_CALL, target, param); });
    return value;
}

void Gantrel::HandleMsgFromNative(const String& msg) {
    BridgeCore::HandleMsgFromNative(msg);
}

void Gantrel::HandleMsgFromiOSNative(const String& json) {
    BridgeCore::HandleMsgFromNative(json);
}

void Gantrel::OnFirstFrame() {
    LogUtils::D("Gantrel Start");
}

void Gantrel::OnDestroy() {
    // Ends the timer that `InitBridge` started.
    BridgeCore::StopTimer();
    LogUtils::D("Gantrel Destroy");
}

// Hides the `Transmit` of the base, which `Channel` reaches through `Self`; the name and signature
// must therefore stay the same.
void AndroidUtils::Transmit(const String& msg) {
    NativeCode::Call(JavaClass, "handleMsgFromZemra", msg);
}

String AndroidUtils::TransmitSync(const String& msg) {
    return NativeCode::Call(JavaClass, "handleMsgFromZemraSync", msg);
}

} // namespace GantrelLib
