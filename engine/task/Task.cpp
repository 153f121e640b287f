/*
 * Steps coroutines along with the frames. A `co_await` in a task goes through `await_transform`,
 * which notes in the task's state what it waits for; `await_resume` clears that note and throws
 * the error, if there is one. `ResumeDue` and `ResumeAtEndOfFrame` go through the started tasks
 * and resume those whose wait is over, while a task that finishes resumes its waiters itself. The
 * list of started tasks and the two counters are shared without a lock, so all of this belongs on
 * one thread.
 */
#include "engine/task/Task.h"

#include "engine/object/Log.h"
#include "engine/task/Routine.h"

namespace {

/// Counts the ends of frames, so that a task which waits for one again does not get the same.
int endsOfFrame = 0;

/// How many tasks are inside their first step, each begun by the one before. Endless, that would use up the stack.
int tasksBeginning = 0;
constexpr int MostTasksBeginning = 200;

} // namespace

namespace Internal {

class TaskState final : public Object {
public:
    explicit TaskState(std::coroutine_handle<> coroutine) : _coroutine(coroutine) {}
    ~TaskState() override { DropCoroutine(); }

    bool IsNew() const { return _stage == Stage::New; }
    bool IsRunning() const { return _stage == Stage::Running; }

    void Begin() {
        if (tasksBeginning == MostTasksBeginning) throw Error("tasks start each other without end");
        _stage = Stage::Running;
        ++tasksBeginning;
        Resume();
        --tasksBeginning;
    }

    // A coroutine cannot be destroyed in the middle of its step, so for a task that stops itself
    // `Resume` does that after the step. Waiters are not woken; they find the task ended in
    // `IsDue`. `self` is held because dropping the coroutine may release the last reference to
    // this state.
    void Stop() {
        const Ref<TaskState> self = this;
        _stage = Stage::Ended;
        if (_awaitedIsPart) _awaited->Stop();
        if (!_executing) DropCoroutine();
    }

    /// A task that runs another as its part is due when that one is, and takes its turn for it.
    void ResumeIfDue(bool atEndOfFrame) {
        if (!IsRunning() || _executing) return;
        // The extra reference is needed because a part that finishes resumes this task, whose
        // `EndWait` lets go of the part.
        if (_awaitedIsPart && _awaited->IsRunning()) return Ref(_awaited)->ResumeIfDue(atEndOfFrame);
        if (atEndOfFrame ? _wait.untilEndOfFrame && _begunAt < endsOfFrame : IsDue()) Resume();
    }

    void WaitFor(Wait wait) {
        _wait = wait;
        _begunAt = wait.untilEndOfFrame ? endsOfFrame : Time::GetFrame();
        _until = Time::GetNow(wait.clock) + std::max(0.0f, wait.seconds); // also for not-a-number
    }

    /// These two give true when there is nothing to wait for.
    bool WaitFor(const Ref<Operation>& operation) {
        _operation = operation;
        return IsRunning() && IsOperationOver();
    }

    bool WaitFor(const Ref<TaskState>& task) {
        if (!IsRunning() || !task) return IsRunning();
        _awaited = task;
        _awaitedIsPart = task->IsNew();
        // Linked before the part begins, since it may finish in its first step. `WakeWaiters` then
        // finds this task executing and leaves it alone, and the result true lets it go on without
        // suspending.
        task->_waiters.emplace_back(this);
        if (_awaitedIsPart) task->Begin();
        return IsRunning() && !task->IsRunning();
    }

    // The wait is cleared before anything is thrown, so that a task which catches the error can
    // wait again. An awaited task keeps its error for others who wait for it; that of an operation
    // is thrown once.
    void EndWait() {
        _wait = {};
        _operation = nullptr;
        _awaitedIsPart = false;
        const Ref<TaskState> awaited = std::exchange(_awaited, nullptr);
        if (awaited && awaited->_error) std::rethrow_exception(awaited->_error);
        if (_operationError) std::rethrow_exception(std::exchange(_operationError, nullptr));
    }

    void Fail(std::exception_ptr error) { _error = std::move(error); }

private:
    enum class Stage { New, Running, Ended };

    bool IsDue() {
        if (_awaited) return !_awaited->IsRunning();
        if (_operation.Identity()) return IsOperationOver();
        // A wait begun in frame 12 is due in frame 13 at the earliest, even for 0 seconds.
        return !_wait.untilEndOfFrame && _begunAt < Time::GetFrame() && Time::HasReached(_until, _wait.clock);
    }

    /// An operation that cannot tell is over too: its error belongs to the task, not to the frame.
    bool IsOperationOver() {
        try {
            return !_operation || _operation->IsDone();
        } catch (const std::exception&) {
            _operationError = std::current_exception();
            return true;
        }
    }

