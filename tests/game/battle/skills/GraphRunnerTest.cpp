/*
 * Runs small Lua graphs through GraphRunner and checks when their handlers start, wait, resume and
 * end. Each test builds a Graph, fires events at its object and then reads two traces: the text
 * collected by Note, and the number of times the ending callback given by Open was called. Time
 * only moves when a test steps it, which is how the limit called Patience is reached.
 */
#include "game/battle/skills/GraphRunner.h"

#include "engine/files/TextAsset.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"

namespace {

/// A graph that can `Note` what it does, and reach its own object through `self`.
class Graph {
public:
    explicit Graph(const std::string& source) {
        const auto script = New<TextAsset>("function Note(text) Variables.Notes = Variables.Notes .. text .. ' ' end "
                                           "function Fire(...) GraphRunner.Fire(self:GetGameObject(), ...) end\n" +
                                           source);
        script->SetName("Trial");
        // Note appends to this value, and Lua cannot append to nil, so it has to exist before a
        // handler runs.
        _variables->Values.Set("Notes", "");
        object->AddComponent<GraphRunner>()->SetGraph(script, _variables);
    }

    void Fire(const String& event, const List<Any>& arguments = {}) { GraphRunner::Fire(object, event, arguments); }
    void Open(const String& event) {
        GraphRunner::Fire(object, event, nullptr, Callback(object, [this] { ++endings; }));
    }
    String Notes() const { return _variables->Values["Notes"].ToString(); }

    const Ref<GameObject> object = GameObject::Create("Graph");
    int endings = 0;

private:
    // Uses object, which must therefore stay declared above it.
    const Ref<GraphVariables> _variables = object->AddComponent<GraphVariables>();
};

} // namespace

TEST(GraphRunner, HandlersWaitForTheEventsThatTheyName) {
    Graph graph(R"(
        function On.Go(who)
            local event, weight = Wait("hit", "miss")
            Note(who .. ":" .. event .. weight)
        end
        function On.hit() Note("seen") end)");
    graph.Fire("Go", {"a"});
    graph.Fire("other", {1});
    graph.Fire("Go", {"b"});
    EXPECT_EQ(graph.Notes(), "");
    // One event wakes both waiting runs in the order they began, and only then starts On.hit. The
    // later "miss" finds nobody, because "hit" has used up the whole Wait.
    graph.Fire("hit", {7});
    graph.Fire("miss", {8});
    EXPECT_EQ(graph.Notes(), "a:hit7 b:hit7 seen ");
}

TEST(GraphRunner, AnEventThatAGraphFiresAtItselfWaitsInLine) {
    Graph graph(R"(function On.Go() Fire("echo") Note("fired") Wait("echo") Note("heard") end
                   function On.Loop() Fire("Loop") end)");
    graph.Fire("Go");
    // Had the echo been delivered inside Fire, it would have passed before the Wait and "heard"
    // would be missing.
    EXPECT_EQ(graph.Notes(), "fired heard ");

    ExpectError("never end");
    graph.Fire("Loop");
}

TEST(GraphRunner, SwitchingOffDropsWhatWaitsButKeepsTheGraphsState) {
    Graph graph(R"(
        local runs = 0
        function On.Go()
            runs = runs + 1
            Note(runs)
            self:GetGameObject():SetActive(false)
            Wait("next")
            Note("stale")
        end)");
    for (int run = 0; run < 2; ++run) {
        graph.object->SetActive(true);
        // In the second round this would wake the first run and note "stale" if its Wait had
        // survived the switch-off.
        graph.Fire("next");
        graph.Open("Go");
        // The object is inactive by now, so this must not start a run; otherwise the count would
        // go past 2.
        graph.Fire("Go");
    }
    StepSeconds(GraphRunner::Patience + 1);
    EXPECT_EQ(graph.Notes(), "1 2 ");
    EXPECT_EQ(graph.endings, 0);
}

TEST(GraphRunner, TheEndingThatAGraphOwesIsMadeExactlyOnce) {
    const struct {
        const char* source;
        const char* error;
    } cases[] = {
        {"function On.Go() end", nullptr},
        {"function On.Other() end", nullptr},
        {"function On.Go(", "Trial:2"},
        {"function On.Go() end error('while loading')", "while loading"},
        {"function On.Go() return Power9 end", "Power9 was never set"},
        {"function On.Go() Wait('next') self:NoSuchCall() end", "NoSuchCall"},
        {"function On.Go() Wait('never') end", "Go is stuck"},
    };
    for (const auto& [source, error] : cases) {
        SCOPED_TRACE(source);
        // Comes before the Graph is built, since some sources fail while loading.
        if (error) ExpectError(error);
        Graph graph(source);
        graph.Open("Go");
        graph.Fire("next");
        StepSeconds(GraphRunner::Patience + 1);
        EXPECT_EQ(graph.endings, 1);
    }
}

TEST(GraphRunner, LeavesNothingBehind) {
    const auto play = [] {
        Graph graph("Kept = BoltMacro_Data_Target() function On.Go() Wait('never') end");
        graph.Open("Go");
        graph.object->Destroy();
        StepFrames(2);
    };
    // The first round creates whatever is made once and kept, so that only real leftovers change
    // the count in the second.
    play();
    const int before = CountObjects();
    play();
    EXPECT_EQ(CountObjects(), before);
}
