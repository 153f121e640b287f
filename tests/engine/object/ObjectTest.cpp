/*
 * Checks the object model on which the engine's other types rest: counted references, shared lists
 * and maps, strings, boxed values, callbacks, events and the log. Many tests change or release
 * something while it is in use, such as a list during a walk or an event during its call. Where
 * lifetime matters, they compare CountObjects before and after, so objects that already existed do
 * no harm. Log tests announce an expected error before causing it.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/object/Any.h"
#include "engine/object/Log.h"
#include "tests/engine/types/fixtures/Market.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using namespace Sample;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

// Stays without a definition, to prove that references and lists can name a class that is only
// declared.
class NeverDefined;

TEST(Ref, SharesARecordUntilTheLastLinkGoes) {
    const int before = CountObjects();
    Ref<Hero> hero = New<Hero>();
    Ref<Object> other = hero;
    const Weak<Hero> weak = hero;

    hero = nullptr;
    // The object was made as a Hero but is now held only through its base class, and that is
    // enough to keep it alive.
    EXPECT_EQ(weak.Lock(), other);
    other = nullptr;
    EXPECT_FALSE(weak);
    EXPECT_FALSE(weak.Lock());
    EXPECT_EQ(CountObjects(), before);
}

TEST(Ref, ALongChainEndsWithoutUsingUpTheStack) {
    const int before = CountObjects();
    Any chain;
    // Each list holds the one before it. If every release called the next one from within, 200,000
    // nested calls would use up the stack.
    for (int link = 0; link < 200'000; ++link) chain = List<Any>::Filled(1, chain);
    chain = nullptr;
    EXPECT_EQ(CountObjects(), before);
}

TEST(Ref, ReadingThroughNoneThrows) {
    EXPECT_THAT([] { return Ref<Hero>()->name; }, ThrowsMessage<NullReference>(HasSubstr("NullReferenceException")));
    EXPECT_THROW(Weak<Hero>()->name = "x", NullReference);
}

TEST(Ref, WorksWithInterfacesAndClassesThatAreOnlyDeclared) {
    const Ref<IGreeter> greeter = New<Market>();
    EXPECT_EQ(greeter->Greet("you"), "Market greets you");
    EXPECT_TRUE(greeter.As<Stall>());
    EXPECT_FALSE(greeter.As<Hero>());

    const List<Ref<NeverDefined>> unknown = {nullptr};
    EXPECT_EQ(Any(unknown).GetType()->GetName(), "List<NeverDefined>");
}

TEST(Ref, AnObjectIsWhatItsConstructorsHaveMadeOfItSoFar) {
    struct Base : Object {
        // While Base is being constructed, the object is not yet a Derived, so the cast finds no
        // IGreeter. The temporary reference also goes away here, and that must not destroy an
        // object that is still being made.
        bool greets = bool(Ref<Object>(this).As<IGreeter>());
    };
    struct Derived : Base, IGreeter {
        String Greet(const String&) const override { return ""; }
    };
    const Ref<Base> made = New<Derived>();
    EXPECT_FALSE(made->greets);
    EXPECT_TRUE(made.As<IGreeter>());
}

TEST(Ref, AConstructorThatThrowsLeavesNothingBehind) {
    struct Fragile : Object {
        explicit Fragile(Ref<Object>& leaked) {
            // This reference outlives the failed construction. It has to read as none afterwards,
            // because the object it points to is gone.
            leaked = this;
            throw Error("no");
        }
    };
    const int before = CountObjects();
    Ref<Object> leaked;
    EXPECT_THROW(New<Fragile>(leaked), Error);
    EXPECT_FALSE(leaked);
    EXPECT_EQ(CountObjects(), before);
}

TEST(RefDeathTest, AnObjectCannotBeALocal) {
    // The message names the right way to make an object, so whoever writes a local one learns what
    // to do.
    EXPECT_DEATH(Hero(), "New<T>");
}

TEST(List, HandlesShareAndCopyCopies) {
    const List<int> team = {3, 1};
    const List<int> same = team;
    const List<int> copy = team.Copy();
    // Index 2 is the end of the two items, so inserting there appends: 3, 1, 2. The copy was taken
    // before and keeps its two.
    same.Insert(2, 2);
    same.Sort();
    EXPECT_THAT(team, ElementsAre(1, 2, 3));
    EXPECT_THAT(copy, ElementsAre(3, 1));
    // With three items, these are the nearest indexes outside the range on either side.
    for (const int index : {-1, 3}) {
        EXPECT_THROW(team[index], IndexOutOfRange);
        EXPECT_THROW(team.RemoveAt(index), IndexOutOfRange);
    }
}

TEST(List, NoneReadsAsEmptyButCannotChange) {
    const List<int> none = nullptr;
    EXPECT_THAT(none, ElementsAre());
    // A copy of none is again none and not a new empty list.
    EXPECT_FALSE(none.Copy());
    EXPECT_THROW(none.Add(1), NullReference);
}

TEST(List, AWalkSeesWhatWasThereWhenItBegan) {
    List<String> names = {"a", "b", "c"};
    String seen;
    // The walk keeps its own hold on the items it began with. At "b" the variable is given another
    // list, yet "c" still follows, and each name stays readable after its removal.
    for (const String& name : names) {
        names.Remove(name);
        names.Add("new");
        if (name == "b") names = {"other"};
        seen += name;
    }
    EXPECT_EQ(seen, "abc");
}

TEST(List, AnItemThatEndsMayChangeTheListThatItWasRemovedFrom) {
    struct Member : Object {
        List<Ref<Member>> team = nullptr;
        ~Member() override {
            if (team) team.Clear();
        }
    };
    for (const bool byIndex : {true, false}) {
        const List<Ref<Member>> team = {New<Member>(), New<Member>(), New<Member>()};
        // The first member now holds the list that holds it. Its removal ends the member, and its
        // destructor clears the list while the removal is still under way, so the list must be in
        // order before it lets go of an item.
        team[0]->team = team;
        if (byIndex) team.RemoveAt(0);
        else team.RemoveAll([](const Ref<Member>& member) { return bool(member->team); });
        EXPECT_TRUE(team.IsEmpty());
    }
}

TEST(Map, KeepsTheOrderOfInsertionThroughChanges) {
    const Map<String, int> counts = {{"c", 1}, {"a", 2}, {"b", 3}};
    // A new value for a known key keeps its place, so "c" stays first.
    counts.Set("c", 10);
    for (const auto& [key, value] : counts)
        if (value != 10) counts.Remove("a");
    // The walk has removed "a", so it is added again with 0 at the end and then raised to 4.
    counts.GetOrAdd("a") += 4;

    EXPECT_THAT(counts.Keys(), ElementsAre("c", "b", "a"));
    EXPECT_EQ(counts["b"], 3);
    EXPECT_EQ(counts["a"], 4);
    EXPECT_EQ(counts.Get("z", -1), -1);
    EXPECT_THROW(counts["z"], KeyNotFound);
    EXPECT_THROW(counts.Add("b", 0), ArgumentError);
}

TEST(String, NoneIsNotEmptyAndLengthsCountUtf16Units) {
    EXPECT_NE(String(), String(""));
    EXPECT_EQ(String().Str(), "");
    // The first two characters take one unit each and the last one takes two, which makes 4.
    EXPECT_EQ(String("a한\U0001F600").Length(), 4);
    EXPECT_EQ(ToUtf8(ToUtf16("a한\U0001F600")), "a한\U0001F600");
    // The first two bytes begin a character that "z" breaks off, and become one replacement. C0
    // can begin no character, so it and the 80 after it are replaced one by one.
    EXPECT_EQ(ToUtf16("\xE2\x82z\xC0\x80"), u"\uFFFDz\uFFFD\uFFFD");
    EXPECT_EQ(ToUtf8(std::u16string{0xD83D, u'z'}), "\uFFFDz");
}

TEST(Any, IsTestsExactlyAndAsConverts) {
    const Any rare = Rarity::Rare;
    // Is asks for the exact type, while As converts between an enum and its number. A value out of
    // range is clamped, and a conversion that makes no sense gives none.
    EXPECT_FALSE(rare.Is<int>());
    EXPECT_EQ(rare.As<int>(), 5);
    EXPECT_EQ(Any(5).As<Rarity>(), Rarity::Rare);
    EXPECT_EQ(rare.As<Clock>(), std::nullopt);
    EXPECT_FALSE(Any(1.5f).Is<double>());
    EXPECT_EQ(Any(1e20).As<int>(), std::numeric_limits<int>::max());
    EXPECT_EQ(Any(true).As<int>(), std::nullopt);
    EXPECT_EQ(Any().As<int>(), std::nullopt);
    EXPECT_TRUE(Any(3).As<String>().IsNone());
    EXPECT_FALSE(Any(List<int>()).As<List<float>>());
    EXPECT_THROW(Any("3").To<int>(), InvalidCast);

    const Any market = Ref<Stall>(New<Market>());
    // The reference was boxed as a Stall, but the type that counts is that of the object itself.
    EXPECT_TRUE(market.Is<Market>());
    EXPECT_FALSE(market.Is<Stall>());
    EXPECT_TRUE(market.As<Stall>());
    EXPECT_TRUE(market.As<IGreeter>());
    EXPECT_FALSE(market.As<Hero>());
}

TEST(Any, WhatHasNoValueBoxesAsNone) {
    for (const Any& none : {Any(String()), Any(std::optional<int>()), Any(Ref<Hero>()), Any(List<int>(nullptr))})
        EXPECT_EQ(none, nullptr);
    // Zero and the empty string are values and must not be taken for none.
    EXPECT_TRUE(Any(std::optional(0)).Is<int>());
    EXPECT_TRUE(Any(std::string()).Is<String>());
}

TEST(Any, EveryValueHasAText) {
    // The int8_t must come out as a number and not as a character, and 0.1f without the digits
    // that a conversion to double would add.
    const std::pair<Any, const char*> cases[] = {
        {nullptr, ""}, {true, "True"},         {int8_t(-7), "-7"},           {2.5f, "2.5"},
        {0.1f, "0.1"}, {Rarity::Rare, "Rare"}, {New<Hero>(), "Sample.Hero"}, {Vector2{1, -2.5f}, "(1, -2.5)"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(value.ToString(), text);
}

TEST(Callback, DoesNotKeepItsOwnerAndFallsSilentWithoutIt) {
    Ref<Market> market = New<Market>();
    int calls = 0;
    // The callback holds its owner weakly. Once the owner is gone it no longer runs the function
    // and returns 0, the default of its result type, so the count stays at 1.
    const auto callback = Callback(market, [&] { return ++calls; });
    EXPECT_EQ(callback(), 1);
    market = nullptr;
    EXPECT_FALSE(callback);
    EXPECT_EQ(callback(), 0);
    EXPECT_EQ(calls, 1);
}

TEST(Event, HandlersMayChangeTheListWhileItIsCalled) {
    struct Listener : Object {
        Event<void(int)> heard;
        String journal;

        void Once(int value) {
            journal += fmt::format("once{} ", value);
            // Removing itself must not make the running call skip "always", and the handler added
            // here waits for the next call. Hence "once1 always1" and then "always2 late2".
            heard.Remove(this, &Listener::Once);
            heard.Add(this, [this](int later) { journal += fmt::format("late{} ", later); });
        }
        void Always(int value) { journal += fmt::format("always{} ", value); }
    };
    const auto listener = New<Listener>();
    listener->heard.Add(listener, &Listener::Once);
    listener->heard.Add(listener, &Listener::Always);
    // The method is the same but the owner is another, so nothing is removed.
    listener->heard.Remove(New<Listener>(), &Listener::Always);
    listener->heard(1);
    listener->heard(2);
    EXPECT_EQ(listener->journal, "once1 always1 always2 late2 ");
}

TEST(Log, AnUncaughtErrorComesWithItsCauseAndItsStack) {
    LogLine heard;
    const auto owner = New<Hero>();
    Log::AddListener(Callback(owner, [&](const LogLine& line) { heard = line; }));

    ExpectError("ArgumentError: no trade <- FormatError: closed today");
    // Guarded returns false because an error got out of the function. It logs that error together
    // with the cause that was handed to it.
    EXPECT_FALSE(Guarded([] {
        try {
            New<Market>()->Fail();
        } catch (const Error& cause) {
            EXPECT_THAT(cause.GetStackText().Str(), HasSubstr("Sample::Market::Fail()"));
            throw ArgumentError("no trade", std::current_exception());
        }
    }));
    EXPECT_EQ(heard.level, LogLevel::Exception);
    EXPECT_THAT(heard.stackText.Str(), HasSubstr("  at "));
}

TEST(Log, LinesOfOtherThreadsReachMainThreadListenersInTheNextFrame) {
    const auto owner = New<Hero>();
    List<String> atOnce, onMain;
    const auto echoing = Callback(owner, [&](const LogLine& line) {
        atOnce.Add(line.text);
        // If this line reached the listeners, the one that writes it would call itself without
        // end.
        Log::Info("an echo that reaches no listener");
    });
    Log::AddListener(echoing);
    // Adding the same callback twice counts once, as the single line in atOnce shows.
    Log::AddListener(echoing);
    Log::AddMainThreadListener(Callback(owner, [&](const LogLine& line) { onMain.Add(line.text); }));

    // After the join the line has surely been logged. The plain listener has already heard it,
    // while the one for the main thread has to wait for a frame.
    std::thread([] { Log::Info("from afar"); }).join();
    EXPECT_THAT(atOnce, ElementsAre("from afar"));
    EXPECT_THAT(onMain, ElementsAre());
    StepFrames();
    EXPECT_THAT(onMain, ElementsAre("from afar"));
}
