/*
 * Checks the tool's wire format and connections without the tool itself. A message is a four-byte
 * length, highest byte first, and a body whose first byte tells its kind: 0 for a call of a named
 * method, 1 for a raw one that goes by number. Where a connection is needed, Connection runs a
 * proxy between a FakeSocket, which hands over a few bytes at a time, and a KeptEndpoint, whose
 * Keeper writes down in its journal what has reached it. The last test does the same over real
 * sockets on this machine.
 */
#include "game/devtools/remote/wire/PropertyData.h"
#include "tests/game/devtools/remote/FakeSocket.h"
#include "tests/game/devtools/remote/fixtures/Lantern.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using namespace Ostrel::Moxtor;
using namespace std::string_literals;
using Lamplight::Keeper;
using Ostrel::Moxtor::Internal::MessagePack;
using Ostrel::Moxtor::Internal::ToBigEndian;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

std::string Packed(const Any& value) {
    return std::string(AsText(MessagePack::Write(value)));
}

// The length counts the body alone, so "ab" becomes 0 0 0 2 a b.
std::string Framed(std::string_view body) {
    return ToBigEndian(body.size(), 4).append(body);
}

std::string CallOf(const String& name, const List<Any>& args = {}) {
    return Framed(AsText(BaseJsonRpcEndpoint::SerializeRpcCall(name, args)));
}

// Serves one Keeper and counts its closings, as a connection must report its end exactly once
// however many causes come together.
class KeptEndpoint : public BaseJsonRpcEndpoint {
public:
    KeptEndpoint() {
        keeper->SetEndpoint(this);
        RegisterHandler(keeper);
    }

    void OnClose() override { ++closings; }

    Ref<Keeper> keeper = New<Keeper>();
    int closings = 0;
};

// The proxy takes the socket and the endpoint, so it is declared after both, and its loop is
// started only once all members exist.
struct Connection {
    Connection() { Tasks::Run(proxy->MainLoop()); }

    void Receive(const std::string& bytes) const {
        // The loop reads during the stepped frames and puts a message together from as many pieces
        // as the socket gives.
        socket->incoming += bytes;
        StepFrames();
    }

    Ref<FakeSocket> socket = New<FakeSocket>();
    Ref<KeptEndpoint> endpoint = New<KeptEndpoint>();
    Ref<SimpleTcpProxy> proxy = New<SimpleTcpProxy>(socket, endpoint);
    // Shares its elements with the keeper's list, which is why entries made later show up here.
    List<String> journal = endpoint->keeper->journal;
};

} // namespace

TEST(RemoteWire, ValuesTakeTheirShortestSignedForm) {
    // The value decides the form, not the C++ type: 128 no longer fits a signed byte and takes
    // two, and 2^31 takes eight. UINT64_MAX fits no signed form and gets the unsigned one. Map
    // keys are written as text, so 7 becomes "7". Literals with a zero byte carry the suffix s,
    // since they would otherwise end there.
    const std::pair<Any, std::string> forms[] = {
        {127, "\x7f"},
        {128, "\xd1\x00\x80"s},
        {-32, "\xe0"},
        {-33, "\xd0\xdf"},
        {-129, "\xd1\xff\x7f"},
        {32768, "\xd2\x00\x00\x80\x00"s},
        {uint32_t(1) << 31, "\xd3\0\0\0\0\x80\0\0\0"s},
        {UINT64_MAX, "\xcf" + std::string(8, '\xff')},
        {PropertyType::Method, "\x02"},
        {1.5f, "\xca\x3f\xc0\0\0"s},
        {true, "\xc3"},
        {std::string(32, 'x'), "\xd9\x20" + std::string(32, 'x')},
        {Bytes::Filled(256), "\xc5\x01" + std::string(257, '\0')},
        {List<int>::Filled(16), "\xdc\x00\x10"s + std::string(16, '\0')},
        {Map<int, String>{{7, nullptr}}, "\x81\xa1\x37\xc0"},
    };
    for (const auto& [value, bytes] : forms) {
        EXPECT_EQ(Packed(value), bytes) << value;
        EXPECT_EQ(Packed(MessagePack::Read(bytes, *value.GetType())), bytes) << value;
    }
    // Skips the frame's length. Each argument is packed on its own and travels as binary, so 1
    // becomes c4 01 01. The literal is split before "Args" because the A would be read as part of
    // the hex escape.
    EXPECT_EQ(CallOf("Go", {1}).substr(4),
              "\0\x84\xa5_type\xd9\x36Ostrel.Moxtor.RpcDescription, Ostrel.Moxtor.Lib.Common"
              "\xa9RequestId\0\xaaMethodName\xa2Go\xa4"
              "Args\x91\xc4\x01\x01"s);
}

