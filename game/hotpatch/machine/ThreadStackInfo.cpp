/*
 * Keeps one block of value slots, frames and managed entries for each thread, on which interpreted
 * calls run. A slot and its managed entry share one index in two parallel arrays, and `_heldTop`
 * bounds the part where entries may be set. A `Call` pushes its arguments from `Top` upward and
 * gives the slots back when it ends.
 */
#include "game/hotpatch/machine/ThreadStackInfo.h"

#include <pthread.h>

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

/// Kept free for the compiled code that a patch calls, and for the way out with an error.
constexpr size_t NativeReserve = 512 * 1024;

// A plain pointer, so that it can still be read when objects end after the thread's own variables.
thread_local ThreadStackInfo* localSlot = nullptr;

struct ThreadEnd {
    // The pointer is cleared before the delete, so destructors that run during it do not reach the
    // dying block.
    ~ThreadEnd() { delete std::exchange(localSlot, nullptr); }
};

} // namespace

ThreadStackInfo::ThreadStackInfo() {
    pthread_attr_t attributes;
    if (pthread_getattr_np(pthread_self(), &attributes) != 0) throw Error("the thread's stack cannot be measured");
    void* lowest = nullptr;
    size_t size = 0;
    pthread_attr_getstack(&attributes, &lowest, &size);
    pthread_attr_destroy(&attributes);
    // An 8 MiB stack keeps 512 KiB free; one of 256 KiB keeps half, 128 KiB.
    _nativeLimit = reinterpret_cast<uintptr_t>(lowest) + std::min(NativeReserve, size / 2);
}

ThreadStackInfo& ThreadStackInfo::Stack() {
    if (localSlot) return *localSlot;
    VirtualMachine::_Info("create thread stack");
    thread_local const ThreadEnd end;
    return *(localSlot = new ThreadStackInfo);
}

Slot ThreadStackInfo::Read(const Value* slot) const {
    return slot->HasEntry() ? Slot(*slot, ManagedStack[slot - values]) : Slot(*slot);
}

void ThreadStackInfo::Write(Value* slot, Slot value) {
    *slot = value;
    if (value.HasEntry() && !HoldsFrom(slot)) _heldTop = slot + 1;
    // The swap hands the old entry to `value`, so it ends only after the slot is consistent.
    // Writing a number below `_heldTop` clears the entry in the same way.
    if (HoldsFrom(slot)) std::swap(ManagedStack[slot - values], value.entry);
}

Slot ThreadStackInfo::Take(Value* slot) {
    return slot->HasEntry() ? Slot(*slot, std::exchange(ManagedStack[slot - values], {})) : Slot(*slot);
}

// The mark drops before each entry ends, since a destructor may use this stack again.
void ThreadStackInfo::Release(const Value* first) {
    while (_heldTop > first) std::exchange(ManagedStack[--_heldTop - values], {});
}

void ThreadStackInfo::RequireNativeRoom() const {
    // The native stack grows downward, so a lower address means less room.
    if (reinterpret_cast<uintptr_t>(__builtin_frame_address(0)) < _nativeLimit) throw StackOverflow();
}

void ThreadStackInfo::Spend(int64_t steps) {
    if ((stepsLeft -= steps) < 0) throwRuntimeException(NotSupported("the thread has run out of steps"));
}

Call::~Call() {
    // `Top` still covers these slots while their entries end, so a call made by a destructor
    // pushes above them.
    _stack.Release(argumentBase);
    _stack.Top = argumentBase;
}

void Call::Push(Slot value) {
    if (_stack.Top == std::end(_stack.values)) throw StackOverflow();
    _stack.Write(_stack.Top++, std::move(value));
}

void Call::PushRef(int offset) {
    // The reference holds an index from the start of the stack: base 40 and offset 2 give 42.
    Push(Value{ValueType::StackReference, int(argumentBase - _stack.values) + offset});
}

} // namespace Sutrane::Core::Internal
