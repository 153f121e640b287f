#pragma once

#include "engine/task/Task.h"
#include "engine/text/DateTime.h"
#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

class HttpRequest;

// The tool's settings, constants and small services. README.md lists what `--set` can give.

namespace Ostrel::Moxtor {

class MoxtorSettings : public Object {
public:
    static inline const String RUNTIME_MOXTOR_SETTINGS_PATH = "Moxtor/MoxtorSettings.asset";
    static inline const String MOXTOR_SETTINGS_PATH = "Assets/Res/" + RUNTIME_MOXTOR_SETTINGS_PATH;
    static inline const String DEFAULT_PROJECT_KEY = "__mirel__";

    static inline bool EnableLog = false;

    /// None until the tool has started.
    static inline Ref<MoxtorSettings> Instance;

    String projectKey = DEFAULT_PROJECT_KEY; // the group under which the device is discovered

    // What is about Jaeger and Sieve is kept for the desktop; the device does not read it.
    String jaegerLuaPath = "debug.jaeger.jaeger";
    String jaegerServiceUriPrefix = GetTracingAddress();
    bool enableJaeger = true;
    bool enableJaegerInEditor = false;
    bool enableJaegerUploadStats = false;
    bool enableJaegerHttpService = false;
    bool enableMoxtorRuntime = true;
    bool allowMoxtorRegisterDevice = true;
    bool allowUploadUsageData = true;
    bool enableSieve = false;
    int sieveFrameCollectThreshold = 30;
    bool sieveStartHook = false;

    /// Whoever connects can run code in the game, so the tool is off unless a run asks for it, and listens to this
    /// machine alone unless the run names another address.
    static bool IsToolOn();
    static String GetListenAddress();
    static int GetListenPort();

    /// These are none unless a run gives them.
    static String GetProbeAddress();
    static String GetTracingAddress();

    /// Only with `EnableLog`.
    static void LogProgress(const String& line);
};

/// Tells the studio how the tool is used.
class UDataReporter : public Object {
public:
    UDataReporter(const String& productName, const String& productVersion, const String& eventNamePrefix);

    /// None unless a run gives the host.
    static String LOG_FORWARD_SERVICE_URI();

    /// Milliseconds since 1970.
    static int64_t CurrentTimeStamp();

    /// In the background. The reporter's own five entries are written into the map.
    void Report(const String& eventName, Map<String, Any> parameters);

private:
    static Task Post(String address, String body);

    String m_ProductName;
    String m_ProductVersion;
    String m_EventNamePrefix;
    String m_IP = "";
};

class StaticTools {
public:
    static constexpr int MAJOR_VERSION = 1;
    static constexpr int MINOR_VERSION = 0;
    static constexpr int PATCH_VERSION = 0;
    static inline const String VERSION = fmt::format("{}.{}.{}", MAJOR_VERSION, MINOR_VERSION, PATCH_VERSION);

    /// On the editor's channel, the device listens under the first and sends under the second.
    static inline const String PLAYER_MESSAGE_ID = "B57179C7-A97A-9993-8BEE-F71F00C93DA7";
    static inline const String EDITOR_MESSAGE_ID = "03937358-FEE4-156E-1ABF-23265665AA62";

    static constexpr int MOXTOR_MS = BaseJsonRpcEndpoint::TimeoutMilliseconds;
    static constexpr int TCP_SERVER_PORT = 58000;

    /// "host:port"; none unless a run gives the host.
    static String DISCOVER_SERVICE_ADDR();

    static Ref<Moxtor::UDataReporter> UDataReporter();

    /// Without the machine's own "127.0.0.1".
    static List<String> GetDeviceIPs();
    static String GetMD5HashFromFile(const String& fileName);

    /// A POST of plain text that is already sent.
    static Ref<HttpRequest> PostText(const String& address, const String& text);
};

/// A device as the desktop lists it.
class DeviceInfoForDiscovery : public WireRecord {
public:
    String DeviceId;
    String DeviceName;
    String DeviceModel;
    String Host;
};

class TimeConvertUtils {
public:
    /// From seconds since 1970 to the device's time.
    static DateTime ConvertTimestamp(int64_t seconds);

    /// To seconds since 1970, without a change of zone.
    static int64_t ConvertDateTime(DateTime dateTime);
};

} // namespace Ostrel::Moxtor