    void Resume() {
        const Ref<TaskState> self = this;
        _executing = true;
        _coroutine.resume();
        _executing = false;

        // The final suspend keeps a finished coroutine in place, so `done` may be asked and the
        // frame has to be destroyed by hand. Waiters come last and go on within this same call.
        const bool finished = _coroutine.done();
        if (finished) _stage = Stage::Ended;
        if (!IsRunning()) DropCoroutine();
        if (finished) WakeWaiters();
    }

    void WakeWaiters() {
        bool heard = false;
        for (const Weak<TaskState>& link : std::exchange(_waiters, {})) {
            const Ref<TaskState> waiter = link.Lock();
            // A link stays behind when its waiter has stopped or moved on, so it is compared with
            // what the waiter awaits now.
            if (!waiter || !waiter->IsRunning() || waiter->_awaited != this) continue;
            heard = true;
            if (!waiter->_executing) waiter->Resume();
        }
        if (_error && !heard) Guarded([&] { std::rethrow_exception(_error); });
    }

    void DropCoroutine() {
        _awaitedIsPart = false;
        _awaited = nullptr;
        _operation = nullptr;
        // Emptied before it is destroyed, so that a destructor in the frame which stops this task
        // finds nothing left to destroy.
        if (_coroutine) std::exchange(_coroutine, nullptr).destroy();
    }

    std::coroutine_handle<> _coroutine;
    Stage _stage = Stage::New;
    bool _executing = false;
    std::exception_ptr _error;
    // Weak, because a waiter holds a strong reference to the task it awaits.
    std::vector<Weak<TaskState>> _waiters;

    Wait _wait;
    int _begunAt = 0;
    double _until = 0;
    Ref<Operation> _operation;
    std::exception_ptr _operationError;
    Ref<TaskState> _awaited;
    bool _awaitedIsPart = false;
};

Task TaskPromise::get_return_object() {
    Task task;
    task._state = New<TaskState>(std::coroutine_handle<TaskPromise>::from_promise(*this));
    // A plain pointer is enough: the state owns the coroutine that holds this promise, and a
    // strong reference back would keep both alive.
    _state = task._state.Get();
    return task;
}

void TaskPromise::unhandled_exception() {
    _state->Fail(std::current_exception());
}

void TaskPromise::Awaiter::await_resume() const {
    state.EndWait();
}

TaskPromise::Awaiter TaskPromise::await_transform(Wait wait) {
    _state->WaitFor(wait);
    return {*_state, false};
}

TaskPromise::Awaiter TaskPromise::await_transform(const Ref<Operation>& operation) {
    return {*_state, _state->WaitFor(operation)};
}

TaskPromise::Awaiter TaskPromise::await_transform(const TaskHandle& task) {
    return {*_state, _state->WaitFor(task._state)};
}

} // namespace Internal

namespace {

/// The tasks that were started on their own, in that order.
const List<Ref<Internal::TaskState>>& Started() {
    static const auto* tasks = new List<Ref<Internal::TaskState>>;
    return *tasks;
}

void ResumeAll(bool atEndOfFrame) {
    for (const auto& task : Started()) task->ResumeIfDue(atEndOfFrame);
    Started().RemoveAll([](const auto& task) { return !task->IsRunning(); });
}

} // namespace

bool TaskHandle::IsRunning() const {
    return _state && _state->IsRunning();
}

void TaskHandle::Stop() const {
    if (_state) _state->Stop();
}

Task Task::From(Ref<Routine> routine) {
    while (routine && routine->MoveNext()) {
        const Any current = routine->GetCurrent();
        if (const auto wait = current.As<Wait>()) co_await *wait;
        else if (const auto task = current.As<TaskHandle>()) co_await *task;
        else if (const auto operation = current.As<Operation>()) co_await operation;
        else if (const auto inner = current.As<Routine>()) co_await From(inner);
        else co_await NextFrame();
    }
}

TaskHandle Tasks::Run(const Task& task) {
    if (!task._state || !task._state->IsNew()) return task;
    // Listed before its first step, so that it stands ahead of the tasks which that step starts.
    Started().Add(task._state);
    task._state->Begin();
    return task;
}

void Tasks::ResumeDue() {
    ResumeAll(false);
}

void Tasks::ResumeAtEndOfFrame() {
    // Counted first: a wait begun at 7 is due when this makes it 8, and one begun during that
    // round has to see 9.
    ++endsOfFrame;
    ResumeAll(true);
}

void Tasks::StopAll() {
    for (const auto& task : Started()) task->Stop();
    Started().Clear();
}
