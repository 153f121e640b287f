/*
 * Finds components, table rows and enum members from a type's name given as text at run time. The
 * searches that start from an owner first resolve it with ObjectOf, and those that return a list
 * fetch all components and narrow them down through OfClass. An unknown type name gives an empty
 * list there and in GetListOfEnum, while StringToEnum throws.
 */
#include "game/core/GenericMethods.h"

#include "engine/scene/Scenes.h"
#include "engine/types/Types.h"
#include "game/tables/Table_Manager.h"

namespace {

// Accepts a component, which stands for the object it sits on, or a game object itself.
Ref<GameObject> ObjectOf(const Ref<Object>& owner) {
    const auto component = owner.As<Component>();
    return component ? component->GetGameObject() : owner.As<GameObject>();
}

List<Ref<Component>> OfClass(const String& className, const List<Ref<Component>>& components) {
    const TypeInfo* type = Types::Find(className);
    // The null test sits inside the predicate, so an unknown class name matches nothing and yields
    // an empty list.
    return components.FindAll([&](const auto& component) { return type && type->Cast(component.Get()); });
}

} // namespace

Ref<Component> GenericMethods::GetOrAddComponent(const String& className, const Ref<Object>& owner) {
    const Ref<Component> present = ObjectOf(owner)->GetComponent(className);
    return present ? present : ObjectOf(owner)->AddComponent(className);
}

List<Ref<Component>> GenericMethods::GetComponents(const String& className, const Ref<Object>& owner) {
    return OfClass(className, ObjectOf(owner)->GetComponents<Component>());
}

Ref<Component> GenericMethods::GetComponentInParent(const String& className, const Ref<Object>& owner) {
    // The walk starts at the owner's own object, so a match there wins over one on a parent, and a
    // nearer parent over a farther one.
    for (Ref<GameObject> object = ObjectOf(owner); object; object = object->GetParent())
        if (const Ref<Component> match = object->GetComponent(className)) return match;
    return nullptr;
}

Ref<Component> GenericMethods::GetComponentInChildren(const String& className, const Ref<Object>& owner,
                                                      Search search) {
    const List<Ref<Component>> found = GetComponentsInChildren(className, owner, search);
    return found.IsEmpty() ? nullptr : found.First();
}

List<Ref<Component>> GenericMethods::GetComponentsInChildren(const String& className, const Ref<Object>& owner,
                                                             Search search) {
    return OfClass(className, ObjectOf(owner)->GetComponentsInChildren<Component>(search));
}

List<Ref<Component>> GenericMethods::FindComponents(const String& className, Search search) {
    return OfClass(className, Scenes::FindComponents<Component>(search));
}

Any GenericMethods::GetLastData(const String& rowType, const Ref<Table_Manager>& tables) {
    const Any rows = tables->GetDataList(rowType);
    const auto items = rows.As<UntypedList>();
    // The list's own type supplies the element type needed to box the row. With three rows the
    // address taken is that of item 2; an empty list gives null.
    return items->Count() > 0 ? rows.GetType()->GetElement()->Box(items->ItemAddress(items->Count() - 1)) : nullptr;
}

List<Any> GenericMethods::GetListOfEnum(const String& enumName) {
    List<Any> members;
    if (const TypeInfo* type = Types::Find(enumName))
        for (const EnumMember& member : type->GetEnumMembers()) members.Add(Any::FromInteger(*type, member.value));
    return members;
}

Any GenericMethods::StringToEnum(const String& enumName, const String& stringValue) {
    const TypeInfo* type = Types::Find(enumName);
    const EnumMember* member = type ? type->FindEnumMember(stringValue) : nullptr;
    // A missing type leaves member null too, so this one test covers both failures and type can be
    // dereferenced below it.
    if (!member) throw FormatError(fmt::format("\"{}\" is no member of {}", stringValue, enumName));
    return Any::FromInteger(*type, member->value);
}
