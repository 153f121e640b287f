#pragma once

#include <gmock/gmock.h>

#include "engine/device/Application.h"
#include "game/core/LogManager.h"
#include "game/core/SaveManager.h"
#include "game/net/NetworkController.h"
#include "game/net/packets/AccountPackets.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/StandInServer.h"

/// The transport, alone on the bus, and a server for it.
class Wired : public testing::Test {
protected:
    Wired() {
        Application::SetSetting("server", server.GetUrl());
        LogManager::Instance()->Init();
    }

    static void Send(MessageID id, const Any& data = nullptr) { MessageManager::SendMessageImmediate(id, data); }
    static std::string GameLog() { return LogManager::Instance()->GetLog(); }

    /// Steps until one of the messages has been delivered anew.
    static void Await(std::initializer_list<MessageID> ids) {
        const BusLog heard(ids);
        EXPECT_TRUE(StepWhileWaiting([&] { return !heard.All().empty(); }));
    }

    /// Posts the packet and waits until it is back.
    template <class T>
    static Ref<T> Ask(const Ref<T>& packet) {
        // Listening has to start before the packet is posted, or a quick reply could be missed. An
        // error ends the wait too, but only a last message that carries this very packet counts.
        const BusLog back{MessageID::Response_Net_Packet, MessageID::Response_Net_Error};
        Send(MessageID::Request_Net_Packet, packet);
        EXPECT_TRUE(StepWhileWaiting([&] { return !back.All().empty() && back.All().back().data == Any(packet); }));
        return packet;
    }

    void SignIn() {
        Send(MessageID::Event_Net_UpdateServerURL);
        const auto guest = New<Network::Packet_Guest>();
        guest->Request->account_id = "device";
        Ask(guest);
        SaveManager::SetString(SaveManager::Key::UserID, guest->Response->user_id);
        SaveManager::SetString(SaveManager::Key::Credential, guest->Response->credential);
    }

    // Declared before the transport, so it is constructed first and destroyed last.
    StandInServer server;
    Ref<NetworkController> transport = GameObject::Create("Transport")->AddComponent<NetworkController>();
};
