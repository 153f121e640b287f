/*
 * Answers questions about the machine from the kernel, system files, the network interfaces and
 * SDL, and holds what the game asks of the world outside until somebody collects it. The platform,
 * the requests, the clipboard and the wish to stay awake share one state. `OpenAddress` and
 * `Vibrate` merely note a request there; it takes effect once `TakeRequests` has handed it on.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <arpa/inet.h>
#include <ifaddrs.h>
#include <sys/utsname.h>

#include <fstream>
#include <regex>

#include "engine/device/Application.h"
#include "engine/files/Cipher.h"
#include "engine/files/Folders.h"
#include "engine/net/Url.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"

namespace {

struct DeviceState {
    Platform platform = Platform::Desktop;
    DeviceRequests requests;
    String clipboard = ""; // while there is no window system to keep it
    bool keptAwake = false;
};

// Made at the first call and not destroyed at exit, so other static objects can still use it while
// they are built or torn down.
DeviceState& State() {
    static auto* state = new DeviceState;
    return *state;
}

// The parameter is unsigned on purpose: as signed chars, the bytes of UTF-8 text from 0x80 up
// would be negative and count as controls.
bool IsControl(unsigned char character) {
    return character < ' ' || character == 0x7F;
}

String WithoutControls(std::string text) {
    std::erase_if(text, IsControl);
    return text;
}

/// What the pattern's group holds in the first line of a system file that matches.
String ReadFact(const char* file, const char* pattern, const String& fallback) {
    // The pattern has to fit the whole line, not a part of it. A file that cannot be opened yields
    // no lines, so it ends in the fallback too.
    const std::regex expression(pattern);
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);)
        if (std::smatch match; std::regex_match(line, match, expression)) return WithoutControls(match[1]);
    return fallback;
}

utsname AskKernel() {
    // Zeroed first, so a failed call leaves empty texts instead of stray bytes.
    utsname facts{};
    uname(&facts);
    return facts;
}

// The host name stands in where the file is missing or empty; renaming such a machine changes both
// the id and the secret.
String MachineId() {
    return ReadFact("/etc/machine-id", "(.+)", Device::GetName());
}

} // namespace

Platform Device::GetPlatform() {
    return State().platform;
}

void Device::SetPlatform(Platform platform) {
    State().platform = platform;
}

String Device::GetPlatformName() {
    return GetPlatform() == Platform::IPhone ? "IPhonePlayer" : EnumName(GetPlatform());
}

String Device::GetUniqueId() {
    // A change of identifier, user folder or machine gives another id.
    return Md5Hex(ToBytes(Application::GetIdentifier() + Folders::GetUser() + MachineId()));
}

String Device::GetSecret() {
    // The user folder is left out, so the text stays the same when that folder changes; the prefix
    // sets it further apart from the id.
    return Md5Hex(ToBytes("secret of " + Application::GetIdentifier() + MachineId()));
}

String Device::GetName() {
    return WithoutControls(AskKernel().nodename);
}

String Device::GetModel() {
    return ReadFact("/sys/devices/virtual/dmi/id/product_name", R"(\s*(\S.*?)\s*)", "PC");
}

String Device::GetOperatingSystem() {
    const utsname kernel = AskKernel();
    // The pattern takes the quotes as optional and keeps them out of the group.
    const String product = ReadFact("/etc/os-release", R"re(PRETTY_NAME="?([^"]+)"?)re", kernel.sysname);
    return WithoutControls(fmt::format("{}, kernel {}", product, kernel.release));
}

String Device::GetProcessor() {
    return ReadFact("/proc/cpuinfo", R"(model name\s*: (.+))", AskKernel().machine);
}

List<String> Device::GetIPv4Addresses() {
    const List<String> addresses;
    ifaddrs* first = nullptr;
    // Nothing has been allocated when this fails, so there is nothing to free.
    if (getifaddrs(&first) != 0) return addresses;
    // An interface may come without an address, hence the null check before the family is read.
    for (const ifaddrs* entry = first; entry; entry = entry->ifa_next)
        if (entry->ifa_addr && entry->ifa_addr->sa_family == AF_INET)
            addresses.Add(inet_ntoa(reinterpret_cast<const sockaddr_in*>(entry->ifa_addr)->sin_addr));
    freeifaddrs(first);
    return addresses;
}

float Device::GetBatteryLevel() {
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    // SDL gives -1 when it cannot tell the charge. A reading of 55 becomes 0.55.
    return percent < 0 ? 1 : percent / 100.0f;
}

String Device::GetClipboard() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return State().clipboard;
    // SDL allocates this text for the caller. The temporary owner frees it after the returned
    // `String` has been made.
    return std::unique_ptr<char, decltype(&SDL_free)>(SDL_GetClipboardText(), SDL_free).get();
}

void Device::SetClipboard(const String& text) {
    State().clipboard = text.Str();
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.Str().c_str());
}

void Device::OpenAddress(const String& address) {
    if (!Url::IsHttp(address))
        return Log::Error("\"{}\" is not opened: it is no web address", WithoutControls(address));
    State().requests.addresses.Add(address);
}

void Device::Vibrate() {
    State().requests.vibration = true;
}

DeviceRequests Device::TakeRequests() {
    // Reading and emptying are one step, so no request is handed out twice.
    return std::exchange(State().requests, {});
}

bool Device::IsKeptAwake() {
    return State().keptAwake;
}

void Device::SetKeptAwake(bool awake) {
    State().keptAwake = awake;
}

void Device::Reset() {
    // The platform goes back to `Desktop` as well, along with requests, clipboard and wakefulness.
    State() = {};
}
