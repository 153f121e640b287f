/*
 * Runs short Lua sources in a script environment and checks what reaches C++: values, error texts,
 * and what is left after limits are hit or objects are let go. The sources find the fixture's
 * market, depot and hero as globals, so a test can change an object on one side and look at it on
 * the other. Googletest builds a new fixture for each test, so globals and time limits set here do
 * not carry over to the next one.
 */
#include "engine/math/Random.h"
#include "engine/object/Log.h"
#include "tests/engine/script/Scripted.h"

using namespace Sample;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

class Environment : public Scripted {};

} // namespace

TEST_F(Environment, GlobalsCrossAsAny) {
    // The string has a zero byte in its middle and is therefore built with its length, 3; a
    // crossing that stopped at the zero would bring back only "a". The shifted number needs more
    // than 32 bits.
    for (const Any& value : {Any(), Any(true), Any(-7), Any(int64_t(1) << 40), Any(2.0), Any(std::string("a\0b", 3)),
                             Any(Rarity::Rare), Any(Vector2{1, 2}), Any(hero), Any(depot->counts)}) {
        scripts->SetGlobal("given", value);
        Run("taken = given");
        EXPECT_EQ(scripts->GetGlobal("taken"), value);
    }
}

TEST_F(Environment, AnErrorTellsItsChunkItsLineAndTheScriptsCalls) {
    EXPECT_THAT(FailureOf("\xEF\xBB\xBF\nx = = 1"), StartsWith("ScriptError: test.lua:2:"));
    // Lua's error puts a position only before strings, so for a table the environment has to
    // supply it.
    EXPECT_THAT(FailureOf("\nerror({})"), StartsWith("ScriptError: test.lua:2: table"));

    scripts->Run("function Inner()\n  error('broken')\nend", "patches/shop.lua");
    try {
        Run("\n\ndepot:Visit(function()\n  Inner()\nend)");
        FAIL();
    } catch (const ScriptError& error) {
        EXPECT_EQ(error.GetMessage(), "patches/shop.lua:2: broken");
        EXPECT_THAT(error.GetStackText().Str(),
                    StartsWith("  at patches/shop.lua:2 in Inner\n  at test.lua:4\n  at test.lua:3\n"));
    }
    EXPECT_EQ(Run("return 1"), 1);
}

TEST_F(Environment, AnErrorOfTheGameKeepsItsClassAndUnwindsWhatItPasses) {
    // The same FormatError takes different ways out: directly, through nested callbacks, through
    // pcall and a second throw, out of a coroutine, and made by the script itself.
    for (const char* source : {"market:Fail()", "depot:Visit(function() depot:Visit(function() market:Fail() end) end)",
                               "local _, failure = pcall(market.Fail, market) error(failure)",
                               "coroutine.wrap(function() depot:Visit(function() market:Fail() end) end)()",
                               "error(FormatError('closed today'))"})
        EXPECT_EQ(FailureOf(source), "FormatError: closed today") << source;

    // What pcall hands back is the error object and not just its text, so a script can ask for its
    // class.
    EXPECT_EQ(Run(R"(local _, failure = pcall(market.Fail, market)
                     return Script.Is(failure, FormatError) and failure:GetMessage())"),
              "closed today");
    EXPECT_THAT(FailureOf("coroutine.wrap(function() depot:Visit(coroutine.yield) end)()"), HasSubstr("yield"));
    // The count belongs to the class, so a Visit above that was cut short without being undone
    // would still show here.
    EXPECT_EQ(Storage::Depot::Visitors, 0);
}

TEST_F(Environment, NothingLeadsOutOfTheGame) {
    for (const char* name : {"io", "os", "debug", "package", "require", "load", "loadfile", "dofile", "string.dump"})
        EXPECT_EQ(Run(fmt::format("return {}", name)), nullptr) << name;
    // In Lua "a or b" gives b when a is nil or false, so a real metatable from either call would
    // show up as something other than false.
    EXPECT_EQ(Run("return getmetatable(market) or getmetatable(Sample.Market)"), false);
    EXPECT_THAT(FailureOf("\x1BLuaT"), HasSubstr("test.lua: a script must be source text"));
}

