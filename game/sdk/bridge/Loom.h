#pragma once

#include "engine/scene/Component.h"

namespace GantrelLib {

/// Takes actions from any thread, and runs them on the main thread in the next frame.
class Loom : public Component {
public:
    struct DelayedQueueItem {
        float time = 0; // in game seconds
        Callback<void()> action;
    };

    static void Initialize();
    static Ref<Loom> Current();

    /// While there is no loom, the action is dropped.
    static void QueueOnMainThread(const Callback<void()>& action, float time = 0);

protected:
    void OnFrame() override;
    void OnDisable() override;

private:
    List<Callback<void()>> _actions;
    List<DelayedQueueItem> _delayed;
    float _now = 0; // the frame's time, for the other threads
};

class TaskDispatch {
public:
    /// On the main thread at once, and from any other through the loom.
    static void RunOnMainThread(const Callback<void()>& action);
};

} // namespace GantrelLib
