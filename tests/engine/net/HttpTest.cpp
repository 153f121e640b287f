/*
 * Runs HTTP requests against a child process on this machine, or against files, and checks what
 * they report. A request advances while frames are stepped, so the tests send it, step until a
 * condition holds and then look at status, text and error. Finish and Fetch wait for the end,
 * while ExpectNoAnswer states what a request without an answer looks like. Tests of limits and
 * progress send the request themselves, to act while it is still under way.
 */
#include "engine/net/Http.h"

#include <gmock/gmock.h>
#include <linux/filter.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <thread>

#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/net/HttpRequest.h"
#include "tests/engine/net/Peer.h"
#include "tests/support/Frames.h"

using namespace std::chrono;
using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

// Some tests pass a request that is already under way, so this relies on a second Send not
// starting it anew. The wait ends with IsDone, which says nothing about success.
Ref<HttpRequest> Finish(const Ref<HttpRequest>& request) {
    request->Send();
    EXPECT_TRUE(StepWhileWaiting([&] { return request->IsDone(); }));
    return request;
}

Ref<HttpRequest> Fetch(const String& url) {
    return Finish(HttpRequest::Get(url));
}

// A request without an answer has status 0 and no text, even if part of a body had arrived. The
// reason need only be a part of the error text.
void ExpectNoAnswer(const Ref<HttpRequest>& request, const std::string& reason) {
    EXPECT_FALSE(request->HasAnswer()) << reason;
    EXPECT_EQ(request->GetStatus(), 0);
    EXPECT_EQ(request->GetText(), "");
    EXPECT_THAT(request->GetError().Str(), HasSubstr(reason));
}

/// From now on nothing arrives on this program's connections to the port, not even word that a packet has been
/// received.
void CutLinesTo(int port) {
    // A socket filter returns how many bytes of a packet to keep, so this single instruction with
    // 0 discards each packet whole.
    sock_filter dropAll = BPF_STMT(BPF_RET | BPF_K, 0);
    const sock_fprog filter = {.len = 1, .filter = &dropAll};
    // The sockets belong to the code under test and cannot be asked for, so descriptors are tried
    // by number, from 3 on because 0 to 2 are the standard streams. Where getpeername fails, there
    // is no connected socket, and the number is passed over. Connections that are opened later get
    // no filter.
    for (int socket = 3; socket < 1000; ++socket) {
        sockaddr_in peer = {};
        socklen_t size = sizeof peer;
        if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) == 0 && ntohs(peer.sin_port) == port)
            ASSERT_EQ(setsockopt(socket, SOL_SOCKET, SO_ATTACH_FILTER, &filter, sizeof filter), 0);
    }
}

// The parameters are taken by value because the coroutine outlives the call that started it. The
// copied list is a handle to the same items, so the caller sees what is added.
Task FetchInto(String url, List<String> texts) {
    const auto request = HttpRequest::Get(url);
    co_await request;
    texts.Add(request->GetText());
}

class Web : public testing::Test {
protected:
    Ref<HttpRequest> Make(const char* method, const char* path) { return New<HttpRequest>(method, peer.GetUrl(path)); }

    // The fixture is built anew for each test, so a test may kill its server without harm to the
    // next.
    ChildServer peer{{"node", PeerScript}};
};

} // namespace

TEST_F(Web, SendsHeadersInOrderAndABodyOnlyWhereThereIsOne) {
    const struct {
        const char* method;
        std::string body;
        // What must follow the three added headers in the echo. An empty POST or PUT still
        // announces a length of 0, while an empty GET announces none.
        const char* end;
    } cases[] = {
        {"GET", "", "|"},
        {"POST", "", "|Content-Length|0|"},
        {"PUT", "", "|Content-Length|0|"},
        {"POST", std::string("a\0b", 3), "|Content-Type|application/json|Content-Length|3|"},
        {"PUT", std::string(2'000'000, 'x'), "|Content-Type|application/json|Content-Length|2000000|"},
        {"GET", "{}", "|Content-Type|application/json|Content-Length|2|"},
    };
    for (const auto& [method, body, end] : cases) {
        const auto request = Make(method, "/echo/a b?ts=1");
        request->AddHeader("X-id", "7");
        // The empty value must still be sent, and the lone blank of the next header comes back as
        // empty too.
        request->AddHeader("X-credential", "");
        request->AddHeader("X-channel", " ");
        if (!body.empty()) request->SetBody(ToBytes(body), "application/json");

        // The peer answers with a head, its parts divided by bars, and then the body as it came.
        // The assertion that follows also makes sure that the subtraction of sizes cannot wrap
        // around.
        const std::string echo = Finish(request)->GetText();
        ASSERT_TRUE(echo.ends_with(body));
        EXPECT_THAT(echo.substr(0, echo.size() - body.size()),
                    AllOf(StartsWith(method + std::string(" /echo/a%20b?ts=1|")),
                          EndsWith("|X-id|7|X-credential||X-channel|" + std::string(end))));
        EXPECT_TRUE(request->GetError().IsNone());
    }
}

