/*
 * Turns the packed JSON values of a blueprint into closures that write them into each copy.
 * MakeRecipe picks a builder by type, and the builders call it again for their contents, so a tree
 * of JSON becomes a tree of nested closures once. Fields, methods and assets are looked up at that
 * time, and an unknown one throws before a copy is begun. Running a recipe then needs an address
 * and the copy's parts, which must exist already, as links are resolved by their number. The
 * closures keep references to type, field and method descriptions, which have to outlive them.
 */
#include "engine/scene/Recipe.h"

#include "engine/scene/Blueprint.h"
#include "engine/scene/Template.h"
#include "engine/types/JsonReader.h"
#include "engine/types/Types.h"

namespace json = boost::json;

namespace Internal {

namespace {

/// For what all copies can share.
Recipe Constant(const TypeInfo& type, const Any& value) {
    // Boxed once and unboxed into each copy, so whatever the value refers to is shared between
    // copies. Values that a copy may change on its own, such as lists, need a recipe that creates
    // them anew.
    return [&type, value](void* address, const Parts&) { type.Unbox(value, address); };
}

Any ReadPlain(const json::value& value, const TypeInfo& type) {
    const TypedValue read(type);
    JsonReader().Read(value, type, read.GetAddress());
    return read.Box();
}

Ref<Object> PartAt(const Parts& parts, size_t number) {
    // With three parts the numbers 0 to 2 are valid. The check waits until a copy is made, because
    // the parts are not known while the recipe is being made.
    if (number >= parts.size()) throw FormatError(fmt::format("there is no part {}", number));
    return parts[number];
}

Recipe LinkRecipe(const json::value& value, const TypeInfo& type) {
    // The number is read at once, so a malformed one throws while the recipe is made. The link is
    // looked up per copy: 2 stands for the third part of whichever copy is being filled.
    return [&type, number = value.to_number<size_t>()](void* address, const Parts& parts) {
        type.Unbox(PartAt(parts, number), address);
    };
}

Recipe RecordRecipe(const json::object& members, const TypeInfo& type, const std::string& origin) {
    std::vector<std::pair<const FieldInfo*, Recipe>> fields;
    for (const auto& [name, value] : members) {
        // A name without a settable field is an error rather than skipped. Fields that the JSON
        // leaves out get no recipe and keep the value they have.
        const FieldInfo* field = FindSettableField(type, name);
        if (!field) throw FormatError(fmt::format("{} has no field {}", type.GetName(), std::string_view(name)));
        fields.emplace_back(field, MakeRecipe(value, field->GetType(), origin));
    }
    return [&type, fields](void* address, const Parts& parts) {
        // A struct's fields lie at the address itself. A class field holds a reference, so a new
        // object is created for this copy, its reference is stored, and the address is turned to
        // the object's own memory. The loop below then serves both kinds.
        if (type.GetKind() == TypeKind::Class) {
            const Any record = type.Create();
            type.Unbox(record, address);
            address = record.AsObject().Get();
        }
        for (const auto& [field, recipe] : fields) recipe(field->AddressIn(address), parts);
    };
}

Recipe ListRecipe(const json::array& values, const TypeInfo& type, const std::string& origin) {
    std::vector<Recipe> items;
    for (const json::value& value : values) items.push_back(MakeRecipe(value, *type.GetElement(), origin));
    return [&type, items](void* address, const Parts& parts) {
        // An event keeps the handlers that code has given it.
        if (!IsEvent(type) || !type.Box(address)) type.Unbox(type.Create(), address);
        const auto list = Ref<UntypedList>::Unchecked(type.Box(address).AsObject());
        // Appending at the current count keeps the JSON order and puts the items after handlers
        // that are already there. Each item is filled before the next is inserted, so its address
        // is used while it is fresh.
        for (const Recipe& item : items) item(list->InsertDefault(list->Count()), parts);
    };
}

Recipe MapRecipe(const json::object& members, const TypeInfo& type, const std::string& origin) {
    const TypeInfo& keyType = *type.GetKey();
    std::vector<std::pair<Any, Recipe>> entries;
    // Keys are converted once, as they are the same in each copy; the values get recipes because
    // they may hold links or lists.
    for (const auto& [key, value] : members)
        entries.emplace_back(ReadJsonKey(keyType, key), MakeRecipe(value, *type.GetElement(), origin));
    return [&type, &keyType, entries](void* address, const Parts& parts) {
        type.Unbox(type.Create(), address);
        const auto map = Ref<UntypedMap>::Unchecked(type.Box(address).AsObject());
        for (const auto& [key, recipe] : entries)
            recipe(map->FindOrInsert(TypedValue(keyType, key).GetAddress()), parts);
    };
}

// Overloads share a name, so the signature text has to match as well. The search covers the
// methods that the named class declares itself, so "class" must be the declaring one.
const MethodInfo& FindMethod(const json::value& call) {
    const std::string_view signature = call.at("signature").as_string();
    if (const TypeInfo* type = Types::Find(call.at("class").as_string()))
        for (const MethodInfo& method : type->GetDeclaredMethods())
            if (method.GetName() == call.at("method").as_string() && method.ToString() == signature) return method;
    throw FormatError(fmt::format("there is no method {}", signature));
}

void CallMethod(const MethodInfo& method, const Ref<Object>& target, std::span<Any> arguments) {
    const Any result = method.Invoke(target, arguments);
    // When a method returns a task, a component starts it as its own. For another kind of target
    // the task is dropped with the result.
    if (result.Is<Task>() && target.As<Component>()) target.As<Component>()->Start(result.To<Task>());
}

Recipe CallRecipe(const json::value& call, const TypeInfo& type, const std::string& origin) {
    const MethodInfo& method = FindMethod(call);
    const size_t number = call.at("target").to_number<size_t>();
    // Capped by what the callback hands over, so that `values.first(passes)` below stays in range:
    // 2 passes for a callback with one parameter become 1.
    const size_t passes = std::min(call.at("passes").to_number<size_t>(), type.GetParameters().size());
    const json::value* given = call.as_object().if_contains("argument");
    // A given argument counts when the method has a parameter to take it, and is read as the type
    // of the first one.
    const TypeInfo* parameter = given && !method.GetParameters().empty() ? method.GetParameters()[0].type : nullptr;
    const Recipe argument = parameter ? MakeRecipe(*given, *parameter, origin) : nullptr;

    return [=, &type, &method](void* address, const Parts& parts) {
        // Weak, so the handler does not keep its target alive. If the part is none, the callback
        // is left as it was.
        const Weak<Object> target = PartAt(parts, number);
        if (!target) return;
        std::vector<Any> fixed;
        if (argument) {
            // Made anew for each copy, since the argument may itself be a link to one of the
            // copy's parts.
            const TypedValue made(*parameter);
            argument(made.GetAddress(), parts);
            fixed.push_back(made.Box());
        }
        const auto handler = [=, &method](std::span<Any> values) {
            // A fresh vector for each call, because Invoke gets a span it may write to and the
            // fixed argument has to serve the next call too. When there is a fixed argument, the
            // callback's own values are not passed on.
            std::vector<Any> arguments = fixed;
            CallMethod(method, target.Lock(), arguments.empty() ? values.first(passes) : arguments);
            return Any();
        };
        type.Unbox(MakeCallback(type, target.Identity(), handler), address);
    };
}

} // namespace

// The order of the tests matters. A template may be null or written in place, so it comes before
// the general null case. Assets and scene parts come before the switch, where a component's type
// would otherwise be taken by its kind and filled as a new record instead of linked.
Recipe MakeRecipe(const json::value& value, const TypeInfo& type, const std::string& origin) {
    if (type == TypeOf<Template>() && !value.is_string())
        return Constant(type, value.is_null() ? Template() : Template(New<Blueprint>(value, origin)));
    if (value.is_null()) return [&type](void* address, const Parts&) { type.TryUnbox(nullptr, address); };
    if (IsLoadedByPath(type)) return Constant(type, LoadByPath(type, std::string_view(value.as_string())));
    if (IsPartOfScene(type)) return LinkRecipe(value, type);

    switch (type.GetKind()) {
    case TypeKind::Struct:
    case TypeKind::Class: return RecordRecipe(value.as_object(), type, origin);
    case TypeKind::List: return ListRecipe(value.as_array(), type, origin);
    case TypeKind::Map: return MapRecipe(value.as_object(), type, origin);
    case TypeKind::Callback: return CallRecipe(value, type, origin);
    case TypeKind::Optional:
        // Null has been handled above, so the optional gets a content here, which the element's
        // recipe fills in place.
        return [&type, content = MakeRecipe(value, *type.GetElement(), origin)](void* address, const Parts& parts) {
            content(type.GetOperations().content(address, true), parts);
        };
    case TypeKind::Any: // it may hold lists, which must be the copy's own
        return [&type, value](void* address, const Parts&) { JsonReader().Read(value, type, address); };
    default: return Constant(type, ReadPlain(value, type));
    }
}

bool IsPartOfScene(const TypeInfo& type) {
    // A weak link is judged by what it points to.
    if (type.GetKind() == TypeKind::Weak) return IsPartOfScene(*type.GetElement());
    return type == TypeOf<GameObject>() || type.IsA(TypeOf<Component>()) || type.IsInterface();
}

bool IsLoadedByPath(const TypeInfo& type) {
    return type == TypeOf<Template>() || type.IsA(TypeOf<Asset>());
}

bool IsEvent(const TypeInfo& type) {
    return (type.GetKind() == TypeKind::List ? *type.GetElement() : type).GetKind() == TypeKind::Callback;
}

Any LoadByPath(const TypeInfo& type, const String& path) {
    Any argument = path;
    const Any loaded = CallByName(type, "Load", {&argument, 1});
    // A missing template comes back as an empty Template, which boxed is still a value, so it
    // takes a comparison of its own.
    if (!loaded || loaded == Any(Template()))
        throw FormatError(fmt::format("there is no {} \"{}\"", type.GetName(), path));
    return loaded;
}

const FieldInfo* FindSettableField(const TypeInfo& type, std::string_view name) {
    const FieldInfo* field = type.FindField(name);
    return field && field->IsPublic() && !field->IsStatic() && !field->IsReadOnly() ? field : nullptr;
}

} // namespace Internal
