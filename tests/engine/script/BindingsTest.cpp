/*
 * Runs Lua snippets against bound classes and checks both what the script gets back and what
 * changes on the native side. The fixture provides the objects market, hero and depot, which the
 * scripts and the test code share. ExpectValues evaluates expressions and compares their results,
 * while FailureOf gives the message of a script that fails. Scripts in one test share their
 * globals, so a later Run or ExpectValues builds on what an earlier one left; locals end with
 * their own script.
 */
#include "engine/scene/Scenes.h"
#include "tests/engine/script/Scripted.h"
#include "tests/support/Frames.h"

using namespace Sample;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

class Bindings : public Scripted {
protected:
    // Wraps each text in a return statement, so it must be a single expression and not a
    // statement.
    void ExpectValues(std::initializer_list<std::pair<const char*, Any>> expressions) {
        for (const auto& [expression, value] : expressions)
            EXPECT_EQ(Run(fmt::format("return {}", expression)), value) << expression;
    }
};

} // namespace

TEST_F(Bindings, ReachMembersOfEveryKind) {
    // The tax is set to 2 as a field and raised to 3 as a property, so the price of 2 below is 20
    // + 3 = 23.
    Run("market._tax = 2  market.Tax = market.Tax + 1  Sample.Market.Opened = 4  hero.level = 7  hero.mentor = hero");
    // Calling Sample.Stall.GetPrice with market as first argument runs the Stall version, which
    // gives 2 instead of 23. Where Announce gets no arguments, its defaults apply; 200 stands for
    // the enum member Unique, and a plain table for a colour. TryHaggle returns several values, of
    // which select drops the first. Move gives the first value plus twice the second: 1 + 2 * 1 =
    // 3, 1 + 2 * 0 = 1, 1 + 2 * 0.5 = 2. An unknown name directly under Sample is nil and no
    // error.
    ExpectValues({{"Sample.Market('Fair').Sign", "Fair"},
                  {"market:GetPrice(2)", 23},
                  {"Sample.Stall.GetPrice(market, 2)", 2},
                  {"Sample.Market.GetLimit() + market:GetLimit()", 10},
                  {"Sample.Market.Opened + Sample.Market.MostGoods", 103},
                  {"market:Secret() + hero._secret", 47},
                  {"hero.mentor.level", 7},
                  {"Sample.Hero().level", nullptr},
                  {"Sample.Hero.Stats().attack", 10},
                  {"Sample.Storage.Depot.Door.Open", Storage::Depot::Door::Open},
                  {"market:SignOf(Sample.Market('Other'))", "Other"},
                  {"market:Announce()", "sale Rare 0.5 0"},
                  {"market:Announce('end', 200, 1, {r = 0.25})", "end Unique 1 0.25"},
                  {"table.concat({select(2, market:TryHaggle(10))}, ' ')", "9 one off"},
                  {"market:Move({1, 1, 1}, Color(1, 0, 0.5), 2)", Vector3{3, 1, 2}},
                  {"Sample.Nothing or Samp", nullptr}});
}

TEST_F(Bindings, TakeTheOverloadThatFitsBest) {
    // Lua keeps 1 and 1.0 apart as integer and float, which decides between the first two. A table
    // is judged by its contents: numbers alone make a list, a known field name a crate, and a
    // mixture fits only the overload for anything.
    ExpectValues({{"market:Describe(1)", "int"},
                  {"market:Describe(1.0)", "float"},
                  {"market:Describe(Single(1))", "float"},
                  {"market:Describe('1')", "text"},
                  {"market:Describe(market)", "market"},
                  {"market:Describe(Sample.AppleStall())", "stall"},
                  {"depot:Pack({1, 2})", "list"},
                  {"depot:Pack({label = 'x'})", "crate"},
                  {"depot:Pack({1, 'x'})", "any"}});
}

