#include "game/net/NetworkController.h"

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/net/HttpRequest.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/net/packets/HeroPackets.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/packets/UserPackets.h"
#include "tests/game/net/AllPackets.h"
#include "tests/game/net/Wired.h"
#include "tests/support/LogWatch.h"

using namespace Network;
using enum MessageID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Fault = StandInServer::Fault;

namespace {

using Transport = Wired;

// The answer repeats the text, so a test can tell by it which request was served.
Ref<Packet_ProfileMessage> Greeting(const String& text) {
    const auto packet = New<Packet_ProfileMessage>();
    packet->Request->profile_message = text;
    return packet;
}

const char* const GreetingPath = "/user/profile/message";

/// Whether the dialog's button ends the game.
bool Quits(const Any& dialog) {
    // Clears an earlier quit, so that the result comes from this dialog's button alone.
    Application::Reset();
    dialog.As<Msg_Popup>()->CallBack(true, 0);
    return Application::IsQuitting();
}

} // namespace

TEST_F(Transport, SendsHeadersAndAnEncipheredBody) {
    SignIn();
    const auto greeting = Ask(Greeting("등불 <3"));
    EXPECT_EQ(greeting->ResponseCode, 0);
    EXPECT_EQ(greeting->Response->profile_message, "등불 <3");

    const Map<String, Any> headers = server.GetRequests(GreetingPath).at(0).headers;
    // The request may carry other headers too, so only those with the game's prefix are compared,
    // in their order.
    const auto own = headers.Keys().FindAll([](const String& name) { return name.Str().starts_with("x-qx-"); });
    EXPECT_THAT(own, ElementsAre("x-qx-id", "x-qx-credential", "x-qx-channel", "x-qx-version", "x-qx-os"));
    EXPECT_EQ(headers["x-qx-id"], server.GetPlayer("user_id"));
    EXPECT_EQ(headers["x-qx-channel"].ToString(), "google");
    EXPECT_EQ(headers["x-qx-version"].ToString(), "101007004");
    EXPECT_EQ(headers["x-qx-os"].ToString(), Device::GetOperatingSystem());
    EXPECT_EQ(headers["content-type"].ToString(), "application/json");

    // This packet has no body, so it goes without a content type but still states a length of
    // zero.
    Ask(New<Packet_UserCheckDaily>());
    const Map<String, Any> bare = server.GetRequests("/user/check-daily").at(0).headers;
    EXPECT_FALSE(bare.ContainsKey("content-type"));
    EXPECT_EQ(bare["content-length"].ToString(), "0");
}

TEST_F(Transport, TheServerKnowsEveryRoute) {
    // Goes straight to the server with a bare HttpRequest, past the transport, so the plain HTTP
    // status can be seen.
    const auto statusOf = [&](const String& method, const String& path) {
        const auto request = New<HttpRequest>(method, server.GetUrl() + "/api" + path.Str())->Send();
        EXPECT_TRUE(StepWhileWaiting([&] { return request->IsDone(); }));
        return request->GetStatus();
    };
    // Shows that the server does refuse a route it lacks; otherwise the 200s below would prove
    // nothing.
    ASSERT_EQ(statusOf("PUT", "/setting"), 404);
    for (const Ref<Packet_Base>& packet : MakeAllPackets())
        EXPECT_EQ(statusOf(packet->WebRequest, packet->WebPath), 200) << packet->WebPath; // with a code in the body
}

TEST_F(Transport, EverythingThatCanBeFetchedIsReadable) {
    SignIn();
    EXPECT_TRUE(Ask(New<Packet_Login>())->Response);
    // A ResponseData that is not null shows that the body was read into the packet's own type.
    for (const Ref<Packet_Base>& packet : MakeAllPackets())
        if (packet->WebRequest == "GET") EXPECT_TRUE(Ask(packet)->ResponseData()) << packet->WebPath;
}

