#include "game/net/lobby/NetworkController_Lobby.h"

#include "game/core/TextManager.h"
#include "game/core/messages/Msg_Popup.h"
#include "game/core/scenes/InputEventController.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/net/packets/ServerPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/guild/Data_Guild.h"
#include "game/player/rewards/Data_Vault.h"
#include "tests/game/net/Wired.h"
#include "tests/support/LogWatch.h"

using namespace Network;
using enum MessageID;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Fault = StandInServer::Fault;

namespace {

class LobbyChannel : public Wired {
protected:
    void SetUp() override {
        SignIn();
        // Enough to found a guild. The server's cash is what the player's data holds as Diamond.
        server.ChangePlayer(R"({"level": 30, "cash": 1000})");
    }

    static void Connect() {
        Send(Call_Net_Connect_Lobby);
        Await({Event_Net_LobbyServerConnected});
    }

    void ConnectAsPlayer() {
        // Announced before connecting, so that the first push already finds a player to change.
        Send(Event_InfoUpdate_UserData, user);
        Connect();
    }

    /// Posts the request, and gives the messages up to the frame in which it came back.
    template <class T>
    static std::vector<MessageID> AskGuild(const Ref<T>& packet) {
        Send(Request_Net_Guild, packet);
        // Made after the send, so the request itself is not in the list.
        const BusLog bus;
        // Waits for an error as well as for an answer, so a refused request ends the wait too.
        Await({Response_Net_Guild, Response_Net_GuildError, Response_Net_Error});
        return bus.Ids();
    }

    /// Gives the messages that a push causes. A notice behind it tells that it has been handled.
    std::vector<BusLog::Delivery> Push(const std::string& event, const std::string& values) {
        const BusLog bus;
        server.Push(event, values);
        server.Push("game-notice", R"(["done"])");
        EXPECT_TRUE(StepWhileWaiting([&] { return bus.Last(Event_Net_NoticeMessage) == Any("done"); }));
        // The closing notice is the last entry and is cut off.
        return {bus.All().begin(), bus.All().end() - 1};
    }

    // Created along with the fixture, so the channel is already listening when SetUp signs in.
    Ref<NetworkController_Lobby> channel = GameObject::Create("Channel")->AddComponent<NetworkController_Lobby>();
    Ref<Data_User> user = New<Data_User>();
};

// For requests that consist of a single string, such as a guild's id or a chat line.
template <class T>
Ref<T> With(const String& text) {
    const auto packet = New<T>();
    packet->SetRequestObject_String(text);
    return packet;
}

Ref<GuildPacket_Create> Founding(const String& name) {
    const auto guild = New<GuildPacket_Create::Request_Create>();
    guild->name = name;
    const auto packet = New<GuildPacket_Create>();
    packet->SetRequestObject_Create(guild);
    return packet;
}

} // namespace

TEST_F(LobbyChannel, ConnectsOnceAndAgainAfterADisconnection) {
    Connect();
    Send(Call_Net_Connect_Lobby);
    // A full exchange with the server leaves time for a second token request to show up, if the
    // repeated call had caused one.
    AskGuild(New<GuildPacket_LogIn>());
    EXPECT_EQ(server.GetRequests("/guild/token").size(), 1u);

    Send(Call_Net_Disconnect_Lobby);
    Await({Event_Net_LobbyServerDisconnected});
    EXPECT_TRUE(StepWhileWaiting([&] { return server.CountLobbyConnections() == 0; }));

    Connect();
    // Destroying the object must close the connection as well, without a call to disconnect.
    channel->GetGameObject()->Destroy();
    EXPECT_TRUE(StepWhileWaiting([&] { return server.CountLobbyConnections() == 0; }));
}

