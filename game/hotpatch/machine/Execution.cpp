#include "game/hotpatch/machine/Execution.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/Arithmetic.h"

namespace Sutrane::Core::Internal {

namespace {

/// Kind and number in one write: a copy of the slot reads them in one, and would have to wait for two.
[[gnu::always_inline]] inline void PutInteger(Value& slot, int32_t number) {
    const uint64_t both = uint64_t(uint32_t(number)) << 32 | uint32_t(ValueType::Integer);
    std::memcpy(static_cast<void*>(&slot), &both, sizeof both);
}

[[gnu::always_inline]] inline void BeginFrame(Frame* frame, const Body& body, Value* slots) {
    *frame = {&body, slots, body.steps.data()};
    for (int local = body.argumentCount; local < body.StackStart(); ++local) slots[local] = Value();
}

} // namespace

Execution::Execution(VirtualMachine& machine, ThreadStackInfo& stack)
    : _machine(machine), _stack(stack), _topBefore(stack.Top), _first(stack.freeFrame) {}

Execution::~Execution() {
    DropHandlingsAbove(nullptr);
    _stack.Top = _topBefore;
    _stack.freeFrame = _first;
}

Slot Execution::Run(const Body& body, Value* arguments, int argumentCount) {
    _stack.RequireNativeRoom();
    if (argumentCount < body.argumentCount) throw InvalidProgram("the call has too few arguments");
    if (!HasRoom(_first, body, arguments, argumentCount)) throw StackOverflow();
    BeginFrame(_frame = _first, body, arguments);
    for (;;) {
        try {
            do RunQuickSteps();
            while (Perform(*_frame->step));
        } catch (const std::exception&) {
            _raised = BoxCurrentError();
        }
        if (!_raised) return _result;
        Unwind(std::exchange(_raised, {}));
    }
}

// Each step ends in a jump of its own to the next: a processor foresees those far better than one that all share.
// clang-format off
#define GO(steps) goto *targets[(step += (steps))->form]
#define FORMS(name) &&name, &&name##Constant
#define CALCULATE(label, code, second)                                                                                 \
    label:                                                                                                             \
    if (slots[step->a].Type != ValueType::Integer) goto Other;                                                         \
    PutInteger(slots[step->result], CalculateWhole(code, slots[step->a].Value1, second));                              \
    GO(1);
#define JUMP(label, code, second, secondFits)                                                                          \
    label:                                                                                                             \
    if (slots[step->a].Type != ValueType::Integer || !(secondFits) || --stepsLeft < 0) goto Other;                     \
    if (Holds(code, slots[step->a].Value1, second)) GO(step->jump);                                                    \
    GO(1);
#define CALCULATION(name)                                                                                              \
    CALCULATE(name, Code::name, slots[step->b].Value1)                                                                 \
    CALCULATE(name##Constant, Code::name, step->operand)
#define COMPARISON(name)                                                                                               \
    JUMP(name, Code::name, slots[step->b].Value1, slots[step->b].Type == ValueType::Integer)                           \
    JUMP(name##Constant, Code::name, step->operand, true)

/// Runs the steps that only move or work on plain numbers, up to the first that does more.
void Execution::RunQuickSteps() {
    static void* const targets[] = {
        &&Other, &&Other, FORMS(Add), FORMS(Sub), FORMS(Mul), FORMS(Div), FORMS(Rem), FORMS(And), FORMS(Or), FORMS(Xor),
        FORMS(Shl), FORMS(Shr), FORMS(Shr_Un), FORMS(Beq), FORMS(Bne_Un), FORMS(Bge), FORMS(Bgt), FORMS(Ble),
        FORMS(Blt), &&Brtrue, &&Other, &&Brfalse, &&Other, &&Br, &&Other, &&Ldc_I4, &&Other, &&Copy, &&Other,
        &&Copy, &&Other, &&Call, &&Other, &&Ret, &&Other};
    static_assert(std::size(targets) == 2 * std::size(QuickCodes));

    Frame* frame = _frame;
    Value* slots = frame->slots;
    const Step* step = frame->step;
    int64_t stepsLeft = _stack.stepsLeft;
    const Body* const bodies = _machine.bodies.data();
    const Frame* const lastWithWork = _handlings.empty() ? _first : _handlings.back().frame; // at its return
    GO(0);

    CALCULATION(Add) CALCULATION(Sub) CALCULATION(Mul) CALCULATION(Div) CALCULATION(Rem) CALCULATION(And)
    CALCULATION(Or) CALCULATION(Xor) CALCULATION(Shl) CALCULATION(Shr) CALCULATION(Shr_Un)
    COMPARISON(Beq) COMPARISON(Bne_Un) COMPARISON(Bge) COMPARISON(Bgt) COMPARISON(Ble) COMPARISON(Blt)
    JUMP(Brtrue, Code::Bne_Un, 0, true)
    JUMP(Brfalse, Code::Beq, 0, true)
Br:
    if (--stepsLeft < 0) goto Other;
    GO(step->jump);
Ldc_I4:
    PutInteger(slots[step->result], step->operand);
    GO(1);
Copy:
    if (slots[step->a].HasEntry()) goto Other;
    slots[step->result] = slots[step->a];
    GO(1);
Call:
    if (!HasRoom(frame + 1, bodies[step->operand], slots + step->a, step->b) || --stepsLeft < 0) goto Other;
    frame->step = step;
    BeginFrame(++frame, bodies[step->operand], slots += step->a);
    step = frame->step;
    GO(0);
Ret:
    if (frame == lastWithWork || _stack.HoldsFrom(slots)) goto Other;
    if (step->b) slots[0] = slots[step->a];
    slots = (--frame)->slots;
    step = frame->step;
    GO(1);
Other:
    frame->step = step;
    _frame = frame;
    _stack.stepsLeft = stepsLeft;
}

#undef GO
#undef FORMS
#undef CALCULATE
#undef JUMP
#undef CALCULATION
#undef COMPARISON
// clang-format on

/// Can do any step, the quick ones too. False when the first frame has returned, or the patch has raised an error.
bool Execution::Perform(const Step& step) {
    Publish();
    _stack.Spend(1);
    const Code code = step.GetCode();
    if (const Family family = FamilyOf(code); code == Code::Br || family == Family::Test || family == Family::Compare) {
        const bool jumps = code == Code::Br || (family == Family::Test ? Jumps(code, Take(step.a))
                                                                       : Jumps(code, Take(step.a), TakeSecond(step)));
        _frame->step += jumps ? step.jump : 1;
        return true;
    }
    switch (code) {
    case Code::Ret: return Return(step);
    case Code::Throw: return Raise(Take(step.a).entry);
    case Code::Rethrow: return Raise(GetHandling().caught);
    case Code::Endfinally: return EndFinally(step.operand);
    case Code::Newanon: NewAnonymous(step); return true;
    case Code::Call:
    case Code::Callvirt:
    case Code::Callvirtvirt: CallMethod(step); return true;
    case Code::Switch:
        if (const int index = Take(step.a).Value1; index >= 0 && index < step.operand) {
            JumpToRecord(int(SwitchTarget(_frame->body->records, Record(*_frame), index)));
            return true;
        }
        break;
    case Code::Jmp:
        if (const int cctor = _machine.staticFields[step.operand].cctor;
            cctor >= 0 && _machine.checkCctorExecute(cctor)) {
            Enter(_machine.bodies[cctor], _frame->slots + step.a, 0);
            return true;
        }
        break;
    case Code::Leave: GetHandling().leave = step.operand; break;
    default: Operate(step);
    }
    ++_frame->step;
    return true;
}

/// Tells calls from compiled code where they may begin.
void Execution::Publish() {
    _stack.Top = _frame->slots + _frame->body->StackStart() + _frame->body->stackSize;
    _stack.freeFrame = _frame + 1;
}

[[gnu::always_inline]] inline bool Execution::HasRoom(const Frame* frame, const Body& body, const Value* slots,
                                                      int argumentCount) const {
    return argumentCount + body.localCount + body.stackSize <= std::end(_stack.values) - slots &&
           frame != std::end(_stack.frames);
}

void Execution::Enter(const Body& body, Value* slots, int argumentCount) {
    if (!HasRoom(_frame + 1, body, slots, argumentCount)) throwRuntimeException(StackOverflow());
    BeginFrame(++_frame, body, slots);
}

bool Execution::Return(const Step& step) {
    const Slot result = step.b ? Take(step.a) : Slot::OfObject(nullptr);
    _stack.Release(_frame->slots);
    if (_frame == _first) {
        _result = result;
        return false;
    }
    DropHandlingsAbove(_frame - 1);
    if (step.b) Put(0, result);
    ++(--_frame)->step;
    return true;
}

void Execution::JumpToRecord(int record) {
    _frame->step = &_frame->body->steps[_frame->body->stepOfRecord[record]];
}

void Execution::CallMethod(const Step& step) {
    int method = step.operand;
    if (step.GetCode() != Code::Call) {
        const Slot receiver = _stack.Read(_frame->slots + step.a);
        if (receiver.Type != ValueType::Object)
            throwRuntimeException(InvalidProgram(receiver.KindName() + " for " + Any(step.GetCode()).ToString()));
        if (!receiver.entry.GetType()) throw NullReference("this is null");
        if (step.GetCode() == Code::Callvirtvirt) {
            method = AnonymousStorey::Of(receiver.entry).FindVirtual(step.operand, _machine);
            if (!_machine.bodies[method].Fits(step.b, step.result))
                throwRuntimeException(InvalidProgram("the virtual method does not fit its call"));
        }
    }
    Enter(_machine.bodies[method], _frame->slots + step.a, step.b);
}

/// The new object takes the first argument's slot, and its constructor's frame lies above that.
void Execution::NewAnonymous(const Step& step) {
    const Instruction instruction{Code::Newanon, step.operand};
    const AnonymousStoreyInfo& type = _machine.anonymousStoreyInfos[instruction.Low()];
    const Body& constructor = _machine.bodies[type.CtorId];
    Value* const slots = _frame->slots + step.a + 1;
    if (!HasRoom(_frame + 1, constructor, slots, step.b + 1)) throwRuntimeException(StackOverflow());

    if (!type.Slots.empty() && !WrappersManager::At(_machine, instruction.High()))
        throwRuntimeException(InvalidProgram("no wrappers manager makes the bridge"));
    const Slot object = Slot::OfObject(AnonymousStorey::Create(_machine, type));
    _stack.Top = std::max(_stack.Top, slots + step.b + 1);
    for (int argument = step.b - 1; argument >= 0; --argument) Put(step.a + argument + 2, Take(step.a + argument));
    Put(step.a, object);
    Put(step.a + 1, object);
    Enter(constructor, slots, step.b + 1);
}

int Execution::Record(const Frame& frame) const {
    return frame.body->recordOfStep[frame.step - frame.body->steps.data()];
}

} // namespace Sutrane::Core::Internal
