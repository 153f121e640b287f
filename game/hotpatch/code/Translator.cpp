#include "game/hotpatch/code/Translator.h"

namespace Sutrane::Core::Internal {

namespace {

using enum Code;

/// Loads of variables and integers are held back, so that whatever uses them can read them where they are:
/// "Ldloc 0, Ldc_I4 1, Add, Stloc 0" becomes one step.
class Translator {
public:
    explicit Translator(Body& body) : _body(body) {}

    void Run(std::span<const Flow> flows) {
        _body.stepOfRecord.assign(flows.size(), 0);
        for (_record = 1; size_t(_record) < flows.size(); ++_record) {
            const Flow& flow = flows[_record];
            if (flow.depth < 0) continue;
            if (flow.jumpedTo) Settle();
            _top = _body.StackStart() + flow.depth;
            _body.stepOfRecord[_record] = int(_body.steps.size());
            Translate(_body.records[_record], flow);
        }
        for (const size_t at : _jumps) _body.steps[at].jump = _body.stepOfRecord[_body.steps[at].jump] - int(at);
    }

private:
    /// A value on the stack: where it belongs, and where it is so far.
    struct Operand {
        int home;
        int slot;
        std::optional<int> constant;

        bool IsAtHome() const { return !constant && slot == home; }
    };

    static constexpr size_t MostHeld = 8;

    void Translate(Instruction instruction, const Flow& flow) {
        const auto [code, operand] = instruction;
        const int local = _body.argumentCount + (code == Ldloc || code == Ldloca || code == Stloc ? operand : 0);
        switch (FamilyOf(code)) {
        case Family::Unary: return Calculate(code, false);
        case Family::Binary: return Calculate(code, true);
        case Family::Test: return Branch(TakeOperands(code, false), operand);
        case Family::Compare: return Branch(TakeOperands(code, true), operand);
        case Family::NotExecuted: return EmitInPlace(Break, operand, flow);
        default: break;
        }
        switch (code) {
        case Nop:
        case Volatile: return;
        case Ldarg: return Push(operand);
        case Ldloc: return Push(local);
        case Ldc_I4: return Push(0, operand);
        case Starg: return Store(operand);
        case Stloc: return Store(local);
        case Ldarga: return EmitInPlace(Ldloca, operand, flow);
        case Ldloca: return EmitInPlace(Ldloca, local, flow);
        case Br: return Branch(Make(Br), operand);
        case Dup: Settle(); return Emit(Make(Ldloc, _top, _top - 1));
        case Ret: return Return(operand != 0);
        case Call:
        case Callvirt: return EmitInPlace(code, instruction.Low(), flow);
        case Callvirtvirt:
            EmitInPlace(code, instruction.Low(), flow);
            _body.steps.back().result = uint16_t(flow.pushes);
            return;
        case Ldsfld:
        case Ldsflda:
        case Stsfld:
            if (operand < 0) EmitInPlace(Jmp, ~operand, {});
            [[fallthrough]];
        default: return EmitInPlace(code, operand, flow);
        }
    }

    /// A frame with more slots than these numbers hold fits on no stack, so its steps never run.
    static Step Make(Code code, int result = 0, int a = 0, int b = 0, int operand = 0) {
        const size_t quick = (std::ranges::find(QuickCodes, code) - QuickCodes) % std::size(QuickCodes);
        return {uint8_t(code), uint8_t(2 * quick), uint16_t(result), uint16_t(a), uint16_t(b), operand};
    }

    void Emit(Step step) {
        _body.steps.push_back(step);
        _body.recordOfStep.push_back(_record);
        _lastStepMadeTop = false;
    }

    /// For an instruction that finds its operands on the stack and leaves its result there.
    void EmitInPlace(Code code, int operand, const Flow& flow) {
        Settle();
        Emit(Make(code, _top - flow.pops, _top - flow.pops, flow.pops, operand));
    }

    void EmitCopy(const Operand& from, int to) {
        if (from.constant) Emit(Make(Ldc_I4, to, 0, 0, *from.constant));
        else if (from.slot != to) Emit(Make(from.IsAtHome() ? Stloc : Ldloc, to, from.slot));
    }

    /// Brings all that is held back onto the stack.
    void Settle() {
        for (const Operand& operand : _held) EmitCopy(operand, operand.home);
        _held.clear();
        _lastStepMadeTop = false;
    }

    void Push(int slot, std::optional<int> constant = std::nullopt) {
        if (_held.size() == MostHeld) Settle();
        _held.push_back({_top++, slot, constant});
        _lastStepMadeTop = false;
    }

    Operand Take() {
        --_top;
        if (_held.empty()) return {_top, _top};
        const Operand operand = _held.back();
        _held.pop_back();
        return operand;
    }

    /// Only the second operand of a step can be a constant.
    Step TakeOperands(Code code, bool two) {
        const Operand b = two ? Take() : Operand();
        const Operand a = Take();
        if (a.constant) EmitCopy(a, a.home);
        Step step = Make(code, a.home, a.constant ? a.home : a.slot, b.slot, b.constant.value_or(0));
        if (b.constant) ++step.form;
        return step;
    }

    void Calculate(Code code, bool two) {
        Emit(TakeOperands(code, two));
        _held.push_back({_top, _top});
        _lastStepMadeTop = true;
    }

    void Store(int variable) {
        const Operand value = Take();
        if (std::ranges::any_of(_held, [&](const Operand& held) { return !held.constant && held.slot == variable; }))
            Settle();
        if (std::exchange(_lastStepMadeTop, false)) _body.steps.back().result = uint16_t(variable);
        else EmitCopy(value, variable);
    }

    void Branch(Step step, int distance) {
        Settle();
        step.jump = _record + distance;
        _jumps.push_back(_body.steps.size());
        Emit(step);
    }

    void Return(bool withResult) {
        Step step = withResult ? TakeOperands(Ret, false) : Make(Ret);
        step.b = withResult;
        _held.clear();
        Emit(step);
    }

    Body& _body;
    int _record = 0;
    int _top = 0;               // the first free slot of the frame
    std::vector<Operand> _held; // the top of the stack; all below is at home
    std::vector<size_t> _jumps; // steps that name a record until all steps are made
    bool _lastStepMadeTop = false;
};

} // namespace

void Translate(Body& body, std::span<const Flow> flows) {
    Translator(body).Run(flows);
}

} // namespace Sutrane::Core::Internal