TEST_F(Web, TasksAwaitTheirAnswersSideBySideWhileTheGameIsPaused) {
    Time::SetScale(0);
    const List<String> texts;
    // The first path gives no answer, so the other two texts can only arrive if the tasks do not
    // wait for each other. Their order is left open.
    for (const char* path : {"/silent", "/maintenance", "/unknown"}) Tasks::Run(FetchInto(peer.GetUrl(path), texts));
    ASSERT_TRUE(StepWhileWaiting([&] { return texts.Count() == 2; }));
    EXPECT_THAT(texts, testing::UnorderedElementsAre("back at noon", "no such page"));
}

// Having an answer and having an error do not exclude each other: a status of 503 sets both,
// unlike a broken connection, which leaves the status at 0.
TEST_F(Web, AnErrorStatusIsAnAnswerAndAnErrorText) {
    const auto request = Finish(Make("GET", "/maintenance"));
    EXPECT_TRUE(request->HasAnswer());
    EXPECT_EQ(request->GetStatus(), 503);
    EXPECT_EQ(request->GetError(), "HTTP status 503");
}

TEST_F(Web, WhatIsCutShortOrNeverComesIsNoAnswer) {
    // Each path is paired with a part of the expected error. What follows the question mark of
    // /redirect is where it leads. A file address may be asked for directly, but a server must not
    // be able to lead a request to one.
    const std::pair<const char*, const char*> cases[] = {
        {"/hang-up", "Empty reply"},
        {"/cut-headers", "ends before its headers"},
        {"/redirect?/cut-headers", "ends before its headers"},
        {"/cut-body", "6 bytes remaining"},
        {"/cut-chunks", "data remaining"},
        {"/circle", "redirects"},
        {"/redirect?file:///etc/passwd", "\"file\" not supported"},
        {"/redirect?ftp://127.0.0.1/", "\"ftp\" not supported"},
    };
    for (const auto& [path, reason] : cases) ExpectNoAnswer(Finish(Make("GET", path)), reason);

    // Now there is nobody to connect to, so the error comes from connecting and not from a missing
    // reply.
    peer.Kill();
    ExpectNoAnswer(Finish(Make("GET", "/echo")), "connect");
}

TEST_F(Web, WhatCannotBeSentFailsAtOnce) {
    // These are never sent: the address is already judged when the request is made, and the error
    // is there without a frame.
    for (const char* url : {"", "127.0.0.1/echo", "http:///deploy/list", "ftp://127.0.0.1/"})
        ExpectNoAnswer(HttpRequest::Get(url), "no http, https or file address");
    // A line break in the method would let it add header lines of its own, so Send has to refuse
    // it. The names and values below are refused for the same reason.
    ExpectNoAnswer(Make("GET / HTTP/1.1\r\nX:", "/echo")->Send(), "method");

    for (const auto& [name, value] :
         {std::pair("X-id", "secret\r\nX: 1"), {"X-id", "secret\n"}, {"X: 1\nY", "secret"}}) {
        const auto request = Make("GET", "/echo");
        request->AddHeader(name, value);
        ExpectNoAnswer(request->Send(), "header");
        // A header value may be a credential, so the error must not quote it.
        EXPECT_THAT(request->GetError().Str(), Not(HasSubstr("secret")));
    }
}

