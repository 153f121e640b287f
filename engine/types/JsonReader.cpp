#include "engine/types/JsonReader.h"

#include <boost/json/monotonic_resource.hpp>
#include <boost/json/stream_parser.hpp>
#include <charconv>
#include <cmath>
#include <utility>

#include "engine/object/Enum.h"
#include "engine/types/Json.h"

namespace json = boost::json;

namespace {

constexpr size_t DeepestNesting = 128;

/// A value that does not fit. Each level that it passes on its way out puts its own name in front of the path.
class Misfit : public FormatError {
public:
    Misfit(std::string path, std::string reason)
        : FormatError(path.empty() ? reason : fmt::format("{}: {}", path, reason)), path(std::move(path)),
          reason(std::move(reason)) {}

    std::string path;
    std::string reason;
};

/// Runs `read`; `name` is asked only when that fails.
void Within(auto name, auto read) {
    try {
        read();
    } catch (const Misfit& inner) {
        const bool dotted = !inner.path.empty() && !inner.path.starts_with('[');
        throw Misfit(fmt::format("{}{}{}", name(), dotted ? "." : "", inner.path), inner.reason);
    } catch (const FormatError& error) {
        throw Misfit(name(), error.GetMessage());
    }
}

[[noreturn]] void Reject(const json::value& value, const TypeInfo& type) {
    constexpr const char* KindNames[] = {"null",       "a flag", "a number", "a number",
                                         "a fraction", "a text", "an array", "an object"};
    throw FormatError(fmt::format("{} where {} is expected", KindNames[int(value.kind())], type.GetName()));
}

std::string_view TextOf(json::string_view text) {
    return {text.data(), text.size()};
}

template <class T>
void ReadInteger(const json::value& value, const TypeInfo& type, void* address) {
    const auto store = [&](auto number) {
        if (!std::in_range<T>(number)) throw FormatError(fmt::format("{} does not fit {}", number, type.GetName()));
        *static_cast<T*>(address) = static_cast<T>(number);
    };
    if (value.is_int64()) store(value.get_int64());
    else if (value.is_uint64()) store(value.get_uint64());
    else Reject(value, type);
}

template <class T>
void ReadFraction(const json::value& value, const TypeInfo& type, void* address) {
    if (!value.is_number()) Reject(value, type);
    const auto number = value.to_number<double>();
    if (!std::isfinite(static_cast<T>(number)))
        throw FormatError(fmt::format("{} does not fit {}", number, type.GetName()));
    *static_cast<T*>(address) = static_cast<T>(number);
}

template <class T>
void ReadText(const json::value& value, const TypeInfo& type, void* address) {
    if (!value.is_string()) Reject(value, type);
    *static_cast<T*>(address) = TextOf(value.get_string());
}

Any EnumFromText(const TypeInfo& type, std::string_view text) {
    const Any member = ParseEnum(type, text);
    if (!member) throw FormatError(fmt::format("\"{}\" is no member of {}", text, type.GetName()));
    return member;
}

Any Untyped(const json::value& value) {
    switch (value.kind()) {
    case json::kind::null: return {};
    case json::kind::bool_: return value.get_bool();
    case json::kind::int64:
        return std::in_range<int>(value.get_int64()) ? Any(int(value.get_int64())) : Any(value.get_int64());
    case json::kind::uint64: return value.get_uint64();
    case json::kind::double_: return value.get_double();
    case json::kind::string: return TextOf(value.get_string());
    case json::kind::array: {
        List<Any> items;
        for (const json::value& item : value.get_array()) items.Add(Untyped(item));
        return items;
    }
    case json::kind::object: break;
    }
    Map<String, Any> members;
    for (const auto& member : value.get_object()) members.Set(TextOf(member.key()), Untyped(member.value()));
    return members;
}

/// Writers mostly keep the order of the fields, so the search starts behind the field that was found last.
const FieldInfo* FindPublicField(std::span<const FieldInfo* const> fields, std::string_view name, size_t& next) {
    for (size_t tried = 0; tried < fields.size(); ++tried) {
        if (next == fields.size()) next = 0;
        const FieldInfo* field = fields[next++];
        if (field->GetName() == name && field->IsPublic() && !field->IsReadOnly()) return field;
    }
    return nullptr;
}

/// The library refuses half of a surrogate pair, which a name has that was cut within an emoji.
std::string WithoutHalfPairs(std::string text) {
    const auto isHalf = [&](size_t at, char first, char last) {
        if (text.compare(at, 2, "\\u") != 0 || at + 6 > text.size() || (text[at + 2] | 0x20) != 'd') return false;
        const char digit = text[at + 3] | 0x20;
        return digit >= first && digit <= last;
    };
    for (size_t at = text.find('\\'); at < text.size(); at = text.find('\\', at + 2)) {
        const bool leads = isHalf(at, '8', 'b');
        if (leads && isHalf(at + 6, 'c', 'f')) at += 6;
        else if (leads || isHalf(at, 'c', 'f')) text.replace(at + 2, 4, "fffd");
    }
    return text;
}

json::value Parse(std::string_view text, bool lenient, bool whole, json::storage_ptr memory) {
    text = WithoutByteOrderMark(text);
    unsigned char scratch[4096];
    json::parse_options options;
    options.max_depth = DeepestNesting;
    options.allow_comments = options.allow_trailing_commas = lenient;
    json::stream_parser parser({}, options, scratch);
    parser.reset(memory);

    json::error_code failure;
    const size_t taken =
        whole ? parser.write(text.data(), text.size(), failure) : parser.write_some(text.data(), text.size(), failure);
    if (!failure && !parser.done()) parser.finish(failure);
    if (!failure) return parser.release();
    if (const std::string mended = WithoutHalfPairs(std::string(text)); mended != text)
        return Parse(mended, lenient, whole, std::move(memory));

    const std::string_view before = text.substr(0, taken);
    throw FormatError(fmt::format("line {}, column {}: {}", std::ranges::count(before, '\n') + 1,
                                  before.size() - (before.rfind('\n') + 1) + 1, failure.message()));
}

/// Parses into memory that is given up in one piece, and hands the document to `use`.
auto WithDocument(std::string_view text, bool whole, auto use) {
    unsigned char first[4096];
    json::monotonic_resource memory(first);
    return use(Parse(text, false, whole, &memory));
}

} // namespace

