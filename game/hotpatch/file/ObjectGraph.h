#pragma once

#include <unordered_map>
#include <variant>

#include "engine/object/Error.h"

namespace Sutrane::Core::Internal {

/// The objects of an MS-NRBF stream, as they stand in it and not yet looked at.
class ObjectGraph {
public:
    struct Link {
        int id;
    };

    /// A member of a record or an item of an array.
    using Part = std::variant<std::nullptr_t, bool, int32_t, uint64_t, Link>;

    struct Class {
        std::string_view name;
        std::string_view library; // empty for the standard one
        std::vector<std::string_view> members;
    };

    struct Node {
        enum class Kind { Text, Array, Record } kind;
        std::string_view text;
        std::shared_ptr<const Class> type;
        std::vector<Part> parts;
    };

    /// Throws `FormatError`. The graph points into the bytes.
    explicit ObjectGraph(std::string_view bytes);

    Part GetRoot() const { return _root; }

    /// Throws `FormatError` for a link that leads nowhere.
    const Node& Follow(Link link) const;

    /// A few bytes can ask for millions of items, by runs of nulls or by links to the same list. Whoever makes
    /// something of the graph pays for it here, and gets a `FormatError` once it is out of all proportion.
    void Spend(size_t items);

private:
    class Reader;

    std::unordered_map<int, Node> _nodes;
    Part _root;
    size_t _allowance;
};

} // namespace Sutrane::Core::Internal
