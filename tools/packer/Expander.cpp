/*
 * Applies JSON objects to a tree of nodes, one line at a time. Apply sorts an object's lines and
 * reports faults, and ApplyLine picks the routine for each key; looks, templates, shortcuts and
 * children lead back to Apply with lines of their own. Later lines override earlier ones, so the
 * order of the lines decides what an object can change about its template. A Scope travels down
 * with the lines: it remembers which looks and templates led here, which stops endless inclusion,
 * and it is stored with each component setting.
 */
#include "tools/packer/Expander.h"

#include <regex>

#include "engine/files/Resources.h"
#include "engine/scene/GameObject.h"
#include "engine/types/Types.h"

namespace Packer {

namespace {

/// Within one object these come first, in this order, wherever they are written; "inside" comes last.
constexpr std::string_view FirstKeys[] = {"template", "look", "name", "anchor", "shortcuts"};
// Serves merely to suggest known keys in FindComponentClass; ApplyLine tests for these keys by
// itself.
constexpr std::string_view OtherKeys[] = {"active", "layer", "tag", "inside"};

bool IsOneOf(std::string_view key, std::span<const std::string_view> keys) {
    return std::ranges::count(keys, key) > 0;
}

// The rank is the position in FirstKeys, 5 for other keys and 6 for "inside"; equal ranks keep
// their written order. So "inside", "Image", "name", "template" are applied as "template" (0),
// "name" (2), "Image" (5), "inside" (6). The pointers lead into `lines`, which has to stay
// unchanged while they are in use.
std::vector<const json::key_value_pair*> InTurn(const json::object& lines) {
    std::vector<const json::key_value_pair*> ordered;
    for (const json::key_value_pair& line : lines) ordered.push_back(&line);
    std::ranges::stable_sort(ordered, {}, [](const json::key_value_pair* line) {
        const std::string_view key = line->key();
        return std::ranges::find(FirstKeys, key) - FirstKeys + (key == "inside");
    });
    return ordered;
}

// Works on a copy of the scope, so the source counts as entered just for what lies within it.
// Using a look twice side by side is fine; using it inside itself is not.
Scope Entering(Scope scope, const std::string& source) {
    if (std::ranges::count(scope.sources, source) > 0) throw FormatError(source + " includes itself");
    scope.sources.push_back(source);
    return scope;
}

/// "Star1..3" stands for three texts, and one without such a range for itself.
std::vector<std::string> CountOut(std::string_view text) {
    static const std::regex range(R"((.*?)(\d{1,3})\.\.(\d{1,3})(.*))");
    std::cmatch match;
    if (!std::regex_match(text.begin(), text.end(), match, range)) return {std::string(text)};

    std::vector<std::string> texts;
    // Numbers are padded to the width of the first one: "Star08..10" gives Star08, Star09 and
    // Star10.
    for (int number = std::stoi(match[2]); number <= std::stoi(match[3]); ++number)
        texts.push_back(fmt::format("{}{:0{}}{}", match.str(1), number, match.length(2), match.str(4)));
    if (texts.empty()) throw FormatError("the numbers must run upwards");
    return texts;
}

std::vector<std::string> NamesOf(std::string_view key) {
    if (key.empty() || key.find('/') != key.npos) throw FormatError("a child needs a name, without a slash");
    return CountOut(key);
}

// Counts out ranges just in the texts directly inside an array: ["Star1..3"] becomes three items,
// while a lone "Star1..3" stays one text.
json::value WithRangesCountedOut(const json::value& value) {
    if (!value.is_array()) return value;
    json::array items;
    for (const json::value& item : value.get_array()) {
        if (item.is_string()) {
            for (const std::string& text : CountOut(item.get_string())) items.emplace_back(text);
        } else {
            items.push_back(item);
        }
    }
    return items;
}

/// The lines that a shortcut such as "/Caption.Label.Text" stands for. "Class{}" only adds that component.
json::object Unfold(std::string_view target, const json::value& value) {
    // After a slash the first dot ends the child's path; otherwise the last dot is used, because a
    // class name may contain dots itself. "/Caption.Label.Text" with "Hi" becomes {"/Caption":
    // {"Label": {"Text": "Hi"}}}.
    const size_t dot = target.starts_with('/') ? target.find('.') : target.rfind('.');
    json::object lines;
    if (!target.starts_with('/') && target.ends_with("{}")) lines[target.substr(0, target.size() - 2)].emplace_object();
    else if (dot == target.npos) lines[target] = value;
    else lines[target.substr(0, dot)] = Unfold(target.substr(dot + 1), value);
    return lines;
}

// Accepts a class derived from Component that has a constructor. This is the last resort for a key
// that nothing else claimed, so the error also suggests shortcuts, plain keys and child paths, and
// a lower-case first letter makes it speak of a key instead of a component.
const TypeInfo& FindComponentClass(std::string_view name, const Node& node) {
    const auto isComponent = [](const TypeInfo* type) {
        return type && type->IsA(TypeOf<Component>()) && !type->GetConstructors().empty();
    };
    if (const TypeInfo* type = Types::Find(name); isComponent(type)) return *type;

    std::vector<std::string> known = KeysOf(node.shortcuts);
    for (const auto keys :
         std::initializer_list<std::span<const std::string_view>>{FirstKeys, OtherKeys, Placement::Keys})
        known.insert(known.end(), keys.begin(), keys.end());
    for (const TypeInfo* type : Types::GetAll())
        if (isComponent(type)) known.push_back(type->GetFullName());
    for (const Node& child : node.children) known.push_back("/" + child.name);
    throw Unknown(!name.empty() && std::islower(uint8_t(name[0])) ? "key or shortcut" : "component", name, known);
}

} // namespace

Expander::Expander(Job& job) : _job(job) {
    // A figure is dear to pack, so its templates depend on the looks only if they name one.
    if (!job.IsDerived()) ReadSharedLooks();
}

void Expander::ReadSharedLooks() {
    // Runs once, however many looks are applied: the constructor calls it for ordinary jobs, and
    // ApplyLook calls it again for derived ones that skipped it there.
    if (std::exchange(_hasSharedLooks, true)) return;
    const fs::path folder = _job.GetContentFolder() / "looks";
    _job.DependOn(folder);
    // A directory is listed in no fixed order. The set sorts the files, so that when two of them
    // define the same look, the same one wins on each run. A missing folder just leaves the set
    // empty.
    std::set<fs::path> files;
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, missing))
        if (entry.path().native().ends_with(".looks.json")) files.insert(entry);
    for (const fs::path& file : files) ReadLooks(file);
}

