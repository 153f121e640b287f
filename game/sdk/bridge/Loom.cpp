/*
 * Keeps actions in two queues, one for the next frame and one for a later time, both under one
 * lock. `QueueOnMainThread` fills them, and `OnFrame` moves what is due into a batch and runs it.
 * `Initialize` has to come first, as it makes the object whose frames drive this.
 */
#include "game/sdk/bridge/Loom.h"

#include <mutex>
#include <thread>

#include "engine/object/Log.h"
#include "engine/scene/GameObject.h"
#include "game/sdk/bridge/BridgeMsg.h"

namespace GantrelLib {

namespace {

// Taken while the statics are set up, so the thread that loads this code counts as the main one.
const std::thread::id MainThreadId = std::this_thread::get_id();

std::mutex queueLock; // over `current` and its fields
Weak<Loom> current;

} // namespace

void Loom::Initialize() {
    if (current) return;
    const Ref<GameObject> object = GameObject::Create("Loom");
    object->SetLifetime(Lifetime::WholeRun);
    const auto loom = object->AddComponent<Loom>();
    // Otherwise a delay queued before the first frame would count from 0.
    loom->_now = static_cast<float>(Time::GetNow());
    const std::scoped_lock lock(queueLock);
    current = loom;
}

Ref<Loom> Loom::Current() {
    Initialize();
    return current.Lock();
}

void Loom::QueueOnMainThread(const Callback<void()>& action, float time) {
    const std::scoped_lock lock(queueLock);
    if (!current) return;
    if (time == 0) current->_actions.Add(action);
    else current->_delayed.Add({current->_now + time, action});
}

void Loom::OnFrame() {
    std::unique_lock lock(queueLock);
    _now = static_cast<float>(Time::GetNow());
    if (_actions.IsEmpty() && _delayed.IsEmpty()) return;

    const List<Callback<void()>> batch = std::exchange(_actions, {});
    const auto isDue = [&](const DelayedQueueItem& item) { return item.time <= _now; };
    for (const DelayedQueueItem& item : _delayed.FindAll(isDue)) batch.Add(item.action);
    _delayed.RemoveAll(isDue);
    // An action may queue another, which would block on a lock still held. What it adds waits for
    // a later frame.
    lock.unlock();

    for (const Callback<void()>& action : batch) Guarded(action);
}

void Loom::OnDisable() {
    const std::scoped_lock lock(queueLock);
    // A loom that goes late must not unset its successor.
    if (current.Identity() == this) current = nullptr;
}

void TaskDispatch::RunOnMainThread(const Callback<void()>& action) {
    const bool isMain = std::this_thread::get_id() == MainThreadId;
    const size_t thread = std::hash<std::thread::id>()(std::this_thread::get_id());
    LogUtils::D(fmt::format("Origin Task run on {} thread:{}", isMain ? "main" : "sub", thread));
    if (isMain) action();
    else Loom::QueueOnMainThread(action);
}

} // namespace GantrelLib
