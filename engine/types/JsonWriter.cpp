#include <cmath>

#include "engine/types/Json.h"
#include "engine/types/Members.h"

namespace {

constexpr int DeepestNesting = 128;

/// Links back to an owner and callbacks are no data.
bool IsData(const TypeInfo& type) {
    if (type.GetKind() == TypeKind::List) return IsData(*type.GetElement());
    return type.GetKind() != TypeKind::Weak && type.GetKind() != TypeKind::Callback;
}

class JsonWriter {
public:
    explicit JsonWriter(JsonStyle style) : _style(style) {}

    std::string Take() { return std::move(_text); }

    void Write(const Any& value, int depth) {
        if (depth > DeepestNesting) throw ArgumentError("the value holds itself and cannot be written as JSON");
        if (value.IsNone() || !IsData(*value.GetType())) return Append("null");

        const TypeInfo& type = *value.GetType();
        switch (type.GetKind()) {
        case TypeKind::Bool: return Append(value.To<bool>() ? "true" : "false");
        case TypeKind::Float:
        case TypeKind::Double: return WriteFraction(value);
        case TypeKind::String: return WriteText(value.ToString());
        case TypeKind::Enum:
            if (_style.enumsAsNames && type.FindEnumMember(value.To<int64_t>())) return WriteText(value.ToString());
            [[fallthrough]];
        case TypeKind::Char: return Append(std::to_string(value.To<int64_t>()));
        case TypeKind::Struct:
        case TypeKind::Class: return WriteRecord(value, depth);
        case TypeKind::List: return WriteList(*value.AsObject().As<UntypedList>(), type, depth);
        case TypeKind::Map: return WriteMap(*value.AsObject().As<UntypedMap>(), type, depth);
        default: return Append(value.ToString());
        }
    }

private:
    void Append(std::string_view text) { _text += text; }

    void Separate() {
        if (_text.back() != '{' && _text.back() != '[') Append(",");
    }

    /// A whole fraction keeps its point, so that it is read back as the kind of number that it was.
    void WriteFraction(const Any& value) {
        if (!std::isfinite(value.To<double>())) return Append("null");
        const std::string digits = value.ToString();
        Append(digits);
        if (digits.find_first_of(".e") == digits.npos) Append(".0");
    }

    void WriteText(std::string_view text) {
        constexpr std::u16string_view Escaped = u"\"\\\b\t\n\f\r";
        constexpr std::string_view Letters = "\"\\btnfr";
        _text += '"';
        for (const char16_t unit : ToUtf16(text)) {
            if (const size_t at = Escaped.find(unit); at != Escaped.npos) _text += {'\\', Letters[at]};
            else if (unit < ' ' || unit > '~' || unit == '<') _text += fmt::format("\\u{:04X}", unsigned(unit));
            else _text += static_cast<char>(unit);
        }
        _text += '"';
    }

    void WriteMember(std::string_view name, const Any& value, int depth) {
        Separate();
        WriteText(name);
        Append(":");
        Write(value, depth + 1);
    }

    void WriteRecord(const Any& record, int depth) {
        Append("{");
        for (const FieldInfo* field : record.GetType()->GetFields()) {
            if (!field->IsPublic() || !IsData(field->GetType())) continue;
            const Any value = field->Get(record);
            if (value || !_style.omitNone) WriteMember(field->GetName(), value, depth);
        }
        Append("}");
    }

    void WriteList(UntypedList& list, const TypeInfo& type, int depth) {
        Append("[");
        for (int index = 0; index < list.Count(); ++index) {
            Separate();
            Write(type.GetElement()->Box(list.ItemAddress(index)), depth + 1);
        }
        Append("]");
    }

    void WriteMap(UntypedMap& map, const TypeInfo& type, int depth) {
        Append("{");
        for (int position = 0; position < map.Count(); ++position)
            WriteMember(type.GetKey()->Box(map.KeyAddress(position)).ToString(),
                        type.GetElement()->Box(map.ValueAddress(position)), depth);
        Append("}");
    }

    JsonStyle _style;
    std::string _text;
};

} // namespace

String Json::Write(const Any& value, JsonStyle style) {
    JsonWriter writer(style);
    writer.Write(value, 0);
    return writer.Take();
}