TEST(RemoteWire, AnEditComesBackAsTheEnginesValue) {
    // Sends a value through the bytes and back; GetValue then turns it into the type named. What
    // does not fit is refused, not wrapped: 40000 exceeds Int16's 32767, and the text "5" does not
    // pass for a number.
    const auto valueOf = [](const Any& value, const char* typeName) {
        const auto sent = New<PropertyData>("", value, typeName, PropertyType::Field, false, false);
        return MessagePack::Read(Packed(sent), TypeOf<PropertyData>()).To<PropertyData>()->GetValue();
    };
    EXPECT_EQ(valueOf(5, "UInt64"), Any(uint64_t(5)));
    EXPECT_EQ(valueOf(New<Vector3Data>(Vector3{1, 2, 3}), "Vector3"), Any(Vector3{1, 2, 3}));
    EXPECT_EQ(valueOf(New<Matrix4x4Data>(Matrix{.origin = {4, 5, 6}}), "Matrix4x4").To<Matrix>().origin.z, 6);
    for (const auto& [value, typeName] :
         {std::pair<Any, const char*>(-1, "UInt64"), {40000, "Int16"}, {1e30, "Int64"}, {"5", "Int32"}, {5, "Color"}})
        EXPECT_THROW(valueOf(value, typeName), Error) << value << " as " << typeName;
}

TEST(RemoteWire, MarkedMethodsAreCalledAndMistakenCallsCostNothing) {
    const Connection connection;
    // The same handler may be registered twice, but a second object with the same methods is an
    // error.
    connection.endpoint->RegisterHandler(connection.endpoint->keeper);
    EXPECT_THROW(connection.endpoint->RegisterHandler(New<Keeper>()), ArgumentError);

    ExpectError("Unmarked not found");
    ExpectError("请检查Note方法调用参数是否匹配！");
    ExpectError("outer");
    const std::string last = CallOf("Note", {"wax", -300});
    // An empty frame, an unmarked method, a missing argument and a handler that throws all leave
    // the connection open, so the raw call behind them (number 0x0102, or 258) still arrives. The
    // last call breaks off after its length and five bytes, and must wait for the rest.
    connection.Receive(Framed("") + Framed("\x02?") + CallOf("Unmarked") + CallOf("Note", {"oil"}) + CallOf("Fail") +
                       Framed("\x01\0\0\x01\x02raw"s) + last.substr(0, 9));
    EXPECT_THAT(connection.journal, ElementsAre("raw"));
    connection.Receive(last.substr(9));
    EXPECT_THAT(connection.journal, ElementsAre("raw", "wax -300"));
    EXPECT_EQ(connection.endpoint->closings, 0);
}

TEST(RemoteWire, AHandlersFailureKeepsItsClass) {
    const Connection connection;
    std::vector<std::string> failures;
    // One throw is reported twice, first as the whole chain and then as its cause alone.
    connection.endpoint->ExceptionHandler = {nullptr,
                                             [&](const Error& failure) { failures.push_back(failure.ToString()); }};
    connection.Receive(CallOf("Fail"));
    EXPECT_THAT(failures, ElementsAre("ArgumentError: outer <- FormatError: inner", "FormatError: inner"));
}