// The echo comes from the second address, and shows that neither the method nor the body was lost
// on the way.
TEST_F(Web, FollowsARedirectAndKeepsTheBodyOfAPut) {
    const auto request = Make("PUT", "/redirect?/echo");
    request->SetBody(ToBytes("team"), "text/plain");
    EXPECT_THAT(Finish(request)->GetText().Str(), AllOf(StartsWith("PUT /echo|"), EndsWith("|team")));
}

// The peer sends four bytes of sixteen at first and four more for each fetch of /drop. The test
// thus sets the pace: after 4 bytes the progress is 0.25, after 12 it is 0.75, and the third drop
// completes the text.
TEST_F(Web, ADownloadShowsItsProgress) {
    const auto request = Make("GET", "/drip")->Send();
    for (int quarter = 1; quarter < 4; ++quarter) {
        ASSERT_TRUE(StepWhileWaiting([&] { return request->GetReceivedBytes() == 4 * quarter; }));
        EXPECT_EQ(request->GetProgress(), quarter / 4.0f);
        Fetch(peer.GetUrl("/drop"));
    }
    EXPECT_EQ(Finish(request)->GetProgress(), 1);
    EXPECT_EQ(request->GetText(), "dripdropdropdrop");
}

TEST_F(Web, AnAbortedDownloadKeepsNothingOfWhatHadArrived) {
    const auto request = Make("GET", "/drip")->Send();
    // Without this wait there might be nothing yet for Abort to throw away. No frame is stepped
    // after Abort, so its effect must show at once.
    ASSERT_TRUE(StepWhileWaiting([&] { return request->GetReceivedBytes() > 0; }));
    request->Abort();
    ExpectNoAnswer(request, "aborted");
}

TEST_F(Web, RefusesAnAnswerThatIsTooLargeToHold) {
    const String file = Files::Join(Folders::GetWritable(), "huge.bin");
    Files::WriteText(file, "");
    // Growing the file this way gives it a size of 629,145,600 bytes without writing them one by
    // one.
    std::filesystem::resize_file(file.Str(), 600 << 20);
    ExpectNoAnswer(Fetch("file://" + file), "too large");
}

TEST_F(Web, ALargeDownloadTakesFewFrames) {
    const auto request = Make("GET", "/large")->Send();
    ASSERT_TRUE(StepWhileWaiting([&] { return request->GetReceivedBytes() > 0; }));
    // 33,554,432 bytes in 120 frames are about 280,000 per frame, so a request that took just one
    // small buffer in each frame would not be done by the end of the loop.
    for (int frame = 0; frame < 120 && !request->IsDone(); ++frame) {
        std::this_thread::sleep_for(16ms);
        StepFrames();
    }
    EXPECT_EQ(request->GetBytes().Count(), 32 << 20);
}

// Three requests share limits of one second. One gets nothing, one gets four bytes and then
// nothing, as nobody fetches /drop, and one gets its thirty dots slowly.
TEST_F(Web, SilenceEndsARequestButSlownessAndALongFrameDoNot) {
    const auto send = [&](const char* path) {
        const auto request = Make("GET", path);
        request->ConnectSeconds = request->StallSeconds = 1;
        return request->Send();
    };
    const auto silent = send("/silent"), stuck = send("/drip"), slow = send("/slow");
    // No frame is stepped for longer than the limit. Time in which nobody looked at the connection
    // must not count as silence, or the slow request would end here.
    std::this_thread::sleep_for(1100ms);
    EXPECT_EQ(Finish(slow)->GetText(), std::string(30, '.'));
    ExpectNoAnswer(Finish(silent), "silent");
    ExpectNoAnswer(Finish(stuck), "silent");
}

TEST_F(Web, ADeadLineEndsARequestThatOutwaitsAnySilence) {
    const auto patient = [&](const char* path) {
        const auto request = Make("GET", path);
        // With this limit out of the way, only the connection itself can notice that the other
        // side is gone.
        request->StallSeconds = INFINITY;
        return request->Send();
    };
    const auto waiting = patient("/drip");
    ASSERT_TRUE(StepWhileWaiting([&] { return waiting->GetReceivedBytes() > 0; }));
    Fetch(peer.GetUrl("/echo")); // leaves a connection for the next request
    // Both the connection that waits and the idle one must exist by now, since only open sockets
    // are cut.
    CutLinesTo(peer.GetPort());
    const auto sent = patient("/echo");
    ExpectNoAnswer(Finish(waiting), "timed out");
    EXPECT_EQ(Finish(sent)->GetStatus(), 200) << "a new connection takes what an old one could not deliver";
}

