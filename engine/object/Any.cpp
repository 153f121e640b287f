#include "engine/object/Any.h"

#include <charconv>

#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/types/Members.h"

namespace {

/// The home of a boxed text or struct.
class ValueBox final : public Object {
public:
    ValueBox(const TypeInfo& type, const void* from)
        : value(type, std::in_place, [&](void* memory) {
              if (!type.GetOperations().copy) throw InvalidCast(fmt::format("a {} cannot be copied", type.GetName()));
              type.GetOperations().copy(memory, from);
          }) {}

    TypedValue value;
};

template <class T>
T& At(const void* address) {
    return *static_cast<T*>(const_cast<void*>(address));
}

/// Calls `visit` with the number that stands at an address, as its own C++ type.
decltype(auto) VisitNumber(const TypeInfo& type, const void* address, auto visit) {
    switch (type.GetKind() == TypeKind::Enum ? type.GetElement()->GetKind() : type.GetKind()) {
    case TypeKind::Int8: return visit(At<int8_t>(address));
    case TypeKind::Bool:
    case TypeKind::UInt8: return visit(At<uint8_t>(address));
    case TypeKind::Int16: return visit(At<int16_t>(address));
    case TypeKind::Char:
    case TypeKind::UInt16: return visit(At<uint16_t>(address));
    case TypeKind::Int32: return visit(At<int32_t>(address));
    case TypeKind::UInt32: return visit(At<uint32_t>(address));
    case TypeKind::Int64: return visit(At<int64_t>(address));
    case TypeKind::UInt64: return visit(At<uint64_t>(address));
    case TypeKind::Float: return visit(At<float>(address));
    default: return visit(At<double>(address));
    }
}

/// Whole numbers wrap; fractions are cut toward zero and held to the range.
template <class To, class From>
To ConvertNumber(From value) {
    if constexpr (std::is_integral_v<To> && std::is_floating_point_v<From>) return ToInt<To>(value);
    else return static_cast<To>(value);
}

bool NumbersConvert(const TypeInfo& from, const TypeInfo& to) {
    const auto countable = [](const TypeInfo& type) {
        return type.GetKind() == TypeKind::Enum || type.GetKind() == TypeKind::Char;
    };
    return (from.IsNumber() && to.IsNumber()) || (countable(from) && to.IsInteger()) ||
           (from.IsInteger() && countable(to));
}

void AssignDefault(const TypeInfo& type, void* address) {
    type.GetOperations().assign(address, TypedValue(type).GetAddress());
}

InvalidCast Misfit(const Any& value, const TypeInfo& type) {
    return InvalidCast(
        fmt::format("{} is no {}", value.GetType() ? value.GetType()->GetName() : "none", type.GetName()));
}

void ConstructDefault(const TypeInfo& type, void* memory) {
    if (type.IsHandle()) ::new (memory) RefBase();
    else if (type.GetOperations().construct) type.GetOperations().construct(memory);
    else throw MissingMember(fmt::format("a {} has no default value", type.GetName()));
}

/// "(1.5, -2, 0)" for a struct without a `ToString` of its own.
String StructText(const Any& value) {
    for (const MethodInfo* method : value.GetType()->FindMethods("ToString"))
        if (method->GetParameters().empty()) return method->Invoke(value).ToString();

    // A box can hold itself, and many times over.
    constexpr size_t DeepestNesting = 4;
    thread_local size_t depth = 0;
    if (depth >= DeepestNesting) return "...";
    const std::shared_ptr<void> leave(&++depth, [](void*) { --depth; });

    std::vector<std::string> parts;
    for (const FieldInfo* field : value.GetType()->GetFields())
        if (field->IsPublic()) parts.push_back(field->Get(value).ToString());
    return parts.empty() ? value.GetType()->GetFullName() : fmt::format("({})", fmt::join(parts, ", "));
}

} // namespace

Any::Any(const Object* object) : _type(object ? Internal::HeaderOf(object).type : nullptr), _link(object) {
    if (_link.Readable()) _type = &object->GetType();
}

Any Any::FromInteger(const TypeInfo& type, int64_t value) {
    if (!type.IsScalar()) throw Misfit(value, type);
    Any result;
    result._type = &type;
    VisitNumber(type, &result._bits, [&]<class T>(T& number) { number = static_cast<T>(value); });
    return result;
}

void* Any::GetAddress() const {
    if (!_type) return nullptr;
    if (_type->IsScalar()) return const_cast<uint64_t*>(&_bits);
    if (_type->IsHandle()) return const_cast<RefBase*>(&_link);
    return static_cast<ValueBox*>(_link.Readable())->value.GetAddress();
}

String Any::ToString() const {
    if (!_type) return "";
    switch (_type->GetKind()) {
    case TypeKind::Bool: return _bits ? "True" : "False";
    case TypeKind::Char: return ToUtf8(std::u16string(1, static_cast<char16_t>(_bits)));
    case TypeKind::String: return At<String>(GetAddress());
    case TypeKind::Struct: return StructText(*this);
    case TypeKind::Class: return _link.Readable() ? _link.Readable()->ToString() : "";
    case TypeKind::Enum:
        if (const EnumMember* member = _type->FindEnumMember(To<int64_t>())) return member->name;
        break;
    default: break;
    }
    if (_type->IsHandle()) return _type->GetFullName();
    return VisitNumber(*_type, &_bits, [](auto number) { return fmt::format("{}", number); });
}