TEST_F(Environment, PrintsToTheLogAndDrawsFromTheGamesChance) {
    String printed;
    const Log::Listener listener(nullptr, [&](const LogLine& line) { printed = line.text; });
    Log::AddListener(listener);
    // Braces are printed as they are, not taken as a format; tabs separate the values and the enum
    // value appears by its name.
    Run("print('{}', 1, nil, Sample.Rarity.Rare)");
    Log::RemoveListener(listener);
    EXPECT_EQ(printed, "{}\t1\tnil\tRare");

    Random::Seed(5);
    // Range leaves its upper bound out while math.random includes it, hence 1001 for 1000 and 51
    // for 50. With the same seed and the same order of calls the script must draw the same two
    // numbers.
    const int first = Random::Range(1, 1001);
    const int second = Random::Range(-50, 51);
    Random::Seed(5);
    EXPECT_EQ(Run("return math.random(1000)"), first);
    EXPECT_EQ(Run("return math.random(-50, 50)"), second);
    EXPECT_THAT(Run("return math.random()").To<double>(), testing::AllOf(testing::Gt(0), testing::Lt(1)));
}

TEST_F(Environment, AnEndlessLoopEndsWhateverTriesToCatchThat) {
    scripts->SetTimeLimit(0.02f);
    Run("function Spin() while true do end end");
    // Each source tries to outlive the limit by catching the error or by running more code while
    // it unwinds: in a message handler, a new coroutine, a callback from C++ or a __close method.
    // An error raised just once would leave the loops among them running.
    for (const char* source : {
             "Spin()",
             "while true do pcall(Spin) end",
             "pcall(Spin) depot.level = 1",
             "xpcall(Spin, Spin)",
             "xpcall(error, Spin)",
             "while true do coroutine.resume(coroutine.create(Spin)) end",
             "while true do pcall(depot.Visit, depot, Spin) end",
             "coroutine.wrap(function() local _ <close> = setmetatable({}, {__close = Spin}) Spin() end)()",
             "function Again() local _ <close> = setmetatable({}, {__close = Again}) Spin() end Again()",
             "function Fork() for _ = 1, 2 do coroutine.resume(coroutine.create(Fork)) end end Fork()",
         })
        EXPECT_THAT(FailureOf(source), HasSubstr("the script ran for more than")) << source;
    // Level would be 1 if pcall had returned to the script after the limit was hit.
    EXPECT_EQ(depot->level, 0);
    EXPECT_THAT(FailureOf("setmetatable({}, {__gc = Spin})"), HasSubstr("test.lua:1: __gc"));

    scripts->SetTimeLimit(10);
    EXPECT_EQ(Run("local sum = 0 for i = 1, 10000 do sum = sum + i end return sum"), 50005000);
}

TEST_F(Environment, RunawayRecursionAndGrowthAreErrors) {
    // The "1 +" matters: a plain "return Down()" is a tail call, which reuses its frame and would
    // never overflow. In the last source each level has a coroutine with a Lua stack of its own,
    // so the nesting itself must be bounded.
    for (const char* source :
         {"function Down() return 1 + Down() end Down()", "function Down() depot:Visit(Down) end Down()",
          "function Down() depot:Visit(coroutine.wrap(Down)) end Down()"})
        EXPECT_THAT(FailureOf(source), HasSubstr("stack overflow")) << source;
    EXPECT_THAT(FailureOf("string.rep('x', 1 << 29)"), HasSubstr("not enough memory"));
    EXPECT_EQ(Run("return market:GetPrice(1)"), 10);
}

