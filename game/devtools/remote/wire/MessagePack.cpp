#include "game/devtools/remote/wire/MessagePack.h"

#include <bit>

#include "engine/text/Strings.h"
#include "engine/types/Types.h"

namespace Ostrel::Moxtor::Internal {

namespace {

constexpr int DeepestNesting = 256;
constexpr int MostValues = 1 << 19;

/// The first byte of a value. Where a family has several sizes, each next code doubles the size of the length.
enum Code : uint8_t {
    FixMap = 0x80,
    FixArray = 0x90,
    FixStr = 0xa0,
    Nil = 0xc0,
    False = 0xc2,
    True = 0xc3,
    Bin8 = 0xc4,
    Float32 = 0xca,
    Float64 = 0xcb,
    UInt8 = 0xcc,
    UInt64 = 0xcf,
    Int8 = 0xd0,
    Str8 = 0xd9,
    Array16 = 0xdc,
    Map16 = 0xde,
    NegativeFixInt = 0xe0,
};

FormatError Misfit(const Any& value, const TypeInfo& type) {
    return FormatError(fmt::format("{} is no {}", value ? value.GetType()->GetName() : "nil", type.GetName()));
}

bool IsWireRecord(const TypeInfo& type) {
    return type.IsA(TypeOf<WireRecord>());
}

class Writer {
public:
    void Write(const Any& value, int depth) {
        if (depth > DeepestNesting) throw FormatError("a value is nested too deeply to be sent");
        if (!value) return Put(Nil);
        const TypeInfo& type = *value.GetType();
        switch (type.GetKind()) {
        case TypeKind::Bool: return Put(value.To<bool>() ? True : False);
        case TypeKind::Float: return Put(Float32, std::bit_cast<uint32_t>(value.To<float>()), 4);
        case TypeKind::Double: return Put(Float64, std::bit_cast<uint64_t>(value.To<double>()), 8);
        case TypeKind::Char:
        case TypeKind::String: return WriteText(value.ToString());
        case TypeKind::List: return value.Is<Bytes>() ? WriteBytes(value.To<Bytes>()) : WriteList(value, depth);
        case TypeKind::Map: return WriteMap(value, depth);
        case TypeKind::Struct:
        case TypeKind::Class: return WriteRecord(value, depth);
        case TypeKind::Callback: return Put(Nil);
        default: break;
        }
        const auto number = value.To<int64_t>();
        if (number < 0 && type.GetKind() == TypeKind::UInt64) Put(UInt64, number, 8);
        else WriteInteger(number);
    }

    std::string bytes;

private:
    void Put(int code, uint64_t number = 0, int size = 0) {
        bytes += char(code);
        bytes += ToBigEndian(number, size);
    }

    /// In the first form of the family that holds the length.
    void PutLength(int code, int size, size_t length) {
        for (; size < 4 && length >> 8 * size; size *= 2) ++code;
        Put(code, length, size);
    }

    void PutCount(Code fixed, Code family, size_t count) {
        if (count < 16) Put(fixed + int(count));
        else PutLength(family, 2, count);
    }

    void WriteInteger(int64_t number) {
        if (number >= -32 && number <= 127) return Put(int(number));
        const int step = number == int8_t(number) ? 0 : number == int16_t(number) ? 1 : number == int(number) ? 2 : 3;
        Put(Int8 + step, number, 1 << step);
    }

    void WriteText(std::string_view text) {
        if (text.size() < 32) Put(FixStr + int(text.size()));
        else PutLength(Str8, 1, text.size());
        bytes += text;
    }

    void WriteBytes(const Bytes& content) {
        PutLength(Bin8, 1, content.Count());
        bytes += AsText(content);
    }

    void WriteList(const Any& value, int depth) {
        const Ref<UntypedList> list = value.As<UntypedList>();
        PutCount(FixArray, Array16, list->Count());
        for (int index = 0; index < list->Count(); ++index)
            Write(value.GetType()->GetElement()->Box(list->ItemAddress(index)), depth + 1);
    }

    void WriteMap(const Any& value, int depth) {
        const Ref<UntypedMap> map = value.As<UntypedMap>();
        PutCount(FixMap, Map16, map->Count());
        for (int position = 0; position < map->Count(); ++position) {
            WriteText(value.GetType()->GetKey()->Box(map->KeyAddress(position)).ToString());
            Write(value.GetType()->GetElement()->Box(map->ValueAddress(position)), depth + 1);
        }
    }

