#pragma once

#include <gmock/gmock.h>

#include "engine/text/Format.h"
#include "engine/types/Json.h"
#include "game/core/TextManager.h"
#include "tests/support/Game.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Session.h"

/// The fixture of a screen that the demo player uses while the test plays the server.
class OfflineScreen : public testing::Test {
protected:
    /// Taps each in turn, and lets all that follows from it happen.
    void Click(std::initializer_list<String> paths) {
        for (const String& path : paths) {
            Tap(path);
            stage.Settle();
        }
    }

    /// The requests of that kind, oldest first.
    template <class Packet>
    List<Ref<Packet>> Sent() const {
        List<Ref<Packet>> packets;
        for (const Any& request : bus.Payloads(MessageID::Request_Net_Packet))
            if (const Ref<Packet> packet = request.As<Packet>()) packets.Add(packet);
        return packets;
    }

    /// Answers the latest of them.
    template <class Packet>
    void Answer(const String& json) {
        Deliver(Sent<Packet>().Last(), json);
        StepFrames(5);
    }

    template <class Packet>
    void Refuse() {
        Send(MessageID::Response_Net_Error, Sent<Packet>().Last());
        StepFrames(5);
    }

    String LastToast() const { return bus.Last(MessageID::Call_Popup_ShowToast).ToString(); }

    static std::string Text(const String& key, const auto&... arguments) {
        return Format(TextManager::GetText(key), arguments...);
    }

    const Ref<Data_User> user = LogInOffline();
    ScreenStage stage;
    BusLog bus;
};