TEST_F(LobbyChannel, TheFirstOfTwoTokensStillConnects) {
    // Neither call finds an open connection, so both ask for a token. Even so, only one connection
    // may come of it.
    Send(Call_Net_Connect_Lobby);
    Send(Call_Net_Connect_Lobby);
    Await({Response_Net_UserDataUpdate});
    Await({Event_Net_LobbyServerConnected});
    EXPECT_EQ(server.GetRequests("/guild/token").size(), 2u);
    EXPECT_EQ(server.CountLobbyConnections(), 1);
}

TEST_F(LobbyChannel, ARefusedTokenLeavesRoomForAnother) {
    Send(Call_Net_Connect_Lobby);
    Await({Response_Net_UserDataUpdate});
    // Done between the token's arrival and its use: the server forgets the token, so the channel
    // presents one that is no longer valid.
    server.ChangePlayer(R"({"lobby_tokens": []})");
    ExpectError({"Looby server Error:", "The token is wrong"});
    Await({Event_Net_LobbyError});
    // Succeeds only if the refusal left the channel free to ask for a new token.
    Connect();
}

TEST_F(LobbyChannel, FoundingAGuildAppliesItAndItsPrice) {
    ConnectAsPlayer();
    const BusLog bus;
    // The comma and the braces check that a name survives being packed into the message.
    const auto create = Founding("Moths, {ltd}");
    // Other messages may come along, so only the presence of these is checked.
    EXPECT_THAT(AskGuild(create), testing::IsSupersetOf({Response_Net_Guild, Event_Net_UpdateGuildData,
                                                         Event_InfoUpdate_UserData, Call_Corvane_Event}));
    EXPECT_EQ(create->Response->Guild->name, "Moths, {ltd}");
    EXPECT_LT(user->Diamond, 1000);
    // The price is not written here: the player's amount has to match what the server has left
    // after taking it.
    EXPECT_EQ(user->Diamond, server.GetNumber("cash"));
    // Kept across the edit below, as the new notice has to appear in this same object.
    const auto guild = bus.Last(Event_Net_UpdateGuildData).As<Data_Guild>();
    EXPECT_EQ(guild->Name, "Moths, {ltd}");

    const auto terms = New<GuildPacket_Edit::Request_Edit>();
    terms->notice = "Lamps at dusk";
    const auto edit = New<GuildPacket_Edit>();
    edit->SetRequestObjedt_Edit(terms);
    AskGuild(edit);
    EXPECT_EQ(guild->Notice, "Lamps at dusk");
}

TEST_F(LobbyChannel, AGuildThatIsFoundedSlowlyHoldsNobodyUpAndCountsToo) {
    ConnectAsPlayer();
    // Longer than the input is held for a request: at 19 seconds it is still held, at 21 it is
    // free and the request is reported as overdue.
    server.InjectFault("guild/create", {.kind = Fault::Delay, .seconds = 22});
    const auto create = Founding("Moths");
    const BusLog overdue{Event_Net_GuildError};
    Send(Request_Net_Guild, create);
    StepSeconds(19);
    EXPECT_TRUE(InputEventController::IsHeldBy(create));
    StepSeconds(2);
    EXPECT_FALSE(InputEventController::IsHeldBy(create));
    EXPECT_THAT(overdue.Payloads(Event_Net_GuildError), ElementsAre(Any(create)));

    // The overdue request no longer blocks a new one. This second founding comes back with an
    // error, while the first one's late answer is still taken up and its price applied.
    EXPECT_THAT(AskGuild(Founding("Moths too")), ElementsAre(Response_Net_Error, Call_Popup_ShowToast));
    Await({Response_Net_Guild});
    EXPECT_EQ(create->Response->Guild->name, "Moths");
    EXPECT_EQ(user->Diamond, server.GetNumber("cash"));
}