TEST_F(Environment, AScopeKeepsItsGlobalsAndSeesTheSharedOnes) {
    const Ref<ScriptTable> scopes[] = {scripts->CreateScope(), scripts->CreateScope()};
    scopes[0]->Set("power", 2);
    scopes[1]->Set("power", 3);
    // Both scopes get the same source and the same name Hit; market comes from the shared globals,
    // power from the scope. With a price of 10 that makes 10 * 2 and 10 * 3.
    for (const auto& scope : scopes)
        scripts->Run("function Hit(n) return market:GetPrice(n) * power end", "skill", scope);

    EXPECT_EQ(scopes[0]->Get("Hit").As<ScriptFunction>()->Call({1}), 20);
    EXPECT_EQ(scopes[1]->Get("Hit").As<ScriptFunction>()->Call({1}), 30);
    EXPECT_EQ(scripts->GetGlobal("Hit"), nullptr);
    EXPECT_THROW(New<ScriptEnvironment>()->Run("", "other", scopes[0]), ArgumentError);
}

TEST_F(Environment, ARoutineIsSteppedWithValuesGoingBothWays) {
    // The first yield gives out "hit" and drops its second value; the 99 passed to Resume becomes
    // the result of that yield. The third step runs into the error, after which the routine is
    // over and further steps return false.
    const auto skill = Run(R"(return function(target)
        local damage = coroutine.yield("hit", "ignored")
        target.stats.attack = damage
        coroutine.yield()
        market:Fail()
    end)")
                           .As<ScriptFunction>();
    const auto routine = New<ScriptRoutine>(skill, List<Any>{hero});
    EXPECT_TRUE(routine->MoveNext());
    EXPECT_EQ(routine->GetCurrent(), "hit");
    // Only C++ holds the waiting routine now, and the collection must leave it able to go on.
    Run("collectgarbage()");
    EXPECT_TRUE(routine->Resume({99}));
    EXPECT_EQ(hero->stats.attack, 99);
    EXPECT_EQ(routine->GetCurrent(), nullptr);
    EXPECT_THROW(routine->MoveNext(), FormatError);
    EXPECT_FALSE(routine->MoveNext());

    EXPECT_THAT(FailureOf("own = ScriptRoutine(function() own:MoveNext() end) own:MoveNext()"),
                HasSubstr("not waiting"));
}

TEST_F(Environment, ClosingSilencesEverythingEvenFromInsideAScript) {
    const auto function = Run("return function() coroutine.yield() depot.level = 9 end").As<ScriptFunction>();
    const auto routine = New<ScriptRoutine>(function);
    routine->MoveNext();
    scripts->SetGlobal("scripts", scripts);
    // The script goes on after closing its own environment: plain access to members still works,
    // but the replacement it asks for then has no effect.
    Run(R"(market.Sold:Add(function() depot.level = 9 end)
           Script.Replace(Sample.Market, "GetLimit", function() return 0 end)
           scripts:Close()
           Script.Replace(Sample.Market, "GetTax", function() return 9 end)
           market.Sign = "closed")");

    market->Sold(1);
    EXPECT_FALSE(routine->MoveNext());
    EXPECT_EQ(market->Sign, "closed");
    EXPECT_EQ(depot->level, 0);
    // Limit 5 and tax 0 are the game's own results; a surviving replacement would make this 0, 9
    // or 14.
    EXPECT_EQ(Market::GetLimit() + market->GetTax(), 5);
    EXPECT_THROW(function->Call(), ScriptError);
}

TEST_F(Environment, WhatNeitherSideHoldsIsFreed) {
    Run("depot.note = { Sample.Hero() }");
    Run("collectgarbage()");
    // Weak, so that the test itself does not keep the hero alive; at this point only the table in
    // depot's note does.
    const Weak<Hero> kept = depot->note.As<ScriptTable>()->Get(1).As<Hero>();
    EXPECT_TRUE(kept);
    depot->note = nullptr;
    Run("collectgarbage()");
    EXPECT_FALSE(kept);

    const int before = CountObjects();
    // The market holds the handler and the handler holds the market, a ring across both sides that
    // has to go when the temporary environment does.
    New<ScriptEnvironment>()->Run("local ring = Sample.Market() ring.Sold:Add(function() print(ring) end)", "ring");
    EXPECT_EQ(CountObjects(), before);
}
