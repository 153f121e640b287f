#pragma once

// References to objects and components become the numbers of parts. All of this throws `FormatError`.

#include "tools/packer/Node.h"

namespace Packer {

/// "Reward/Icon", or "Reward/Icon:Image" for the component of that class.
int BindByPath(Node& from, std::string_view path, const TypeInfo& type);

json::array BindChildren(const Node& parent, const TypeInfo& itemType);

/// For a field of one of the node's components that was given no value. None where it stays as it is.
std::optional<json::value> BindByName(Node& node, const FieldInfo& field);

/// Splits "Path:Class". The class is null where the text names none.
std::pair<Node&, const TypeInfo*> ResolveWithClass(Node& from, std::string_view path);

} // namespace Packer
