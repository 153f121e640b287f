#include "game/hotpatch/Errors.h"
#include "game/hotpatch/calls/GenericDelegate.h"
#include "game/hotpatch/machine/Arithmetic.h"
#include "game/hotpatch/machine/Array.h"
#include "game/hotpatch/machine/EvaluationStackOperation.h"
#include "game/hotpatch/machine/Execution.h"

namespace Sutrane::Core::Internal {

namespace {

using enum Code;

Slot StaticReference(int fieldId) {
    return Value{ValueType::StaticFieldReference, fieldId};
}

Slot BoxValue(const Slot& value, const TypeInfo& type) {
    if (value.IsObject()) return Slot::OfObject(value.entry);
    if (value.IsReference()) throwRuntimeException(InvalidProgram("to box a " + value.KindName()));
    if (value.Type == ValueType::Float) return Slot::OfObject(value.Read<float>());
    if (value.Type == ValueType::Double) return Slot::OfObject(value.Read<double>());
    if (type.GetKind() == TypeKind::Bool) return Slot::OfObject(value.ReadWhole() != 0);
    return Slot::OfObject(Any::FromInteger(type, value.ReadWhole()));
}

Slot UnboxValue(const Slot& boxed, const TypeInfo& type) {
    if (boxed.Type != ValueType::Object) return boxed;
    const bool none = !boxed.entry.GetType();
    if (none && IsValueType(type) && type.GetKind() != TypeKind::Optional) throw NullReference();
    if (!none && !type.IsScalar() && !IsInstance(boxed.entry, type)) throw InvalidCast("");
    return PushObject(boxed.entry, type);
}

const Slot& Cast(const Slot& value, const TypeInfo& type) {
    const TypeInfo* own = value.entry.GetType();
    if (!own || IsInstance(value.entry, type)) return value;
    throw InvalidCast(fmt::format("{} is not assignable from {}", type.GetName(), own->GetName()));
}

Slot LoadField(const Slot& owner, int fieldId, VirtualMachine& machine) {
    if (fieldId < 0) return LoadThrough(ReferToField(owner, fieldId, machine), machine);
    const FieldInfo& field = machine.FieldAt(fieldId);
    return PushObject(field.Reach(ToObject(owner, field.GetDeclaringType(), machine)), field.GetType());
}

void StoreField(const Slot& owner, int fieldId, const Slot& value, VirtualMachine& machine) {
    if (fieldId < 0) return StoreThrough(ReferToField(owner, fieldId, machine), value, machine);
    const FieldInfo& field = machine.FieldAt(fieldId);
    const Any instance = ToObject(owner, field.GetDeclaringType(), machine);
    field.Set(instance, ToObject(value, field.GetType(), machine, true));
    WriteBack(owner, instance, field.GetDeclaringType(), machine);
}

Slot LoadElement(Code code, const Slot& list, const Slot& index) {
    const Array array(list.entry);
    array.RequireForm(code);
    return PushObject(array.Get(index.Value1), array.GetElement());
}

void StoreElement(Code code, const Slot& list, const Slot& index, const Slot& value, VirtualMachine& machine) {
    const Array array(list.entry);
    array.RequireForm(code);
    if (code == Stelem_Ref && value.Type != ValueType::Object) throw ArrayTypeMismatch("");
    array.Set(index.Value1, ToValue(value, array.GetElement(), machine));
}

} // namespace

Slot Execution::Take(int slot) {
    Value* place = _frame->slots + slot;
    return slot >= _frame->body->StackStart() ? _stack.Take(place) : _stack.Read(place).Copy();
}

Slot Execution::TakeSecond(const Step& step) {
    return step.HasConstant() ? Slot(Value::Of(step.operand)) : Take(step.b);
}

void Execution::Put(int slot, Slot value) {
    _stack.Write(_frame->slots + slot, std::move(value));
}

void Execution::Operate(const Step& step) {
    const Code code = step.GetCode();
    const int a = step.a;
    switch (FamilyOf(code)) {
    case Family::Unary: return Put(step.result, Convert(code, Take(a)));
    case Family::Binary: return Put(step.result, Calculate(code, Take(a), TakeSecond(step)));
    case Family::LoadIndirect: return Put(a, LoadThrough(Reference(step), _machine));
    case Family::StoreIndirect: return StoreThrough(Reference(step), Take(a + 1), _machine);
    case Family::LoadElement: return Put(a, LoadElement(code, Take(a), Take(a + 1)));
    case Family::StoreElement: return StoreElement(code, Take(a), Take(a + 1), Take(a + 2), _machine);
    default: break;
    }
    switch (code) {
    case Ldloc: return Put(step.result, _stack.Read(_frame->slots + a).Copy());
    case Stloc: return Put(step.result, Take(a).Copy());
    case Pop: Take(a); return;
    case Stfld: return StoreField(Take(a), step.operand, Take(a + 1), _machine);
    case Stsfld: return StoreThrough(StaticReference(step.operand), Take(a), _machine);
    case Ldelema: return Put(a, {{ValueType::ArrayReference, 0, Take(a + 1).Value1}, Take(a).entry});
    case CallExtern:
    case Newobj: return CallExternal(step);
    case Initobj: {
        const TypeInfo& type = _machine.TypeAt(step.operand);
        return UpdateReference(Take(a), type.Create(), type, _machine);
    }
    case Ldvirtftn2: {
        const Slot receiver = _stack.Read(_frame->slots + a);
        return Put(a + 1, Value::Of(AnonymousStorey::Of(receiver.entry).FindVirtual(step.operand & 0xFFFF, _machine)));
    }
    default: return Put(step.result, step.b == 0 ? Produce(step) : Transform(step, Take(a)));
    }
}

/// For the instructions that take nothing from the stack.
Slot Execution::Produce(const Step& step) {
    const Instruction* record = &_frame->body->records[Record(*_frame)];
    switch (step.GetCode()) {
    case Ldnull: return Slot::OfObject(nullptr);
    case Ldc_I4: return Value::Of(step.operand);
    case Ldc_R4: return Value{ValueType::Float, step.operand};
    case Ldc_I8: return Value{ValueType::Long, int32_t(record[1].Code), record[1].Operand};
    case Ldc_R8: return Value{ValueType::Double, int32_t(record[1].Code), record[1].Operand};
    case Ldloca: return Value{ValueType::StackReference, int(_frame->slots - _stack.values) + step.operand};
    case Ldstr: return Slot::OfObject(_machine.internStrings[step.operand]);
    case Ldsflda: return StaticReference(step.operand);
    case Ldsfld: return LoadThrough(StaticReference(step.operand), _machine);
    case Ldtype: return Slot::OfObject(TypeObject{&_machine.TypeAt(step.operand)});
    case Ldtoken: return {{ValueType::ValueType}, TypeHandle{&_machine.TypeAt(step.operand)}};
    case Ldftn: return Slot::OfObject(New<MethodPointer>(_machine.MethodAt(step.operand), Dispatch::Direct));
    default: throwRuntimeException(NotImplemented(fmt::format("{} {}", Any(record->Code).ToString(), step.operand)));
    }
}

/// For the instructions that put one value in the place of another.
Slot Execution::Transform(const Step& step, const Slot& top) {
    switch (step.GetCode()) {
    case Ldfld: return LoadField(top, step.operand, _machine);
    case Ldflda: return ReferToField(top, step.operand, _machine);
    case Ldlen: return Value::Of(Array(top.entry).Count());
    case Ldvirtftn:
        if (!top.entry.GetType()) throw NullReference();
        return Slot::OfObject(New<MethodPointer>(_machine.MethodAt(step.operand), Dispatch::Virtual));
    default: break;
    }
    const TypeInfo& type = _machine.TypeAt(step.operand);
    switch (step.GetCode()) {
    case Box: return BoxValue(top, type);
    case Unbox: return UnboxValue(top, type);
    case Unbox_Any: return UnboxValue(top, type).Copy();
    case Castclass: return Cast(top, type);
    case Isinst: return Slot::OfObject(IsInstance(top.entry, type) ? top.entry : Any());
    case Newarr: return Slot::OfObject(Array::Create(type, _machine.listTypes[step.operand], top.Value1));
    default: return Slot::OfObject(ToObject(top, type, _machine, true));
    }
}

Slot Execution::Reference(const Step& step) {
    const Slot reference = Take(step.a);
    if (reference.IsReference()) return reference;
    throwRuntimeException(
        InvalidProgram(Any(step.GetCode()).ToString() + " expect ref, but got " + reference.KindName()));
}

void Execution::CallExternal(const Step& step) {
    const Instruction instruction{step.GetCode(), step.operand};
    const ReflectionMethodInvoker& method = *_machine.MethodAt(instruction.Low());
    std::vector<Slot> slots;
    slots.reserve(step.b);
    for (int slot = step.a; slot < step.a + step.b; ++slot) slots.push_back(Take(slot));

    const bool isInstantiate = instruction.Code == Newobj;
    if (isInstantiate && method.declaringType->GetKind() == TypeKind::Callback) {
        const Any callback =
            NewDelegate(*method.declaringType, slots[0].entry, slots[1], _machine, instruction.ManagerIndex());
        return Put(step.a, Slot::OfObject(callback));
    }
    const Slot result = method.Invoke(_machine, slots, isInstantiate);
    if (method.Pushes(isInstantiate)) Put(step.a, result);
}

} // namespace Sutrane::Core::Internal
