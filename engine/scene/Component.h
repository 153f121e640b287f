#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

class GameObject;
class Transform;

/// Whether a search through a tree takes in objects that are switched off.
enum class Search { ActiveOnly, IncludeInactive };

/// One behaviour of a `GameObject`. An error that leaves a hook ends that hook, is logged, and the frame goes on.
class Component : public Object {
public:
    /// None while the constructor runs: set up in `OnCreate`.
    Ref<GameObject> GetGameObject() const { return _gameObject; }
    Ref<Transform> GetTransform() const;

    /// The component's own switch. Off, it gets no frame hooks; its tasks go on.
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);

    /// True between `OnEnable` and `OnDisable`: enabled, on an object that is active in the tree.
    bool IsRunning() const { return _runningIndex >= 0; }

    /// Runs a task at once, up to its first wait. It stops when the object is switched off or the component is
    /// destroyed. On an object that is not active it does not start, and an error is logged.
    TaskHandle Start(const Task& task);
    void StopAllTasks();

    /// Takes this component alone off its object, late in the frame.
    void Destroy();

    // The searches of `GameObject`, from this component's object. Their bodies come with GameObject.h.
    template <class T>
    Ref<T> GetComponent() const;
    template <class T>
    Ref<T> GetComponentInParent() const;
    template <class T>
    Ref<T> GetComponentInChildren(Search search = Search::ActiveOnly) const;
    template <class T>
    List<Ref<T>> GetComponentsInChildren(Search search = Search::ActiveOnly) const;

    /// By the name of its class, for patches and scripts.
    Ref<Component> GetComponent(const String& className) const;

    /// "Window/Close (Button)".
    String ToString() const override;

protected:
    /// Once, when the object first turns active, inside the call that makes it so and after the fields are filled.
    /// A component that is not enabled gets it too.
    virtual void OnCreate() {}

    virtual void OnEnable() {}

    /// Also before the component is destroyed.
    virtual void OnDisable() {}

    /// Once, before the component's first frame hook and before it is first drawn.
    virtual void OnFirstFrame() {}

    /// Every `Time::FixedStep` game seconds.
    virtual void OnStep() {}
    virtual void OnFrame() {}

    /// After tasks, tweens and skeletons.
    virtual void OnLateFrame() {}

    /// Once, and only if `OnCreate` ran. Parents come first, so the children are still whole; what is moved out of
    /// the tree here lives on.
    virtual void OnDestroy() {}

    virtual void OnFocus(bool focused) {}
    virtual void OnPause(bool paused) {}

    /// Before any `OnDestroy` at the end of the program.
    virtual void OnQuit() {}

private:
    friend class GameObject;
    friend class Hooks;
    friend class Transform;

    enum class Creation : uint8_t { Due, UnderWay, Done };

    void CreateIfDue();
    void FollowActivity();
    void End();

    Ref<GameObject> _gameObject;
    std::vector<TaskHandle> _tasks;
    int _runningIndex = -1;
    Creation _creation = Creation::Due;
    bool _enabled = true;
    bool _hadFirstFrame = false;
    bool _doomed = false; // `Destroy` was called
    bool _ended = false;  // past `OnDestroy`
};
