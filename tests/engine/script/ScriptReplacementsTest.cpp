/*
 * Puts Lua functions in the place of game methods and then calls those methods from C++, to see
 * how arguments, results, errors and waits cross over. The fixture first gives the classes short
 * global names; the tests install their functions with Script.Replace and reach the game's own
 * code through Script.Original. A replacement acts on the class, so static methods and calls from
 * inside the game meet it too, until it is restored or its environment closes or goes away.
 */
#include <thread>

#include "tests/engine/script/Scripted.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

using namespace Sample;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

class ScriptReplacements : public Scripted {
protected:
    ScriptReplacements() { Run("Market, Depot, Crate = Sample.Market, Sample.Storage.Depot, Sample.Storage.Crate"); }
};

// Is done as soon as the test sets the flag, which lets the test choose the frame in which a
// waiting task goes on.
struct Delivery : Operation {
    bool arrived = false;
    bool IsDone() const override { return arrived; }
};

} // namespace

TEST_F(ScriptReplacements, TakeMethodsOfEveryKindAndGiveThemBack) {
    // The original Greet is called from its own replacement without running in circles. GetPrice
    // reaches the base class by naming Stall. TryHaggle returns the method's result first and then
    // the new values of its reference parameters in their order, so a price of 4 comes back as 8
    // beside the answer "no".
    Run(R"(local greet = Script.Original(Market, "Greet")
           Script.Replace(Market, "Greet", function(self, visitor) return greet(self, visitor:upper()) .. "!" end)
           Script.Replace(Market, "GetPrice", function(self, count) return Sample.Stall.GetPrice(self, count) + 1 end)
           Script.Replace("Sample.Market", "GetLimit", function() return 100 end)
           Script.Replace(Market, "Secret", function(self) return #self.Sign end)
           Script.Replace(Market, "Promote", function(self, hero, bonuses) bonuses:Add(1) return hero.mentor end)
           Script.Replace(Market, "Move", function(self, from, weights, steps) return {from.x, weights.g, steps or -1} end)
           Script.Replace(Market, "TryHaggle", function(self, price) return false, price * 2, "no" end)
           Script.Replace(Crate, "Turn", function(self) self.size.x = 8 end))");

    EXPECT_EQ(Ref<IGreeter>(market)->Greet("you"), "Market greets YOU!");
    EXPECT_EQ(Ref<Stall>(market)->GetPrice(2), 3);
    EXPECT_EQ(market->CountWithLimit(), 101);
    EXPECT_EQ(market->AddSecret(1), 7);
    // The empty optional arrives as nil, which "steps or -1" turns into -1, and the table of three
    // numbers becomes a Vector3.
    EXPECT_EQ(market->Move({1, 0, 0}, {0, 0.5f, 0}, std::nullopt), (Vector3{1, 0.5f, -1}));
    hero->mentor = hero;
    EXPECT_EQ(market->Promote(hero, depot->counts), hero);
    EXPECT_THAT(depot->counts, ElementsAre(1));
    int price = 4;
    String answer;
    EXPECT_FALSE(market->TryHaggle(price, answer));
    EXPECT_EQ(fmt::format("{} {}", price, answer), "8 no");
    // The crate lies inside the depot by value, so self must refer to it in place; a change to a
    // copy would be lost.
    depot->crate.Turn();
    EXPECT_EQ(depot->crate.size.x, 8);

    Run("Script.Restore(Market, 'GetLimit')");
    EXPECT_EQ(Market::GetLimit(), 5);
}

TEST_F(ScriptReplacements, HitOneOverloadOrAllAndHandOnToTheSameOne) {
    // The types in parentheses pick one overload: the float call gives "new" while the int call
    // still reaches the game's code.
    Run("Script.Replace(Market, 'Describe(Single)', function() return 'new' end)");
    EXPECT_EQ(market->Describe(1.0f) + market->Describe(1), "newint");

    // Without parentheses the name covers the overloads together. The result is "float!" and not
    // "new!", so Original leads to the game's method even where a replacement is already in place,
    // and to the overload that was called.
    Run(R"(local describe = Script.Original(Market, "Describe")
           Script.Replace(Market, "Describe", function(...) return describe(...) .. "!" end))");
    EXPECT_EQ(market->Describe(1.0f) + market->Describe(Ref<Stall>(market)), "float!stall!");
}

TEST_F(ScriptReplacements, APayloadThatIsHandedOnKeepsItsType) {
    Run(R"(local receive = Script.Original(Depot, "Receive")
           Script.Replace(Depot, "Receive", function(self, add, payload)
               receive(self, 0, add == 0 and payload or payload + add)
           end))");
    // With add at 0 the payload is handed on untouched and must come back with its C++ type,
    // although Lua itself knows neither 32-bit floats nor enums.
    for (const Any& payload : {Any(0.1f), Any(int64_t(3)), Any(Rarity::Rare)}) {
        depot->Receive(0, payload);
        EXPECT_EQ(depot->note, payload);
    }
    // Here the script calculates, so what arrives is a new Lua number, 0.5 + 1, and compares equal
    // to a double.
    depot->Receive(1, 0.5f);
    EXPECT_EQ(depot->note, 1.5);
}

TEST_F(ScriptReplacements, WhatCannotBeReplacedIsRefused) {
    const std::pair<const char*, const char*> cases[] = {{"Market, 'Nothing'", "declares no method Nothing"},
                                                         {"Market, 'Describe(Boolean)'", "declares no method"},
                                                         {"Market, 'ToString'", "declares no method"},
                                                         {"'Nobody', 'Ring'", "there is no type Nobody"},
                                                         {"GameObject, 'SetActive'", "cannot be replaced"}};
    // The function offered is print in each case, so that only the target can be the reason for
    // the refusal.
    for (const auto& [target, failure] : cases)
        EXPECT_THAT(FailureOf(fmt::format("Script.Replace({}, print)", target)), HasSubstr(failure));
}

TEST_F(ScriptReplacements, AFaultArrivesWhereTheGameCatches) {
    Run(R"(Script.Replace(Market, "Ring", function() error("cracked") end)
           Script.Replace(Market, "GetTax", function() end)
           Script.Replace(Market, "GetPrice", function(self, count) return self:GetPrice(count) end))");
    EXPECT_EQ(market->RingAndReport(), "caught test.lua:1: cracked");
    EXPECT_THAT([&] { market->GetTax(); }, ThrowsMessage<InvalidCast>(HasSubstr("test.lua:2: the function gave nil")));
    EXPECT_THAT([&] { market->GetPrice(1); }, ThrowsMessage<ScriptError>(HasSubstr("stack overflow")));

    scripts->SetTimeLimit(0.02f);
    // RingAndReport catches errors in C++, so running out of time must also end the outer loop of
    // the script and not only the inner one.
    EXPECT_THAT(FailureOf(R"(Script.Replace(Market, "Ring", function() while true do end end)
                             while true do market:RingAndReport() end)"),
                HasSubstr("ran for more than"));
}

TEST_F(ScriptReplacements, ATaskWaitsForTimeOperationsAndTasks) {
    const auto delivery = New<Delivery>();
    scripts->SetGlobal("delivery", delivery);
    Run(R"(Script.Replace(Market, "Open", function(self, frames)
               coroutine.yield(Seconds(1))
               self.Journal:Add("waited")
               coroutine.yield(delivery)
               coroutine.yield(Script.Original(Market, "Open")(self, frames))
               error("too late")
           end))");
    const TaskHandle opening = Tasks::Run(market->Open(1));
    // At 60 frames a second, 59 fall just short of the one second; the next ten pass it and then
    // the task stays at the delivery.
    StepFrames(59);
    EXPECT_THAT(market->Journal, ElementsAre());
    StepFrames(10);
    EXPECT_THAT(market->Journal, ElementsAre("waited"));

    delivery->arrived = true;
    ExpectError("test.lua:6: too late");
    StepFrames(2);
    EXPECT_THAT(market->Journal, ElementsAre("waited", "opening", "open"));
    EXPECT_FALSE(opening.IsRunning());
}

