/*
 * Carries one component through creation, running and its end. `CreateIfDue` runs `OnCreate` once,
 * and `FollowActivity` then compares what should be with `IsRunning` and calls a hook only on a
 * difference, so it may be called after any change. `End` is final: once `_ended` is set, the
 * component can neither run nor start tasks.
 */
#include "engine/scene/Component.h"

#include "engine/object/Log.h"
#include "engine/scene/GameObject.h"
#include "engine/scene/Hooks.h"

Ref<Transform> Component::GetTransform() const {
    return _gameObject->GetTransform();
}

void Component::SetEnabled(bool enabled) {
    if (IsDestroyed()) return Log::Error("SetEnabled on the destroyed {}", ToString());
    _enabled = enabled;
    FollowActivity();
}

TaskHandle Component::Start(const Task& task) {
    if (_ended || !_gameObject || !_gameObject->IsActiveInTree()) {
        Log::Error("A task cannot start on {}, which is not active", ToString());
        return {};
    }
    std::erase_if(_tasks, [](const TaskHandle& earlier) { return !earlier.IsRunning(); });
    _tasks.push_back(task);
    return Tasks::Run(task);
}

void Component::StopAllTasks() {
    for (const TaskHandle& task : std::exchange(_tasks, {})) task.Stop();
}

void Component::Destroy() {
    if (IsDestroyed() || !_gameObject) return;
    if (_gameObject->GetTransform() == this) return Log::Error("{} goes only with its object", ToString());
    if (!std::exchange(_doomed, true)) Hooks::DestroyLate(this);
}

Ref<Component> Component::GetComponent(const String& className) const {
    return _gameObject->GetComponent(className);
}

String Component::ToString() const {
    return fmt::format("{} ({})", _gameObject.Readable() ? _gameObject->GetPath() : "", GetType().GetName());
}

void Component::CreateIfDue() {
    if (_ended || _creation != Creation::Due) return;
    // While `OnCreate` runs the state is not yet `Done`, so a `SetEnabled` inside it sets the
    // switch without calling `OnEnable`.
    _creation = Creation::UnderWay;
    Guarded([this] { OnCreate(); });
    _creation = Creation::Done;
}

void Component::FollowActivity() {
    const bool shouldRun = _creation == Creation::Done && !_ended && _enabled && _gameObject->IsActiveInTree();
    if (shouldRun == IsRunning()) return;
    // The roster changes before the hook, so a `SetEnabled` from within the hook finds `IsRunning`
    // already up to date.
    if (shouldRun) Hooks::AddRunning(*this);
    else Hooks::RemoveRunning(*this);
    Guarded([&] { shouldRun ? OnEnable() : OnDisable(); });
}

void Component::End() {
    if (std::exchange(_ended, true)) return;
    // With `_ended` set this can only switch off, so `OnDisable` comes before `OnDestroy`.
    FollowActivity();
    StopAllTasks();
    if (_creation != Creation::Due) Guarded([this] { OnDestroy(); });
}
