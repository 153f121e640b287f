/*
 * Drives a Socket.IO client against a Node server and checks the order of its reports. The fixture
 * turns connections, losses, failures, events and acknowledgements into lines of text in one list.
 * A test opens a client, emits events, steps frames until enough lines are there and compares
 * them, so a surplus or misplaced report shows as well.
 */
#include "engine/net/SocketIO.h"

#include <gmock/gmock.h>

#include "engine/types/Json.h"
#include "tests/support/ChildServer.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

/// A client, and a line for each thing that it reports.
class SocketIOs : public testing::Test {
protected:
    // The default token holds a blank and an ampersand, which would break up a query if they were
    // sent unescaped. The first pause is short so that tests of reconnecting do not take long. A
    // second call replaces the client but keeps the lines.
    void Open(const String& token = "a b&c") {
        client = New<SocketIO>(peer.GetUrl("/door/"), Map<String, String>{{"token", token}});
        client->FirstPauseSeconds = 0.02f;
        client->Connected.Add(nullptr, [this] { lines.push_back("connected"); });
        client->Disconnected.Add(nullptr, [this] { lines.push_back("disconnected"); });
        client->Failed.Add(nullptr, [this](const String& reason) { lines.push_back("failed " + reason); });
        client->On("told", {nullptr, [this](const String& payload, const List<Any>& arguments) {
                                lines.push_back(payload + " " + Json::Write(arguments));
                            }});
    }

    // An acknowledgement that can no longer come is reported with a payload of none, which becomes
    // the line "none".
    void Ask(const String& name, const List<Any>& arguments = {}) {
        client->Emit(name, arguments, {nullptr, [this](const String& payload) {
                                           lines.push_back(payload.IsNone() ? "none" : payload);
                                       }});
    }

    // Hands out all lines so far, which may be more than count, and leaves the list empty for the
    // next step. With 0 there is nothing to wait for.
    std::vector<std::string> Take(size_t count) {
        EXPECT_TRUE(StepWhileWaiting([&] { return lines.size() >= count; }));
        return std::exchange(lines, {});
    }

    ChildServer peer{{"node", SOURCE_FOLDER "/tests/engine/net/socketPeer.js"}};
    Ref<SocketIO> client;
    std::vector<std::string> lines;
};

} // namespace

TEST_F(SocketIOs, EventsAndAcknowledgementsKeepTheirValuesFromBeforeTheConnection) {
    Open();
    Ask("echo", {"등불\"", false, 7, nullptr});
    client->Emit("tell", {1, List<int>{2}});
    Ask("echo");
    // What was emitted before the connection arrives after it, in the order of the calls. An
    // event's payload is the whole array with its name, while its arguments leave the name out.
    EXPECT_THAT(Take(4), ElementsAre("connected", R"(["등불\"",false,7,null])", R"(["told",1,[2]] [1,[2]])", "[]"));
}

TEST_F(SocketIOs, TheHeartbeatKeepsAnIdleConnection) {
    Open();
    int beats = 0;
    client->On("beat", {nullptr, [&](const String&, const List<Any>& arguments) { beats = arguments[0].To<int>(); }});
    ASSERT_TRUE(StepWhileWaiting([&] { return beats >= 25; })); // longer than either side waits for the other
    EXPECT_THAT(lines, ElementsAre("connected"));
}

TEST_F(SocketIOs, ALostConnectionEndsItsAcknowledgementsAndIsMadeAnew) {
    Open();
    Take(1);
    // A cut is noticed at once, but silence only by the missing heartbeat. Either way the open
    // acknowledgement ends first, and the echo afterwards proves that the new connection works.
    for (const char* fault : {"cut", "fall silent"}) {
        Ask(fault);
        EXPECT_THAT(Take(3), ElementsAre("none", "disconnected", "connected")) << fault;
        Ask("echo", {1});
        EXPECT_THAT(Take(1), ElementsAre("[1]")) << fault;
    }
}

TEST_F(SocketIOs, KeepsTryingWhileTheServerIsAway) {
    peer.Kill();
    Open();
    Ask("echo");
    // The acknowledgement is given up with the first failure instead of waiting for a later
    // connection. Two failures show that the client tries again.
    EXPECT_THAT(Take(3), ElementsAre("none", StartsWith("failed"), StartsWith("failed")));
    EXPECT_FALSE(client->IsClosed());
}

// Unlike a lost connection, a server's own decision closes the client for good, whether it comes
// at the door or later.
TEST_F(SocketIOs, ARefusalOrADismissalIsFinal) {
    Open("wrong");
    EXPECT_THAT(Take(1), ElementsAre(HasSubstr("wrong token")));
    EXPECT_TRUE(client->IsClosed());

    Open();
    Ask("dismiss");
    EXPECT_THAT(Take(3), ElementsAre("connected", "none", "disconnected"));
    EXPECT_TRUE(client->IsClosed());
}

TEST_F(SocketIOs, ClosingTellsTheServerAndReportsInTheNextFrame) {
    Open();
    Take(1);
    Ask("echo");
    client->Close();
    // Close itself calls no handler, so its caller is not surprised by one in the middle of its
    // own work.
    EXPECT_THAT(lines, ElementsAre());
    StepFrames();
    EXPECT_THAT(Take(0), ElementsAre("none", "disconnected"));
    EXPECT_TRUE(
        StepWhileWaiting([&] { return peer.GetOutput().find("client namespace disconnect") != std::string::npos; }));
    EXPECT_THAT(lines, ElementsAre());
}

TEST_F(SocketIOs, NeitherGarbageNorAFailingHandlerEndsTheConnection) {
    Open();
    // This replaces the handler that Open has set for the same name, otherwise its line would show
    // among the three below.
    client->On("told", {nullptr, [](const String&, const List<Any>&) { throw Error("cannot cope"); }});
    ExpectError("cannot cope");
    client->Emit("garble", {});
    client->Emit("tell", {});
    Ask("echo");
    EXPECT_THAT(Take(3), ElementsAre("connected", StartsWith("failed unreadable"), "[]"));
}

TEST_F(SocketIOs, AHandlerMayLetGoOfTheClient) {
    Open();
    const Weak<SocketIO> watched = client;
    // The client drops its last reference while it is calling this handler, so it must stay usable
    // until the call returns. The echo's acknowledgement is never reported, nor is a
    // disconnection.
    client->On("told", {nullptr, [&](const String&, const List<Any>&) { client = nullptr; }});
    client->Emit("tell", {});
    Ask("echo");
    ASSERT_TRUE(StepWhileWaiting([&] { return !watched; }));
    StepFrames(5);
    EXPECT_THAT(lines, ElementsAre("connected"));
}
