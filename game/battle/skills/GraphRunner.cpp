/*
 * Delivers named events to the Lua graphs of an object and sees to it that whoever fired one hears
 * of its end. `Fire` hands the event to each running runner, `Take` puts it in line, and `Deliver`
 * first wakes the handlers that wait and then starts the event's own. `Step` resumes a coroutine
 * until it waits or is over, and `End` then calls what is owed. The script is loaded by the first
 * `FindHandler`.
 */
#include "game/battle/skills/GraphRunner.h"

#include "engine/files/TextAsset.h"
#include "engine/object/Log.h"
#include "engine/script/ScriptEnvironment.h"
#include "game/content/ResourceLoad.h"

namespace {

// Graphs that keep firing events at each other must not hold up the frame for ever.
constexpr int MostEventsAtOnce = 1000;

// Every waiting handler is woken by every event, and `Wait` goes back to sleep unless it is one that it wants.
constexpr char Prelude[] = R"(
local runner, variables, shared = Runner, Variables, _G
Runner, On = nil, {}

function Include(name) runner:Include(name) end

function Wait(...)
    local wanted = {}
    for _, name in ipairs{...} do wanted[name] = true end
    local function sift(name, ...)
        if wanted[name] then return name, ... end
        return sift(coroutine.yield())
    end
    return sift(coroutine.yield())
end

setmetatable(_ENV, {__index = function(_, name)
    local value = shared[name]
    if value == nil then value = variables[name] end
    if value == nil then shared.error(name .. " was never set", 2) end
    return value
end})
return On
)";

} // namespace

void GraphRunner::SetGraph(const Ref<TextAsset>& graph, const Ref<Component>& functions) {
    _graph = graph;
    _functions = functions;
}

void GraphRunner::Fire(const Ref<GameObject>& object, const String& eventName, const List<Any>& arguments,
                       const Callback<void()>& ending) {
    if (!object) return;
    Callback<void()> owed = ending;
    for (const Ref<GraphRunner>& runner : object->GetComponents<GraphRunner>()) {
        if (!runner->IsRunning()) continue;
        const auto run = New<Run>();
        run->EventName = eventName;
        run->Arguments = arguments;
        // Only the first runner with a handler owes the ending. If the second and third of three
        // have one, the second's run takes it; if none has, it is called below. Runners without a
        // handler still take the event, since one of their waiting handlers may want it.
        if (runner->FindHandler(eventName)) run->Ending = std::exchange(owed, nullptr);
        runner->Take(run);
    }
    owed();
}

void GraphRunner::Include(const String& name) {
    if (_included.Contains(name)) return;
    // Noted before the script runs, so that shared graphs that include each other come to an end.
    _included.Add(name);
    const Ref<TextAsset> script = ResourceLoad::GetSharedMacro(name);
    if (!script) throw ScriptError("there is no shared graph " + name);
    _scripts->Run(script->GetText(), name, _scope);
}

void GraphRunner::OnDisable() {
    // Emptying the line also stops a `Take` that is under way. The runs go without their endings;
    // the loaded script and its globals stay for the next time.
    _line.Clear();
    _waiting.Clear();
}

void GraphRunner::OnDestroy() {
    if (_scripts) _scripts->Close();
}

void GraphRunner::Load() {
    // Taken out first, so that a graph that fails is not loaded again at each event. `_handlers`
    // is set last for the same reason: a graph that fails halfway has none.
    const Ref<TextAsset> graph = std::exchange(_graph, nullptr);
    _scripts = New<ScriptEnvironment>();
    _scope = _scripts->CreateScope();
    _scope->Set("self", _functions);
    _scope->Set("Runner", this);
    _scope->Set("Variables", GetGameObject()->GetOrAddComponent<GraphVariables>()->Values);
    const auto handlers = _scripts->Run(Prelude, "(graph)", _scope).As<ScriptTable>();
    _scripts->Run(graph->GetText(), graph->GetName(), _scope);
    _handlers = handlers;
}

Any GraphRunner::FindHandler(const String& eventName) {
    if (_graph) Guarded([&] { Load(); });
    return _handlers ? _handlers->Get(eventName).As<ScriptFunction>() : nullptr;
}

void GraphRunner::Take(const Ref<Run>& run) {
    _line.Add(run);
    // An event fired from within a step only joins the line, and the outer loop delivers it after
    // that step. A coroutine is thus not resumed while it runs.
    if (std::exchange(_delivering, true)) return;
    for (int count = 0; !_line.IsEmpty(); ++count) {
        const Ref<Run> next = _line.First();
        _line.RemoveAt(0);
        // Counts 0 to 999 are delivered; 1000 logs once, and from there on the line is only
        // emptied.
        if (count < MostEventsAtOnce) Deliver(next);
        if (count == MostEventsAtOnce) Log::Error("{}: the graph's events never end", ToString());
    }
    _delivering = false;
}

void GraphRunner::Deliver(const Ref<Run>& run) {
    const List<Any> news{run->EventName};
    news.AddRange(run->Arguments);
    // Comes before the new run is added, so that a handler is not woken by the event that started
    // it. A step may end other runs or switch the object off, hence the second look at the list.
    for (const Ref<Run>& waiting : _waiting)
        if (_waiting.Contains(waiting)) Step(waiting, news);

    const auto handler = FindHandler(run->EventName).As<ScriptFunction>();
    if (!handler || !IsRunning()) return;
    run->Routine = New<ScriptRoutine>(handler, run->Arguments);
    // Must be in the list before its first step, as `End` and `OnDisable` find it there.
    _waiting.Add(run);
    Step(run, nullptr);
}

void GraphRunner::Step(const Ref<Run>& run, const List<Any>& news) {
    bool waits = false;
    Guarded([&] { waits = run->Routine->Resume(news); });
    if (!waits) End(run);
}

void GraphRunner::End(const Ref<Run>& run) {
    // Being in the list is what entitles a run to its ending, so it is called once at most, and
    // not after `OnDisable`.
    if (_waiting.Remove(run)) Guarded(run->Ending);
}

void GraphRunner::OnFrame() {
    for (const Ref<Run>& run : _waiting) {
        // The age counts from the start and is not set back by a wake-up: 12 seconds of waiting
        // and then 9 more make 21, which is past 20. Runs that owe nothing may wait without limit.
        if (!run->Ending || (run->Age += Time::GetDelta()) < Patience) continue;
        Log::Error("{}: {} is stuck", ToString(), run->EventName);
        End(run);
    }
}
