#pragma once

#include <boost/json/value.hpp>

#include "engine/types/Members.h"

/// Parses a whole text; `lenient` allows comments and trailing commas, for files that people edit.
/// Throws `FormatError` with line and column.
boost::json::value ParseJsonDocument(std::string_view text, bool lenient = false);

/// A member's name as the key of a map: a text, a whole number or an enum member. Throws `FormatError`.
Any ReadJsonKey(const TypeInfo& type, std::string_view text);

/// Fills typed values from a parsed document, by the rules of `Json::Read`. Readers of content files derive from it.
class JsonReader {
public:
    virtual ~JsonReader() = default;

    /// Throws `FormatError` with the path to the value that does not fit, such as "heroes[2].level".
    void Read(const boost::json::value& json, const TypeInfo& type, void* address);

    /// Fills the public fields of an object or a struct that starts at `instance`.
    void ReadFields(const boost::json::object& json, const TypeInfo& type, void* instance);

protected:
    /// Asked first for every value that is no number, enum or text, at any depth. True when it has read the value.
    virtual bool ReadSpecial(const boost::json::value& json, const TypeInfo& type, void* address);

    /// A member that is no public field of the type; skipped unless this is overridden.
    virtual void OnUnknownMember(const TypeInfo& type, std::string_view name);

private:
    void ReadRecord(const boost::json::value& json, const TypeInfo& type, void* address);
    void ReadList(const boost::json::value& json, const TypeInfo& type, void* address);
    void ReadMap(const boost::json::value& json, const TypeInfo& type, void* address);
};
