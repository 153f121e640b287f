#include "game/devtools/remote/InspectorData.h"

#include <set>

#include "engine/object/Log.h"
#include "engine/ui/Graphic.h"
#include "game/devtools/remote/TypeExtensions.h"

namespace Ostrel::Moxtor {

using Internal::TypeExtensions;

namespace {

constexpr int MostElements = 10;

const std::set<std::string_view> SupportPropertyType = {
    "Vector2", "Vector3", "Vector4", "Boolean", "Int32", "UInt32", "Double", "Int64",    "UInt64",
    "Single",  "Int16",   "UInt16",  "String",  "Char",  "Color",  "Rect",   "Matrix4x4"};

/// A component's switch stands beside its members, not among them.
const std::set<std::string_view> NotSupportPropertyName = {"enabled", "Enabled"};
const std::set<std::string_view> SupportMaskPropertyName = {"cullingMask", "LayerMask"};

std::string WireNameOf(const TypeInfo& type) {
    if (type == TypeOf<Insets>()) return "Vector4";
    return type == TypeOf<Matrix>() ? "Matrix4x4" : type.GetName();
}

bool IsPlain(const TypeInfo& type) {
    return SupportPropertyType.contains(WireNameOf(type));
}

bool IsSupport(const TypeInfo& type, std::string_view name) {
    if (const TypeInfo* element = TypeExtensions::GetListElementType(type)) return IsPlain(*element);
    if (type.GetKind() == TypeKind::Enum || TypeExtensions::IsUserClass(type)) return true;
    return IsPlain(type) && !NotSupportPropertyName.contains(name);
}

bool IsSupport(const PropertyInfo& property) {
    return !property.GetType().IsA(TypeOf<Component>()) && IsSupport(property.GetType(), property.GetName());
}

bool IsSupport(const FieldInfo& field) {
    return field.IsPublic() && !field.IsReadOnly() && IsSupport(field.GetType(), field.GetName());
}

/// Static ones too, those of the bases first.
std::vector<const FieldInfo*> SupportedFields(const TypeInfo& type) {
    auto fields = type.GetBase() ? SupportedFields(*type.GetBase()) : std::vector<const FieldInfo*>();
    for (const FieldInfo& field : type.GetDeclaredFields())
        if (IsSupport(field)) fields.push_back(&field);
    return fields;
}

int ToInt32(const Any& number) {
    return Internal::ToInteger(number, TypeOf<int>()).To<int>();
}

Ref<EnumData> OptionsOf(const Any& value) {
    const Map<String, int> options;
    for (const EnumMember& member : value.GetType()->GetEnumMembers()) options.Set(member.name, ToInt32(member.value));
    return New<EnumData>(ToInt32(value), options);
}

Ref<PropertyData> PlainRecord(const String& name, const Any& value, const TypeInfo& type, PropertyType kind) {
    return New<PropertyData>(name, ComponentData::GetbySpecialType(value), WireNameOf(type), kind, false, false);
}

List<Ref<PropertyData>> GetPropertyList(const Any& value, const TypeInfo& elementType) {
    const Ref<UntypedList> list = value.As<UntypedList>();
    if (!list) return nullptr;
    const List<Ref<PropertyData>> elements;
    for (int index = 0; index < std::min(list->Count(), MostElements); ++index)
        elements.Add(PlainRecord(fmt::format("Element[{}]", index), elementType.Box(list->ItemAddress(index)),
                                 elementType, PropertyType::Field));
    return elements;
}

/// The members of one component, and of the objects that it leads to.
class MemberWalk {
public:
    List<Ref<PropertyData>> DFSFromUserStruct(const Any& father, const TypeInfo& type) {
        _avoidLoop.insert(father.AsObject()->GetInstanceId());
        const List<Ref<PropertyData>> records;
        const auto add = [&](const auto& member, const Any& value, PropertyType kind) {
            if (const auto record = RecordOf(member.GetName(), value, member.GetType(), kind)) records.Add(record);
        };
        for (const PropertyInfo& property : type.GetProperties())
            if (const std::optional<Any> value = IsSupport(property) ? TryRead(property, father) : std::nullopt)
                add(property, *value, PropertyType::Property);
        for (const FieldInfo* field : SupportedFields(type)) {
            Any value;
            if (!Guarded([&] { value = field->Get(father); })) break;
            if (value) add(*field, value, PropertyType::Field);
        }
        return records;
    }

private:
    static std::optional<Any> TryRead(const PropertyInfo& property, const Any& father) {
        try {
            return std::optional<Any>(std::in_place, property.Get(father));
        } catch (const std::exception&) {
            return {};
        }
    }

