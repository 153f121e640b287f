#pragma once

#include "tools/packer/Node.h"

namespace Packer {

/// Turns what is written into a tree of nodes: works in looks and other templates, and carries out the changes to them.
/// A line that does not fit is reported and left out.
class Expander {
public:
    explicit Expander(Job& job);

    /// Applies the job's own source, or a text that stands for it, to a root.
    void ApplyFile(Node& root, std::string_view text);

    /// Applies one object's lines. `prefix` begins the places of its faults.
    void ApplyTree(Node& root, const json::object& lines, const Scope& scope, const std::string& prefix);

private:
    void ReadSharedLooks();
    void ReadLooks(const fs::path& file);
    void ApplyDocument(Node& node, const fs::path& file, std::string_view text, Scope scope);
    void Apply(Node& node, const json::object& lines, const Scope& scope);
    void ApplyLine(Node& node, std::string_view key, const json::value& value, const Scope& scope);
    void ApplyLook(Node& node, const std::string& name, const Scope& scope);
    void ApplyTemplate(Node& node, const std::string& path, const Scope& scope);
    void ApplyShortcut(Node& node, std::string_view key, const json::value& value, const Scope& scope);
    void ApplyComponent(Node& node, std::string_view key, const json::value& value, const Scope& scope);
    void AddChildren(Node& node, std::string_view names, const json::object& lines, const Scope& scope);
    void ChangeInner(Node& node, std::string_view path, const json::value& value, const Scope& scope);

    Job& _job;
    json::object _looks;
    bool _hasSharedLooks = false;
    std::list<json::object> _ownLooks; // of each file that was read; scopes point to them
    std::set<std::pair<const Node*, std::string>> _shortcutsUnderWay;
    std::string _prefix;
};

} // namespace Packer
