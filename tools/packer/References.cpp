/*
 * Turns references to objects into numbers of their parts. BindByPath follows a written path,
 * which may end in a class, and BindByName searches for an object that bears the field's name.
 * Both get their numbers from PartOf, which throws with the object's path when the wanted type is
 * not there.
 */
#include "tools/packer/References.h"

#include "engine/scene/Recipe.h"
#include "engine/types/Types.h"

namespace Packer {

using namespace Internal;

namespace {

// A weak reference is bound to a part of its element type, so that is the type to look for and to
// name in errors.
const TypeInfo& Referred(const TypeInfo& type) {
    return type.GetKind() == TypeKind::Weak ? *type.GetElement() : type;
}

int PartOf(const Node& node, const TypeInfo& type) {
    if (const std::optional<int> part = node.FindPart(Referred(type))) return *part;
    throw FormatError(fmt::format("{} has no {}", node.GetPath(), Referred(type).GetName()));
}

/// The object of a field's name that also passes `fits`, or null.
Node* FindNamesake(Node& node, const std::string& name, const Node::Test& fits) {
    // The node itself is tried before those below it. An object is not to be entered if one of its
    // components has a settable field of this name, since what lies below may be meant for that
    // field.
    const auto matches = [&](const Node& other) { return other.Bears(name) && fits(other); };
    const auto hasSuchField = [&](const ComponentNode& component) { return FindSettableField(*component.type, name); };
    const auto mayEnter = [&](const Node& other) { return std::ranges::none_of(other.components, hasSuchField); };
    return matches(node) ? &node : node.FindBelow(matches, mayEnter);
}

} // namespace

std::pair<Node&, const TypeInfo*> ResolveWithClass(Node& from, std::string_view path) {
    // Only the last colon separates the class: "Menu/Title:Text" is the path "Menu/Title" and the
    // class "Text". Without one, the class is null.
    const size_t colon = path.rfind(':');
    if (colon == path.npos) return {from.Resolve(path), nullptr};

    Node& node = from.Resolve(path.substr(0, colon));
    const TypeInfo* type = Types::Find(path.substr(colon + 1));
    if (!type || !node.FindPart(*type))
        throw FormatError(fmt::format("{} has no {}", node.GetPath(), path.substr(colon + 1)));
    return {node, type};
}

int BindByPath(Node& from, std::string_view path, const TypeInfo& type) {
    const auto [node, named] = ResolveWithClass(from, path);
    if (named && !named->IsA(Referred(type)))
        throw FormatError(fmt::format("{} is no {}", named->GetName(), Referred(type).GetName()));
    // The named class may be narrower than the field's type, and so picks one of several parts
    // that would fit.
    return PartOf(node, named ? *named : type);
}

// Takes the direct children in their order. Each must have the type, or PartOf throws; no children
// give an empty list.
json::array BindChildren(const Node& parent, const TypeInfo& itemType) {
    json::array parts;
    for (const Node& child : parent.children) parts.push_back(PartOf(child, itemType));
    return parts;
}

// No value means that the field is left as it is. Only fields declared in the "Game" module must
// find something.
std::optional<json::value> BindByName(Node& node, const FieldInfo& field) {
    const std::string& name = field.GetName();
    const bool isList = field.GetType().GetKind() == TypeKind::List;
    const TypeInfo& type = isList ? *field.GetType().GetElement() : field.GetType();
    const bool isRequired = field.GetDeclaringType().GetModule() == "Game";
    if (isRequired && !isList && IsLoadedByPath(type))
        throw FormatError(fmt::format("no {} is given; write its path, or null", type.GetName()));
    if (!IsPartOfScene(type) || type.GetKind() == TypeKind::Weak) return std::nullopt;

    // For a list any object of the name will do, since its children are the items. For a single
    // reference the object must also have the part, so namesakes without it are passed over.
    if (const Node* found = FindNamesake(node, name, [&](const Node& other) { return isList || other.FindPart(type); }))
        return isList ? json::value(BindChildren(*found, type)) : json::value(PartOf(*found, type));
    if (!isRequired) return std::nullopt;
    // A field named exactly like its type may also mean the node's own part, whatever the node is
    // called.
    if (!isList && name == type.GetName() && node.FindPart(type)) return PartOf(node, type);

    // Searches again by name alone, only to tell an object that lacks the part from no object at
    // all. A list never finds one here, as its first search was just as wide.
    if (const Node* unfit = FindNamesake(node, name, [](const Node&) { return true; }))
        throw FormatError(fmt::format("{} has no {}", unfit->GetPath(), type.GetName()));
    throw FormatError(
        fmt::format("no object is named {}; add one, or write a path or {}", name, isList ? "[]" : "null"));
}

} // namespace Packer