    Ref<PropertyData> RecordOf(const String& name, const Any& value, const TypeInfo& type, PropertyType kind) {
        if (const TypeInfo* element = TypeExtensions::GetListElementType(type))
            return New<PropertyData>(name, GetPropertyList(value, *element), "List", kind);
        if (type.GetKind() == TypeKind::Enum)
            return New<PropertyData>(name, OptionsOf(value), type.GetName(), kind, true, false);
        if (type.IsInteger() && SupportMaskPropertyName.contains(name))
            return New<PropertyData>(name, MaskData::GetLayersMask(value.To<int>()), type.GetName(), kind, false, true);
        if (!TypeExtensions::IsUserClass(type)) return PlainRecord(name, value, type, kind);

        if (!value || _avoidLoop.contains(value.AsObject()->GetInstanceId())) return nullptr;
        return New<PropertyData>(name, DFSFromUserStruct(value, type), "UserDefine", kind);
    }

    std::set<int> _avoidLoop;
};

} // namespace

ComponentData::ComponentData(bool canBeDisabled, bool enabled, const String& name)
    : CanBeDisabled(canBeDisabled), Enabled(enabled), Name(name) {}

ComponentData::ComponentData(const Ref<Component>& component) {
    SetFromComponet(component);
}

void ComponentData::SetFromComponet(const Ref<Component>& component) {
    const TypeInfo& type = component->GetType();
    CanBeDisabled = !component.As<Transform>();
    Enabled = !CanBeDisabled || component->IsEnabled();
    Name = type.GetName();
    AssemblyName = type.GetFullName() + ", " + type.GetModule();
    InstanceId = component->GetInstanceId();
    GetProperties(component);
}

void ComponentData::GetProperties(const Ref<Component>& component) {
    PropertyDatas = MemberWalk().DFSFromUserStruct(component, component->GetType());
    if (component.As<Graphic>())
        PropertyDatas.Insert(
            0, New<PropertyData>(MaterialName, List<Ref<PropertyData>>(), "UserDefine", PropertyType::Property));
}

Any ComponentData::GetbySpecialType(const Any& value) {
    if (value && value.GetType()->GetKind() == TypeKind::Enum) return ToInt32(value);
    if (value.Is<Vector2>()) return New<Vector2Data>(value.To<Vector2>());
    if (value.Is<Vector3>()) return New<Vector3Data>(value.To<Vector3>());
    if (value.Is<Insets>()) return New<Vector4Data>(value.To<Insets>());
    if (value.Is<Color>()) return New<ColorData>(value.To<Color>());
    if (value.Is<Rect>()) return New<RectData>(value.To<Rect>());
    if (value.Is<Matrix>()) return New<Matrix4x4Data>(value.To<Matrix>());
    return value;
}

InspectorData::InspectorData(const String& path, const Ref<GameObject>& obj)
    : Enable(obj->IsActive()), Path(path), Layer(GetLayersEnum(obj)) {
    UpdateAllComponent(obj);
}

void InspectorData::UpdateAllComponent(const Ref<GameObject>& obj) {
    ComponentDatas.Clear();
    for (const Ref<Component>& component : obj->GetComponents<Component>())
        ComponentDatas.Add(New<ComponentData>(component));
}

Ref<EnumData> InspectorData::GetLayersEnum(const Ref<GameObject>& obj) {
    const Ref<MaskData> layers = MaskData::GetLayersMask(0);
    const Map<String, int> options;
    for (const auto& [layer, name] : layers->Bit2Name)
        if (!name.IsEmpty()) options.Add(fmt::format("{}: {}", layer, name), layer);
    return New<EnumData>(obj->GetLayer(), options);
}

} // namespace Ostrel::Moxtor
