#pragma once

#include <boost/json/value.hpp>

#include "engine/scene/GameObject.h"

namespace Internal {

/// Everything that one copy of a blueprint consists of: each object, followed by its components.
using Parts = std::vector<Ref<Object>>;

/// Writes one value of a blueprint to its address in a copy.
using Recipe = std::function<void(void* address, const Parts& parts)>;

/// A packed value is plain JSON, except that
/// - an object or a component is the number of its part,
/// - an asset is its path, and a template its path or its list of objects,
/// - a callback is `{"target": part, "class", "method", "signature", "passes": so many of its values, "argument"}`.
///
/// Throws for a value that does not fit its type. `origin` is for the log lines of a template written in place.
Recipe MakeRecipe(const boost::json::value& value, const TypeInfo& type, const std::string& origin);

/// An object, a component, or an interface of one.
bool IsPartOfScene(const TypeInfo& type);

/// A template, or a kind of asset.
bool IsLoadedByPath(const TypeInfo& type);

/// A callback, or a list of them.
bool IsEvent(const TypeInfo& type);

/// Through the type's static `Load`; throws `FormatError` when that finds nothing.
Any LoadByPath(const TypeInfo& type, const String& path);

/// A public field of an instance that is not constant, or null.
const FieldInfo* FindSettableField(const TypeInfo& type, std::string_view name);

} // namespace Internal