TEST_F(LobbyChannel, SearchingJoiningChattingAndLeaving) {
    ConnectAsPlayer();
    const auto nowhere = New<GuildPacket_LogIn>();
    AskGuild(nowhere);
    // A player without a guild still gets a guild object, whose id is none, so callers test the id
    // and not the object.
    EXPECT_TRUE(nowhere->Response->Guild->guild_id.IsNone());

    const auto open = New<GuildPacket_GuildSearchCondition::Request_SearchCondition>();
    open->isPublic = true;
    const auto search = New<GuildPacket_GuildSearchCondition>();
    search->SetReuqsetObject_SearchCondition(open);
    AskGuild(search);
    // The next line takes the first guild, so an empty list has to end the test here.
    ASSERT_FALSE(search->Response->Guilds.IsEmpty());
    const String id = search->Response->Guilds.First()->guild_id;

    const BusLog bus;
    AskGuild(With<GuildPacket_Join>(id));
    AskGuild(With<GuildPacket_Chat>("안녕"));
    // A chat line comes back as an entry of the guild's history.
    EXPECT_EQ(bus.Last(Event_Net_UpdateGuildHistory).As<GuildHistoryInfo>()->message, "안녕");

    const auto login = New<GuildPacket_LogIn>();
    // For a member, the login also brings the whole history, after the answer itself. The chat
    // line is its last entry.
    EXPECT_THAT(AskGuild(login), ElementsAre(Response_Net_Guild, Event_Net_UpdateGuildHistories));
    EXPECT_EQ(login->Response->Guild->guild_id, id);
    EXPECT_EQ(bus.Last(Event_Net_UpdateGuildHistories).As<List<Ref<GuildHistoryInfo>>>().Last()->message, "안녕");

    AskGuild(New<GuildPacket_Leave>());
    // Leaving starts a time during which guilds are restricted for the player.
    EXPECT_GT(user->TimeLeftUntilGuildRestrict(), 0);
}

TEST_F(LobbyChannel, EachCodeHasItsReaction) {
    // Differs from the reactions to HTTP answers: -102 has a dialog of its own, -22 shows a toast,
    // and -116 gives a plain error dialog with the guild's error message.
    const std::pair<int, std::vector<MessageID>> reactions[] = {
        {-104, {Call_Popup_ShowDialog_LackHeart, Response_Net_Error}},
        {-103, {Call_Popup_ShowDialog_LackDiamond, Response_Net_Error}},
        {-102, {Call_Popup_ShowDialog_LackGold, Response_Net_Error}},
        {-22, {Call_Popup_ShowToast, Response_Net_Error}},
        {-116, {Call_Popup_ShowDialog_Error, Response_Net_GuildError}},
    };
    Connect();
    // Lives across all rounds, so the toast of -22 and the dialog of -116 can still be read after
    // the loop.
    const BusLog bus;
    for (const auto& [code, expected] : reactions) {
        server.InjectFault("guild/create", {.kind = Fault::Code, .status = code});
        const auto create = Founding("Moths");
        EXPECT_EQ(AskGuild(create), expected) << code;
        EXPECT_EQ(create->ResponseCode, code);
    }
    EXPECT_EQ(bus.Last(Call_Popup_ShowToast).ToString(), TextManager::GetText("ui_tbt_guild_name_taken"));
    EXPECT_EQ(bus.Last(Call_Popup_ShowDialog_Error).As<Msg_Popup>()->Value1.ToString(), "code:-116");
}

TEST_F(LobbyChannel, AnAcknowledgementWithoutItsValuesIsLoggedAndFreesTheSlot) {
    ConnectAsPlayer();
    // A status of 0 reports success but brings no guild, so the failure only comes up when the
    // answer is applied.
    server.InjectFault("guild/create", {.kind = Fault::Code, .status = 0});
    ExpectError("OnCallback:");
    EXPECT_THAT(AskGuild(Founding("Moths")), ElementsAre(Response_Net_Guild));
    // Would not be answered if the faulty acknowledgement had left the guild's request open.
    EXPECT_THAT(AskGuild(New<GuildPacket_GuildSearchWaiting>()), ElementsAre(Response_Net_Guild));
}

