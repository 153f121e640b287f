#include "engine/types/Members.h"

#include "engine/types/Arguments.h"
#include "engine/types/EntryCode.h"

namespace {

/// Where the members of `type` find their instance in a boxed object or struct.
void* InstanceIn(const Any& owner, const TypeInfo& type) {
    if (!owner.GetType()) throw NullReference();
    void* instance = nullptr;
    if (owner.GetType()->GetKind() == TypeKind::Class) instance = type.Cast(&*owner.AsObject());
    else if (owner.GetType()->IsA(type)) instance = owner.GetAddress();
    if (!instance) throw InvalidCast(fmt::format("{} is no {}", owner.GetType()->GetName(), type.GetName()));
    return instance;
}

bool SameParameters(const MethodInfo& a, const MethodInfo& b) {
    return std::ranges::equal(a.GetParameters(), b.GetParameters(), [](const auto& left, const auto& right) {
        return left.type == right.type && left.byReference == right.byReference;
    });
}

} // namespace

void* FieldInfo::GetAddress(const Any& owner) const {
    return IsStatic() ? _staticAddress : AddressIn(InstanceIn(owner, *_declaringType));
}

Any FieldInfo::Get(const Any& owner) const {
    return _type->Box(GetAddress(owner));
}

void FieldInfo::Set(const Any& owner, const Any& value) const {
    if (_readOnly) throw ArgumentError(fmt::format("{}.{} is constant", _declaringType->GetFullName(), _name));
    _type->Unbox(value, GetAddress(owner));
}

const MethodInfo* MethodInfo::GetOverridden() const {
    if (!IsVirtual()) return nullptr;
    for (const MethodInfo* other : _declaringType->FindMethods(_name))
        if (other->_declaringType != _declaringType && other->IsVirtual() && SameParameters(*this, *other))
            return other;
    return nullptr;
}

std::string MethodInfo::ToString() const {
    std::vector<std::string> parameters;
    for (const ParameterInfo& parameter : _parameters)
        parameters.push_back(parameter.type->GetName() + (parameter.byReference ? "&" : ""));
    return fmt::format("{} {}.{}({})", _result->GetName(), _declaringType->GetFullName(), _name,
                       fmt::join(parameters, ", "));
}

void* MethodInfo::FindBody(void* self, Dispatch dispatch) const {
    if (dispatch == Dispatch::Virtual && IsVirtual()) return (*static_cast<void* const* const*>(self))[_slot];
    if (!_address) throw MissingMember(fmt::format("{} has no body", ToString()));
    return dispatch == Dispatch::Original && _replaceable ? Internal::BodyBehindEntry(_address) : _address;
}

const void* MethodInfo::FindBodyFor(const Any& self, Dispatch dispatch) const {
    return FindBody(static_cast<std::byte*>(InstanceIn(self, *_declaringType)) + _selfOffset, dispatch);
}

Any FieldInfo::Reach(const Any& owner) const {
    const bool isEvent =
        GetType().GetKind() == TypeKind::List && GetType().GetElement()->GetKind() == TypeKind::Callback;
    if (isEvent && !IsReadOnly() && !Get(owner)) Set(owner, GetType().Create());
    return Get(owner);
}

Any MethodInfo::Invoke(const Any& self, std::span<Any> arguments, Dispatch dispatch) const {
    const Any keptSelf = self; // the method may drop the link that the caller named it by
    const bool hasSelf = !_static && !IsConstructor();
    void* instance = hasSelf ? static_cast<std::byte*>(InstanceIn(self, *_declaringType)) + _selfOffset : nullptr;
    const Internal::UnboxedArguments unboxed(_parameters, arguments, instance);
    const auto call = [&](void* result) {
        _calling->call(FindBody(instance, dispatch), unboxed.GetAddresses(), result);
    };

    Any result;
    if (IsConstructor()) {
        result = _construct(unboxed.GetAddresses());
    } else if (_resultIsPlainObject || _resultByAddress) {
        void* address = nullptr;
        call(&address);
        result = _resultIsPlainObject ? Any(Internal::ObjectAround(address)) : _result->Box(address);
    } else {
        result = TypedValue(*_result, std::in_place, call).Box();
    }
    unboxed.WriteBack();
    return result;
}

void MethodInfo::CallUnboxed(Object& self, void* argument, void* result) const {
    void* instance = static_cast<std::byte*>(InstanceIn(&self, *_declaringType)) + _selfOffset;
    void* const arguments[] = {instance, argument};
    _calling->call(FindBody(instance, Dispatch::Virtual), arguments, result);
}

void PropertyInfo::Read(Object& owner, void* room) const {
    if (!_getter->_resultByAddress) return _getter->CallUnboxed(owner, nullptr, room);
    void* address = nullptr;
    _getter->CallUnboxed(owner, nullptr, &address);
    GetType().GetOperations().copy(room, address);
}

void PropertyInfo::Write(Object& owner, void* value) const {
    const TypedValue unused(_setter->GetResult(), std::in_place,
                            [&](void* result) { _setter->CallUnboxed(owner, value, result); });
}