    void WriteRecord(const Any& record, int depth) {
        const TypeInfo& type = *record.GetType();
        const std::string module = IsWireRecord(type) ? "Ostrel.Moxtor.Lib.Common" : type.GetModule();
        const Map<String, Any> members = {{"_type", type.GetFullName() + ", " + module}};
        for (const PropertyInfo& property : type.GetProperties()) members.Set(property.GetName(), property.Get(record));
        for (const FieldInfo* field : type.GetFields())
            if (field->IsPublic()) members.Set(field->GetName(), field->Get(record));
        WriteMap(members, depth);
    }
};

/// From bytes to plain values, `List<Any>` and `Map<String, Any>`. No length is believed before its bytes are there.
class Parser {
public:
    explicit Parser(std::string_view bytes) : _rest(bytes) {}

    Any ParseAll() {
        const Any value = Parse(0);
        if (!_rest.empty()) throw FormatError("bytes follow the value");
        return value;
    }

private:
    std::string_view Take(uint64_t count) {
        if (count > _rest.size()) throw FormatError("a value is cut short");
        return std::exchange(_rest, _rest.substr(count)).substr(0, count);
    }

    /// The number of 1, 2, 4 or 8 bytes that follows.
    uint64_t Number(int step) { return FromBigEndian(Take(1 << step)); }

    static Any Narrowest(int64_t number) { return number == int(number) ? Any(int(number)) : Any(number); }

    Any Parse(int depth) {
        if (depth > DeepestNesting) throw FormatError("a value is nested too deeply");
        if (++_values > MostValues) throw FormatError("a message holds too many values");
        const int code = int(Number(0));
        const auto isOf = [code](Code first, int count) { return code >= first && code < first + count; };

        if (code < FixMap || code >= NegativeFixInt) return int(int8_t(code));
        if (code == Nil) return {};
        if (isOf(False, 2)) return code == True;
        if (code == Float32) return std::bit_cast<float>(uint32_t(Number(2)));
        if (code == Float64) return std::bit_cast<double>(Number(3));
        if (isOf(UInt8, 4)) {
            const uint64_t number = Number(code - UInt8);
            return int64_t(number) < 0 ? Any(number) : Narrowest(int64_t(number));
        }
        if (isOf(Int8, 4)) {
            const int unused = 64 - (8 << (code - Int8));
            return Narrowest(int64_t(Number(code - Int8) << unused) >> unused);
        }
        if (isOf(FixStr, 32)) return ParseText(code - FixStr);
        if (isOf(Str8, 3)) return ParseText(Number(code - Str8));
        if (isOf(Bin8, 3)) return ToBytes(Take(Number(code - Bin8)));
        if (isOf(FixArray, 16)) return ParseList(code - FixArray, depth);
        if (isOf(Array16, 2)) return ParseList(Number(code - Array16 + 1), depth);
        if (isOf(FixMap, 16)) return ParseMap(code - FixMap, depth);
        if (isOf(Map16, 2)) return ParseMap(Number(code - Map16 + 1), depth);
        throw FormatError(fmt::format("no value begins with {:#x}", code));
    }

    /// By way of UTF-16, which mends damaged sequences.
    Any ParseText(uint64_t length) { return String(ToUtf8(ToUtf16(Take(length)))); }

    Any ParseList(uint64_t count, int depth) {
        const List<Any> items;
        while (count-- > 0) items.Add(Parse(depth + 1));
        return items;
    }

    Any ParseMap(uint64_t count, int depth) {
        const Map<String, Any> entries;
        while (count-- > 0) {
            const String key = Parse(depth + 1).ToString();
            entries.Set(key, Parse(depth + 1));
        }
        return entries;
    }

