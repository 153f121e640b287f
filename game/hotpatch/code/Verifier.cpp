#include "game/hotpatch/code/Verifier.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/machine/ThreadStackInfo.h"
#include "game/hotpatch/machine/VirtualMachine.h"

namespace Sutrane::Core::Internal {

namespace {

using enum Code;

[[noreturn]] void Refuse(int methodIndex, int record, std::string_view why) {
    throw PatchError(fmt::format("SutraneError: (mi: {}, pc: {}) {}", methodIndex, record, why));
}

/// The records that an instruction may go on to, apart from the next.
std::vector<int64_t> TargetsOf(const Body& body, int record) {
    const Instruction instruction = body.records[record];
    const Family family = FamilyOf(instruction.Code);
    if (instruction.Code == Br || family == Family::Test || family == Family::Compare)
        return {int64_t(record) + instruction.Operand};
    if (instruction.Code == Leave) return {instruction.Operand};
    std::vector<int64_t> targets;
    for (int index = 0; instruction.Code == Switch && index < instruction.Operand; ++index)
        targets.push_back(SwitchTarget(body.records, record, index));
    return targets;
}

class RecordCheck {
public:
    RecordCheck(VirtualMachine& machine, int methodIndex)
        : _machine(machine), _methodIndex(methodIndex), _body(machine.bodies[methodIndex]),
          _starts(_body.records.size()) {}

    void Run() {
        Require(_starts.size() > 1 && _body.records[0].Code == StackSpace && _body.records[0].High() >= 0,
                "invalid code!");
        _body.localCount = _body.records[0].High();
        _body.stackSize = _body.records[0].Low();

        for (_record = 1; size_t(_record) < _starts.size(); _record += int(LengthOf(_body.records[_record]))) {
            const Instruction instruction = _body.records[_record];
            Require(instruction.Code >= Nop && instruction.Code <= StackSpace, "there is no such instruction");
            Require(_record + LengthOf(instruction) <= std::ssize(_starts), "the instruction is cut short");
            CheckOperand(instruction);
            _starts[_record] = true;
        }
        for (_record = 1; size_t(_record) < _starts.size(); ++_record)
            if (_starts[_record])
                for (const int64_t target : TargetsOf(_body, _record)) RequireStart(target);
        for (const ExceptionHandler& handler : _body.handlers) CheckHandler(handler);
    }

private:
    void Require(bool holds, std::string_view fault) const {
        if (!holds) Refuse(_methodIndex, _record, fault);
    }

    void RequireId(int id, size_t count, std::string_view what) const {
        if (size_t(id) >= count) Refuse(_methodIndex, _record, fmt::format("there is no {} {}", what, id));
    }

    void RequireStart(int64_t target) const {
        Require(size_t(target) < _starts.size() && _starts[target], "the target is no instruction");
    }

    void CheckOperand(Instruction instruction) {
        const int operand = instruction.Operand;
        switch (instruction.Code) {
        case Ldarg:
        case Ldarga:
        case Starg:
            RequireId(operand, ThreadStackInfo::Capacity, "argument");
            _body.argumentCount = std::max(_body.argumentCount, operand + 1);
            return;
        case Ldloc:
        case Ldloca:
        case Stloc: return RequireId(operand, _body.localCount, "local");
        case Call:
        case Callvirt: return RequireId(instruction.Low(), _machine.bodies.size(), "method");
        case CallExtern:
        case Newobj: return RequireId(instruction.Low(), _machine.externMethods.size(), "external method");
        case Ldftn:
        case Ldvirtftn: return RequireId(operand, _machine.externMethods.size(), "external method");
        case Newanon: return RequireId(instruction.Low(), _machine.anonymousStoreyInfos.size(), "anonymous type");
        case Ldstr: return RequireId(operand, _machine.internStrings.size(), "string");
        case Ldsfld:
        case Ldsflda:
        case Stsfld:
            if (operand < 0) return RequireId(~operand, _machine.staticFields.size(), "static field");
            [[fallthrough]];
        case Ldfld:
        case Ldflda:
        case Stfld: return operand < 0 ? void() : RequireId(operand, _machine.fieldInfos.size(), "field");
        case Castclass:
        case Isinst:
        case Unbox:
        case Unbox_Any:
        case Box:
        case Newarr:
        case Ldtoken:
        case Ldtype:
        case Initobj:
        case Constrained: return RequireId(operand, _machine.externTypes.size(), "type");
        case Endfinally:
            if (operand == -1) return;
            RequireId(operand, _body.handlers.size(), "handler");
            return Require(_body.handlers[operand].HandlerType == ExceptionHandlerType::Finally,
                           "the handler is no finally block");
        case Ret: return NoteReturn(operand != 0 ? Returns::Value : Returns::Nothing);
        default: return;
        }
    }

