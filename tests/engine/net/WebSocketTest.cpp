/*
 * Opens WebSockets to a Node server and checks that each gives its events in order and ends with a
 * single "closed", unless it is dropped or the engine shuts down. Client turns the events of one
 * socket into lines of text. Await steps frames until enough lines are there, and AwaitEnd until
 * the closing. Several tests also read the server's output, to see what really reached the other
 * side.
 */
#include "engine/net/WebSocket.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/object/Error.h"
#include "tests/engine/net/Peer.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::MatchesRegex;

namespace {

/// A socket, and a line for each of its events.
struct Client {
    // The handlers hold the address of this object, so it must stay where it was made for as long
    // as the socket lives.
    explicit Client(const String& url, float connectSeconds = 15) : socket(New<WebSocket>(url, connectSeconds)) {
        socket->Opened.Add(nullptr, [this] { events.push_back("opened"); });
        socket->TextReceived.Add(nullptr, [this](const String& text) { events.push_back(text); });
        socket->Closed.Add(nullptr, [this](int code, const String& reason) {
            events.push_back(fmt::format("closed {} {}", code, reason));
        });
    }

    const std::vector<std::string>& Await(size_t count) {
        EXPECT_TRUE(StepWhileWaiting([&] { return events.size() >= count; }));
        return events;
    }

    /// All events in one text, after some further frames in which a stray one would show.
    std::string AwaitEnd() {
        EXPECT_TRUE(StepWhileWaiting([&] { return !events.empty() && events.back().starts_with("closed"); }));
        // After the end, sending and closing again must have no effect, neither an error nor a
        // second "closed".
        socket->SendText("too late");
        socket->Close();
        StepFrames(5);
        return fmt::format("{}", fmt::join(events, "|"));
    }

    Ref<WebSocket> socket;
    std::vector<std::string> events;
};

class Sockets : public testing::Test {
protected:
    std::string At(const std::string& path) const { return peer.GetUrl(path, "ws"); }

    ChildServer peer{{"node", PeerScript}};
};

} // namespace

TEST_F(Sockets, MessagesKeepTheirOrderFromBeforeTheOpening) {
    Client client(At("/echo"));
    const std::string large(3'000'000, 'x');
    // Both texts are queued, as the socket is not open yet. The empty one below is sent by a
    // handler of the opening and must still come behind them.
    client.socket->SendText("한");
    client.socket->SendText(large);
    client.socket->Opened.Add(nullptr, [&] { client.socket->SendText(""); });
    // Comparing inside EXPECT_TRUE keeps three million characters out of the message if it fails.
    EXPECT_TRUE(client.Await(4) == (std::vector<std::string>{"opened", "한", large, ""}));
}

TEST_F(Sockets, AsksForItsAddressJoinsFragmentsAndAnswersPings) {
    const std::string host = fmt::format("localhost:{}", peer.GetPort());
    Client client("ws://" + host + "/greet?token=a%2Bb");
    // The server's first text shows the host and address it was asked for, with %2B left
    // undecoded. The last one shows that a ping's content came back in the pong.
    EXPECT_THAT(client.Await(3), ElementsAre("opened", host + "/greet?token=a%2Bb", "pong there?"));
}

TEST_F(Sockets, EveryEndIsOneClosedAfterWhatHadArrived) {
    // The events are joined with bars, so [^|]+ allows any reason but no further event. Code 1006
    // stands for a connection that ended without a closing message, while 4001 was chosen by the
    // server.
    const std::pair<std::string, const char*> cases[] = {
        {At("/dismiss"), R"(opened\|bye\|closed 4001 kicked)"},
        {At("/cut"), R"(opened\|whole\|closed 1006 [^|]+)"},
        {At("/bad-text"), R"(opened\|closed 1006 [^|]+)"},
        {At("/forbidden"), "closed 1006 [^|]*declined[^|]*"},
        {peer.GetUrl("/echo"), "closed 1006 this is no ws or wss address"},
        {"", "closed 1006 this is no ws or wss address"},
    };
    for (const auto& [url, pattern] : cases) EXPECT_THAT(Client(url).AwaitEnd(), MatchesRegex(pattern));

    // An open connection that breaks and a new one that is refused both end in 1006, but only the
    // first has "opened" before it.
    Client orphan(At("/echo"));
    orphan.Await(1);
    peer.Kill();
    EXPECT_THAT(orphan.AwaitEnd(), MatchesRegex(R"(opened\|closed 1006 [^|]+)"));
    EXPECT_EQ(Client(At("/echo")).AwaitEnd(), "closed 1006 Connection refused");
}

