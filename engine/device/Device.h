#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

enum class Platform { Desktop, Android, IPhone };

enum class DeviceKind { Desktop, Handheld };

/// Files store languages by these names.
enum class SystemLanguage { Unknown, Chinese, English, Japanese, Korean };

/// What the game has asked of the world outside. A window sees to it; without one, as in tests, nothing does.
struct DeviceRequests {
    List<String> addresses;
    bool vibration = false;
};

/// The machine that the game runs on. No text of it holds a line break, so all can go into the header of a request.
class Device {
public:
    /// A setting, so that a desktop can take the phones' roads.
    static Platform GetPlatform();
    static void SetPlatform(Platform platform);

    /// As the servers know it: "Android", "IPhonePlayer" or "Desktop".
    static String GetPlatformName();
    static bool IsMobile() { return GetPlatform() != Platform::Desktop; }
    static DeviceKind GetKind() { return IsMobile() ? DeviceKind::Handheld : DeviceKind::Desktop; }

    /// 32 hex digits, the same in every run with this user's folder and of no use to other programs.
    static String GetUniqueId();

    /// The same kind of text for the whole machine, but never to be stored or sent: a key for what only it shall read.
    static String GetSecret();

    static String GetName();
    static String GetModel();
    static String GetOperatingSystem();
    static String GetProcessor();
    static bool Is64Bit() { return sizeof(void*) == 8; }

    /// Dotted, in the order of the network interfaces, the machine's own "127.0.0.1" included.
    static List<String> GetIPv4Addresses();

    /// 0 to 1; 1 without a battery.
    static float GetBatteryLevel();

    static String GetClipboard();
    static void SetClipboard(const String& text);

    /// In the browser. Anything but an http or https address is logged and left.
    static void OpenAddress(const String& address);
    static void Vibrate();

    /// What has been asked since the last call.
    static DeviceRequests TakeRequests();

    /// Whether the screen is kept from dimming and locking.
    static bool IsKeptAwake();
    static void SetKeptAwake(bool awake);

    static void Reset();
};
