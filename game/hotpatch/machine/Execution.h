#pragma once

#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

/// One call from compiled code into a patch, with all the interpreted calls that it makes: those take frames on the
/// thread's stacks, and none of the native one.
class Execution {
public:
    Execution(VirtualMachine& machine, ThreadStackInfo& stack);
    Execution(const Execution&) = delete;
    ~Execution();

    Slot Run(const Body& body, Value* arguments, int argumentCount);

private:
    /// What a frame knows of errors and leaves. Few frames need one.
    struct Handling {
        const Frame* frame;
        Any caught;    // the latest error, for `Rethrow`
        Any unwinding; // the error that a finally block was entered with
        int leave = 0; // the record that a leave is on its way to
    };

    // Execution.cpp: the loop, calls and jumps.
    void RunQuickSteps();
    bool Perform(const Step& step);
    void Publish();
    bool HasRoom(const Frame* frame, const Body& body, const Value* slots, int argumentCount) const;
    void Enter(const Body& body, Value* slots, int argumentCount);
    bool Return(const Step& step);
    void JumpToRecord(int record);
    void CallMethod(const Step& step);
    void NewAnonymous(const Step& step);
    int Record(const Frame& frame) const;

    // Execution_Objects.cpp: the instructions that go on with the next.
    void Operate(const Step& step);
    void CallExternal(const Step& step);
    Slot Produce(const Step& step);
    Slot Transform(const Step& step, const Slot& top);
    Slot Reference(const Step& step);

    /// A copy of a variable, or a value off the stack.
    Slot Take(int slot);
    Slot TakeSecond(const Step& step);
    void Put(int slot, Slot value);

    // Execution_Errors.cpp
    static Any BoxCurrentError();
    Handling& GetHandling();
    void DropHandlingsAbove(const Frame* frame);
    bool Raise(const Any& error);
    bool EndFinally(int nextHandler);
    void Unwind(const Any& error);
    void EnterHandler(const ExceptionHandler& handler, const Any& error);
    std::string Place(const Frame& frame) const;

    VirtualMachine& _machine;
    ThreadStackInfo& _stack;
    Value* const _topBefore;
    Frame* const _first;
    Frame* _frame = nullptr;
    std::vector<Handling> _handlings;
    Slot _result;
    Any _raised;
};

} // namespace Sutrane::Core::Internal