bool Any::Equals(const Any& other) const {
    if (!_type || _type != other._type) return _type == other._type;
    if (_type->IsScalar()) return _bits == other._bits;
    if (_link == other._link) return true;
    switch (_type->GetKind()) {
    case TypeKind::String: return At<String>(GetAddress()) == At<String>(other.GetAddress());
    case TypeKind::Callback: return AsObject().As<CallbackBody>()->SameTarget(*other.AsObject().As<CallbackBody>());
    default: return _type->GetOperations().equal && _type->GetOperations().equal(GetAddress(), other.GetAddress());
    }
}

size_t Any::GetHash() const {
    if (!_type || _type->IsScalar()) return _bits;
    if (_type->GetKind() == TypeKind::String) return std::hash<String>()(At<String>(GetAddress()));
    const bool byIdentity = _type->IsHandle() && _type->GetKind() != TypeKind::Callback;
    return std::hash<const void*>()(byIdentity ? static_cast<const void*>(_link.Identity()) : _type);
}

Any TypeInfo::Box(const void* address) const {
    Any boxed;
    switch (_kind) {
    case TypeKind::Void: return {};
    case TypeKind::Any: return At<Any>(address);
    case TypeKind::Class: return At<RefBase>(address).Identity();
    case TypeKind::Weak: return At<WeakBase>(address).LockAny().Identity();
    case TypeKind::StdString: return String(At<std::string>(address));
    case TypeKind::Optional: {
        const void* content = _operations.content(const_cast<void*>(address), false);
        return content ? _element->Box(content) : Any();
    }
    case TypeKind::String:
        if (At<String>(address).IsNone()) return {};
        [[fallthrough]];
    case TypeKind::Struct: boxed._link = New<ValueBox>(*this, address); break;
    case TypeKind::List:
    case TypeKind::Map:
    case TypeKind::Callback:
        if (!At<RefBase>(address)) return {};
        boxed._link = At<RefBase>(address);
        break;
    default: std::memcpy(&boxed._bits, address, _operations.size);
    }
    boxed._type = this;
    return boxed;
}

bool TypeInfo::TryUnbox(const Any& value, void* address) const {
    const TypeInfo* from = value._type;
    switch (_kind) {
    case TypeKind::Void: return true;
    case TypeKind::Any: At<Any>(address) = value; return true;
    case TypeKind::Optional: {
        TypedValue filled(*this);
        if (from && !_element->TryUnbox(value, _operations.content(filled.GetAddress(), true))) return false;
        _operations.assign(address, filled.GetAddress());
        return true;
    }
    case TypeKind::Weak: {
        RefBase link;
        if (!_element->TryUnbox(value, &link)) return false;
        At<WeakBase>(address) = WeakBase(link.Identity());
        return true;
    }
    case TypeKind::Class:
        if (from && (from->_kind != TypeKind::Class || !(from->IsA(*this) || Cast(value._link.Readable()))))
            return false;
        At<RefBase>(address) = value._link;
        return true;
    case TypeKind::StdString:
        if (from && from->_kind != TypeKind::String) return false;
        At<std::string>(address) = value.ToString().Str();
        return true;
    default: break;
    }

    if (!from) {
        if (!IsHandle() && _kind != TypeKind::String) return false;
        AssignDefault(*this, address);
        return true;
    }
    if (from == this || (_kind == TypeKind::Struct && from->IsA(*this))) {
        if (_operations.assign) _operations.assign(address, value.GetAddress());
        return _operations.assign != nullptr;
    }
    if (!NumbersConvert(*from, *this)) return false;
    VisitNumber(*from, &value._bits, [&](auto number) {
        VisitNumber(*this, address, [&]<class T>(T& target) { target = ConvertNumber<T>(number); });
    });
    return true;
}

void TypeInfo::Unbox(const Any& value, void* address) const {
    if (!TryUnbox(value, address)) throw Misfit(value, *this);
}

void ConstructFrom(const TypeInfo& type, const Any& value, void* memory) {
    if (type.GetKind() == TypeKind::Void) return;
    if (type.GetKind() == TypeKind::Struct) {
        if (!value.GetType() || !value.GetType()->IsA(type) || !type.GetOperations().copy) throw Misfit(value, type);
        return type.GetOperations().copy(memory, value.GetAddress());
    }
    ConstructDefault(type, memory);
    if (type.TryUnbox(value, memory)) return;
    type.GetOperations().destruct(memory);
    throw Misfit(value, type);
}

TypedValue::TypedValue(const TypeInfo& type) : _type(type), _room(type) {
    ConstructDefault(type, GetAddress());
}

TypedValue::TypedValue(const TypeInfo& type, const Any& value) : _type(type), _room(type) {
    ConstructFrom(type, value, GetAddress());
}

Any ParseEnum(const TypeInfo& type, std::string_view text) {
    if (const EnumMember* member = type.FindEnumMember(text)) return Any::FromInteger(type, member->value);
    int64_t number = 0;
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    return failure == std::errc() && end == text.data() + text.size() ? Any::FromInteger(type, number) : Any();
}