void Expander::ReadLooks(const fs::path& file) {
    for (const auto& [name, lines] : ParseSource(_job, file, ReadWholeFile(file)))
        if (!_looks.emplace(name, lines).second) _job.ReportIn(file, name, "another file has a look of this name");
}

void Expander::ApplyFile(Node& root, std::string_view text) {
    // Drops the first folder of the stem, which gives the name the form that ApplyTemplate uses; a
    // template that leads back to itself is recognised by that. Without a slash the stem stays
    // whole, as npos + 1 is 0.
    const std::string path = _job.GetStem().substr(_job.GetStem().find('/') + 1);
    ApplyDocument(root, _job.GetSource(), text, Entering({}, (root.IsScene() ? "the scene " : "the template ") + path));
}

void Expander::ApplyTree(Node& root, const json::object& lines, const Scope& scope, const std::string& prefix) {
    _prefix = prefix;
    Apply(root, lines, scope);
}

void Expander::ApplyDocument(Node& node, const fs::path& file, std::string_view text, Scope scope) {
    json::object lines = ParseSource(_job, file, text);
    // A file does not see the looks of the file that includes it, so this is cleared even when it
    // has none of its own.
    scope.ownLooks = nullptr;
    if (const json::value* looks = lines.if_contains("looks"); looks && looks->is_object()) {
        // Copied into a std::list, whose elements do not move as it grows, because the scopes kept
        // in settings go on pointing here after this call. They are valid as long as the Expander
        // lives.
        scope.ownLooks = &_ownLooks.emplace_back(looks->get_object());
        for (const std::string& name : KeysOf(*scope.ownLooks))
            if (_looks.contains(name)) _job.ReportIn(file, name, "a shared look has this name");
        // Removed so that Apply does not take it for a component. A "looks" that is no object
        // stays in and is reported as a line that does not fit.
        lines.stable_erase("looks");
    }
    Apply(node, lines, scope);
}