TEST_F(Bindings, WhatDoesNotFitIsAnErrorThatNamesThePlaceAndChangesNothing) {
    // Gives the list a known content, so that a half-done assignment or a stray Add would show at
    // the end.
    depot->counts = {1};
    // A call with a dot instead of a colon passes no object, so in market.GetPrice(2) the 2 stands
    // where market should. A Byte takes whole numbers up to 255, and the text '1' is not
    // converted. The table c contains itself and has to end in an error rather than in endless
    // descent. Indices start at 1, so 0 is out of range, and with one element in the list index 3
    // lies beyond the place where appending is allowed.
    const std::pair<const char*, const char*> cases[] = {
        {"return market.Sing", "MissingMember: test.lua:1: Sample.Market has no member Sing"},
        {"market.Sing = 1", "MissingMember: test.lua:1: Sample.Market has no member Sing to assign"},
        {"Sample.Market.MostGoods = 1", "MissingMember: test.lua:1:"},
        {"return Sample.Rarity.Mythic", "MissingMember: test.lua:1:"},
        {"market.GetPrice(2)", "MissingMember: test.lua:1: (2) does not fit Int32 Sample.Market.GetPrice(Int32)"},
        {"market.GetPrice(hero, 2)", "MissingMember: test.lua:1:"},
        {"market:GetPrice(1, 2)", "MissingMember: test.lua:1:"},
        {"Sample.IGreeter()", "MissingMember: test.lua:1:"},
        {"market:SignOf(nil)", "NullReference"},
        {"depot.level = 256", "InvalidCast: test.lua:1: 256 is no Byte"},
        {"depot.level = 1.5", "InvalidCast: test.lua:1: 1.5 is no Byte"},
        {"depot.level = '1'", "InvalidCast: test.lua:1: string is no Byte"},
        {"depot.door = Sample.Rarity.Rare", "InvalidCast: test.lua:1: Rarity is no Door"},
        {"depot.counts = {1, nil, 3}", "InvalidCast: test.lua:1:"},
        {"depot.counts:Add('x')", "InvalidCast: test.lua:1:"},
        {"depot.crate = {lable = 'x'}", "InvalidCast: test.lua:1:"},
        {"local c = {} c.inside = {c, c} depot.crate = c", "InvalidCast: test.lua:1:"},
        {"return depot.counts[0]", "IndexOutOfRange: test.lua:1:"},
        {"depot.counts[3] = 1", "IndexOutOfRange: test.lua:1:"},
        {"depot.counts.Clear()", "InvalidCast: test.lua:1:"},
        {"return #market", "InvalidCast: test.lua:1:"},
    };
    for (const auto& [source, failure] : cases) EXPECT_THAT(FailureOf(source), StartsWith(failure)) << source;
    // The three failed assignments to level must leave it at its starting value.
    EXPECT_EQ(depot->level, 0);
    EXPECT_THAT(depot->counts, ElementsAre(1));
}

TEST_F(Bindings, EnumsGoByMemberNameAndNumber) {
    Run("Rarity = Sample.Rarity  hero.rarity = 'Unique'");
    // Lua finds table keys without asking for a custom comparison, so the key test passes only if
    // hero.rarity and Rarity.Unique give the very same script value. Rare has the number 5, which
    // is why it can be made from 5 and compared with it.
    ExpectValues({{"hero.rarity == Rarity.Unique", true},
                  {"hero.rarity.Value", 200},
                  {"Rarity(5)", Rarity::Rare},
                  {"Rarity.Rare < hero.rarity and Rarity.Rare <= 5", true},
                  {"({[Rarity.Unique] = 'key'})[hero.rarity]", "key"},
                  {"'is ' .. hero.rarity", "is Unique"}});
}

TEST_F(Bindings, AnAnyTakesTheTypeThatTheScriptStates) {
    // A whole number becomes an int while it fits: 1 << 31 is 2147483648, one more than an int
    // holds, and comes as int64_t. A fraction becomes a double unless the script wraps it in
    // Single.
    const std::pair<const char*, Any> cases[] = {{"1", 1},
                                                 {"1 << 31", int64_t(1) << 31},
                                                 {"1.5", 1.5},
                                                 {"Single(1.5)", 1.5f},
                                                 {"Int64(1)", int64_t(1)},
                                                 {"Sample.Rarity.Rare", Rarity::Rare}};
    for (const auto& [expression, value] : cases) {
        Run(fmt::format("depot:Receive(0, {})", expression));
        EXPECT_EQ(depot->note, value) << expression;
    }
    // A bare table does not say what its elements are, so the script states the list type.
    Run("depot.note = Script.Type('List<Int32>'){4, 5}");
    EXPECT_THAT(depot->note.As<List<int>>(), ElementsAre(4, 5));
    ExpectValues({{"Script.Is(market, Sample.IGreeter) and Script.Is(1, Int32)", true},
                  {"Script.Is(hero, Sample.Stall) or Script.Is(nil, Sample.Stall)", false}});
}

TEST_F(Bindings, AStructChangesThePlaceThatItWasReadFromAndNoOther) {
    // Reading a struct gives a view of its place: before and depot.crate are the same crate, and
    // changes made in the loop reach the list. Vector2(...) makes a copy of its own, so copy.x = 9
    // touches neither the crate nor the note that was set before. Changing white leaves the
    // constant alone.
    Run(R"(depot.crates = {{label = "a"}, {label = "b"}}
           depot.shelves = {Rare = {size = {1, 2}}}
           local before = depot.crate
           depot.crate.size.x = 3
           before.label = "kept in step"
           depot.crates[1].size.y = 4
           for _, crate in pairs(depot.crates) do crate.label = crate.label .. "!" end
           depot.shelves.Rare:Turn()

           local copy = Vector2(depot.crate.size)
           depot.note = copy
           copy.x = 9
           local white = Color.White
           white.a = 0)");
    EXPECT_EQ(depot->crate.size, (Vector2{3, 0}));
    EXPECT_EQ(depot->crate.label, "kept in step");
    // Index 1 in the script is index 0 here.
    EXPECT_EQ(depot->crates[0].size, (Vector2{0, 4}));
    EXPECT_EQ(depot->crates[1].label, "b!");
    // Turn swaps the two sizes in place, from (1, 2) to (2, 1).
    EXPECT_EQ(depot->shelves[Rarity::Rare].size, (Vector2{2, 1}));
    EXPECT_EQ(depot->note, (Vector2{3, 0}));
    ExpectValues({{"Color.White.a", 1.0}, {"depot.crate.size == Vector2(3, 0)", true}});
}

