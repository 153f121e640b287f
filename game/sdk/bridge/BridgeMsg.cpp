/*
 * Builds the JSON messages that cross the bridge and reads those that come back. Outgoing ones
 * share an opening with version and id, to which each kind adds its own members; answers reuse the
 * ids of the message they answer. Incoming text must be a JSON object, and its members are read
 * through typed getters that throw on a wrong type. ParseMsg lets such errors through to its
 * caller, while ParseResult logs them and returns nothing.
 */
#include "game/sdk/bridge/BridgeMsg.h"

#include "engine/object/Log.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "game/sdk/bridge/BridgeCore.h"

namespace GantrelLib {

namespace {

JsonObject Opening(int64_t id, const JsonObject& members) {
    const JsonObject message{{"zemra_sdk_ver", BridgeVersion::VERSION_CODE}, {"msg_id", id}};
    for (const auto& [key, value] : members) message.Add(key, value);
    return message;
}

JsonObject With(const JsonObject& message, const String& key, const Any& value) {
    // An empty value leaves the key out altogether instead of writing null.
    if (value) message.Add(key, value);
    return message;
}

JsonObject AnswerTo(const BridgeMsg& msg, int code, const String& failMsg) {
    // Id, source, type and callback id are echoed unchanged, so the native side can recognise its
    // own call: one with source 2 is answered with source 2.
    return Opening(msg.Id, {{"source", msg.Source},
                            {"type", msg.Type},
                            {"target", msg.Target},
                            {"callback_id", msg.CallbackId},
                            {"code", code},
                            {"failMsg", failMsg}});
}

JsonObject ParseObject(const String& json) {
    const JsonObject members = Json::Parse(json).As<JsonObject>();
    if (!members) throw FormatError("it is no JSON object");
    return members;
}

} // namespace

int64_t MsgUtils::GetMsgId() {
    return DateTime::Now().Ticks;
}

int64_t MsgUtils::GetCallBackId() {
    static int64_t last = 0;
    // Ids are keys of the waiting calls and must never repeat, even if the clock stands still or
    // is set back: after 500, a clock at 480 gives 501. The counter has no lock, so calls must
    // stay on one thread.
    return last = std::max(GetMsgId(), last + 1);
}

JsonObject MsgUtils::PacketCallMsg(int type, const String& target, const Any& param, int64_t callbackId) {
    const JsonObject message =
        Opening(GetMsgId(), {{"source", BridgeCore::SOURCE_ZEMRA}, {"type", type}, {"target", target}});
    // An id of 0, which BridgeCore::Call gives for a refused call, means that no answer is
    // awaited.
    if (callbackId > 0) message.Add("callback_id", callbackId);
    return With(message, "param", param);
}

JsonObject MsgUtils::PacketCallSyncMsg(int type, const String& target, const Any& param) {
    return With(Opening(GetMsgId(), {{"type", type}, {"source", BridgeCore::SOURCE_ZEMRA}, {"target", target}}),
                "param", param);
}

JsonObject MsgUtils::PacketEventMsg(const String& target, const Any& data) {
    const JsonObject message =
        With(Opening(GetMsgId(), {{"type", BridgeCore::TYPE_EVENT}, {"target", target}}), "data", data);
    message.Add("code", BridgeCore::SUCCESS);
    // Written as an explicit null, unlike data, which is left out when empty.
    message.Add("failMsg", nullptr);
    message.Add("source", BridgeCore::SOURCE_ZEMRA);
    return message;
}

JsonObject MsgUtils::PacketSuccessBackMsg(const Ref<BridgeMsg>& msg, const Any& data) {
    return With(AnswerTo(*msg, BridgeCore::SUCCESS, nullptr), "data", data);
}

JsonObject MsgUtils::PacketFailedMsg(const Ref<BridgeMsg>& msg, int code, const String& failMsg) {
    const JsonObject message = AnswerTo(*msg, code, failMsg);
    message.Add("data", nullptr);
    return message;
}

String MsgUtils::Write(const JsonObject& message) {
    return StringExt::UnicodeToUtf8(Json::Write(message));
}

Ref<BridgeMsg> MsgUtils::ParseMsg(const String& json) {
    const JsonObject members = ParseObject(json);
    // Missing members become 0 or empty text. So a message without a code counts as a success and
    // one without a type as a call, but one without a source matches no side and is ignored by the
    // bridge.
    const auto msg = New<BridgeMsg>();
    msg->Id = DataUtils::GetLong(members, "msg_id");
    msg->Type = DataUtils::GetInt(members, "type");
    msg->CallbackId = DataUtils::GetLong(members, "callback_id");
    msg->Code = DataUtils::GetInt(members, "code");
    msg->Source = DataUtils::GetInt(members, "source");
    msg->NativeSdkVer = DataUtils::GetInt(members, "native_sdk_ver");
    msg->Target = DataUtils::GetString(members, "target");
    msg->FailMsg = DataUtils::GetString(members, "failMsg");
    msg->Data = DataUtils::GetData(members, "data");
    msg->Param = DataUtils::GetData(members, "param");
    return msg;
}

Any MsgUtils::ParseResult(const String& json) {
    if (json.IsEmpty()) return nullptr;
    try {
        const JsonObject members = ParseObject(json);
        // A failure is only logged; the value is still returned, so the caller cannot tell the
        // failure from the result alone.
        if (const int code = DataUtils::GetInt(members, "code"); code != BridgeCore::SUCCESS)
            LogUtils::E(Format("{{code:{0}],failMsg:{1}}}", code, DataUtils::ToText(members.Get("failMsg"))));
        return DataUtils::GetObject(members, "value");
    } catch (const FormatError& error) {
        LogUtils::E("An answer of the native side cannot be read: " + error.GetMessage());
        return nullptr;
    }
}

int DataUtils::GetInt(const JsonObject& json, const String& key) {
    const Any value = json.Get(key, 0);
    // The default covers only a missing key. A number in quotes, such as "5", is refused and not
    // converted.
    if (!value.Is<int>()) throw FormatError(key + " is no 32-bit integer");
    return value.To<int>();
}

int64_t DataUtils::GetLong(const JsonObject& json, const String& key) {
    const Any value = json.Get(key, 0);
    // The parsed number may be held in either width, and ids made from clock ticks need the wider
    // one.
    if (!value.Is<int>() && !value.Is<int64_t>()) throw FormatError(key + " is no integer");
    return value.To<int64_t>();
}

String DataUtils::GetString(const JsonObject& json, const String& key) {
    const Any value = json.Get(key, "");
    // A missing key gives empty text, but a key that holds null is an error. Numbers are accepted
    // and turned into their text.
    if (!value) throw FormatError(key + " is no text");
    return ToText(value);
}

Any DataUtils::GetData(const JsonObject& json, const String& key) {
    return json.Get(key);
}

Any DataUtils::GetObject(const JsonObject& json, const String& key) {
    return json.Get(key);
}

String DataUtils::ToText(const Any& value) {
    // Only a marker stands for nested data, so its contents do not reach the log.
    if (value.Is<JsonObject>()) return "(object)";
    return value.Is<List<Any>>() ? "(array)" : value.ToString().Str();
}

void LogUtils::V(const String& msg) {
    // LogLevel is the lowest level still written. This level and D also need DEBUG; warnings and
    // errors do not.
    if (DEBUG && LogLevel <= LV) Log::Info("{}", msg);
}

void LogUtils::D(const String& msg) {
    if (DEBUG && LogLevel <= LD) Log::Info("{}", msg);
}

void LogUtils::W(const String& msg) {
    if (LogLevel <= LW) Log::Warning("{}", msg);
}

void LogUtils::E(const String& msg) {
    if (LogLevel <= LE) Log::Error("{}", msg);
}

String StringExt::UnicodeToUtf8(const String& s) {
    // Goes to UTF-16 and back, which leaves well-formed text the same.
    return ToUtf8(ToUtf16(s));
}

} // namespace GantrelLib