json::value ParseJsonDocument(std::string_view text, bool lenient) {
    return Parse(text, lenient, true, {});
}

Any ReadJsonKey(const TypeInfo& type, std::string_view text) {
    if (type.GetKind() == TypeKind::Enum) return EnumFromText(type, text);
    if (!type.IsInteger()) return text;
    int64_t number = 0;
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    const Any key = Any::FromInteger(type, number);
    if (failure != std::errc() || end != text.data() + text.size() || key.To<int64_t>() != number)
        throw FormatError(fmt::format("the key is no {}", type.GetName()));
    return key;
}

void JsonReader::Read(const json::value& value, const TypeInfo& type, void* address) {
    if (type.GetKind() >= TypeKind::Weak && ReadSpecial(value, type, address)) return;
    if (value.is_null()) {
        type.TryUnbox(nullptr, address);
        return;
    }

    switch (type.GetKind()) {
    case TypeKind::Bool:
        if (!value.is_bool()) Reject(value, type);
        *static_cast<bool*>(address) = value.get_bool();
        return;
    case TypeKind::Int8: return ReadInteger<int8_t>(value, type, address);
    case TypeKind::UInt8: return ReadInteger<uint8_t>(value, type, address);
    case TypeKind::Int16: return ReadInteger<int16_t>(value, type, address);
    case TypeKind::Char:
    case TypeKind::UInt16: return ReadInteger<uint16_t>(value, type, address);
    case TypeKind::Int32: return ReadInteger<int32_t>(value, type, address);
    case TypeKind::UInt32: return ReadInteger<uint32_t>(value, type, address);
    case TypeKind::Int64: return ReadInteger<int64_t>(value, type, address);
    case TypeKind::UInt64: return ReadInteger<uint64_t>(value, type, address);
    case TypeKind::Float: return ReadFraction<float>(value, type, address);
    case TypeKind::Double: return ReadFraction<double>(value, type, address);
    case TypeKind::String: return ReadText<String>(value, type, address);
    case TypeKind::StdString: return ReadText<std::string>(value, type, address);
    case TypeKind::Enum:
        if (value.is_string()) return type.Unbox(EnumFromText(type, TextOf(value.get_string())), address);
        return Read(value, *type.GetElement(), address);
    case TypeKind::Optional: return Read(value, *type.GetElement(), type.GetOperations().content(address, true));
    case TypeKind::Any: *static_cast<Any*>(address) = Untyped(value); return;
    case TypeKind::Struct:
        if (!value.is_object()) Reject(value, type);
        return ReadFields(value.get_object(), type, address);
    case TypeKind::Class: return ReadRecord(value, type, address);
    case TypeKind::List: return ReadList(value, type, address);
    case TypeKind::Map: return ReadMap(value, type, address);
    default: Reject(value, type);
    }
}

