#include "game/devtools/remote/StaticTools.h"

#include "engine/device/Application.h"
#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "engine/net/HttpRequest.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"

namespace Ostrel::Moxtor {

namespace {

String AddressAt(const String& hostSetting, const String& before, const String& after) {
    const String host = Application::GetSetting(hostSetting);
    return host.IsEmpty() ? nullptr : before + host + after;
}

} // namespace

bool MoxtorSettings::IsToolOn() {
    return Application::GetSetting("remote-tool") == "on";
}

String MoxtorSettings::GetListenAddress() {
    return Application::GetSetting("remote-address", "127.0.0.1");
}

int MoxtorSettings::GetListenPort() {
    return Strings::ParseInt(Application::GetSetting("remote-port")).value_or(StaticTools::TCP_SERVER_PORT);
}

String MoxtorSettings::GetProbeAddress() {
    return Application::GetSetting("remote-probe");
}

String MoxtorSettings::GetTracingAddress() {
    return AddressAt("remote-tracing", "ws://", ":80/v1/endpoints/sdk/");
}

void MoxtorSettings::LogProgress(const String& line) {
    if (EnableLog) Log::Info("{}", line);
}

UDataReporter::UDataReporter(const String& productName, const String& productVersion, const String& eventNamePrefix)
    : m_ProductName(productName), m_ProductVersion(productVersion), m_EventNamePrefix(eventNamePrefix) {
    if (const List<String> addresses = StaticTools::GetDeviceIPs(); !addresses.IsEmpty()) m_IP = addresses.First();
}

String UDataReporter::LOG_FORWARD_SERVICE_URI() {
    return AddressAt("remote-reports", "http://", "/ozk/platform/logforward/pushlog");
}

int64_t UDataReporter::CurrentTimeStamp() {
    return DateTime::UtcNow().ToUnixMilliseconds();
}

void UDataReporter::Report(const String& eventName, Map<String, Any> parameters) {
    const String address = LOG_FORWARD_SERVICE_URI();
    if (!MoxtorSettings::Instance || !MoxtorSettings::Instance->allowUploadUsageData || address.IsNone()) return;
    if (!parameters) parameters = {};
    parameters.Set("product", m_ProductName);
    parameters.Set("version", m_ProductVersion);
    parameters.Set("device_id", Device::GetUniqueId());
    parameters.Set("timestamp", CurrentTimeStamp());
    parameters.Set("ip", m_IP);
    const Map<String, Any> report = {{"event", m_EventNamePrefix + eventName}, {"parameters", Json::Write(parameters)}};
    Tasks::Run(Post(address, Json::Write(report)));
}

Task UDataReporter::Post(String address, String body) {
    const Ref<HttpRequest> request = StaticTools::PostText(address, body);
    co_await request;
    if (!request->HasAnswer()) Log::Warning("{}", request->GetError());
}

String StaticTools::DISCOVER_SERVICE_ADDR() {
    const bool hasPort = Strings::Contains(Application::GetSetting("remote-discovery"), ":");
    return AddressAt("remote-discovery", "", hasPort ? "" : ":8888");
}

Ref<UDataReporter> StaticTools::UDataReporter() {
    static const auto reporter = New<Moxtor::UDataReporter>("Moxtor", VERSION, "moxtor_");
    return reporter;
}

List<String> StaticTools::GetDeviceIPs() {
    return Device::GetIPv4Addresses().FindAll([](const String& address) { return address != "127.0.0.1"; });
}

String StaticTools::GetMD5HashFromFile(const String& fileName) {
    try {
        return Md5Hex(Files::ReadBytes(fileName));
    } catch (const Error& failure) {
        Log::Error("{}{}", failure.GetMessage(), failure.GetStackText());
        throw Error("GetMD5HashFromFile() fail,error:" + failure.GetMessage());
    }
}

Ref<HttpRequest> StaticTools::PostText(const String& address, const String& text) {
    const auto request = New<HttpRequest>("POST", address);
    request->SetBody(ToBytes(text), "text/plain; charset=utf-8");
    return request->Send();
}

DateTime TimeConvertUtils::ConvertTimestamp(int64_t seconds) {
    return DateTime::FromUnixSeconds(seconds).ToLocal();
}

int64_t TimeConvertUtils::ConvertDateTime(DateTime dateTime) {
    return (dateTime - DateTime::FromUnixSeconds(0)).Ticks / TimeSpan::TicksPerSecond;
}

} // namespace Ostrel::Moxtor