TEST_F(Bindings, AStructOutlivesItsPlace) {
    // Takes one struct from a list that is then emptied and one from a component whose scene is
    // then cleared; both must stay usable without their places.
    Run(R"(depot.crates = {{label = "a"}, {label = "b"}}
           last = depot.crates[2]
           depot.crates:Clear()
           size = GameObject.Create("Box"):AddComponent("BoxCollider").Size)");
    Scenes::Clear(Lifetime::Scene);
    Run("last.label = 'c'  size.x = 3");
    // The y of 1 is the box's own size, kept after the box is gone.
    ExpectValues({{"last.label", "c"}, {"size", Vector2{3, 1}}});
}

TEST_F(Bindings, ListsAndMapsAreTheGamesOwn) {
    // The list is shared and not copied, so the script's changes show in this local too.
    const List<int> counts = depot->counts = {1, 2, 3};
    // The loop with pairs adds to the list it walks and still ends after the first three, giving
    // 1, 2, 3, 10, 20, 30. Remove takes the value 2 out, RemoveAt the first place, and Insert puts
    // 7 second, which leaves 3, 7, 10, 20, 30. Then the first becomes 4, and writing one place
    // past the end appends 5.
    Run(R"(local counts = depot.counts
           for _, count in pairs(counts) do counts:Add(count * 10) end
           counts:Remove(2)  counts:RemoveAt(1)  counts:Insert(2, 7)
           counts[1] = 4  counts[#counts + 1] = 5
           sum = 0
           for _, count in ipairs(counts) do sum = sum + count end

           depot.stock = {pear = 2, apple = 1, Add = 3}
           depot.stock.fig = 4
           depot.stock.pear = nil
           keys = ""
           for key in pairs(depot.stock) do keys = keys .. key end)");
    EXPECT_THAT(counts, ElementsAre(4, 7, 10, 20, 30, 5));
    // Assigning nil has removed pear, and the key Add is an ordinary entry despite the method of
    // that name.
    EXPECT_THAT(depot->stock.Values(), ElementsAre(3, 1, 4));
    ExpectValues({{"sum", 76},
                  {"depot.counts:Contains(7)", true},
                  {"keys .. #depot.stock", "Addapplefig3"},
                  {"depot.stock.pear", nullptr}});
}

TEST_F(Bindings, FunctionsServeAsCallbacksAndHandlers) {
    Run(R"(function Count(n) depot.counts:Add(n) end
           market.Sold:Add(Count)
           market.Sold:Add(function(n) depot.counts:Add(-n) end)
           depot.bargain = function(price) return true, price - 1, "done" end)");
    market->Sold(1);
    // Remove has to recognise Count as the function added before; after it only the second handler
    // runs and adds -2.
    Run("market.Sold:Remove(Count)  market.Sold(2)");
    EXPECT_THAT(depot->counts, ElementsAre(1, -1, -2));

    int price = 5;
    String answer;
    // The function's first result is the return value; the further ones go into the reference
    // arguments, so price becomes 5 - 1 = 4.
    EXPECT_TRUE(depot->bargain(price, answer));
    EXPECT_EQ(fmt::format("{} {}", price, answer), "4 done");

    scripts->SetGlobal("priceOf", Callback(market, &Market::GetPrice));
    ExpectValues({{"market:Apply(function(n) return n * 2 end, 21)", 42}, {"priceOf(3)", 30}});
}

TEST_F(Bindings, AnObjectIsItselfAlsoOnceItIsDestroyed) {
    // The coroutine waits for the next frame before it destroys the object, so the first checks
    // below still find it alive.
    Run(R"(object = GameObject.Create("Fighter")
           names = {[object] = "first"}
           object:GetComponent(Transform):Start(function()
               coroutine.yield(NextFrame())
               object:Destroy()
           end))");
    // Find must hand out the same script value as Create did, or the table would not find its key.
    ExpectValues({{"names[GameObject.Find('Fighter')]", "first"}, {"Script.IsNone(object)", false}});
    StepFrames();
    // Destroyed but with its scene still standing, the object can be read; only Script.IsNone
    // tells the difference.
    ExpectValues({{"Script.IsNone(object)", true}, {"object.Name", "Fighter"}});

    Scenes::Clear(Lifetime::Scene);
    // After the clearing the object's members raise errors, yet the value still serves as a key.
    ExpectValues({{"names[object]", "first"}});
    for (const char* source : {"return object.Name", "object._name = ''", "object:GetPath()"})
        EXPECT_THAT(FailureOf(source), StartsWith("NullReference")) << source;
}
