/*
 * Flattens a tree of nodes into a JSON array of objects, checking values against reflected types
 * on the way. Bind numbers the whole tree first and then visits it in the same order, so numbers
 * are settled before any reference is bound. Each component gets the fields that can be bound by
 * name, then its written settings, which BindValue sends to a handler by type and which recurse
 * for nested values. A FormatError collects the names of the parts it passes through and is
 * reported at the setting, so the remaining settings are still bound.
 */
#include "tools/packer/Binder.h"

#include <regex>

#include "engine/math/Color.h"
#include "engine/scene/Recipe.h"
#include "engine/scene/Template.h"
#include "tools/packer/Calls.h"
#include "tools/packer/References.h"

namespace Packer {

using namespace Internal;

namespace {

// Gives out numbers depth first, one for the node and one for each of its components, and returns
// the next free one. A root with two components is 0, so its first child is 3. A scene uses up no
// number, since no object is written for it.
int Number(Node& node, int next) {
    node.number = next;
    if (!node.IsScene()) next += 1 + int(node.components.size());
    for (Node& child : node.children) next = Number(child, next);
    return next;
}

// Keeps a field only if looking up its name leads back to that same field, which drops those that
// can't be set or are hidden by another of the same name. The order is kept because NameFields
// matches values to fields by position.
std::vector<const FieldInfo*> SettableFields(const TypeInfo& type) {
    std::vector<const FieldInfo*> fields;
    for (const FieldInfo* field : type.GetFields())
        if (FindSettableField(type, field->GetName()) == field) fields.push_back(field);
    return fields;
}

// A field wins over a property of the same name, and properties count only for components. The
// known names are gathered only once the lookup has failed, to go into the error.
const TypeInfo& TypeOfMember(const TypeInfo& owner, std::string_view name) {
    const bool hasProperties = owner.IsA(TypeOf<Component>());
    if (const FieldInfo* field = FindSettableField(owner, name)) return field->GetType();
    if (const PropertyInfo* property = hasProperties ? owner.FindProperty(name) : nullptr) return property->GetType();

    std::vector<std::string> known;
    for (const FieldInfo* field : SettableFields(owner)) known.push_back(field->GetName());
    for (const PropertyInfo& property : owner.GetProperties())
        if (hasProperties) known.emplace_back(property.GetName());
    throw Unknown(hasProperties ? "public field or property" : "public field", name, known);
}

/// A struct that is written as its fields' values in their order, or as one number for all of them.
json::object NameFields(const json::value& value, const TypeInfo& type) {
    if (type == TypeOf<Insets>()) {
        const Insets insets = InsetsOf(value);
        return {{"left", insets.left}, {"top", insets.top}, {"right", insets.right}, {"bottom", insets.bottom}};
    }
    const std::vector<const FieldInfo*> fields = SettableFields(type);
    const json::array items = value.is_number() ? json::array(fields.size(), value) : ArrayOf(value);
    // Vector3 and Color may omit their last value. With three fields, [1, 2] passes because 2 + 1
    // is not below 3, and the third field is simply not named in the result; [1] and four values
    // are refused.
    const bool lastMayLack = type == TypeOf<Vector3>() || type == TypeOf<Color>();
    if (items.size() > fields.size() || items.size() + lastMayLack < fields.size())
        throw FormatError(fmt::format("{} has {} values, not {}", type.GetName(), fields.size(), items.size()));

    json::object members;
    for (size_t i = 0; i < items.size(); ++i) members[fields[i]->GetName()] = items[i];
    return members;
}

// The value is read into a temporary that is thrown away, since only whether it can be read
// matters; the JSON itself is returned unchanged. Enum names are checked first so that the error
// can list the valid ones.
json::value CheckPlain(const json::value& value, const TypeInfo& type) {
    if (type.GetKind() == TypeKind::Enum && value.is_string() && !type.FindEnumMember(value.get_string())) {
        std::vector<std::string> known;
        for (const EnumMember& member : type.GetEnumMembers()) known.push_back(member.name);
        throw Unknown(type.GetName(), value.get_string(), known);
    }
    JsonReader().Read(value, type, TypedValue(type).GetAddress());
    return value;
}

// Null is accepted for a Template and for types that can be unboxed from null, which is tried out
// on a temporary.
json::value CheckNone(const TypeInfo& type) {
    if (type == TypeOf<Template>() || type.TryUnbox(nullptr, TypedValue(type).GetAddress())) return nullptr;
    throw FormatError(fmt::format("null where {} is expected", type.GetName()));
}

// Nested calls build a path from the outside in: a fault in member "size" of the third list item
// reads "[2]: size: ...".
json::value Within(std::string_view part, auto bind) {
    try {
        return bind();
    } catch (const FormatError& error) {
        throw FormatError(fmt::format("{}: {}", part, error.what()));
    }
}

} // namespace

Binder::Binder(Job& job, Expander& expander) : _job(job), _expander(expander) {
    const fs::path file = job.GetContentFolder() / "looks/Palette.json";
    // Without the file the palette stays empty, and BindColor then accepts only codes that begin
    // with '#'.
    if (fs::exists(file)) _palette = ParseSource(job, file, job.Read(file));
}

json::array Binder::Bind(Node& root, const std::string& prefix) {
    // Must cover the whole tree before AddObjects runs, because a reference may point to an object
    // further on. Each call starts again at 0, so a nested template has numbers of its own.
    Number(root, 0);
    json::array objects;
    AddObjects(root, prefix, objects);
    return objects;
}

void Binder::AddObjects(Node& node, const std::string& prefix, json::array& objects) {
    if (!node.IsScene()) {
        json::object object = {{"name", node.name}};
        // A child of a scene is written without a parent, as the scene has no object to refer to.
        if (node.parent && !node.parent->IsScene()) object["parent"] = node.parent->number;
        if (!node.active) object["active"] = false;
        if (node.layer) object["layer"] = *node.layer;
        if (!node.tag.empty()) object["tag"] = node.tag;
        // Taken after the other keys are in place: adding a key could move the object's values and
        // leave this reference dangling.
        json::array& components = object["components"].emplace_array();
        for (const ComponentNode& component : node.components)
            components.push_back(
                {{"class", component.type->GetFullName()}, {"values", BindComponent(node, component, prefix)}});
        objects.push_back(std::move(object));
    }
    for (Node& child : node.children) AddObjects(child, prefix, objects);
}

json::object Binder::BindComponent(Node& node, const ComponentNode& component, const std::string& prefix) {
    // A Transform starts from the node's placement, which its written settings may then override.
    json::object values = *component.type == TypeOf<Transform>() ? node.placement.GetValues() : json::object();
    const auto attempt = [&](const std::string& name, const Scope& scope, auto bind) {
        const std::string place =
            fmt::format("{}{}, {}.{}{}", prefix, node.GetPath(), component.key, name, scope.GetRemark());
        try {
            // The Site refers to the node, component and scope without owning them, so it must not
            // be kept beyond this call.
            bind(Site{node, component, scope, name, place});
        } catch (const FormatError& error) {
            _job.Report(place, error.what());
        }
    };

    // References come first, so that a setter finds the objects that show its value.
    for (const FieldInfo* field : SettableFields(*component.type)) {
        // A written setting rules out binding by name, even if that setting later turns out to be
        // faulty.
        if (std::ranges::count(component.settings, field->GetName(), &Setting::name) > 0) continue;
        attempt(field->GetName(), {}, [&](const Site&) {
            if (const std::optional<json::value> bound = BindByName(node, *field)) values[field->GetName()] = *bound;
        });
    }
    for (const Setting& setting : component.settings)
        attempt(setting.name, setting.scope, [&](const Site& site) {
            // BindValue runs before the insertion, so if it throws, an earlier value under this
            // name stays as it was.
            values.insert_or_assign(setting.name,
                                    BindValue(setting.value, TypeOfMember(*component.type, setting.name), site));
        });
    return values;
}

// The order of the tests matters. Null is settled first, and templates, colours given as text,
// scene parts and loaded assets must be caught before the switch, which would treat them by their
// general kind.
json::value Binder::BindValue(const json::value& value, const TypeInfo& type, const Site& site) {
    if (value.is_null()) return CheckNone(type);
    if (type == TypeOf<Template>() && value.is_object()) return BindTree(value.get_object(), site);
    if (type == TypeOf<Color>() && !value.is_structured()) return BindColor(ValueAs<String>(value));
    if (IsPartOfScene(type)) return BindByPath(site.node, ValueAs<String>(value), type);
    if (IsLoadedByPath(type)) {
        // The path itself is kept as the value; the job is told that the asset is needed, and
        // where.
        _job.Need(type, ValueAs<String>(value), site.place);
        return value;
    }

    switch (type.GetKind()) {
    case TypeKind::Optional: return BindValue(value, *type.GetElement(), site);
    case TypeKind::Struct:
    case TypeKind::Class: return BindRecord(value, type, site);
    case TypeKind::List: return BindList(value, type, site);
    case TypeKind::Map: return BindMap(value, type, site);
    case TypeKind::Callback:
        // Arguments of the call come back through BindValue, so they follow the same rules as
        // settings.
        return BindCall(site.node, site.component, ValueAs<String>(value), type,
                        [&](const json::value& argument, const TypeInfo& parameter) {
                            return BindValue(argument, parameter, site);
                        });
    default: return CheckPlain(value, type);
    }
}

// Expands the lines under a temporary root without a parent and binds them as a separate tree. The
// prefix puts the outer setting's place in front of faults found inside.
json::value Binder::BindTree(const json::object& lines, const Site& site) {
    const std::string prefix = site.place + ": ";
    Node root(site.name, nullptr);
    _expander.ApplyTree(root, lines, site.scope, prefix);
    return Bind(root, prefix);
}

json::value Binder::BindRecord(const json::value& value, const TypeInfo& type, const Site& site) {
    // Only a struct may use the short form; a class has to be written as an object with named
    // members.
    const bool isTerse = type.GetKind() == TypeKind::Struct && !value.is_object();
    json::object members = isTerse ? NameFields(value, type) : ObjectOf(value);
    for (json::key_value_pair& member : members) {
        // Looked up outside Within, since the error for an unknown member already carries its
        // name.
        const TypeInfo& memberType = TypeOfMember(type, member.key());
        member.value() = Within(member.key(), [&] { return BindValue(member.value(), memberType, site); });
    }
    return members;
}

json::value Binder::BindList(const json::value& value, const TypeInfo& type, const Site& site) {
    const TypeInfo& itemType = *type.GetElement();
    // A single path in a list of scene parts names a node whose children fill the list.
    if (!value.is_array() && IsPartOfScene(itemType))
        return BindChildren(site.node.Resolve(ValueAs<String>(value)), itemType);

    json::array items;
    // An event may be written as one call without brackets. Otherwise items.size() is the index of
    // the item being bound, as it hasn't been added yet.
    if (!value.is_array() && IsEvent(type)) items.push_back(BindValue(value, itemType, site));
    else
        for (const json::value& item : ArrayOf(value))
            items.push_back(Within(fmt::format("[{}]", items.size()), [&] { return BindValue(item, itemType, site); }));
    return items;
}

json::value Binder::BindMap(const json::value& value, const TypeInfo& type, const Site& site) {
    json::object entries = ObjectOf(value);
    for (json::key_value_pair& entry : entries)
        entry.value() = Within(entry.key(), [&] {
            // The result is dropped: the call only checks that the key can be read as the key
            // type, and the key stays text.
            ReadJsonKey(*type.GetKey(), entry.key());
            return BindValue(entry.value(), *type.GetElement(), site);
        });
    return entries;
}

json::value Binder::BindColor(std::string_view text) const {
    // Matches a colour, a space and a share from 0% to 100%. "#00000080 40%" gives an alpha of
    // about 0.5 * 0.4 = 0.2. "101%" doesn't match, so the whole text is then taken as the name.
    static const std::regex translucent(R"((.+) (100|\d\d?)%)");
    std::cmatch match;
    const bool isTranslucent = std::regex_match(text.begin(), text.end(), match, translucent);
    const std::string name = isTranslucent ? match.str(1) : std::string(text);
    const json::value* named = _palette.if_contains(name);
    if (!named && !name.starts_with('#')) throw Unknown("colour", name, KeysOf(_palette));

    // The palette is consulted once, so an entry has to hold a colour code and not the name of
    // another entry.
    const String code = named ? ValueAs<String>(*named) : String(name);
    const std::optional<Color> color = Color::Parse(code);
    if (!color) throw FormatError(fmt::format("\"{}\" is neither #RRGGBB nor #RRGGBBAA", code));
    const float share = isTranslucent ? std::stof(match[2]) / 100 : 1;
    return {{"r", color->r}, {"g", color->g}, {"b", color->b}, {"a", color->a * share}};
}

} // namespace Packer