void JsonReader::ReadFields(const json::object& members, const TypeInfo& type, void* instance) {
    const std::span<const FieldInfo* const> fields = type.GetFields();
    size_t next = 0;
    for (const json::key_value_pair& member : members) {
        const FieldInfo* field = FindPublicField(fields, TextOf(member.key()), next);
        if (!field) OnUnknownMember(type, TextOf(member.key()));
        else
            Within([&] { return field->GetName(); },
                   [&] { Read(member.value(), field->GetType(), field->AddressIn(instance)); });
    }
}

void JsonReader::ReadRecord(const json::value& value, const TypeInfo& type, void* address) {
    if (!value.is_object()) Reject(value, type);
    Ref<Object> record = type.Create().AsObject();
    ReadFields(value.get_object(), type, &*record);
    *static_cast<RefBase*>(address) = std::move(record);
}

void JsonReader::ReadList(const json::value& value, const TypeInfo& type, void* address) {
    if (!value.is_array()) Reject(value, type);
    const TypedValue fresh(type, std::in_place, type.GetOperations().construct);
    const auto list = Ref<UntypedList>::Unchecked(*static_cast<RefBase*>(fresh.GetAddress()));
    int index = 0;
    for (const json::value& item : value.get_array()) {
        Within([&] { return fmt::format("[{}]", index); },
               [&] { Read(item, *type.GetElement(), list->InsertDefault(index)); });
        ++index;
    }
    *static_cast<RefBase*>(address) = list;
}

void JsonReader::ReadMap(const json::value& value, const TypeInfo& type, void* address) {
    if (!value.is_object()) Reject(value, type);
    const TypedValue fresh(type, std::in_place, type.GetOperations().construct);
    const auto map = Ref<UntypedMap>::Unchecked(*static_cast<RefBase*>(fresh.GetAddress()));
    for (const json::key_value_pair& member : value.get_object())
        Within([&] { return std::string(TextOf(member.key())); },
               [&] {
                   const TypedValue key(*type.GetKey(), ReadJsonKey(*type.GetKey(), TextOf(member.key())));
                   Read(member.value(), *type.GetElement(), map->FindOrInsert(key.GetAddress()));
               });
    *static_cast<RefBase*>(address) = map;
}

bool JsonReader::ReadSpecial(const json::value&, const TypeInfo&, void*) {
    return false;
}

void JsonReader::OnUnknownMember(const TypeInfo&, std::string_view) {}

Any Json::Read(std::string_view text, const TypeInfo& type) {
    return WithDocument(text, true, [&](const json::value& document) {
        const TypedValue value(type);
        JsonReader().Read(document, type, value.GetAddress());
        return value.Box();
    });
}

void Json::Fill(std::string_view text, const Ref<Object>& record) {
    WithDocument(text, true, [&](const json::value& document) {
        if (!document.is_object()) Reject(document, record->GetType());
        JsonReader().ReadFields(document.get_object(), record->GetType(), &*record);
    });
}

Any Json::Parse(std::string_view text) {
    return WithDocument(text, true, Untyped);
}

Any Json::ParseFirst(std::string_view text) {
    return WithDocument(text, false, Untyped);
}
