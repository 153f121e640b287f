#pragma once

#include <list>

#include "tools/packer/Placement.h"

namespace Packer {

/// Where a line was written.
struct Scope {
    const json::object* ownLooks = nullptr; // those of the file
    std::vector<std::string> sources;       // "the template UI/Mail", "the look Button": outermost first

    /// " (from the look Button)", or nothing for a line of the file itself.
    std::string GetRemark() const { return sources.size() > 1 ? " (from " + sources.back() + ")" : ""; }
};

struct Setting {
    std::string name;
    json::value value;
    Scope scope;
};

struct ComponentNode {
    std::string key; // "Image", "Image#2"
    const TypeInfo* type;
    std::vector<Setting> settings;
};

/// An object of a template with its looks worked in, and its values still as they were written.
struct Node {
    Node(std::string key, Node* parent);
    Node(const Node&) = delete;

    std::string key;
    std::string name;
    Node* parent;
    std::string tag;
    std::optional<int> layer;
    bool active = true;
    Placement placement;
    std::vector<ComponentNode> components; // the transform first
    std::list<Node> children;

    std::string inside;
    json::object shortcuts;

    /// The object's number among the parts of its tree; those of its components follow.
    int number = 0;

    /// What holds a scene's roots has no name and is no object.
    bool IsScene() const { return key.empty(); }
    bool Bears(std::string_view wanted) const { return key == wanted || name == wanted; }
    std::string GetPath() const;

    /// The number of the object itself or of its first component of that type, or none.
    std::optional<int> FindPart(const TypeInfo& type) const;

    using Test = std::function<bool(const Node&)>;

    /// The nearest object below that `matches`, or null; of this one's descendants, only those that `mayEnter` lets
    /// through are looked into. Throws `FormatError` when two are equally near.
    Node* FindBelow(const Test& matches, const Test& mayEnter = nullptr);

    /// Each name of the path somewhere below the one before; "." stays and ".." goes up. Throws `FormatError`.
    Node& Descend(std::string_view path);

    /// The same, but the first name may also be the own one or lie further out.
    Node& Resolve(std::string_view path);
};

} // namespace Packer