TEST(RemoteWire, WhatCannotBeReadEndsThatConnectionAlone) {
    const Connection bystander;
    const std::string sound = CallOf("Note", {"oil", 1});
    // The lengths are all ones and one byte over 64 MiB. Next come a body that is no record, sizes
    // with nothing behind them, and arrays nested deep enough to exhaust the stack of an unlimited
    // recursion. Then follow unfit class names, a raw call cut short and one with an unknown
    // number. Unlike a missing argument, one of the wrong type or range also ends the connection.
    const std::string faults[] = {
        "\xff\xff\xff\xff",
        "\x04\0\0\x01"s,
        Framed("\0\xc0"s),
        Framed("\0\xdf\xff\xff\xff\xff"s),
        Framed("\0\xc6\x7f\xff\xff\xff"s),
        Framed("\0"s + std::string(100'000, '\x91')),
        Framed("\0\x81\xa5_type\xa7Nothing"s),
        Framed("\0\x81\xa5_type\xa6"s + "Button"),
        Framed("\x01\0\0"s),
        Framed("\x01\0\0\0\x09"s),
        CallOf("Note", {1, 1}),
        CallOf("Note", {"oil", 40000}),
    };
    for (const std::string& fault : faults) {
        const Connection connection;
        connection.socket->pieceSize = 4096;
        // The sound call behind the fault must not be served any more.
        connection.Receive(fault + sound);
        SCOPED_TRACE(testing::PrintToString(fault.substr(0, 20)));
        EXPECT_TRUE(connection.journal.IsEmpty());
        EXPECT_FALSE(connection.proxy->Connected());
        // Closing again must not be counted a second time.
        connection.proxy->Close();
        EXPECT_EQ(connection.endpoint->closings, 1);
    }

    // This connection was open throughout and still works. It then loses its peer one byte before
    // the end of a message: the whole message is served, the broken one dropped.
    bystander.socket->hangsUp = true;
    bystander.Receive(sound + sound.substr(0, sound.size() - 1));
    EXPECT_THAT(bystander.journal, ElementsAre("oil 1"));
    EXPECT_EQ(bystander.endpoint->closings, 1);
}

TEST(RemoteWire, APeerCanNameNoClassButTheToolsRecords) {
    // The record carries its class name, and reading as Any would go by it. Writing a Wick works;
    // reading it back is refused.
    const auto read = [] { MessagePack::Read(Packed(New<Lamplight::Wick>()), TypeOf<Any>()); };
    EXPECT_THAT(read, ThrowsMessage<FormatError>(HasSubstr("Lamplight.Wick")));
}

TEST(RemoteWire, MessagesLeaveWholeAndInOrderAndNoSenderWaitsForEver) {
    const Connection connection;
    connection.endpoint->CallRaw(258, ToBytes("data"));
    // The socket takes three bytes at a time, so both messages leave in pieces that must not mix.
    const auto written = connection.proxy->SendMessageAsync(ToBytes("next"));
    ASSERT_TRUE(StepUntil([&] { return written->IsDone(); }));
    EXPECT_EQ(connection.socket->outgoing, Framed("\x01\0\0\x01\x02"s + "data") + Framed("next"));

    connection.socket->refusesWrites = true;
    // The first sender gets the socket's own error. The one queued behind it and the one that
    // comes after the end must fail as well, not stay pending.
    const auto refused = connection.proxy->SendMessageAsync(ToBytes("a"));
    const auto behind = connection.proxy->SendMessageAsync(ToBytes("b"));
    StepSeconds(0.1f);
    EXPECT_THAT([&] { refused->IsDone(); }, ThrowsMessage<SocketError>("Broken pipe"));
    EXPECT_THROW(behind->IsDone(), Error);
    EXPECT_THROW(connection.proxy->SendMessageAsync(ToBytes("c"))->IsDone(), Error);
    EXPECT_EQ(connection.endpoint->closings, 1);
}

TEST(RemoteWire, ARequestEndsWithItsAnswerOrAfterTenSeconds) {
    const Connection connection;
    connection.socket->pieceSize = 4096;
    const auto ask = [&] { return connection.endpoint->Request<String>("Ask", {"?"}); };
    const auto answer = [&](int id, const Any& result) {
        connection.Receive(Framed(AsText(BaseJsonRpcEndpoint::SerializeResponse(id, result))));
    };
    // Requests are numbered from 1 in the order made, and the number travels as the first
    // argument. Answers are matched by it, so they may come in any order. The 5 for request 3 is
    // no String and makes that request fail.
    const auto text = ask(), nil = ask(), number = ask(), late = ask();
    answer(3, 5);
    answer(2, nullptr);
    answer(1, "yes");
    EXPECT_THAT(connection.socket->outgoing, testing::StartsWith(CallOf("Ask", {1, "?"}) + CallOf("Ask", {2, "?"})));
    EXPECT_EQ(text->GetResult(), Any("yes"));
    EXPECT_TRUE(nil->IsDone() && nil->GetResult().IsNone());
    EXPECT_THROW(number->IsDone(), Error);

    StepSeconds(9.8f);
    EXPECT_FALSE(late->IsDone());
    StepSeconds(0.3f);
    // The time ran out between 9.8 and 10.1 seconds, so this answer comes too late and must not
    // replace the failure.
    answer(4, "sorry");
    EXPECT_THAT([&] { late->IsDone(); }, ThrowsMessage<Error>("莫拓请求超时"));
}

TEST(RemoteWire, AClientTalksToAServerUntilThatIsCancelled) {
    const auto server = New<SimpleTcpServer<KeptEndpoint>>("127.0.0.1", 0);
    const auto token = New<CancellationTokenSource>();
    Ref<KeptEndpoint> far;
    server->OnNewConnection = {
        nullptr, [&](const Ref<SimpleTcpProxy>& proxy) { far = proxy->GetEndpoint().As<KeptEndpoint>(); }};
    server->Start(token);

    const auto near = New<KeptEndpoint>();
    const auto client = New<SimpleTcpClient>(near);
    const std::string large(20 << 20, 'x'); // more than the system takes in one write
    // Called before there is a connection, so the message has to be kept until Connect has
    // succeeded.
    near->CallRaw(258, ToBytes(large));
    client->Connect("127.0.0.1", server->GetPort());
    ASSERT_TRUE(StepWhileWaiting([&] { return far && !far->keeper->journal.IsEmpty(); }));
    // Compared inside EXPECT_TRUE so that a failure does not print 20 MiB.
    EXPECT_TRUE(far->keeper->journal.First().Str() == large);
    const auto doubled = near->Request<int>("Twice", {21});
    ASSERT_TRUE(StepWhileWaiting([&] { return doubled->IsDone(); }));
    EXPECT_EQ(doubled->GetResult(), Any(42));

    // Cancelling ends the connections already made, once on each side, and leaves nothing
    // listening for the later attempt.
    token->Cancel();
    ASSERT_TRUE(StepWhileWaiting([&] { return near->closings == 1 && far->closings == 1; }));
    const auto tooLate = New<SimpleTcpClient>(New<KeptEndpoint>());
    const TaskHandle attempt = Tasks::Run(tooLate->ConnectWithoutLoop("127.0.0.1", server->GetPort()));
    ASSERT_TRUE(StepWhileWaiting([&] { return !attempt.IsRunning(); }));
    EXPECT_FALSE(tooLate->Connected());
}