// Faults are caught line by line, so one bad line does not cost the others. An inner Apply reports
// its own faults and returns normally, so each is reported once, at the innermost place.
void Expander::Apply(Node& node, const json::object& lines, const Scope& scope) {
    for (const json::key_value_pair* line : InTurn(lines)) {
        try {
            ApplyLine(node, line->key(), line->value(), scope);
        } catch (const FormatError& error) {
            const std::string place =
                _prefix + node.GetPath() + (node.IsScene() ? "" : ", ") + std::string(line->key());
            _job.Report(place + scope.GetRemark(), error.what());
        }
    }
}

// The order of the tests matters. Children come before the check for a scene, which may hold
// nothing else, and a node's shortcuts come after the fixed keys but before components, so a
// shortcut can hide a class name but not a fixed key.
void Expander::ApplyLine(Node& node, std::string_view key, const json::value& value, const Scope& scope) {
    if (key.starts_with('+')) return AddChildren(node, key.substr(1), ObjectOf(value), scope);
    if (key.starts_with('/')) return ChangeInner(node, key.substr(1), value, scope);
    if (node.IsScene()) throw FormatError("a scene has nothing but its roots, each written \"+Name\"");

    if (key == "look") {
        for (const json::value& name : OneOrMany(value)) ApplyLook(node, ValueAs<String>(name), scope);
    } else if (key == "template") {
        ApplyTemplate(node, ValueAs<String>(value), scope);
    } else if (key == "name") {
        node.name = ValueAs<String>(value);
    } else if (key == "active") {
        node.active = ValueAs<bool>(value);
    } else if (key == "tag") {
        node.tag = ValueAs<String>(value);
    } else if (key == "layer") {
        const int layer = ValueAs<int>(value);
        if (layer < 0 || layer >= GameObject::LayerCount) throw FormatError(fmt::format("there is no layer {}", layer));
        node.layer = layer;
    } else if (key == "inside") {
        const std::string path = ValueAs<String>(value);
        if (path.starts_with('.') || path.find("/.") != path.npos) throw FormatError("the place must lie below");
        node.Descend(path);
        // As InTurn puts this line last, "+Child" lines beside it still add to the node itself.
        // Once a template has set it, "+Child" lines of the object using that template go to the
        // inner place.
        node.inside = path;
    } else if (key == "shortcuts") {
        for (const auto& [name, targets] : ObjectOf(value)) node.shortcuts[name] = targets;
    } else if (IsOneOf(key, Placement::Keys)) {
        node.placement.Set(key, value);
    } else if (node.shortcuts.contains(key)) {
        ApplyShortcut(node, key, value, scope);
    } else {
        ApplyComponent(node, key, value, scope);
    }
}

void Expander::ApplyLook(Node& node, const std::string& name, const Scope& scope) {
    ReadSharedLooks();
    Scope inner = Entering(scope, "the look " + name);
    if (const json::value* shared = _looks.if_contains(name)) {
        // A shared look must mean the same in each file, so it cannot use the looks of the file
        // that names it. Shared looks are also found before a file's own ones.
        inner.ownLooks = nullptr;
        return Apply(node, ObjectOf(*shared), inner);
    }
    // Here the scope keeps `ownLooks`, so looks of the same file can build on one another.
    if (const json::value* own = scope.ownLooks ? scope.ownLooks->if_contains(name) : nullptr)
        return Apply(node, ObjectOf(*own), inner);

    std::vector<std::string> known = KeysOf(_looks);
    if (scope.ownLooks) std::ranges::copy(KeysOf(*scope.ownLooks), std::back_inserter(known));
    throw Unknown("look", name, known);
}