TEST_F(ScriptReplacements, ATaskThatNeverLetsAFramePassEnds) {
    // The first body starts the replaced method anew from within itself; the second waits for
    // something that is over at once. Neither would ever give the frame back.
    const std::pair<const char*, const char*> cases[] = {
        {"coroutine.yield(self:Open(1))", "tasks start each other"},
        {"while true do coroutine.yield(depot:Await(nil)) end", "test.lua:1: a routine waits again and again"}};
    for (const auto& [body, failure] : cases) {
        Run(fmt::format("Script.Replace(Market, 'Open', function(self) {} end)", body));
        // The failure happens inside Run on the next line, so it has to be announced before.
        ExpectError(failure);
        EXPECT_FALSE(Tasks::Run(market->Open(1)).IsRunning());
    }
}

TEST_F(ScriptReplacements, AnEnvironmentThatGoesTakesOnlyItsOwnAlong) {
    Run("for _, name in pairs{'GetLimit', 'GetTax'} do Script.Replace(Market, name, function() return 1 end) end");
    const auto successor = New<ScriptEnvironment>();
    // The successor replaces GetLimit on top of the first environment; when that one goes, GetTax
    // falls back to the game's 0 but GetLimit stays at the successor's 2.
    successor->Run("Script.Replace(Sample.Market, 'GetLimit', function() return 2 end)", "successor");
    scripts = nullptr;
    EXPECT_EQ(market->GetTax(), 0);
    EXPECT_EQ(Market::GetLimit(), 2);
}

TEST_F(ScriptReplacements, ThreadsTakeTurns) {
    // Reading the length and writing the next entry are two steps, so calls that overlapped would
    // overwrite entries and leave fewer than 3 * 1000.
    Run(R"(calls = {}
           Script.Replace(Market, "GetLimit", function() calls[#calls + 1] = Vector2() return 6 end))");
    const auto callOften = [] {
        for (int i = 0; i < 1000; ++i) EXPECT_EQ(Market::GetLimit(), 6);
    };
    {
        // A jthread joins when it is destroyed, so leaving this block guarantees that both threads
        // are through before the calls are counted.
        const std::jthread others[] = {std::jthread(callOften), std::jthread(callOften)};
        Run("for _ = 1, 1000 do Market.GetLimit() end");
    }
    EXPECT_EQ(Run("return #calls"), 3000);

    // Keeps calling while the environment closes and ends once the game's own 5 is back; the join
    // at the end of the test would otherwise wait forever.
    const std::jthread late([] {
        while (Market::GetLimit() != 5) {}
    });
    scripts->Close();
}
