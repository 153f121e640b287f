/*
 * Finds objects in a template's tree by paths such as "Panel/Icon". Each name is searched level by
 * level, so a path may leave out the objects in between, but two equally near matches are an
 * error. Resolving starts at a node and widens to its ancestors until the first name is found; the
 * rest of the path then only descends from there.
 */
#include "tools/packer/Node.h"

#include "engine/scene/GameObject.h"

namespace Packer {

namespace {

void GatherNames(const Node& node, std::vector<std::string>& names) {
    names.push_back(node.name);
    for (const Node& child : node.children) GatherNames(child, names);
}

FormatError NoObject(std::string_view name, const Node& searched) {
    std::vector<std::string> names;
    for (const Node& child : searched.children) GatherNames(child, names);
    return Unknown(searched.parent ? "object below " + searched.name + " named" : "object", name, names);
}

std::pair<std::string_view, std::string_view> SplitFirst(std::string_view path) {
    const size_t slash = path.find('/');
    return {path.substr(0, slash), slash == path.npos ? "" : path.substr(slash + 1)};
}

} // namespace

Node::Node(std::string key, Node* parent)
    : key(key), name(key), parent(parent), components{{"Transform", &TypeOf<Transform>()}} {}

std::string Node::GetPath() const {
    return parent && !parent->IsScene() ? parent->GetPath() + "/" + name : name;
}

// With number 7 and the components Transform and Image, the object is 7, its Transform 8 and its
// Image 9. A base type finds the first component derived from it.
std::optional<int> Node::FindPart(const TypeInfo& type) const {
    if (type == TypeOf<GameObject>()) return number;
    for (size_t i = 0; i < components.size(); ++i)
        if (components[i].type->IsA(type)) return number + 1 + int(i);
    return std::nullopt;
}

Node* Node::FindBelow(const Test& matches, const Test& mayEnter) {
    for (std::vector<Node*> level = {this}; !level.empty();) {
        Node* found = nullptr;
        // The exchange empties the level for the next round while the loop keeps the old nodes, so
        // children can be added meanwhile.
        for (Node* node : std::exchange(level, {}))
            for (Node& child : node->children) {
                // A child that may not be entered can still match; only what lies below it is left
                // out.
                if (!mayEnter || mayEnter(child)) level.push_back(&child);
                if (!matches(child)) continue;
                if (found)
                    throw FormatError(fmt::format("{} and {} are equally near", found->GetPath(), child.GetPath()));
                found = &child;
            }
        // Returns only after the whole level was searched, or a second match on it would be
        // missed.
        if (found) return found;
    }
    return nullptr;
}

Node& Node::Descend(std::string_view path) {
    if (path.empty()) return *this;
    const auto [first, rest] = SplitFirst(path);
    if (first == ".") return Descend(rest);
    if (first == "..") {
        if (!parent || parent->IsScene()) throw FormatError(fmt::format("{} has no parent", name));
        return parent->Descend(rest);
    }
    Node* next = FindBelow([&](const Node& node) { return node.Bears(first); });
    if (!next) throw NoObject(first, *this);
    return next->Descend(rest);
}

// The parent is asked with the whole path, so siblings are found as well as ancestors. Once the
// first name is found the choice stands, even if the rest then fails.
Node& Node::Resolve(std::string_view path) {
    const auto [first, rest] = SplitFirst(path);
    if (first.empty()) throw FormatError(fmt::format("\"{}\" is no path: it must begin with a name", path));
    if (first == "." || first == "..") return Descend(path);
    if (Bears(first)) return Descend(rest);
    if (Node* below = FindBelow([&](const Node& node) { return node.Bears(first); })) return below->Descend(rest);
    // This is the outermost node, so the error can list the names of the whole tree.
    if (!parent) throw NoObject(first, *this);
    return parent->Resolve(path);
}

} // namespace Packer