TEST_F(Transport, OneRequestAtATimeAndThePlayersDataHearsFirst) {
    SignIn();
    // The delay would let the second packet overtake the first if both were sent at once.
    server.InjectFault(GreetingPath, {.kind = Fault::Delay, .seconds = 0.2f});
    const auto slow = Greeting("first"), quick = Greeting("second");
    const BusLog answers{Response_Net_UserDataUpdate, Response_Net_Packet};
    Send(Request_Net_Packet, slow);
    Ask(quick);

    // For each packet the data update comes before the answer, so receivers of the answer find the
    // player's data up to date.
    EXPECT_THAT(answers.Ids(), ElementsAre(Response_Net_UserDataUpdate, Response_Net_Packet,
                                           Response_Net_UserDataUpdate, Response_Net_Packet));
    EXPECT_THAT(answers.Payloads(Response_Net_Packet), ElementsAre(Any(slow), Any(quick)));
    EXPECT_EQ(server.GetPlayer("profile_message").ToString(), "second");
}

TEST_F(Transport, TheFifthAttemptStillCounts) {
    SignIn();
    for (const Fault::Kind kind : {Fault::BadGateway, Fault::CutShort, Fault::Closed}) {
        const size_t before = server.GetRequests(GreetingPath).size();
        const String text = fmt::format("after {}", int(kind));
        // Four of the five attempts fail, so the last one allowed brings the answer.
        server.InjectFault(GreetingPath, {.kind = kind, .count = 4, .applied = true});
        const auto greeting = Ask(Greeting(text));
        ASSERT_EQ(greeting->ResponseCode, 0) << text;
        EXPECT_EQ(greeting->Response->profile_message, text);
        // The server's record grows with each kind of fault, so only the difference counts.
        EXPECT_EQ(server.GetRequests(GreetingPath).size() - before, 5u) << text;
    }
}

TEST_F(Transport, GivesUpAfterFiveAttemptsASecondApartAlsoWhilePaused) {
    SignIn();
    // With the scale at zero, a wait measured in scaled time would never end and the retries would
    // stop.
    Time::SetScale(0);
    server.InjectFault(GreetingPath, {.kind = Fault::BadGateway, .count = 5});
    BusLog bus;
    Send(Request_Net_Packet, Greeting("lost"));
    Send(Request_Net_Packet, Greeting("behind it"));
    // The last entry so far is the second send, which makes its frame the start of the
    // measurement.
    const int start = bus.All().back().frame;
    bus.Clear();
    Await({Call_Popup_ShowDialog_OK});

    // Input is unlocked before the dialog is shown, as its button has to be usable while the rest
    // of the game stands still.
    EXPECT_THAT(bus.Ids(), ElementsAre(Call_InputEvent_Unlock, Call_InputEvent_BackKey_Lock, Call_Net_DisableInputLock,
                                       Call_Popup_ShowDialog_OK));
    // Counted in frames, because scaled time does not move here.
    EXPECT_GE((bus.All().back().frame - start) * FrameSeconds, 5);
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_OK).As<Msg_Popup>()->Text, TextManager::GetText("ui_check_network"));
    EXPECT_TRUE(Quits(bus.Last(Call_Popup_ShowDialog_OK)));

    Send(Request_Net_Packet, Greeting("after the dialog"));
    // Longer than a whole series of attempts takes, so a sixth request, from the packet behind or
    // from the new one, would show.
    StepSeconds(6);
    Http::Drain(1);
    EXPECT_EQ(server.GetRequests(GreetingPath).size(), 5u);
    EXPECT_EQ(bus.Count(Call_Popup_ShowDialog_OK), 1);
}

