#include "tests/support/StandInServer.h"

#include "engine/net/HttpRequest.h"
#include "engine/types/Json.h"
#include "game/core/Settings.h"
#include "game/net/CryptoUtility.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/Table_Manager.h"
#include "tests/game/net/AllPackets.h"
#include "tests/support/Frames.h"

using namespace Network;
using Fault = StandInServer::Fault;

namespace {

/// Speaks to the server without the game's queue, so that a fault is seen as it comes.
class StandInServerTest : public testing::Test {
protected:
    Ref<HttpRequest> Send(const String& method, const String& path, const String& json = "{}") {
        const auto request = New<HttpRequest>(method, server.GetUrl() + "/api" + path.Str());
        request->AddHeader("X-QX-id", account->user_id);
        request->AddHeader("X-QX-credential", account->credential);
        for (const char* name : {"X-QX-channel", "X-QX-version", "X-QX-os"}) request->AddHeader(name, "1");
        const std::string body =
            fmt::format(R"({{"encrypted":"{}"}})", CryptoUtility::Encrypt(json, Settings::BodyKey(), vector));
        if (json != "{}") request->SetBody(ToBytes(body), "application/json");
        request->Send();
        EXPECT_TRUE(StepWhileWaiting([&] { return request->IsDone(); }));
        return request;
    }

    static Any Part(const Ref<HttpRequest>& request, const String& name) {
        return Json::Parse(request->GetText().Str()).To<Map<String, Any>>()[name];
    }

    String Open(const Ref<HttpRequest>& request) const {
        return CryptoUtility::Decrypt(Part(request, "encrypted").To<String>(), Settings::BodyKey(), vector);
    }

    template <class T>
    Ref<T> Ask() {
        const auto packet = New<T>();
        packet->SetResponseJsonText(Open(Send(packet->WebRequest, packet->WebPath, packet->RequestJsonText())));
        return packet;
    }

    void SignIn() {
        account = Json::Read<AccountInfo>(Open(Send("POST", "/accounts/guest", R"({"account_id":"a"})")).Str());
    }

    StandInServer server;
    Ref<AccountInfo> account = New<AccountInfo>();
    const Bytes vector = ToBytes(std::string(16, '\0'));
};

TEST_F(StandInServerTest, KnowsEveryPacketOfTheClient) {
    SignIn();
    for (const auto& packet : MakeAllPackets()) {
        SCOPED_TRACE(packet->WebPath.Str());
        const auto request = Send(packet->WebRequest, packet->WebPath, packet->RequestJsonText());
        ASSERT_EQ(request->GetStatus(), 200); // 404 without a route, 500 where it stumbles over an empty request
        if (Part(request, "status").To<int>() == 0) EXPECT_NO_THROW(packet->SetResponseJsonText(Open(request)));
    }
}

// Else it would refuse quick games and explorations that the client has offered.
TEST_F(StandInServerTest, ReckonsPowerAsTheClientDoes) {
    Table_Manager::Instance()->Init();
    server.ChangeNewPlayers(R"({
        "runes": {"111": 3, "112": 2, "113": 2, "114": 7, "115": 2, "116": 2, "121": 1, "311": 4},
        "heroes": {"34": {"level": 57, "awake": 5, "rebirth": 4, "skill_levels": [6, 5, 3], "equips": [
            {"level": 13, "prefix": 3, "suffix": 2}, {"level": 7, "prefix": 1, "suffix": 0}]}}})");
    SignIn();

    const auto login = Ask<Packet_Login>();
    const auto user = New<Data_User>();
    user->SetLoginData(login);
    user->SetZovurariInfos(Ask<Packet_Heroes>()->Response->heroes, false);
    EXPECT_GT(user->Power(), 0);
    EXPECT_EQ(user->Power(), login->Response->attack_power);
}

TEST_F(StandInServerTest, ShowsAndChangesItsPlayers) {
    EXPECT_THROW(server.GetPlayer(), Error);
    server.ChangeNewPlayers(R"({"gold": 7})");
    SignIn();
    server.ChangePlayer(R"({"heroes": {"13": {"level": 5}}, "items": {"1001": null}})");
    Send("POST", "/user/name", R"({"name":"Moth"})");

    EXPECT_EQ(server.GetNumber("gold"), 7);
    EXPECT_EQ(server.GetNumber("heroes/13/skill_levels/2"), 1);
    EXPECT_TRUE(server.GetPlayer("items/1001").IsNone());
    EXPECT_EQ(server.GetPlayer("name", account->user_id).To<String>(), "Moth");

    const auto requests = server.GetRequests("/user/name");
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_EQ(Json::Write(requests[0].body), R"({"name":"Moth"})");
    EXPECT_EQ(requests[0].headers["x-qx-id"].To<String>(), account->user_id);
    EXPECT_EQ(requests[0].code, 0);
}

TEST_F(StandInServerTest, SpoilsAnswersAsAsked) {
    const auto spoilt = [&](const Fault& fault) {
        server.InjectFault("/setting", fault);
        return Send("GET", "/setting");
    };
    EXPECT_FALSE(spoilt({Fault::Closed})->HasAnswer());
    EXPECT_FALSE(spoilt({Fault::CutShort})->HasAnswer());
    EXPECT_EQ(spoilt({Fault::BadGateway})->GetStatus(), 502);
    EXPECT_THAT(spoilt({Fault::Unavailable})->GetText().Str(), testing::StartsWith("<html>"));
    EXPECT_THROW(Part(spoilt({Fault::HalfBody}), "status"), FormatError);
    EXPECT_THROW(Open(spoilt({Fault::WrongCipher})), FormatError);
    EXPECT_EQ(Part(spoilt({.kind = Fault::Code, .status = -103}), "status").To<int>(), -103);
    EXPECT_EQ(spoilt({.kind = Fault::HttpStatus, .status = 429})->GetStatus(), 429);
    EXPECT_THAT(Open(spoilt({.kind = Fault::Delay, .seconds = 0.05f})).Str(), testing::HasSubstr("server_date"));
}

} // namespace
