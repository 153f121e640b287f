#pragma once

#include "engine/object/Any.h"

namespace GantrelLib {

/// JSON crosses the bridge untyped, as `Json::Parse` gives it.
using JsonObject = Map<String, Any>;

struct BridgeVersion {
    static constexpr int VERSION_CODE = 1;
};

/// One message from the native side.
class BridgeMsg : public Object {
public:
    int64_t Id = 0;
    int Type = 0;
    int64_t CallbackId = 0; // 0 when nobody waits
    int Code = 0;
    int Source = 0; // the side that began the exchange
    String Target;  // the name of the method or event
    String FailMsg;
    Any Data;
    Any Param;
    int ZemraSdkVer = BridgeVersion::VERSION_CODE;
    int NativeSdkVer = 0;
};

/// Writes and reads the messages.
class MsgUtils {
public:
    /// The local time in ticks.
    static int64_t GetMsgId();
    /// The same, but never the same twice.
    static int64_t GetCallBackId();

    static JsonObject PacketCallMsg(int type, const String& target, const Any& param, int64_t callbackId);
    static JsonObject PacketCallSyncMsg(int type, const String& target, const Any& param);
    static JsonObject PacketEventMsg(const String& target, const Any& data);
    static JsonObject PacketSuccessBackMsg(const Ref<BridgeMsg>& msg, const Any& data);
    static JsonObject PacketFailedMsg(const Ref<BridgeMsg>& msg, int code, const String& failMsg);
    static String Write(const JsonObject& message);

    /// Throws an `Error` for what is no message.
    static Ref<BridgeMsg> ParseMsg(const String& json);
    /// The value in the answer to a synchronous call, or none.
    static Any ParseResult(const String& json);
};

/// Reads members strictly: a missing one is 0 or empty, and one of the wrong kind, `null` too, throws `FormatError`.
class DataUtils {
public:
    static int GetInt(const JsonObject& json, const String& key);
    static int64_t GetLong(const JsonObject& json, const String& key);
    static String GetString(const JsonObject& json, const String& key);
    static Any GetData(const JsonObject& json, const String& key);
    static Any GetObject(const JsonObject& json, const String& key);

    /// A text, number or flag as it is written. Objects and arrays give only their kind, so no secret in them shows.
    static String ToText(const Any& value);
};

/// The bridge's log.
class LogUtils {
public:
    static constexpr int LV = 1;
    static constexpr int LD = 2;
    static constexpr int LW = 3;
    static constexpr int LE = 4;

    static inline bool DEBUG = false; // without it, `V` and `D` write nothing
    static inline int LogLevel = LD;

    static void V(const String& msg);
    static void D(const String& msg);
    static void W(const String& msg);
    static void E(const String& msg);
};

class StringExt {
public:
    /// What is no character becomes U+FFFD.
    static String UnicodeToUtf8(const String& s);
};

} // namespace GantrelLib