void Expander::ApplyTemplate(Node& node, const std::string& path, const Scope& scope) {
    const fs::path file = _job.GetContentFolder() / "resources" / (path + ".template.json");
    if (!fs::is_regular_file(file)) throw Unknown("template", path, {});
    ApplyDocument(node, file, _job.Read(file), Entering(scope, "the template " + path));
}

void Expander::ApplyShortcut(Node& node, std::string_view key, const json::value& value, const Scope& scope) {
    // All targets are unfolded into copies first, as applying them may change the node's
    // shortcuts, which the loop reads.
    std::vector<json::object> unfolded;
    for (const json::value& target : OneOrMany(node.shortcuts[key]))
        unfolded.push_back(Unfold(ValueAs<String>(target), value));

    // Marks the pair of node and key, so a shortcut may still lead to one of the same name on a
    // child. Apply does not let a FormatError out, so the mark is also erased after faulty lines.
    const auto [underWay, isNew] = _shortcutsUnderWay.emplace(&node, key);
    if (!isNew) throw FormatError("the shortcut leads to itself");
    for (const json::object& lines : unfolded) Apply(node, lines, scope);
    _shortcutsUnderWay.erase(underWay);
}

void Expander::ApplyComponent(Node& node, std::string_view key, const json::value& value, const Scope& scope) {
    std::vector<ComponentNode>& components = node.components;
    auto component = std::ranges::find(components, key, &ComponentNode::key);
    // Null takes away a component that a template or look has added. The first one is the
    // transform, which has to stay.
    if (value.is_null()) {
        if (component == components.end() || component == components.begin())
            throw FormatError("there is no such component to take away");
        components.erase(component);
        return;
    }

    if (component == components.end()) {
        // What follows "#" tells several components of one class apart: "Image" and "Image#2" are
        // separate keys, and both look up the class "Image".
        const TypeInfo& type = FindComponentClass(key.substr(0, key.find('#')), node);
        if (type == TypeOf<Transform>()) throw FormatError("an object has one transform");
        component = components.insert(component, {std::string(key), &type});
    }
    for (const auto& [name, given] : ObjectOf(value)) {
        // A setting given again replaces the earlier one and moves to the end, along with the
        // scope of the line that gave it last.
        std::erase_if(component->settings, [&](const Setting& earlier) { return earlier.name == name; });
        component->settings.push_back({name, WithRangesCountedOut(given), scope});
    }
}

void Expander::AddChildren(Node& node, std::string_view names, const json::object& lines, const Scope& scope) {
    // Goes on from the inner place by calling itself, so an `inside` set on that node is followed
    // as well.
    if (!node.inside.empty()) return AddChildren(node.Descend(node.inside), names, lines, scope);
    for (const std::string& name : NamesOf(names)) {
        // Compares the key a child was added under, not its `name`, which a "name" line can
        // change. In a range such as "+Star1..3" the children before a clash have already been
        // added.
        if (std::ranges::count(node.children, name, &Node::key) > 0)
            throw FormatError(fmt::format("{0} is already there; \"/{0}\" changes it", name));
        Apply(node.children.emplace_back(name, &node), lines, scope);
    }
}

void Expander::ChangeInner(Node& node, std::string_view path, const json::value& value, const Scope& scope) {
    if (path.find("..") != path.npos) throw FormatError("only what lies below can be changed");
    Node& inner = node.Descend(path);
    // When the path leads back to the node itself, `inside` is set aside, so "+Child" lines add
    // directly to the node and not to the inner place. It is put back afterwards, also after
    // faulty lines, since Apply reports those without throwing.
    if (&inner == &node) {
        const json::object& lines = ObjectOf(value);
        const std::string inside = std::exchange(node.inside, "");
        Apply(node, lines, scope);
        node.inside = inside;
    } else if (value.is_null()) {
        // Compared by address so that exactly the node found goes. It has a parent because it lies
        // below `node`.
        inner.parent->children.remove_if([&](const Node& child) { return &child == &inner; });
    } else {
        Apply(inner, ObjectOf(value), scope);
    }
}

} // namespace Packer
