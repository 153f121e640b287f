/*
 * Turns packed JSON into game objects in three stages. The constructor checks the list and records
 * a plan per object; the first `Build` has `Prepare` resolve class, field and property names into
 * a sorted list of assignments; each `Build` then creates the objects and runs those assignments
 * on them. Part numbers tie the stages together: an object takes one number and its components the
 * next ones, so the constructor, `Prepare` and `Furnish` must count alike. A malformed list throws
 * from the constructor, while a fault in one component or value is logged and skipped.
 */
#include "engine/scene/Blueprint.h"

#include "engine/object/Log.h"
#include "engine/types/JsonReader.h"
#include "engine/types/Types.h"

namespace json = boost::json;

namespace Internal {

namespace {

template <class T>
T Member(const json::value& record, std::string_view name, T fallback = {}) {
    // A missing key leaves the fallback as it is, so an object without "parent" gets -1 and counts
    // as a root.
    if (const json::value* value = record.as_object().if_contains(name))
        JsonReader().Read(*value, TypeOf<T>(), &fallback);
    return fallback;
}

const TypeInfo& FindComponentClass(const String& name) {
    const TypeInfo* type = Types::Find(name.Str());
    if (!type || !type->IsA(TypeOf<Component>())) throw FormatError("there is no such component");
    return *type;
}

} // namespace

Blueprint::Blueprint(const json::value& objects, std::string origin) : _origin(std::move(origin)) {
    if (!objects.is_array()) throw FormatError("this is no packed list of objects");
    _unprepared = objects.get_array();

    std::map<int, std::string> paths; // by part
    int part = 0;
    for (const json::value& object : _unprepared) {
        ObjectPlan plan = {.name = Member<String>(object, "name"),
                           .tag = Member<String>(object, "tag"),
                           .parent = Member(object, "parent", -1),
                           .layer = Member<std::optional<int>>(object, "layer"),
                           .active = Member(object, "active", true)};
        const json::array& components = object.at("components").as_array();
        // `paths` holds only the numbers of earlier objects, so a parent that comes later, or a
        // number that belongs to a component, is refused here. `Build` relies on this when it
        // indexes `parts`.
        if ((plan.parent != -1 && !paths.contains(plan.parent)) || components.empty())
            throw FormatError(fmt::format("{} lacks its parent or its transform", plan.name));
        plan.path = paths[part] = plan.parent == -1 ? plan.name.Str() : paths[plan.parent] + "/" + plan.name.Str();
        plan.classes.resize(components.size() - 1);
        // An object with three components takes parts 0 to 3, and the next object is part 4.
        part += 1 + int(components.size());
        _objects.push_back(std::move(plan));
    }
    if (!_objects.empty()) SetName(_objects.front().name);
}

Ref<Blueprint> Blueprint::Load(const String& path, std::string_view ending) {
    // The ending counts as part of the path, so that a scene and a template of one name are kept apart.
    const String file = path + ending;
    return Resources::Load<Blueprint>(file, {""}, [&](const std::filesystem::path& found) {
        return New<Blueprint>(ParseJsonDocument(ReadWholeFile(found)), file);
    });
}

// Whatever the action did before it threw stays done; the caller simply goes on with the next
// step.
void Blueprint::Attempt(const std::string& place, auto action) const {
    try {
        action();
    } catch (const std::exception& error) {
        Log::Error("{}: {}: {}", _origin, place, error.what());
    }
}

List<Ref<GameObject>> Blueprint::Build(int layer) {
    if (!_unprepared.empty()) Prepare();

    Parts parts;
    List<Ref<GameObject>> roots;
    for (const ObjectPlan& plan : _objects) {
        const Ref<GameObject> parent = plan.parent == -1 ? nullptr : parts[plan.parent].As<GameObject>();
        const Ref<GameObject> object =
            parent ? GameObject::Create(plan.name, parent) : GameObject::CreateDormant(plan.name);
        if (plan.layer || !parent) object->SetLayer(plan.layer.value_or(layer));
        if (!parent) roots.Add(object);
        Furnish(*object, plan, parts);
    }
    // Runs once all objects are furnished, so that every recipe gets the complete list of parts,
    // later objects included.
    for (const Assignment& assignment : _assignments)
        if (const Any component = parts[assignment.part])
            Attempt(assignment.place, [&] { assignment.assign(component, parts); });
    return roots;
}

void Blueprint::Furnish(GameObject& object, const ObjectPlan& plan, Parts& parts) const {
    object.SetTag(plan.tag);
    object.SetActive(plan.active);
    parts.emplace_back(&object);
    parts.emplace_back(object.GetTransform());
    for (const TypeInfo* type : plan.classes) {
        Ref<Component> component;
        // A null type was already logged by `PrepareComponent`, so further copies pass over it
        // silently.
        if (type) Attempt(plan.path, [&] { component = type->Create().As<Component>(); });
        if (component) object.Attach(component);
        // Added even when null, or the numbers of all later parts would shift.
        parts.emplace_back(component);
    }
}

void Blueprint::Prepare() {
    // Emptying the member marks the preparation as done, so later builds go straight to the plans.
    const json::array objects = std::exchange(_unprepared, {});
    int part = 0;
    for (size_t i = 0; i < objects.size(); ++i) {
        ObjectPlan& plan = _objects[i];
        const json::array& components = objects[i].at("components").get_array();
        for (size_t k = 0; k < components.size(); ++k) {
            // The transform, at k = 0, gets its values assigned but no entry in `classes`, because
            // `Furnish` takes the one the object already has.
            const TypeInfo* type = PrepareComponent(components[k], plan.path, part + 1 + int(k));
            if (k > 0) plan.classes[k - 1] = type;
        }
        part += 1 + int(components.size());
    }
    // Turns run across the whole blueprint, not per object. The stable sort keeps the packed order
    // within a turn.
    std::ranges::stable_sort(_assignments, {}, &Assignment::turn);
}

const TypeInfo* Blueprint::PrepareComponent(const json::value& component, const std::string& path, int part) {
    const TypeInfo* type = nullptr;
    String name;
    Attempt(path, [&] { name = Member<String>(component, "class"); });
    Attempt(fmt::format("{}, {}", path, name), [&] {
        // Set before the values are read, so that a component with bad values is still created;
        // only an unknown class leaves the type null.
        type = &FindComponentClass(name);
        for (const json::key_value_pair& value : component.at("values").as_object()) {
            const std::string place = fmt::format("{}, {}.{}", path, name, std::string_view(value.key()));
            Attempt(place, [&] { PrepareValue(*type, value, place, part); });
        }
    });
    return type;
}

void Blueprint::PrepareValue(const TypeInfo& owner, const json::key_value_pair& value, const std::string& place,
                             int part) {
    // Where both a field and a property have this name, the field wins and its type decides the
    // recipe.
    const FieldInfo* field = FindSettableField(owner, value.key());
    const PropertyInfo* property = owner.FindProperty(value.key());
    if (!field && !property) throw FormatError("there is no such field or property");

    const TypeInfo& type = field ? field->GetType() : property->GetType();
    const Recipe recipe = MakeRecipe(value.value(), type, _origin + ": " + place);
    const bool isRecord = type.GetKind() == TypeKind::Struct && value.value().is_object();
    // The closure outlives this call. `type` is held by reference because a `TypeInfo` cannot be
    // copied and lasts for the whole run.
    const auto assign = [=, &type](const Any& component, const Parts& parts) {
        if (field) return recipe(field->GetAddress(component), parts);
        // A property has no address to write to, so the recipe fills a temporary that is then
        // passed to the setter. For a struct given as a JSON object, the temporary starts from the
        // component's current value instead of a new one.
        const TypedValue made = isRecord ? TypedValue(type, property->Get(component)) : TypedValue(type);
        recipe(made.GetAddress(), parts);
        property->Set(component, made.Box());
    };
    const Turn turn = owner == TypeOf<Transform>() ? Turn::Placement : IsEvent(type) ? Turn::Events : Turn::Values;
    _assignments.push_back({turn, part, place, assign});
}

} // namespace Internal