TEST_F(Transport, NeverSendsAgainBecauseAnAnswerIsSlow) {
    SignIn();
    // The delay is taken from the request's own stall limit and lies two seconds beyond it, so it
    // stays too long even if that limit changes.
    server.InjectFault(GreetingPath, {.kind = Fault::Delay, .seconds = New<HttpRequest>("GET", "")->StallSeconds + 2});
    const BusLog bus{Response_Net_Packet};
    Send(Request_Net_Packet, Greeting("slow"));
    ASSERT_TRUE(StepWhileWaiting(
        [&] {
            Http::Drain(0.1f);
            return !bus.All().empty();
        },
        90));
    // A second request would mean that the greeting was sent again while the server was still
    // working on it.
    EXPECT_EQ(server.GetRequests(GreetingPath).size(), 1u);
}

TEST_F(Transport, AnUnreadableAnswerIsAnErrorAndTheNextRequestLeaves) {
    SignIn();
    for (const Fault::Kind kind : {Fault::Unavailable, Fault::HalfBody, Fault::WrongCipher}) {
        SCOPED_TRACE(kind);
        // Only this kind carries a failing HTTP status, which is logged in addition to the
        // unreadable body.
        if (kind == Fault::Unavailable) ExpectError("HTTP status code: 503/503");
        ExpectError("Unreadable answer");
        server.InjectFault(GreetingPath, {.kind = kind});
        const BusLog bus;
        const auto spoilt = Greeting("spoilt"), next = Greeting("next");
        Send(Request_Net_Packet, spoilt);
        Ask(next);

        // The spoilt packet ends as an error and the one behind it as an answer, so each gets
        // exactly one outcome and the queue moves on.
        EXPECT_THAT(bus.Payloads(Response_Net_Error), ElementsAre(Any(spoilt)));
        EXPECT_THAT(bus.Payloads(Response_Net_Packet), ElementsAre(Any(next)));
        EXPECT_NE(spoilt->ResponseCode, 0);
        // The dialog names -1 for all three kinds, as no code could be read from the body.
        EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_Error).As<Msg_Popup>()->Value1.ToString(), "code:-1");
    }
}

TEST_F(Transport, EachCodeHasItsReaction) {
    AllowMissingContent();
    using Ids = std::vector<MessageID>;
    // General errors leave the game running. Fatal ones free the input first, and their dialog's
    // button quits.
    const Ids general = {Call_Popup_ShowDialog_Error, Response_Net_Error};
    const Ids fatal = {Call_InputEvent_Unlock, Call_InputEvent_BackKey_Lock, Call_Net_DisableInputLock,
                       Call_Popup_ShowDialog_Error, Response_Net_Error};
    // Positive numbers are sent as HTTP statuses and negative ones as codes inside the body. The
    // expected lists give the messages in their order.
    const std::pair<int, Ids> reactions[] = {
        {-116, {Call_Popup_ShowDialog_LackPDiamond, Response_Net_Error}},
        {-104, {Call_Popup_ShowDialog_LackHeart, Response_Net_Error}},
        {-103, {Call_Popup_ShowDialog_LackDiamond, Response_Net_Error}},
        {-22, {Response_Net_Error}},
        {-102, general},
        {-777, general},
        {500, general},
        {-12, fatal},
        {-2, fatal},
        {-1, fatal},
        {401, fatal},
    };
    SignIn();
    for (const bool dialogs : {true, false}) {
        // With dialogs switched off, the error response is the only message left for any code.
        Send(Call_Net_Error_PopupEnable, dialogs);
        for (const auto& [code, expected] : reactions) {
            SCOPED_TRACE(code);
            ExpectError(code > 0 ? fmt::format("HTTP status code: {0}/{0}", code)
                                 : fmt::format("[RES] Error:{}", code));
            server.InjectFault(GreetingPath, {.kind = code > 0 ? Fault::HttpStatus : Fault::Code, .status = code});
            const auto packet = Greeting("refused");
            Send(Request_Net_Packet, packet);
            // Made after the send, so that the request itself is not among the messages.
            const BusLog bus;
            Await({Response_Net_Error});

            EXPECT_EQ(bus.Ids(), dialogs ? expected : Ids{Response_Net_Error});
            // A failing HTTP status does not become the packet's code: 500 gives 1, while -104
            // stays -104.
            EXPECT_EQ(packet->ResponseCode, code > 0 ? 1 : code);
            EXPECT_FALSE(packet->Response);
            // Checked in the first round only. The 401 at the end of that round clears the
            // credential, which then stays empty throughout the second.
            if (dialogs) EXPECT_EQ(NetworkController::Credential().IsEmpty(), code == 401);
            // Empty when no error dialog was sent, as for -104, which has a dialog of its own, or
            // with dialogs switched off.
            if (const Any dialog = bus.Last(Call_Popup_ShowDialog_Error)) {
                // There is no text for -777, so the number itself is shown.
                EXPECT_EQ(packet->Error, code == -777 ? "Error[-777]" : TextManager::GetErrorText(code));
                EXPECT_EQ(dialog.As<Msg_Popup>()->Text, packet->Error);
                EXPECT_EQ(Quits(dialog), expected == fatal);
            }
        }
    }
}