    void NoteReturn(Returns returns) {
        Require(_body.returns == Returns::Never || _body.returns == returns, "only some returns have a result");
        _body.returns = returns;
    }

    void CheckHandler(const ExceptionHandler& handler) {
        using enum ExceptionHandlerType;
        _record = handler.HandlerStart;
        const ExceptionHandlerType type = handler.HandlerType;
        Require(type == Catch || type == Filter || type == Finally || type == Fault,
                "there is no such kind of handler");
        Require(handler.TryStart >= 0 && handler.TryStart <= handler.TryEnd && size_t(handler.TryEnd) <= _starts.size(),
                "the protected region lies outside the body");
        RequireStart(handler.HandlerStart);
    }

    const VirtualMachine& _machine;
    const int _methodIndex;
    Body& _body;
    std::vector<bool> _starts; // which records begin an instruction
    int _record = 0;
};

/// What an instruction does to the stack. One that never comes back pushes nothing and has no next record.
struct Effect {
    int pops = 0;
    int pushes = 0;
    bool goesOn = true;
};

Effect CallEffect(int arguments, Returns returns) {
    return {arguments, returns == Returns::Value, returns != Returns::Never};
}

/// Of the instructions whose operand has no say in it.
Effect FixedEffect(Code code) {
    switch (FamilyOf(code)) {
    case Family::Unary:
    case Family::LoadIndirect: return {1, 1};
    case Family::Binary:
    case Family::LoadElement: return {2, 1};
    case Family::Test: return {1, 0};
    case Family::Compare:
    case Family::StoreIndirect: return {2, 0};
    case Family::StoreElement: return {3, 0};
    case Family::NotExecuted: return {.goesOn = false};
    case Family::Other: break;
    }
    // clang-format off
    switch (code) {
    case Ldarg: case Ldarga: case Ldloc: case Ldloca: case Ldnull: case Ldc_I4: case Ldc_I8: case Ldc_R4: case Ldc_R8:
    case Ldstr: case Ldsfld: case Ldsflda: case Ldtoken: case Ldtype: case Ldftn: return {0, 1};
    case Castclass: case Isinst: case Unbox: case Unbox_Any: case Box: case Newarr: case Ldlen: case Ldfld: case Ldflda:
    case Ldvirtftn: return {1, 1};
    case Starg: case Stloc: case Pop: case Switch: case Stsfld: case Initobj: return {1, 0};
    case Dup: return {1, 2};
    case Stfld: return {2, 0};
    case Ldelema: return {2, 1};
    case Ldvirtftn2: return {2, 2};
    case Throw: return {1, 0, false};
    case Br: case Rethrow: case Endfinally: return {.goesOn = false};
    default: return {};
    }
    // clang-format on
}

class FlowCheck {
public:
    FlowCheck(const VirtualMachine& machine, int methodIndex)
        : _machine(machine), _methodIndex(methodIndex), _body(machine.bodies[methodIndex]) {}

    /// A virtual call does not say whether it has a result, and classes that are no kin may use its slot for methods
    /// with and without one. Such calls are taken to have none until the stack does not add up, the latest first.
    std::vector<Flow> Run() {
        for (int attempts = 1;; ++attempts) {
            try {
                return Walk();
            } catch (const PatchError&) {
                _guesses.resize(_guessesUsed);
                while (!_guesses.empty() && _guesses.back() == Returns::Value) _guesses.pop_back();
                if (_guesses.empty() || attempts == MostAttempts) throw;
                _guesses.back() = Returns::Value;
            }
        }
    }

private:
    static constexpr int MostAttempts = 256;

    void Require(bool holds, std::string_view fault) const {
        if (!holds) Refuse(_methodIndex, _record, fault);
    }

    std::vector<Flow> Walk() {
        _flows.assign(_body.records.size(), {});
        _open.clear();
        _guessesUsed = _record = 0;

        // The error that a finally block is entered with is kept aside, so the block starts alike on both its ways in.
        for (const ExceptionHandler& handler : _body.handlers) {
            if (handler.HandlerType == ExceptionHandlerType::Catch) JumpTo(handler.HandlerStart, 1);
            if (handler.HandlerType == ExceptionHandlerType::Finally) JumpTo(handler.HandlerStart, 0);
        }
        Reach(1, 0);
        while (!_open.empty()) {
            _record = _open.back();
            _open.pop_back();
            Visit(_body.records[_record], _flows[_record]);
        }
        return _flows;
    }