TEST_F(LobbyChannel, OneRequestOfEachKindIsOpenAtATime) {
    Connect();
    // Keeps the first guild request open while the other two are sent.
    server.InjectFault("guild/signin", {.kind = Fault::Delay, .seconds = 0.3f});
    const auto other = New<LobbyPacket_Base>();
    other->Path = "guild/search/waiting";
    const BusLog back{Response_Net_Guild, Response_Net_Lobby};
    Send(Request_Net_Guild, New<GuildPacket_LogIn>());
    // Dropped and not queued: it never reaches the server and nothing comes back for it, only a
    // line in the log.
    Send(Request_Net_Guild, With<GuildPacket_GuildSearch>("dropped"));
    // Lobby requests have a slot of their own, so this one is answered although a guild request is
    // open.
    Send(Request_Net_Lobby, other);
    ASSERT_TRUE(StepWhileWaiting([&] { return back.All().size() == 2; }));

    EXPECT_THAT(back.Ids(), testing::UnorderedElementsAre(Response_Net_Lobby, Response_Net_Guild));
    EXPECT_THAT(server.GetRequests("guild/search/name"), IsEmpty());
    EXPECT_THAT(GameLog(), HasSubstr("delay packet"));
}

TEST_F(LobbyChannel, NoRequestIsLeftOpenByAMissingLostOrClosedConnection) {
    // With no connection yet, the request comes back as an error instead of waiting for one.
    EXPECT_THAT(AskGuild(New<GuildPacket_LogIn>()), ElementsAre(Response_Net_Error));

    Connect();
    server.InjectFault("guild/signin", {.kind = Fault::Closed});
    EXPECT_THAT(AskGuild(New<GuildPacket_LogIn>()),
                ElementsAre(Response_Net_GuildError, Event_Net_LobbyServerDisconnected));
    // No Connect comes before this: the channel connects again by itself after the server closed
    // the connection. Messages about that may be in the list, so only the answer is looked for.
    EXPECT_THAT(AskGuild(New<GuildPacket_GuildSearchWaiting>()), testing::Contains(Response_Net_Guild));

    Send(Request_Net_Guild, New<GuildPacket_LogIn>());
    // The open request has to come back as an error, or its slot would stay taken after the next
    // connection.
    Send(Call_Net_Disconnect_Lobby);
    Await({Response_Net_GuildError});
    Connect();
    EXPECT_THAT(AskGuild(New<GuildPacket_LogIn>()), testing::Contains(Response_Net_Guild));

    server.Kill();
    ExpectError("Looby server Error:");
    Await({Event_Net_LobbyServerDisconnected});
    // The server is gone, so the request fails at once and the vain attempt to connect is reported
    // after it.
    EXPECT_THAT(AskGuild(New<GuildPacket_LogIn>()), ElementsAre(Response_Net_Error, Event_Net_LobbyError));
}