TEST_F(Transport, MaintenanceShowsItsScreenAndEndsAllTraffic) {
    // Maintenance can be told by a code in the body or by the HTTP status, and both must lead to
    // the same messages.
    for (const auto& [kind, message] : {std::pair{Fault::Code, "Back at noon"}, {Fault::HttpStatus, ""}}) {
        // A transport that has met maintenance sends nothing more, so each round needs a new one.
        // The frame after it lets the old one go before the new one listens.
        transport->GetGameObject()->Destroy();
        StepFrames();
        transport = GameObject::Create("Transport")->AddComponent<NetworkController>();
        // The new transport has no address yet, and without one the packet would only wait.
        Send(Event_Net_UpdateServerURL);
        server.ChangeSettings(fmt::format(R"({{"service_maintenance": "{}"}})", message));
        ExpectError("503");
        server.InjectFault("", {.kind = kind, .status = 503});
        Send(Request_Net_Packet, New<Packet_Heroes>());
        const BusLog bus;
        Await({Event_Net_ServiceMaintenance});
        // Sent after the end of traffic: its own request is the last message in the log, nothing
        // answers it, and the server never sees it.
        Send(Request_Net_Packet, New<Packet_Setting>());
        StepFrames(30);

        EXPECT_THAT(bus.Ids(), ElementsAre(Call_InputEvent_Unlock, Call_InputEvent_BackKey_Lock,
                                           Call_Net_DisableInputLock, Call_UI_Push_Popup, Call_UI_MessageAfterPush,
                                           Event_Net_ServiceMaintenance, Request_Net_Packet));
        // The screen is pushed first and gets its text in a second message: the one from the
        // server's settings, or the game's text for 503 when there is none.
        EXPECT_EQ(bus.Last(Call_UI_Push_Popup).ToString(), "UIInspection");
        EXPECT_EQ(bus.Last(Call_UI_MessageAfterPush).As<Msg_DeliveryData>()->SendMessageData.ToString(),
                  *message ? message : TextManager::GetErrorText(503));
        EXPECT_THAT(server.GetRequests("/setting"), IsEmpty());
    }
}

TEST_F(Transport, AStartsTokenGoesIntoOneCompletion) {
    SignIn();
    const auto start = New<Packet_StageStart>(1011);
    const auto first = New<Packet_StageComplete>(1011), second = New<Packet_StageComplete>(1011);
    first->Request->star = 0;
    first->Request->playtime = 30;
    // Has to be overwritten. The start's token is spent on the first completion, so this one
    // leaves with an empty token and not with the sender's.
    second->Request->token = "of the sender";
    ExpectError("[RES] Error:"); // no battle runs any more
    // All three are queued before any answer is in, so the token can only be filled in when a
    // completion leaves, not when it is asked for.
    Send(Request_Net_Packet, start);
    Send(Request_Net_Packet, first);
    Ask(second);

    ASSERT_EQ(start->ResponseCode, 0);
    const auto tokenOf = [&](int index) {
        return server.GetRequests("/stage/v1/1011/complete").at(index).body.As<Map<String, Any>>()["token"].ToString();
    };
    EXPECT_FALSE(tokenOf(0).IsEmpty());
    EXPECT_EQ(tokenOf(0), start->Response->stage->token);
    EXPECT_EQ(tokenOf(1), "");
}

