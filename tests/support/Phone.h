#pragma once

#include <regex>

#include "demo/native/StandInSdk.h"
#include "engine/device/Device.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "tests/support/Frames.h"

/// Makes the device an Android phone for this run, and notes what the game tells its native side.
class Phone {
public:
    using Members = Map<String, Any>;

    Phone() {
        Device::SetPlatform(Platform::Android);
        native->Heard.Add(nullptr, [texts = texts](const String& text) { texts.Add(text); });
    }

    /// The messages since the last call, as "listen event; call method {key:value}". Quotes are left out, `key:key` is
    /// written `key`, and the bridge's own questions are skipped.
    std::string Take() const {
        const List<String> lines;
        for (const String& text : texts) {
            const auto message = Json::Parse(text).As<Members>();
            if (Strings::Contains(text, "ZemraDisasterRecovery")) continue;
            const bool isSync = message.Keys()[2] == "type";
            const char* shapes[] = {isSync                       ? "sync "
                                    : message.Get("callback_id") ? "call "
                                                                 : "send ",
                                    "listen ", "unlisten "};
            const String param = message.Get("param") ? " " + Json::Write(message["param"]) : "";
            lines.Add(shapes[message["type"].To<int>()] + message["target"].ToString() +
                      Strings::Replace(param, "\"", ""));
        }
        texts.Clear();
        return std::regex_replace(Strings::Join(lines, "; ").Str(), std::regex(R"(\b(\w+):\1\b)"), "$1");
    }

    /// The parameters of all calls of a method.
    std::vector<Members> CallsOf(const String& method) const {
        std::vector<Members> calls;
        for (const String& text : texts)
            if (const auto message = Json::Parse(text).As<Members>(); message["target"] == Any(method))
                calls.push_back(message.Get("param").As<Members>());
        return calls;
    }

    const Ref<StandInSdk> native = StandInSdk::Instance();
    const List<String> texts;
};