TEST_F(LobbyChannel, PushesChangeThePlayerAndTellTheScreens) {
    // The values are a JSON array of the event's arguments, so a list of items is an array within
    // it. Some events change the player without telling anybody. A null amount is ignored, while a
    // null notice is still passed on, and histories need the id before the list.
    const struct {
        const char* event;
        const char* values;
        std::vector<MessageID> told;
    } pushes[] = {
        {"user.gold", "[11]", {Event_InfoUpdate_UserData}},
        {"user.cash", "[12]", {Event_InfoUpdate_UserData}},
        {"user.pcash", "[13]", {Event_InfoUpdate_UserData}},
        {"user.gold", "[null]", {}},
        {"group_arena.ration", "[14]", {Event_InfoUpdate_UserData}},
        {"user.items", R"([[{"item_id": 2000, "quantity": 15}]])", {}},
        {"vaults", R"([[{"_id": "a"}, {"_id": "b"}]])", {}},
        {"guild-restrict", "[1600]", {Event_Net_UpdateGuildRestrict}},
        {"guild:total_exp", "[17]", {Event_Net_UpdateGuildTotalExp}},
        {"guild-histories", "[[{}]]", {}},
        {"guild-histories", R"(["id", [{}]])", {Event_Net_UpdateGuildHistories}},
        {"urgent-message", R"(["Fire"])", {Event_Net_EmergencyMessage}},
        {"game-notice", "[null]", {Event_Net_NoticeMessage}},
    };
    // The pushed item list lacks 3000 and replaces the old one as a whole, so this item has to be
    // gone afterwards.
    user->SetItem(3000, 1);
    ConnectAsPlayer();
    for (const auto& [event, values, told] : pushes) {
        std::vector<MessageID> ids;
        for (const auto& delivery : Push(event, values)) ids.push_back(delivery.id);
        EXPECT_EQ(ids, told) << event << values;
    }
    // Gold is still 11, which shows that the later null did not overwrite it with zero.
    EXPECT_THAT(
        (std::vector{user->Gold, user->Diamond, user->PDiamond, user->PvP3vs3Data->Rating, user->GetItemCount(2000),
                     user->GetItemCount(3000), user->VaultData->Count, user->GuildTotalExp}),
        ElementsAre(11, 12, 13, 14, 15, 0, 2, 17));
    // The time left runs down while the other pushes are handled, hence the tolerance.
    EXPECT_NEAR(user->TimeLeftUntilGuildRestrict(), 1600, 60);

    // A pushed setting arrives as a packet with a response, in the same message as the data of an
    // HTTP answer.
    const auto setting = Push("setting", R"([{"latest_version": 44}])").at(0);
    EXPECT_EQ(setting.id, Response_Net_UserDataUpdate);
    EXPECT_EQ(setting.data.As<Packet_Setting>()->Response->latest_version, 44);
}

TEST_F(LobbyChannel, AWrongPushIsLoggedAndChangesNothing) {
    user->SetItem(3000, 1);
    ConnectAsPlayer();
    for (const auto& [event, values, label] : {std::tuple{"user.gold", R"(["much"])", "OnGoldUpdate:"},
                                               {"user.items", R"([[{"item_id": "x"}]])", "OnItems:"},
                                               {"guild", "[null]", "OnGuildInfo:"},
                                               {"guild-restrict", "[{}]", "OnGuildRestrict:"},
                                               {"setting", "[null]", "OnSetting:"}}) {
        ExpectError(label);
        EXPECT_THAT(Push(event, values), IsEmpty()) << event;
    }
    // The bad item list must fail before the old items are cleared, so 3000 is still there.
    EXPECT_EQ(user->GetItemCount(3000), 1);
}

TEST_F(LobbyChannel, PushesGoToTheNewestPlayerData) {
    Connect();
    // No player data has been announced yet, so there is nothing to change and nobody is told.
    EXPECT_THAT(Push("user.gold", "[1]"), IsEmpty());

    const auto newer = New<Data_User>();
    Send(Event_InfoUpdate_UserData, user);
    Send(Event_InfoUpdate_UserData, newer);
    // Only the data announced last is changed, and the message carries that same object.
    EXPECT_EQ(Push("user.gold", "[2]").at(0).data, Any(newer));
    EXPECT_EQ(user->Gold, 0);
    EXPECT_EQ(newer->Gold, 2);
}

TEST_F(LobbyChannel, AKickoffShowsItsReason) {
    Connect();
    // The code picks its own text, as in ui_tbt_kickoff_text_1009; without a code the general text
    // is used.
    for (const auto& [values, key] :
         {std::pair{R"([{"punish_code": 1009}])", "ui_tbt_kickoff_text_1009"}, {"[{}]", "ui_tbt_kickoff_text"}}) {
        const auto told = Push("kickoff", values);
        // A kickoff may cause several messages, so the dialog is found by the type of its data and
        // not by its place.
        const auto dialog =
            std::ranges::find_if(told, [](const auto& one) { return one.data.template Is<Msg_Popup>(); });
        ASSERT_NE(dialog, told.end());
        EXPECT_EQ(dialog->data.As<Msg_Popup>()->Text, TextManager::GetText(key));
    }
}
