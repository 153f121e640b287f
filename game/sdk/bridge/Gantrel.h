#pragma once

#include "engine/scene/Component.h"
#include "game/sdk/bridge/BridgeCore.h"

namespace GantrelLib {

/// The bridge to the publisher's native SDK. It sets itself up at its first use, with an object of this name that lasts
/// for the run and takes the native side's messages.
///
/// The publisher can switch single methods and events off from afar. Whoever waits for one is answered at once with
/// `ERROR_CODE_DISASTER_RECOVERY`, and nothing is sent.
class Gantrel : public Component {
public:
    static constexpr int ERROR_CODE_DISASTER_RECOVERY = -9999;
    static constexpr auto ERROR_MSG_DISASTER_RECOVERY = "method invalid";

    static void InitBridge();
    static void setCallBackTimeout(int64_t time);

    static void Call(const String& target, const Any& param = nullptr);
    static void Call(const String& target, const Any& param, const Ref<BridgeCallBack>& callback, int64_t timeout = 0);
    static void CallMock(const String& target, const Any& param, const Any& mock, const Ref<BridgeCallBack>& callBack);
    /// Blocks until the native side has answered. None where there is none.
    static Any CallSync(const String& target, const Any& param);

    /// Takes the place of the event's earlier listener.
    static void Listen(const String& target, const Ref<BridgeCallBack>& callBack);
    static void Listen(const String& target, bool overOld, const Ref<BridgeCallBack>& callBack);
    static void ListenMock(const String& target, const Any& mock, const Ref<BridgeCallBack>& callBack);
    static void UnListen(const String& target);

    static void RegisterAPI(const String& name, const Ref<IBridgeAPI>& api);
    static void RegisterAPI(const String& name, const Ref<BridgeAPI>& api);
    static void RegisterEvent(const String& target);
    static void SendEvent(const String& target, const Any& data);

    /// Whether the name is not switched off. The list is fetched once in a run.
    static bool checkMethodEnable(const String& target);

    /// The answer to whoever waits for what is switched off.
    static void callbackRecovery(const Ref<BridgeCallBack>& callBack);

    /// A finished message, through the platform's channel.
    static void Send(const JsonObject& message);

    void HandleMsgFromNative(const String& msg);
    static void HandleMsgFromiOSNative(const String& json);

protected:
    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    struct State : Object {
        bool initialized = false;
        bool settingRegister = false;
        String recoveryMethods; // a JSON array; none until it has been fetched
    };

    static Any CallSyncInternal(const String& target, const Any& param);
    static String FetchRecoveryMethods();
};

/// Writes the messages for one platform, whose class gives the two `Transmit`. As they stand here, they drop what they
/// are given and answer nothing. A text may hold a token, so only its length is logged.
template <class Self>
class Channel {
public:
    static void Init() {}

    static void CallNative(const String& msg) {
        LogUtils::D(fmt::format("CallNative:{} bytes", msg.Str().size()));
        Self::Transmit(msg);
    }

    static Any CallNativeSync(const String& msg) {
        LogUtils::D(fmt::format("CallNativeSync:{} bytes", msg.Str().size()));
        const String answer = Self::TransmitSync(msg);
        LogUtils::D(fmt::format("CallNativeSync result:{} bytes", answer.Str().size()));
        return MsgUtils::ParseResult(answer);
    }

    static void CallNative(int type, const String& target, const Any& param, int64_t callbackId) {
        CallNative(MsgUtils::Write(MsgUtils::PacketCallMsg(type, target, param, callbackId)));
    }

    static Any CallNativeSync(int type, const String& target, const Any& param) {
        return CallNativeSync(MsgUtils::Write(MsgUtils::PacketCallSyncMsg(type, target, param)));
    }

    static void SendEventNative(const String& target, const Any& data) {
        CallNative(MsgUtils::Write(MsgUtils::PacketEventMsg(target, data)));
    }

    static void Transmit(const String& msg) {}
    static String TransmitSync(const String& msg) { return ""; }
};

/// The only channel with a native side behind it.
class AndroidUtils : public Channel<AndroidUtils> {
public:
    static void Transmit(const String& msg);
    static String TransmitSync(const String& msg);
};

class IosUtils : public Channel<IosUtils> {};
class WebGlUtils : public Channel<WebGlUtils> {};

} // namespace GantrelLib