TEST_F(Transport, APacketWaitsForTheFirstAddress) {
    const auto early = New<Packet_Setting>();
    ExpectError("URL NULL");
    // The missing address is logged as an error, but the packet stays in the queue and leaves as
    // soon as an address is set.
    Send(Request_Net_Packet, early);
    StepFrames(3);

    Send(Event_Net_SetServerURL, server.GetUrl());
    Await({Response_Net_Packet});
    EXPECT_EQ(early->Response->latest_version, 43);
}

TEST_F(Transport, ALogoutBeforeTheFirstAddressIsDropped) {
    Send(Request_Net_Packet, New<Packet_UserLogout>());
    Send(Event_Net_SetServerURL, server.GetUrl());
    // Requests leave one at a time and in order, so a logout still in the queue would have reached
    // the server before this one is answered.
    Ask(New<Packet_Setting>());
    EXPECT_THAT(server.GetRequests("/user/logout"), IsEmpty());
}

TEST_F(Transport, NeitherBeingSwitchedOffNorAFailingReceiverBlocksTheQueue) {
    SignIn();
    const auto inFlight = Greeting("in flight"), waiting = Greeting("waiting");
    Send(Request_Net_Packet, inFlight);
    Send(Request_Net_Packet, waiting);
    // Switched off with one request under way: its answer is still delivered, but the packet
    // behind it does not leave.
    transport->GetGameObject()->SetActive(false);
    Await({Response_Net_Packet});
    StepFrames(30);
    EXPECT_EQ(server.GetRequests(GreetingPath).size(), 1u);

    transport->GetGameObject()->SetActive(true);
    // Stands for a dialog that fails to open. The exception is thrown in the middle of handling
    // the error code.
    MessageManager::Instance()->AddListener(
        Call_Popup_ShowDialog_LackHeart,
        {nullptr, [](MessageID, const Any&, const Any&) { throw Error("no dialog"); }});
    ExpectError("[RES] Error:-104");
    ExpectError("no dialog");
    // Set before the next frame, so it meets the packet that has been waiting and not the last
    // one.
    server.InjectFault(GreetingPath, {.kind = Fault::Code, .status = -104});
    // The last packet is answered, which shows that the exception did not leave the queue stuck
    // behind the failed one.
    EXPECT_EQ(Ask(Greeting("last"))->ResponseCode, 0);
    EXPECT_EQ(waiting->ResponseCode, -104);
}

TEST_F(Transport, ARequestOutlivesTheTransportButItsAnswerDoesNot) {
    SignIn();
    Send(Request_Net_Packet, New<Packet_UserLogout>());
    // Begins after the request was sent, so an entry could only come from an answer.
    const BusLog bus;
    transport->GetGameObject()->Destroy();
    // The request has to reach the server even though its sender is gone. The frames after it give
    // a late answer time to show up.
    ASSERT_TRUE(StepWhileWaiting([&] { return !server.GetRequests("/user/logout").empty(); }));
    StepFrames(30);
    EXPECT_THAT(bus.Ids(), IsEmpty());
}

TEST_F(Transport, ANullReferenceSwitchesItOff) {
    Send(Event_Net_UpdateServerURL);
    Send(Event_Exception_NullReferenceException);
    // Without the network a login would be answered locally, so the missing response shows that
    // the transport itself is off.
    transport->NetworkMode = false;
    const auto login = New<Packet_Login>();
    Send(Request_Net_Packet, login);
    StepFrames(5);
    EXPECT_FALSE(login->Response);
}

