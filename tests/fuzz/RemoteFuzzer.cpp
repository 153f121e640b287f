// An input is all that a peer sends on one connection. Its first byte says whether the rest stands as it is, or is
// given the frame, or the whole call, that few made-up bytes would get past.

#include "engine/object/Log.h"
#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"
#include "game/devtools/remote/wire/PropertyData.h"
#include "tests/game/devtools/remote/FakeSocket.h"

using namespace Ostrel::Moxtor;
using Ostrel::Moxtor::Internal::MessagePack;
using Ostrel::Moxtor::Internal::ToBigEndian;

extern "C" size_t LLVMFuzzerMutate(uint8_t* bytes, size_t size, size_t room);

namespace {

enum Shape { Stream, Message, Answer, Shapes };

std::string Framed(std::string_view body) {
    return ToBigEndian(body.size(), 4).append(body);
}

std::string StreamOf(Shape shape, std::string_view bytes) {
    if (shape == Stream) return std::string(bytes);
    if (shape == Message) return Framed(bytes);
    const auto response = New<RpcDescription>();
    response->RequestId = 1;
    response->Args.Add(ToBytes(bytes));
    return Framed(std::string(1, '\0').append(AsText(MessagePack::Write(response))));
}

/// Sound inputs to begin from.
std::string Example(unsigned seed) {
    const List<Any> values = {New<ColorData>(), New<Matrix4x4Data>(Matrix()), New<MaskData>(), int64_t(-1) << 40, 0.5};
    const char* typeNames[] = {"Color", "Matrix4x4", "Int32", "UInt64", "Int16"};
    const unsigned kind = seed / Shapes % 5;
    const auto data = New<PropertyData>("Name", values[kind], typeNames[kind], PropertyType::Field, false, kind == 2);
    data->ChildList = {New<PropertyData>()};

    const Shape shape = Shape(seed % Shapes);
    const std::string message(AsText(BaseJsonRpcEndpoint::SerializeResponse(1, data)));
    const std::string answer(AsText(MessagePack::Write(data)));
    return char(shape) + (shape == Stream ? Framed("") + Framed(message) : shape == Message ? message : answer);
}

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    if (size == 0) return -1;
    Log::SetConsoleEnabled(false);
    const auto socket = New<FakeSocket>();
    socket->incoming = StreamOf(Shape(bytes[0] % Shapes), {reinterpret_cast<const char*>(bytes) + 1, size - 1});
    socket->pieceSize = 100;
    socket->hangsUp = true;

    const auto endpoint = New<BaseJsonRpcEndpoint>();
    const auto proxy = New<SimpleTcpProxy>(socket, endpoint);
    const auto answer = endpoint->Request<PropertyData>("Ask");
    for (const TaskHandle reading = Tasks::Run(proxy->RecvLoop()); reading.IsRunning(); Tasks::ResumeDue())
        Time::BeginFrame(0);
    Tasks::StopAll();

    try {
        if (const auto data = answer->GetResult().As<PropertyData>()) MessagePack::Write(data->GetValue());
    } catch (const Error&) {}
    return 0;
}

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* bytes, size_t size, size_t room, unsigned seed) {
    if (seed % 64 != 0) return LLVMFuzzerMutate(bytes, size, room);
    return Example(seed / 64).copy(reinterpret_cast<char*>(bytes), room);
}
