#pragma once

#include <coroutine>
#include <exception>

#include "engine/object/Ref.h"
#include "engine/task/Time.h"

class Routine;
class Task;

/// Something that goes on over several frames and that a task can wait for: a download, a scene load.
class Operation : public Object {
public:
    virtual bool IsDone() const = 0;
};

/// A span of time for a task to wait; made by the four functions below.
struct Wait {
    float seconds = 0;
    Clock clock = Clock::Game;
    bool untilEndOfFrame = false;
};

inline Wait NextFrame() {
    return {};
}

/// However short, it never ends in the frame in which it began.
inline Wait Seconds(float seconds) {
    return {seconds, Clock::Game};
}

inline Wait RealSeconds(float seconds) {
    return {seconds, Clock::Real};
}

/// Ends after this frame has been drawn.
inline Wait EndOfFrame() {
    return {.untilEndOfFrame = true};
}

namespace Internal {
class TaskState;
class TaskPromise;
} // namespace Internal

/// A task that has been started, or none. None, a stopped task and an ended one all take every call.
class TaskHandle {
public:
    bool IsRunning() const;

    /// The task never resumes, nor does a task that it is running by `co_await`. One that stops itself goes on to
    /// its next wait. For those who wait for it, it has ended.
    void Stop() const;

protected:
    friend class Internal::TaskPromise;
    friend class Tasks;

    Ref<Internal::TaskState> _state;
};

/// A coroutine that is stepped by the frames. It does nothing until it is given to `Start` or awaited.
///
/// It can `co_await` a `Wait`, an `Operation`, a task that is not started yet (which then runs as a part of this one)
/// and the handle of one that is. The error of a failed task is thrown in those who wait for it, or else logged.
class [[nodiscard]] Task : public TaskHandle {
public:
    /// Steps a script's or a patch's routine. None gives a task that ends at once.
    static Task From(Ref<Routine> routine);
};

/// Runs all tasks. The game starts its tasks with `Component::Start`.
class Tasks {
public:
    /// Runs a task that belongs to no component, at once and up to its first wait.
    static TaskHandle Run(const Task& task);

    /// Resumes the tasks that are due, in the order in which they were started.
    static void ResumeDue();
    static void ResumeAtEndOfFrame();
    static void StopAll();
};

namespace Internal {

class TaskPromise {
public:
    TaskPromise() = default;

    /// A method's task keeps its object, since it may be running on another component that lives longer.
    template <class Self>
        requires std::is_base_of_v<Object, Self>
    explicit TaskPromise(const Self& self, const auto&...) : _self(&self) {}

    Task get_return_object();
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    struct Awaiter {
        TaskState& state;
        bool ready;

        bool await_ready() const { return ready; }
        void await_suspend(std::coroutine_handle<>) const {}
        void await_resume() const;
    };

    Awaiter await_transform(Wait wait);
    Awaiter await_transform(const Ref<Operation>& operation);
    Awaiter await_transform(const TaskHandle& task);

private:
    TaskState* _state = nullptr;
    Pin _self;
};

template <class... Parameters>
struct TaskParameters {
    static constexpr bool OwnerIsObject = true;
    static constexpr bool ByValue = (!std::is_reference_v<Parameters> && ...);
};

template <class Self, class... Parameters>
struct TaskParameters<Self&, Parameters...> {
    static constexpr bool OwnerIsObject = std::is_base_of_v<Object, std::remove_const_t<Self>>;
    static constexpr bool ByValue = (!std::is_reference_v<Parameters> && ...);
};

} // namespace Internal

template <class... Parameters>
struct std::coroutine_traits<Task, Parameters...> {
    static_assert(Internal::TaskParameters<Parameters...>::OwnerIsObject,
                  "a task is a method of an Object or a plain function that takes values; a lambda's captures would "
                  "be gone at its first wait");
    static_assert(Internal::TaskParameters<Parameters...>::ByValue,
                  "a task takes its arguments by value; what a reference names would be gone at its first wait");

    using promise_type = Internal::TaskPromise;
};