// The server accepts connections but never says a word, so the TLS handshake hangs. This shows
// that ConnectSeconds covers the handshake and not just the connecting.
TEST(Http, AHandshakeThatNeverEndsIsGivenUp) {
    const ChildServer mute({"node", "-e",
                            "net.createServer().listen(0, '127.0.0.1', function () {"
                            "console.log(`${this.address().port}`) })"});
    const auto request = New<HttpRequest>("GET", mute.GetUrl("/", "https"));
    request->ConnectSeconds = 0.1f;
    ExpectNoAnswer(Finish(request), "not reached in time");
}

TEST_F(Web, DrainingLetsARequestLeaveThatNobodyHoldsAndKeepsItsLimit) {
    {
        // The only reference goes with this block, before a frame could carry the request out, so
        // something else has to keep it alive until it is sent.
        const auto logout = Make("POST", "/print");
        logout->SetBody(ToBytes("logout"), "text/plain");
        logout->Send();
    }
    Http::Drain(20);
    EXPECT_THAT(peer.GetOutput(), HasSubstr("logout"));

    const auto silent = Make("GET", "/silent")->Send();
    // Drain returns when its time is up and leaves the request as it was. It is the shutdown that
    // ends it.
    Http::Drain(0.05f);
    EXPECT_FALSE(silent->IsDone());
    Engine::Shutdown();
    ExpectNoAnswer(silent, "aborted");
}

TEST_F(Web, OnlyOtherMachinesAreReachedThroughAProxy) {
    // The list of exemptions names an unrelated host, so the two local addresses below must avoid
    // the proxy without being listed.
    const TempVariable proxy("http_proxy", peer.GetUrl("")), exempt("no_proxy", "inside.test");

    // A proxy is asked for the whole address, which is no page of the peer.
    EXPECT_EQ(Fetch("http://outside.test/echo")->GetStatus(), 404);
    EXPECT_EQ(Fetch(peer.GetUrl("/echo"))->GetStatus(), 200);
    EXPECT_EQ(Fetch(fmt::format("http://localhost:{}/echo", peer.GetPort()))->GetStatus(), 200);
}

TEST(Http, ACertificateMustBeTrustedAndForTheHost) {
    const SecurePeer peer;
    ExpectNoAnswer(Fetch(peer.GetUrlByName("/echo", "https")), "certificate");

    // The certificate is signed by itself, so naming it as an authority is enough. A request has
    // already failed by now, so the setting must be read again. The last address still fails,
    // because the certificate is only for "localhost".
    const TempVariable trust("SSL_CERT_FILE", peer.GetCertificate());
    EXPECT_EQ(Fetch(peer.GetUrlByName("/echo", "https"))->GetStatus(), 200);
    ExpectNoAnswer(Fetch(peer.server.GetUrl("/echo", "https")), "certificate");
}

TEST(Http, AFileAddressIsAPathAsItIsWritten) {
    const TempFolder folder;
    const std::string content(200'000, 'x');
    // In a web address %25 would be decoded, # would begin a fragment and ? a query. Here they are
    // plain parts of the file's name.
    const std::string file = folder.Write("My games/100%25 #1?/한.bin", content);
    const auto request = Fetch("file://" + file);
    EXPECT_TRUE(request->GetError().IsNone());
    EXPECT_EQ(request->GetReceivedBytes(), 200'000);
    // Comparing inside EXPECT_TRUE keeps 200,000 characters out of the message if it fails.
    EXPECT_TRUE(request->GetText() == content);

    EXPECT_EQ(Fetch("file://" + folder.Write("empty", "").string())->GetStatus(), 200);
    ExpectNoAnswer(Fetch("file://" + file + ".missing"), "No such file");
    ExpectNoAnswer(Fetch("file://" + folder.GetPath().string()), "Is a directory");
}
