#pragma once

#include "tools/packer/Expander.h"

namespace Packer {

/// Turns a tree of nodes into the list of objects that engine/scene/Blueprint.h reads: checks every value against its
/// type, and binds references and events. A value that does not fit is reported and left out.
class Binder {
public:
    Binder(Job& job, Expander& expander);

    /// `prefix` begins the places of faults.
    json::array Bind(Node& root, const std::string& prefix = "");

private:
    /// Where a value stands.
    struct Site {
        Node& node;
        const ComponentNode& component;
        const Scope& scope;
        std::string name; // of the field or property
        std::string place;
    };

    void AddObjects(Node& node, const std::string& prefix, json::array& objects);
    json::object BindComponent(Node& node, const ComponentNode& component, const std::string& prefix);

    json::value BindValue(const json::value& value, const TypeInfo& type, const Site& site);
    json::value BindTree(const json::object& lines, const Site& site);
    json::value BindRecord(const json::value& value, const TypeInfo& type, const Site& site);
    json::value BindList(const json::value& value, const TypeInfo& type, const Site& site);
    json::value BindMap(const json::value& value, const TypeInfo& type, const Site& site);
    json::value BindColor(std::string_view text) const;

    Job& _job;
    Expander& _expander;
    json::object _palette;
};

} // namespace Packer