TEST_F(Sockets, ASilentServerHoldsUpNeitherOpeningNorClosing) {
    EXPECT_EQ(Client(At("/silent"), 0.1f).AwaitEnd(), "closed 1006 the server was not reached in time");

    // The deaf server never confirms the closing, so the client has to give up on it by itself.
    // Nobody here closes the other socket before its end, so its 1000 comes from the server.
    Client deaf(At("/deaf")), lingering(At("/linger"));
    deaf.Await(1);
    deaf.socket->Close();
    EXPECT_EQ(deaf.AwaitEnd(), "opened|closed 1006 the server did not confirm the closing");
    EXPECT_EQ(lingering.AwaitEnd(), "opened|closed 1000 ");
}

TEST_F(Sockets, ClosingInAHandlerSendsWhatIsLeftAndHearsNothingMore) {
    Client client(At("/burst"));
    // This handler runs after the one of Client, which is why "1" is still noted. The texts "a"
    // and "b" go out before the closing, "c" comes too late, and the rest of the burst is not
    // heard.
    client.socket->TextReceived.Add(nullptr, [&](const String&) {
        client.socket->SendText("a");
        client.socket->SendText("b");
        client.socket->Close();
        client.socket->SendText("c");
    });
    EXPECT_EQ(client.AwaitEnd(), "opened|1|closed 1000 ");
    EXPECT_THAT(peer.GetOutput(), EndsWith("text a\ntext b\nclose 1000\n"));
}

TEST_F(Sockets, ClosingBeforeTheOpeningIsToldInTheNextFrame) {
    Client client(At("/echo"));
    client.socket->Close();
    // Close gives no event during the call, so a caller never finds its own handler running inside
    // it.
    EXPECT_TRUE(client.events.empty());
    EXPECT_EQ(client.AwaitEnd(), "closed 1006 it was closed before it was open");
}

TEST_F(Sockets, OneThatIsDroppedInAHandlerTakesItsLeaveInSilence) {
    Client client(At("/burst"));
    // The socket loses its only reference while it is calling this handler. The server must still
    // get an orderly closing with 1000, although no "closed" is reported here.
    client.socket->TextReceived.Add(nullptr, [&](const String&) { client.socket = nullptr; });
    ASSERT_TRUE(StepWhileWaiting([&] { return peer.GetOutput().ends_with("close 1000\n"); }));
    StepFrames(5);
    EXPECT_THAT(client.events, ElementsAre("opened", "1"));
}

TEST_F(Sockets, AFailingHandlerCostsOneEventAndShutdownEndsAll) {
    Client client(At("/burst"));
    // Client notes each text before this handler sees it. The error at "1" does not keep "2" from
    // arriving, and the shutdown at "2" ends the socket without another text or a "closed".
    client.socket->TextReceived.Add(nullptr, [](const String& text) {
        if (text == "1") throw Error("bad push");
        Engine::Shutdown();
    });
    ExpectError("bad push");
    client.Await(3);
    StepFrames(5);
    EXPECT_THAT(client.events, ElementsAre("opened", "1", "2"));
}

TEST(WebSocket, ACertificateMustBeTrustedAndForTheHost) {
    const SecurePeer peer;
    const auto refused = MatchesRegex("closed 1006 certificate verify failed[^|]*");
    EXPECT_THAT(Client(peer.GetUrlByName("/echo", "wss")).AwaitEnd(), refused);

    const TempVariable trust("SSL_CERT_FILE", peer.GetCertificate());
    // The certificate is an accepted authority now, but this address does not use the name that it
    // was made for.
    EXPECT_THAT(Client(peer.server.GetUrl("/echo", "wss")).AwaitEnd(), refused);
    Client client(peer.GetUrlByName("/echo", "wss"));
    client.socket->SendText("secret");
    // The echo has to arrive before the closing, since a socket that is closing hears nothing
    // more.
    client.Await(2);
    client.socket->Close();
    EXPECT_EQ(client.AwaitEnd(), "opened|secret|closed 1000 ");
}
