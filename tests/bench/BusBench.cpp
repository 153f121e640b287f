/*
 * Measures how long the message bus takes to reach 100 listeners, against 100 bare virtual calls
 * with the same arguments and the same work. The figure at the end allows the bus four times as
 * long.
 */
#include "game/core/bus/MessageListener.h"
#include "game/core/bus/MessageManager.h"
#include "tests/bench/Figures.h"

namespace {

constexpr int HandlerCount = 100;
constexpr MessageID Id = MessageID::Event_InfoUpdate_UserData;

class Counter : public MessageListener {
public:
    int count = 0;

    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override { count += msgID == Id; }
};

struct Plain {
    virtual ~Plain() = default;
    virtual void Hear(MessageID msgID, const Any& sender, const Any& data) = 0;
};

struct PlainCounter : Plain {
    int count = 0;

    void Hear(MessageID msgID, const Any& sender, const Any& data) override { count += msgID == Id; }
};

void VirtualCalls(benchmark::State& state) {
    // Has its full size from the start, since growing would move the counters away from the
    // pointers taken below.
    std::vector<PlainCounter> counters(HandlerCount);
    std::vector<Plain*> handlers;
    for (PlainCounter& counter : counters) handlers.push_back(&counter);

    const Any none;
    for (auto _ : state) {
        // Keeps the compiler from working out which objects are called and doing without the
        // virtual calls.
        benchmark::DoNotOptimize(handlers);
        for (Plain* handler : handlers) handler->Hear(Id, none, none);
    }
}
BENCHMARK(VirtualCalls);

void BusDelivery(benchmark::State& state) {
    const Ref<GameObject> holder = GameObject::Create("Counters");
    for (int made = 0; made < HandlerCount; ++made) holder->AddComponent<Counter>()->AddListener(Id);

    for (auto _ : state) MessageManager::SendMessageImmediate(Id);
    // A bus that dropped messages would look fast, so the last listener must have counted one for
    // each iteration.
    if (holder->GetComponents<Counter>().Last()->count != state.iterations()) state.SkipWithError("messages were lost");
    MessageManager::Instance()->Clear();
}
BENCHMARK(BusDelivery);

const Figure figure = Figure::Against("BusDelivery", "VirtualCalls", 4);

} // namespace
