#pragma once

#include "game/net/Packet_Base.h"
#include "game/player/Data_User.h"
#include "game/player/UserController.h"
#include "tests/support/StandInServer.h"

// Two ways to have a player logged in, each in one line:
//
//     const Ref<Data_User> wren = LogInOffline();   // at once; the test plays the server with `Deliver`
//     Session game;                                 // against a stand-in server of its own

/// Puts the player's controller on the bus, holding `DemoPlayer(changes)`.
Ref<Data_User> LogInOffline(const String& changes = "{}");

void SetRequest(const Ref<Network::Packet_Base>& packet, const String& requestJson);

/// A packet whose request is given as JSON: `Asking<Packet_Gacha>(R"({"count":10})", gachaId)`.
template <class T>
Ref<T> Asking(const String& requestJson, const auto&... pathArgument) {
    const auto packet = New<T>(pathArgument...);
    SetRequest(packet, requestJson);
    return packet;
}

/// Gives the packet this answer and hands it round at once: to the player's controller, then to the screens.
void Deliver(const Ref<Network::Packet_Base>& packet, const String& answerJson);

/// A stand-in server, and on the bus the transport, the lobby channel, the local answers and the player's controller.
class Session {
public:
    struct AtTitle {};

    /// Logs the server's demo player in (demo/server/game/demo.js), with changes as for `StandInServer::ChangePlayer`.
    explicit Session(const std::string& changes = "{}");
    /// Nobody is logged in yet.
    explicit Session(AtTitle);

    /// Touches the title and steps until all data has come.
    void LogIn();
    /// Sends the packet and steps until it is back. False if it came back as an error.
    bool Ask(const Ref<Network::Packet_Base>& packet);

    Ref<Data_User> User() const { return Controller->UserData; }

    StandInServer Server;
    Ref<UserController> Controller;
};