    void Visit(Instruction instruction, Flow& flow) {
        const Effect effect = EffectOf(instruction);
        Require(effect.pops >= 0 && effect.pops <= flow.depth, "the stack holds too little");
        flow.pops = effect.pops;
        flow.pushes = effect.pushes;
        const int depth = flow.depth - effect.pops + effect.pushes;
        for (const int64_t target : TargetsOf(_body, _record)) JumpTo(target, depth);
        if (effect.goesOn) Reach(_record + LengthOf(instruction), depth);
    }

    void JumpTo(size_t record, int depth) {
        Reach(record, depth);
        _flows[record].jumpedTo = true;
    }

    void Reach(size_t record, int depth) {
        Require(record < _flows.size(), "the body runs past its end");
        Require(depth <= _body.stackSize, "the stack grows deeper than the body says");
        const int earlier = std::exchange(_flows[record].depth, depth);
        Require(earlier < 0 || earlier == depth, "two paths meet with stacks of different depths");
        if (earlier < 0) _open.push_back(int(record));
    }

    Effect EffectOf(Instruction instruction) {
        switch (instruction.Code) {
        case Ret: return {instruction.Operand != 0, 0, false};
        case Callvirt: Require(instruction.High() > 0, "the call has no receiver"); [[fallthrough]];
        case Call: {
            const Body& callee = _machine.bodies[instruction.Low()];
            Require(instruction.High() >= callee.argumentCount, "the call has too few arguments");
            return CallEffect(instruction.High(), callee.returns);
        }
        case Callvirtvirt:
            Require(instruction.High() > 0, "the call has no receiver");
            return CallEffect(instruction.High(), VirtualReturns(instruction));
        case CallExtern:
        case Newobj: return ExternEffect(instruction);
        case Newanon: return {_machine.anonymousStoreyInfos[instruction.Low()].CtorParamNum, 1};
        case Constrained: {
            const int above = _body.records[_record - 1].Operand;
            Require(above >= 0 && above < _body.stackSize, "the stack holds too little");
            return {above + 1, above + 1};
        }
        default: return FixedEffect(instruction.Code);
        }
    }

    /// The call of a method that the program does not have fails when it is reached.
    Effect ExternEffect(Instruction instruction) const {
        const ReflectionMethodInvoker* method = _machine.externMethods[instruction.Low()].get();
        if (!method) return {.goesOn = false};
        const bool isInstantiate = instruction.Code == Newobj;
        Require(!isInstantiate || method->kind == ReflectionMethodInvoker::Kind::Constructor,
                "the method is no constructor");
        Require(instruction.SlotCount() == method->CountSlots(isInstantiate), "the arguments do not fit the method");
        return {instruction.SlotCount(), method->Pushes(isInstantiate)};
    }

    Returns VirtualReturns(Instruction call) {
        bool withResult = false;
        bool without = false;
        for (const AnonymousStoreyInfo& type : _machine.anonymousStoreyInfos) {
            const int method = type.GetVirtual(call.Low());
            if (method < 0 || _machine.bodies[method].argumentCount > call.High()) continue;
            withResult |= _machine.bodies[method].returns == Returns::Value;
            without |= _machine.bodies[method].returns == Returns::Nothing;
        }
        if (!withResult || !without) return withResult ? Returns::Value : without ? Returns::Nothing : Returns::Never;
        if (_guessesUsed == _guesses.size()) _guesses.push_back(Returns::Nothing);
        return _guesses[_guessesUsed++];
    }

    const VirtualMachine& _machine;
    const int _methodIndex;
    const Body& _body;
    std::vector<Flow> _flows;
    std::vector<int> _open; // reached, and not yet visited
    int _record = 0;
    std::vector<Returns> _guesses;
    size_t _guessesUsed = 0;
};

} // namespace

void VerifyRecords(VirtualMachine& machine, int methodIndex) {
    RecordCheck(machine, methodIndex).Run();
}

std::vector<Flow> VerifyFlow(const VirtualMachine& machine, int methodIndex) {
    return FlowCheck(machine, methodIndex).Run();
}

} // namespace Sutrane::Core::Internal
