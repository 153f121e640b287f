#include "game/devtools/remote/wire/PropertyData.h"

#include "engine/scene/GameObject.h"
#include "engine/types/Types.h"
#include "game/core/LayerInfo.h"

namespace Ostrel::Moxtor {

PropertyData::PropertyData(const String& name, const Any& value, const String& typeName, PropertyType ptype,
                           bool isEnum, bool isMask)
    : Name(name), Value(value), PType(ptype), TypeName(typeName), IsEnum(isEnum), IsMask(isMask) {}

PropertyData::PropertyData(const String& name, const List<Ref<PropertyData>>& childList, const String& typeName,
                           PropertyType ptype)
    : Name(name), PType(ptype), TypeName(typeName), ChildList(childList) {}

Any PropertyData::GetValue() const {
    if (IsEnum) return Value.To<EnumData>()->SelectedValue;
    if (IsMask) return Value.To<MaskData>()->MaskValue;
    if (TypeName == "Vector2") return Value.To<Vector2Data>()->Data2Vector2();
    if (TypeName == "Vector3") return Value.To<Vector3Data>()->Data2Vector3();
    if (TypeName == "Color") return Value.To<ColorData>()->Data2Color();
    if (TypeName == "Rect") return Value.To<RectData>()->Data2Rect();
    if (TypeName == "Matrix4x4") return Value.To<Matrix4x4Data>()->Data2Matrix4x4();
    if (TypeName == "Char" && Value.As<String>().Length() == 1) return ToUtf16(Value.ToString())[0];
    const TypeInfo* type = Types::Find(TypeName.Str());
    return type && type->IsInteger() ? Internal::ToInteger(Value, *type) : Value;
}

String PropertyData::ToString() const {
    return fmt::format("{} = {}", Name, Value.ToString());
}

EnumData::EnumData(int selectedValue, const Map<String, int>& name2Value)
    : SelectedValue(selectedValue), Name2Value(name2Value) {}

List<String> EnumData::GetOptions() const {
    return Name2Value.Keys();
}

int EnumData::GetSelected() const {
    return Name2Value.Values().IndexOf(SelectedValue);
}

void EnumData::ChangeSelected(int index) {
    if (const List<int> values = Name2Value.Values(); values.HasIndex(index)) SelectedValue = values[index];
}

Ref<MaskData> MaskData::GetLayersMask(int maskValue) {
    const auto mask = New<MaskData>();
    mask->MaskValue = maskValue;
    for (int layer = 0; layer < GameObject::LayerCount; ++layer) mask->Bit2Name.Add(layer, layer == 0 ? "Default" : "");
    for (const FieldInfo& layer : TypeOf<LayerInfo>().GetDeclaredFields())
        if (!layer.GetName().ends_with("Mask")) mask->Bit2Name.Set(layer.Get(nullptr).To<int>(), layer.GetName());
    return mask;
}

List<String> MaskData::GetOptions() const {
    const auto options = List<String>::Filled(Bit2Name.Count(), "");
    for (const auto& [bit, name] : Bit2Name) options[bit] = name;
    return options;
}

Matrix4x4Data::Matrix4x4Data(const Matrix& matrix)
    : v1(New<Vector4Data>(matrix.xAxis, 0)), v2(New<Vector4Data>(matrix.yAxis, 0)),
      v3(New<Vector4Data>(matrix.zAxis, 0)), v4(New<Vector4Data>(matrix.origin, 1)) {}

Matrix Matrix4x4Data::Data2Matrix4x4() const {
    return {v1->Data2Vector3(), v2->Data2Vector3(), v3->Data2Vector3(), v4->Data2Vector3()};
}

} // namespace Ostrel::Moxtor
