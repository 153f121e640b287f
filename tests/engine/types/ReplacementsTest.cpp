/*
 * Installs replacement bodies on reflected methods and then calls those methods as ordinary C++,
 * to show that compiled callers reach the new body. Arguments travel boxed in a span to the
 * replacement, which may change them, answer itself or pass them on to the original. A replacement
 * sits in a layer of its method until it is removed or another one is installed there.
 */
#include "engine/types/Replacements.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/scene/GameObject.h"
#include "engine/task/Routine.h"
#include "tests/engine/types/fixtures/Market.h"
#include "tests/support/Frames.h"

using namespace Sample;
using testing::ElementsAre;

namespace {

using Body = std::function<Any(const MethodInfo&, const Any&, std::span<Any>)>;

// Adapts a function object to the Replacement interface, so that each test can write its body as a
// lambda.
class TestReplacement final : public Replacement {
public:
    explicit TestReplacement(Body body) : _body(std::move(body)) {}

    Any Call(const MethodInfo& method, const Any& self, std::span<Any> arguments) override {
        return _body(method, self, arguments);
    }

private:
    Body _body;
};

// Installs the body on the first method of that name, so for overloads the order of declaration
// decides. An unknown name throws at at(0). The returned method is what Remove needs later.
template <class Class = Market>
const MethodInfo& Replace(std::string_view name, Body body, ReplacementLayer layer = ReplacementLayer::Patch) {
    const MethodInfo& method = *TypeOf<Class>().FindMethods(name).at(0);
    Replacements::Install(method, layer, New<TestReplacement>(std::move(body)));
    return method;
}

// Keeps its own copy of the result and ignores all arguments, so it fits a method of any signature
// and can answer repeatedly.
Body Giving(Any result) {
    return [=](auto&&...) { return result; };
}

// Dispatch::Original goes past the replacement. A plain Invoke from inside a replacement would
// enter it again without end.
Any CallOriginal(const MethodInfo& method, const Any& self, std::span<Any> arguments) {
    return method.Invoke(self, arguments, Dispatch::Original);
}

class Replacing : public testing::Test {
protected:
    Ref<Market> market = New<Market>();
};

} // namespace

TEST_F(Replacing, ReachesCallersInTheSameFileAndIsUndoneByRemoving) {
    const MethodInfo& limit = Replace("GetLimit", Giving(100));
    Replace("Secret", Giving(1));
    // The count is one above the limit: 101 with the replacement, and 6 once the original limit of
    // 5 is back.
    EXPECT_EQ(market->CountWithLimit(), 101);
    EXPECT_EQ(market->AddSecret(2), 3);

    Replacements::Remove(limit, ReplacementLayer::Patch);
    EXPECT_EQ(market->CountWithLimit(), 6);
    Replacements::RemoveAll(ReplacementLayer::Patch);
    EXPECT_EQ(market->AddSecret(2), 42);
}

TEST_F(Replacing, AnErrorFromAnEmptyMethodIsCaughtWhereTheGameCatches) {
    Replace("Ring", [](auto&&...) -> Any { throw Error("a cracked bell"); });
    EXPECT_EQ(market->RingAndReport(), "caught a cracked bell");
}

TEST_F(Replacing, VirtualMethodsThroughBaseAndInterface) {
    Replace<Stall>("GetPrice", Giving(7));
    // The market's override calls the stall's method and multiplies by ten, so the replaced 7
    // arrives as 70.
    EXPECT_EQ(Ref<Stall>(market)->GetPrice(1), 70);

    Replace("Greet", [](const MethodInfo& method, const Any& self, std::span<Any> arguments) -> Any {
        // The original reads its arguments from this same span, so it greets the changed name.
        arguments[0] = arguments[0].ToString() + " twice";
        return CallOriginal(method, self, arguments).ToString() + "!";
    });
    // Long enough to need memory of its own, which makes ownership mistakes on the way visible.
    const String visitor = "a name too long to stand inside the string";
    EXPECT_EQ(Ref<IGreeter>(market)->Greet(visitor), "Market greets " + visitor + " twice!");
}

