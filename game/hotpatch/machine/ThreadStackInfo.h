#pragma once

#include "game/hotpatch/code/Body.h"
#include "game/hotpatch/machine/Value.h"

namespace Sutrane::Core::Internal {

/// One interpreted call.
struct Frame {
    const Body* body;
    Value* slots;
    const Step* step; // while it calls: the call
};

/// The stacks of one thread. The frames of all machines lie on them, and those of calls that come back in through
/// compiled code above the frames that called out.
class ThreadStackInfo {
public:
    static constexpr int Capacity = 10240;

    /// The calling thread's, made at its first use and dropped when the thread ends.
    static ThreadStackInfo& Stack();

    Slot Read(const Value* slot) const;
    void Write(Value* slot, Slot value);

    /// Reads a slot and lets go of its managed entry.
    Slot Take(Value* slot);

    /// Lets go of the managed entries of a slot and of all above it.
    void Release(const Value* first);

    /// Whether one of those may be set. Code that only calculates never has to look at them.
    bool HoldsFrom(const Value* first) const { return _heldTop > first; }

    /// Throws `StackOverflow` when the thread's native stack is nearly used up.
    void RequireNativeRoom() const;

    /// Counts work against `stepsLeft`, and ends the call when there are none.
    void Spend(int64_t steps);

    Value values[Capacity];
    Frame frames[Capacity];

    // Where a call from compiled code begins. Letting go of any object can lead to one, through its destructor.
    Value* Top = values;
    Frame* freeFrame = frames;

    /// Jumps and calls that the thread may still make. Only tests that run arbitrary code set a limit.
    int64_t stepsLeft = INT64_MAX;

private:
    ThreadStackInfo();

    Any ManagedStack[Capacity];
    const Value* _heldTop = values;
    uintptr_t _nativeLimit = 0;
};

/// The slots through which compiled code hands arguments to an interpreted method: first one for each by-reference
/// argument, to hold its value, and then the arguments. They are gone with this object.
class Call {
public:
    Call() : _stack(ThreadStackInfo::Stack()), argumentBase(_stack.Top) {}
    Call(const Call&) = delete;
    ~Call();

    /// Throws `StackOverflow` when the stack is full.
    void Push(Slot value);
    void PushRef(int offset);
    Slot Get(int offset) const { return _stack.Read(argumentBase + offset); }

private:
    friend class VirtualMachine;

    ThreadStackInfo& _stack;
    Value* const argumentBase;
};

} // namespace Sutrane::Core::Internal
