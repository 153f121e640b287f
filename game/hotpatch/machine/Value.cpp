/*
 * Converts between boxed objects and the slots of the evaluation stack, and answers the type
 * questions this needs. `PushObject` picks the form by the declared type: scalars are unboxed into
 * the slot's own words, other value types become a `ValueType` slot with an entry, and the rest
 * are plain objects.
 */
#include "game/hotpatch/machine/Value.h"

#include "game/hotpatch/Errors.h"
#include "game/hotpatch/calls/AnonymousStorey.h"

namespace Sutrane::Core::Internal {

namespace {

Slot PushEnum(const Any& member, const TypeInfo& type) {
    const auto number = member.To<int64_t>();
    // The enum's size decides the kind of number. An 8-byte enum becomes a `Long`; a smaller one
    // an `Integer`, so 3000000000 throws `Overflow` there.
    if (type.GetOperations().size == sizeof number) return Value::Of(number);
    if (!std::in_range<int32_t>(number)) throw Overflow();
    return Value::Of(int32_t(number));
}

} // namespace

Slot Slot::Copy() const {
    // Only a boxed value type is cloned, so two holders never change each other's instance; other
    // entries stay shared.
    return Type == ValueType::ValueType ? Slot(*this, Clone(entry)) : *this;
}

bool IsValueType(const TypeInfo& type) {
    if (type.GetKind() == TypeKind::Struct) return !type.IsA(TypeOf<Error>()) && type != TypeOf<TypeObject>();
    return type.IsScalar() || type.GetKind() == TypeKind::Optional;
}

bool IsInstance(const Any& object, const TypeInfo& type) {
    const TypeInfo* own = object.GetType();
    if (!own) return false;
    switch (type.GetKind()) {
    case TypeKind::Any: return true;
    case TypeKind::Optional:
    // An optional or weak type is tested by its element, as the object itself carries no such
    // wrapper.
    case TypeKind::Weak: return IsInstance(object, *type.GetElement());
    case TypeKind::StdString: return object.Is<String>();
    case TypeKind::Class:
        if (type == TypeOf<AnonymousStorey>()) return bool(object.As<AnonymousStorey>());
        return own->GetKind() == TypeKind::Class && (own->IsA(type) || type.Cast(object.AsObject().Readable()));
    default: return own->IsA(type);
    }
}

Any Clone(const Any& object) {
    const TypeInfo* type = object.GetType();
    return type && type->GetKind() == TypeKind::Struct ? type->Box(object.GetAddress()) : object;
}

Any DefaultOf(const TypeInfo& type) {
    return IsValueType(type) ? TypedValue(type).Box() : Any();
}

Slot PushObject(const Any& object, const TypeInfo& type) {
    // None has no type to unbox by, so it becomes an object slot even where a value type is
    // declared.
    if (!object.GetType() || !IsValueType(type)) return Slot::OfObject(object);
    if (type.GetKind() == TypeKind::Enum) return PushEnum(object, type);
    return type.IsScalar() ? UnboxPrimitive(object, type) : Slot({ValueType::ValueType}, object);
}

Slot UnboxPrimitive(const Any& object, const TypeInfo& type) {
    // The object must not be none here; `PushObject` has tested that before.
    const TypeInfo& own = *object.GetType();
    if (!own.IsScalar()) throw NotImplemented(fmt::format("Unbox a {} to {}", own.GetFullName(), type.GetFullName()));
    switch (own.GetKind()) {
    // An enum is boxed anew as `type` and switched on again by that kind. `type` must therefore
    // not be an enum itself, and `PushObject` sends those to `PushEnum`.
    case TypeKind::Enum: return UnboxPrimitive(TypedValue(type, object).Box(), type);
    case TypeKind::Bool: return Value::Of(object.To<bool>());
    case TypeKind::Float: return Value::Of(object.To<float>());
    case TypeKind::Double: return Value::Of(object.To<double>());
    case TypeKind::Int64:
    case TypeKind::UInt64: return Value::Of(object.To<int64_t>());
    default: return Value::Of(object.To<int32_t>());
    }
}

} // namespace Sutrane::Core::Internal