TEST_F(Transport, TheFirstSettingChoosesTheServerType) {
    // Entries are split at # and the one for 1.7.4 gives the type: with 1.7.3 mirel=10 and 1.7.4
    // mirel=1 it is 1. With no such entry the type is 0. A leading 1 lets a developer choose
    // instead, while other players still get the entry's 10. Unreadable entries are passed over.
    const struct {
        const char* customData;
        int developer;
        MessageID outcome;
        int type;
    } cases[] = {
        {"", 1, Event_Net_UpdateServerURL, 0},
        {"0#1.7.3 mirel=10#1.7.4 mirel=1", 1, Event_Net_UpdateServerURL, 1},
        {"1#1.7.4 mirel=10", 0, Event_Net_UpdateServerURL, 10},
        {"1#1.7.4 mirel=10", 1, Call_Logo_ShowServerSelection, 5},
        {"0#1.7.5 mirel=1", 0, Event_Net_UpdateServerURL, 0},
        {"1.7.4 mirel=10#junk#1.7.4 mirel=x#1.7.4 mirel=1", 0, Event_Net_UpdateServerURL, 1},
    };
    for (const auto& [customData, developer, outcome, type] : cases) {
        SCOPED_TRACE(customData);
        server.ChangeSettings(fmt::format(R"({{"client_custom_data": "{}"}})", customData));
        SaveManager::SetInt(SaveManager::Key::Developer, developer);
        // No entry gives 5, so finding it afterwards means that nothing was chosen, as when the
        // selection is shown.
        GameDefine::Instance()->ServerType = 5;
        const BusLog bus{Event_Net_UpdateServerURL, Call_Logo_ShowServerSelection};
        Send(Call_Net_ServerSetting);
        Ask(New<Packet_Setting>()); // a later one, which chooses nothing
        StepFrames(2);
        EXPECT_THAT(bus.Ids(), ElementsAre(outcome));
        EXPECT_EQ(GameDefine::Instance()->ServerType, type);
    }
}

TEST_F(Transport, TheServerTypeChoosesTheAddress) {
    Application::SetSetting("server", "");
    Application::SetSetting("game-server-live", server.GetUrl());
    const StandInServer beta;
    Application::SetSetting("game-server-beta", beta.GetUrl());
    server.ChangeSettings(R"({"client_custom_data": "0#1.7.4 mirel=1"})");

    Send(Call_Net_ServerSetting);
    Await({Event_Net_UpdateServerURL});
    Ask(New<Packet_Setting>());
    // The first setting comes from the live server and names type 1, so the next packet goes to
    // the beta server. Each has seen one request.
    EXPECT_EQ(server.GetRequests().size(), 1u);
    EXPECT_EQ(beta.GetRequests().size(), 1u);
}

TEST_F(Transport, WithoutTheNetworkOnlyTheLoginIsAnswered) {
    transport->NetworkMode = false;
    const BusLog answered{Response_Net_Packet, Response_Net_Error};
    for (const Ref<Packet_Base>& packet : MakeAllPackets()) Send(Request_Net_Packet, packet);
    StepFrames(140);

    std::vector<PacketID> ids;
    for (const Any& packet : answered.Payloads(Response_Net_Packet)) ids.push_back(packet.As<Packet_Base>()->PacketID);
    // The login and eight more packets are answered on the device. The others get neither an
    // answer nor an error, and none reaches the server.
    EXPECT_THAT(ids, testing::UnorderedElementsAre(PacketID::Login, PacketID::Heroes, PacketID::StageInfo,
                                                   PacketID::Achievements, PacketID::Notices, PacketID::UserAttendances,
                                                   PacketID::GameEvents, PacketID::GetVaults, PacketID::EventMissions));
    EXPECT_EQ(answered.Count(Response_Net_Error), 0);
    EXPECT_THAT(server.GetRequests(), IsEmpty());
    EXPECT_THAT(GameLog(), HasSubstr("[LOCAL REQ] [POST]/user/name\n{\"name\":\"\"}"));
}