TEST_F(Replacing, EveryKindOfArgumentSurvivesTheWayOutAndBack) {
    int calls = 0;
    for (const char* name : {"TryHaggle", "Promote", "Move", "Sum", "SignOf"})
        Replace(name, [&](const MethodInfo& method, const Any& self, std::span<Any> arguments) {
            ++calls;
            return CallOriginal(method, self, arguments);
        });
    // Counted after installing, because the replacements are objects too. An equal count at the
    // end shows that no boxed argument or result was left behind.
    const int objectsBefore = CountObjects();

    int price = 10;
    String answer;
    EXPECT_TRUE(market->TryHaggle(price, answer));
    // The original lowers the price inside the span, and the change must be copied back into the
    // caller's variable.
    EXPECT_EQ(price, 9);
    EXPECT_EQ(answer, "one off");
    EXPECT_EQ(market->Promote(New<Hero>(), {1, 2})->stats.attack, 13);
    EXPECT_EQ(market->Move({1, 1, 1}, {1, 0, 0.5f}, 2), (Vector3{3, 1, 2}));
    // Mixes integers, a float, a double and a bool in more arguments than registers usually carry.
    // The first seven add up to 26, the fractions to 0.75, and true counts as 1.
    EXPECT_EQ(market->Sum(-1, 2, 3, 4, 5, 6, 7, 0.5f, 0.25, true), 27.75);
    EXPECT_EQ(market->SignOf(*New<Market>("Fair")), "Fair");
    EXPECT_EQ(calls, 5);
    EXPECT_EQ(CountObjects(), objectsBefore);
}

TEST_F(Replacing, AResultOfTheWrongTypeIsAnErrorInTheCaller) {
    Replace("Greet", Giving(3));
    Replace("GetTax", Giving(nullptr));
    // The replacement itself succeeds; the cast to the declared result type fails, and the error
    // comes out of the ordinary call.
    EXPECT_THROW(market->Greet("x"), InvalidCast);
    EXPECT_THROW(market->GetTax(), InvalidCast);
}

// The script layer wins although it was installed first. Within the patch layer the later body
// takes the place of the earlier, so 3 and not 2 appears once the script is gone.
TEST_F(Replacing, TheScriptComesBeforeThePatch) {
    const MethodInfo& limit = Replace("GetLimit", Giving(1), ReplacementLayer::Script);
    Replace("GetLimit", Giving(2));
    Replace("GetLimit", Giving(3));
    EXPECT_EQ(Market::GetLimit(), 1);
    Replacements::Remove(limit, ReplacementLayer::Script);
    EXPECT_EQ(Market::GetLimit(), 3);
}

// The pear stall and the low shelf keep their own results, although they share the templates'
// source with the replaced classes.
TEST_F(Replacing, AMethodFromAClassTemplateIsHitForOneClassAlone) {
    Replace<AppleStall>("GetPrice", Giving(-1));
    Replace<AppleStall>("GetUnitPrice", Giving(-2));
    Replace<HighShelf>("GetRoom", Giving(9));
    EXPECT_EQ(New<AppleStall>()->GetPrice(2), -1);
    EXPECT_EQ(New<AppleStall>()->GetUnitPrice(), -2);
    EXPECT_EQ(New<PearStall>()->GetPrice(2), 6);
    EXPECT_EQ(New<HighShelf>()->GetRoom(), 9);
    EXPECT_EQ(New<LowShelf>()->GetRoom(), 4);
}

TEST_F(Replacing, ATaskMethodMayHandBackARoutine) {
    // Hands out its waits one by one. MoveNext must store the item before removing it, since
    // GetCurrent is read afterwards.
    struct SlowOpening : Routine {
        List<Any> waits;
        Any current;

        bool MoveNext() override {
            if (waits.IsEmpty()) return false;
            current = waits.First();
            waits.RemoveAt(0);
            return true;
        }
        Any GetCurrent() const override { return current; }
    };
    Replace("Open", [](const MethodInfo& method, const Any& self, std::span<Any> arguments) -> Any {
        const auto routine = New<SlowOpening>();
        // The original task is itself something to wait for, so its opening starts at once but the
        // routine first waits a second.
        routine->waits = {Seconds(1), CallOriginal(method, self, arguments)};
        return routine;
    });

    const TaskHandle opening = Tasks::Run(market->Open(2));
    StepSeconds(1);
    EXPECT_THAT(market->Journal, ElementsAre("opening"));
    StepFrames(2);
    EXPECT_THAT(market->Journal, ElementsAre("opening", "open"));
    EXPECT_FALSE(opening.IsRunning());
}

TEST_F(Replacing, TheEnginesOwnMethodsAreRefused) {
    EXPECT_THROW(Replace<GameObject>("SetActive", Giving(nullptr)), ArgumentError);
}

TEST_F(Replacing, AnotherThreadSeesTheOldBodyOrTheNew) {
    // Declared before the thread, so it still exists when the thread's destructor asks it to stop
    // and joins it.
    std::atomic<int> strange = 0;
    std::jthread caller([&](const std::stop_token& stop) {
        while (!stop.stop_requested())
            if (const int limit = Market::GetLimit(); limit != 5 && limit != 6) ++strange;
    });
    // Swaps the body in and out while the other thread calls it; the only results allowed are the
    // original 5 and the replaced 6.
    for (int i = 0; i < 2000; ++i) Replacements::Remove(Replace("GetLimit", Giving(6)), ReplacementLayer::Patch);
    EXPECT_EQ(strange, 0);
}