    std::string_view _rest;
    int _values = 0;
};

Any Convert(const Any& value, const TypeInfo& type);

void Store(const Any& value, const TypeInfo& type, void* address) {
    if (!type.TryUnbox(Convert(value, type), address)) throw Misfit(value, type);
}

Any ToList(const List<Any>& items, const TypeInfo& type) {
    const Any result = type.Create();
    const Ref<UntypedList> list = result.As<UntypedList>();
    for (const Any& item : items) Store(item, *type.GetElement(), list->InsertDefault(list->Count()));
    return result;
}

Any ToMap(const Map<String, Any>& entries, const TypeInfo& type) {
    const Any result = type.Create();
    const TypeInfo& keyType = *type.GetKey();
    for (const auto& [text, value] : entries) {
        const TypedValue key(keyType);
        const bool isNumber = keyType.IsInteger() || keyType.GetKind() == TypeKind::Enum;
        Store(isNumber ? Any(Strings::ParseInt64(text)) : Any(text), keyType, key.GetAddress());
        Store(value, *type.GetElement(), result.As<UntypedMap>()->FindOrInsert(key.GetAddress()));
    }
    return result;
}

const TypeInfo& RecordTypeOf(const Map<String, Any>& entries, const TypeInfo& expected) {
    if (!entries.ContainsKey("_type")) return expected;
    const std::string name = entries["_type"].ToString();
    const TypeInfo* type = Types::Find(name.substr(0, name.find(',')));
    const bool isAny = expected == TypeOf<Any>();
    if (type && (*type == expected ? !isAny : IsWireRecord(*type) && (isAny || type->IsA(expected)))) return *type;
    throw FormatError(fmt::format("\"{:.100}\" is no known kind of {}", name, expected.GetName()));
}

Any ToRecord(const Map<String, Any>& entries, const TypeInfo& type) {
    const Any record = type.Create();
    for (const auto& [name, value] : entries) {
        const FieldInfo* field = type.FindField(name);
        if (const PropertyInfo* property = type.FindProperty(name))
            property->Set(record, Convert(value, property->GetType()));
        else if (field && field->IsPublic() && !field->IsStatic() && !field->IsReadOnly())
            Store(value, field->GetType(), field->GetAddress(record));
    }
    return record;
}

Any Convert(const Any& value, const TypeInfo& type) {
    if (!value) return {};
    const auto items = value.As<List<Any>>();
    const auto entries = value.As<Map<String, Any>>();
    switch (type.GetKind()) {
    case TypeKind::Optional: return Convert(value, *type.GetElement());
    case TypeKind::Any:
        if (entries.ContainsKey("_type")) return ToRecord(entries, RecordTypeOf(entries, type));
        return items ? ToList(items, *value.GetType()) : entries ? ToMap(entries, *value.GetType()) : value;
    case TypeKind::List:
        if (items) return ToList(items, type);
        break;
    case TypeKind::Map:
        if (entries) return ToMap(entries, type);
        break;
    case TypeKind::Struct:
    case TypeKind::Class:
        if (entries) return ToRecord(entries, RecordTypeOf(entries, type));
        break;
    case TypeKind::Char:
        if (value.As<String>().Length() == 1) return ToUtf16(value.ToString())[0];
        break;
    default:
        if (type.IsInteger() || type.GetKind() == TypeKind::Enum) return ToInteger(value, type);
    }
    const TypedValue plain(type);
    if (!type.TryUnbox(value, plain.GetAddress())) throw Misfit(value, type);
    return plain.Box();
}

} // namespace

Bytes MessagePack::Write(const Any& value) {
    Writer writer;
    writer.Write(value, 0);
    return ToBytes(writer.bytes);
}

Any MessagePack::Read(std::string_view bytes, const TypeInfo& type) {
    return Convert(Parser(bytes).ParseAll(), type);
}

Any ToInteger(const Any& number, const TypeInfo& type) {
    if (!number || !(number.GetType()->IsNumber() || number.GetType()->GetKind() == TypeKind::Enum))
        throw Misfit(number, type);

    // A long double holds every integer of 64 bits, signed or not.
    const auto widen = [](const Any& value) -> long double {
        if (value.Is<float>() || value.Is<double>()) return std::nearbyint(value.To<double>());
        if (value.Is<uint64_t>()) return value.To<uint64_t>();
        return value.To<int64_t>();
    };
    const long double wanted = widen(number);
    if (wanted >= -0x1p63L && wanted < 0x1p64L) {
        const Any result = Any::FromInteger(type, wanted < 0 ? int64_t(wanted) : int64_t(uint64_t(wanted)));
        if (widen(result) == wanted) return result;
    }
    throw FormatError(fmt::format("{} is out of the range of {}", number.ToString(), type.GetName()));
}

std::string ToBigEndian(uint64_t number, int size) {
    std::string bytes;
    while (size-- > 0) bytes += char(number >> 8 * size);
    return bytes;
}

uint64_t FromBigEndian(std::string_view bytes) {
    uint64_t number = 0;
    for (const char byte : bytes) number = number << 8 | uint8_t(byte);
    return number;
}

} // namespace Ostrel::Moxtor::Internal
