#pragma once

#include "engine/object/Any.h"

/// The member's name, or its number in decimal when no member has this value.
template <class E>
    requires std::is_enum_v<E>
String EnumName(E value) {
    return Any(value).ToString();
}

template <class E>
    requires std::is_enum_v<E>
bool IsEnumMember(E value) {
    return TypeOf<E>().FindEnumMember(static_cast<int64_t>(value)) != nullptr;
}

/// From the exact name of a member or from a decimal number; none for anything else.
Any ParseEnum(const TypeInfo& type, std::string_view text);

template <class E>
std::optional<E> TryParseEnum(std::string_view text) {
    return ParseEnum(TypeOf<E>(), text).template As<E>();
}

/// Throws `FormatError` for a text that is neither a member's name nor a number.
template <class E>
E ParseEnum(std::string_view text) {
    if (const std::optional<E> value = TryParseEnum<E>(text)) return *value;
    throw FormatError(fmt::format("\"{}\" is no member of {}", text, TypeOf<E>().GetName()));
}

/// All members, ascending.
template <class E>
List<E> EnumValues() {
    List<E> values;
    for (const EnumMember& member : TypeOf<E>().GetEnumMembers()) values.Add(static_cast<E>(member.value));
    values.Sort();
    return values;
}
