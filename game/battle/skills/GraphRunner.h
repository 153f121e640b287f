#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Map.h"
#include "engine/scene/GameObject.h"

class ScriptEnvironment;
class ScriptRoutine;
class ScriptTable;
class TextAsset;

/// Values that all graphs of an object read by name.
class GraphVariables : public Component {
public:
    Map<String, Any> Values;
};

/// Runs a graph, a Lua script of event handlers, while its object is active. Each handler is a coroutine that can wait
/// for further events; switching the object off drops those that wait. demo/content/README.md shows the script's side.
class GraphRunner : public Component {
public:
    /// The game seconds after which a handler that owes an ending counts as stuck.
    static constexpr float Patience = 20;

    /// `functions` is what the graph calls as `self`. Nothing of the graph runs before its first event.
    void SetGraph(const Ref<TextAsset>& graph, const Ref<Component>& functions);

    /// Delivers an event to the graphs of an object: at once, or when a graph that is in the middle of a step waits.
    ///
    /// `ending` is called unless the event's handler switches the object off: when that returns, fails or is stuck, and
    /// when there is none.
    static void Fire(const Ref<GameObject>& object, const String& eventName, const List<Any>& arguments = nullptr,
                     const Callback<void()>& ending = nullptr);

    /// For graphs: runs a script of "Macro/Shared/" as if it stood in the graph, once.
    void Include(const String& name);

protected:
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    /// An event that waits in line, and then the run of its handler.
    class Run : public Object {
    public:
        String EventName;
        List<Any> Arguments = nullptr;
        Callback<void()> Ending;
        Ref<ScriptRoutine> Routine;
        float Age = 0;
    };

    void Load();
    Any FindHandler(const String& eventName);
    void Take(const Ref<Run>& run);
    void Deliver(const Ref<Run>& run);
    void Step(const Ref<Run>& run, const List<Any>& news);
    void End(const Ref<Run>& run);

    Ref<TextAsset> _graph; // until it is loaded
    Ref<Component> _functions;
    Ref<ScriptEnvironment> _scripts; // one for each runner, so that all that a graph holds goes with its object
    Ref<ScriptTable> _scope;
    Ref<ScriptTable> _handlers; // none for a graph that has failed to load
    List<String> _included;
    List<Ref<Run>> _line;
    List<Ref<Run>> _waiting;
    bool _delivering = false;
};
