#pragma once

#include <boost/json/value.hpp>

#include "engine/anim/Keys.h"
#include "engine/anim/Playhead.h"

namespace Internal {

/// A value in a file of animations, with the way to it. What does not fit throws a `FormatError` that tells that way.
class JsonPlace {
public:
    explicit JsonPlace(const boost::json::value& value, std::string path = {}, std::string name = {})
        : _value(&value), _path(std::move(path)), _name(std::move(name)) {}

    const std::string& GetPath() const { return _path; }

    /// Its key, if it is a member of an object.
    const std::string& GetName() const { return _name; }
    bool IsText() const { return _value->is_string(); }

    [[noreturn]] void Reject(const std::string& reason) const;

    /// Rejects members of any other name: a slip of the pen should not go unnoticed.
    void AllowOnly(std::initializer_list<std::string_view> names) const;

    std::optional<JsonPlace> Find(std::string_view name) const;
    std::vector<JsonPlace> GetMembers() const;

    /// Those of a member, which may be missing.
    std::vector<JsonPlace> GetMembersOf(std::string_view name) const;

    /// Those of a list of `fewest` to `most` items.
    std::vector<JsonPlace> GetItems(size_t fewest = 0, size_t most = SIZE_MAX) const;

    /// As `Json::Read` has it, but vectors are lists or one number, colours texts, and assets their paths.
    Any As(const TypeInfo& type) const;

    template <class T>
    T As() const {
        return As(TypeOf<T>()).template To<T>();
    }

    template <class T>
    T Get(std::string_view name, T fallback) const {
        const std::optional<JsonPlace> member = Find(name);
        return member ? member->As<T>() : fallback;
    }

private:
    const boost::json::object& AsObject() const;

    const boost::json::value* _value;
    std::string _path;
    std::string _name;
};

/// Reads one clip or animation: its keys as they are asked for, and at the end its events and its length.
class TimelineReader {
public:
    explicit TimelineReader(const JsonPlace& place) : _place(place), _ease(place.Get("ease", Ease::Linear)) {}

    /// `read` makes a value from its place.
    auto ReadKeys(const JsonPlace& list, auto read) {
        Keys<std::invoke_result_t<decltype(read), JsonPlace>> keys;
        for (const JsonPlace& key : list.GetItems(1)) {
            const std::vector<JsonPlace> parts = key.GetItems(2, 3);
            keys.push_back({ReadTime(parts[0], keys.empty() ? 0 : keys.back().time), std::invoke(read, parts[1]),
                            parts.size() > 2 ? parts[2].As<Ease>() : _ease});
        }
        return keys;
    }

    template <class T>
    Keys<T> ReadKeys(const JsonPlace& list) {
        return ReadKeys(list, [](const JsonPlace& value) { return value.As<T>(); });
    }

    void Finish(Timeline& timeline);

private:
    float ReadTime(const JsonPlace& place, float earliest);

    JsonPlace _place;
    Ease _ease;
    float _latest = 0;
};

} // namespace Internal
