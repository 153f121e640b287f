/*
 * Sets up a logged-in player in two ways. Offline, a controller alone on the bus gets ready user
 * data, and the test hands answers over by message. With a session, the game's network components
 * talk over HTTP to a server process that the session owns; messages start each exchange, and
 * frames are stepped until the bus shows its end.
 */
#include "tests/support/Session.h"

#include "engine/device/Application.h"
#include "engine/scene/GameObject.h"
#include "engine/types/Json.h"
#include "game/net/LocalNetworkController.h"
#include "game/net/NetworkController.h"
#include "game/net/lobby/NetworkController_Lobby.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/Players.h"

#include <algorithm>

using enum MessageID;

Ref<Data_User> LogInOffline(const String& changes) {
    const auto controller = GameObject::Create("UserController")->AddComponent<UserController>();
    return controller->UserData = DemoPlayer(changes);
}

void SetRequest(const Ref<Network::Packet_Base>& packet, const String& requestJson) {
    // The packet's present request is read only for its runtime type, so that the JSON becomes the
    // request class of this very packet.
    const TypeInfo& record = *Any(packet->RequestData()).GetType();
    packet->SetRequestData(Json::Read(requestJson, record).As<Network::Packet_Base::Request>());
}

void Deliver(const Ref<Network::Packet_Base>& packet, const String& answerJson) {
    packet->SetResponseJsonText(answerJson);
    packet->ResponseCode = 0;
    MessageManager::SendMessageImmediate(Response_Net_UserDataUpdate, packet);
    MessageManager::SendMessageImmediate(Response_Net_Packet, packet);
}

Session::Session(AtTitle) {
    // The address must be set before the message below tells the network components to take it up.
    Application::SetSetting("server", Server.GetUrl());
    const auto services = GameObject::Create("Services");
    services->AddComponent<NetworkController>();
    services->AddComponent<NetworkController_Lobby>();
    services->AddComponent<LocalNetworkController>();
    Controller = services->AddComponent<UserController>();
    MessageManager::SendMessageImmediate(Event_Net_UpdateServerURL);
    MessageManager::SendMessageImmediate(Call_Info_UserData);
}

Session::Session(const std::string& changes) : Session(AtTitle()) {
    // This must come before the login, because the changes apply to players who are yet to be
    // made.
    Server.ChangeNewPlayers(changes);
    LogIn();
}

void Session::LogIn() {
    // Listening starts before the touch, so an answer sent during that very call is not missed.
    const BusLog end{Event_Login_SyncEnd, Response_Net_Error};
    MessageManager::SendMessageImmediate(Event_Intro_OnClick_TouchToStart);
    if (!StepWhileWaiting([&] { return !end.All().empty(); }) || end.Count(Response_Net_Error) > 0)
        throw Error("the login has not come to its end");
}

bool Session::Ask(const Ref<Network::Packet_Base>& packet) {
    const BusLog back{Response_Net_Packet, Response_Net_Error};
    // Only this packet counts, as others may come back on the bus while it is under way.
    const auto hasComeAs = [&](MessageID id) { return std::ranges::count(back.Payloads(id), Any(packet)) > 0; };
    MessageManager::SendMessageImmediate(Request_Net_Packet, packet);
    if (!StepWhileWaiting([&] { return hasComeAs(Response_Net_Packet) || hasComeAs(Response_Net_Error); }))
        throw Error("no answer to " + packet->WebPath);
    return hasComeAs(Response_Net_Packet);
}
