#pragma once

#include "tools/packer/Node.h"

namespace Packer {

using ArgumentBinder = std::function<json::value(const json::value& argument, const TypeInfo& parameter)>;

/// Finds the method that "Method", "Method(argument)" or "Path.Method(argument)" names, for a callback of the node's
/// component `sender`. Throws `FormatError`.
json::object BindCall(Node& node, const ComponentNode& sender, std::string_view text, const TypeInfo& callback,
                      const ArgumentBinder& bindArgument);

} // namespace Packer
