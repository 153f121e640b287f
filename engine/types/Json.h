#pragma once

#include "engine/object/Any.h"

struct JsonStyle {
    bool enumsAsNames = false;

    /// Leaves out fields without a value instead of writing `null`.
    bool omitNone = false;
};

/// Records to JSON and back, through their public fields.
///
/// Untyped JSON is an `Any` that holds a bool, an int (64 bits wide only where 32 do not suffice), a double, a
/// `String`, a `List<Any>` or a `Map<String, Any>`, or none.
class Json {
public:
    /// Fields in their order, no white space. Everything outside printable ASCII, and "<", is written as \uXXXX.
    static String Write(const Any& value, JsonStyle style = {});

    /// Unknown members are skipped, missing ones keep the constructor's value, enums may be names or numbers.
    /// `null` is none where none can stand, and leaves a plain number as it is. Half of a surrogate pair becomes
    /// U+FFFD. Throws `FormatError`, naming the place, for damaged text, a value of the wrong kind and a number that
    /// does not fit its field.
    template <class T>
    static auto Read(std::string_view text) {
        return Read(text, TypeOf<T>()).template To<T>();
    }

    static Any Read(std::string_view text, const TypeInfo& type);

    /// Reads into the fields of a record that already exists.
    static void Fill(std::string_view text, const Ref<Object>& record);

    /// Reads untyped.
    static Any Parse(std::string_view text);

    /// Reads the first value untyped and ignores whatever follows it.
    static Any ParseFirst(std::string_view text);
};
