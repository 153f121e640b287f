#include "game/devtools/remote/wire/PropertyData.h"

#include <numbers>

#include "engine/math/Numbers.h"
#include "engine/scene/GameObject.h"
#include "engine/types/Types.h"
#include "game/core/LayerInfo.h"

namespace Ostrel::Moxtor {

namespace {

constexpr float DegreesPerRadian = 180 / std::numbers::pi_v<float>;

uint8_t ToByte(float channel) {
    return uint8_t(std::lround(Clamp01(channel) * 255));
}

} // namespace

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
    if (TypeName == "Vector4") return Value.To<Vector4Data>()->Data2Vector4();
    if (TypeName == "Quaternion") return Value.To<QuaternionData>()->Data2Quaternion();
    if (TypeName == "Color") return Value.To<ColorData>()->Data2Color();
    if (TypeName == "Color32") return Value.To<Color32Data>()->Data2Color32();
    if (TypeName == "Rect") return Value.To<RectData>()->Data2Rect();
    if (TypeName == "Bounds") return Value.To<BoundsData>()->Data2Bounds();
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

// About z first, then x, then y, as `Matrix::Place` turns.
QuaternionData::QuaternionData(Vector3 degrees) {
    const Vector3 half = degrees / (2 * DegreesPerRadian);
    const Vector3 sin = {std::sin(half.x), std::sin(half.y), std::sin(half.z)};
    const Vector3 cos = {std::cos(half.x), std::cos(half.y), std::cos(half.z)};
    x = sin.x * cos.y * cos.z + cos.x * sin.y * sin.z;
    y = cos.x * sin.y * cos.z - sin.x * cos.y * sin.z;
    z = cos.x * cos.y * sin.z - sin.x * sin.y * cos.z;
    w = cos.x * cos.y * cos.z + sin.x * sin.y * sin.z;
}

Vector3 QuaternionData::Data2Quaternion() const {
    const float square = x * x + y * y + z * z + w * w;
    if (square == 0) return {};
    const float sinX = 2 * (w * x - y * z) / square;

    // After a quarter turn about x the two other axes are one, and y takes all of the turn about it.
    if (std::abs(sinX) > 0.999999f)
        return {std::copysign(90.0f, sinX),
                std::atan2(2 * (w * y - x * z), square - 2 * (y * y + z * z)) * DegreesPerRadian, 0};
    return Vector3{std::asin(sinX), std::atan2(2 * (x * z + w * y), square - 2 * (x * x + y * y)),
                   std::atan2(2 * (x * y + w * z), square - 2 * (x * x + z * z))} *
           DegreesPerRadian;
}

Color32Data::Color32Data(Color color)
    : R(ToByte(color.r)), G(ToByte(color.g)), B(ToByte(color.b)), A(ToByte(color.a)) {}

BoundsData::BoundsData(Rect bounds)
    : Center(New<Vector3Data>(WithZ(bounds.Center()))), Size(New<Vector3Data>(WithZ(bounds.Size()))) {}

Rect BoundsData::Data2Bounds() const {
    const Vector2 size = Size->Data2Vector3().XY();
    const Vector2 corner = Center->Data2Vector3().XY() - size / 2;
    return {corner.x, corner.y, size.x, size.y};
}

Matrix4x4Data::Matrix4x4Data(const Matrix& matrix)
    : v1(New<Vector4Data>(matrix.xAxis, 0)), v2(New<Vector4Data>(matrix.yAxis, 0)),
      v3(New<Vector4Data>(matrix.zAxis, 0)), v4(New<Vector4Data>(matrix.origin, 1)) {}

Matrix Matrix4x4Data::Data2Matrix4x4() const {
    return {v1->Data2Vector3(), v2->Data2Vector3(), v3->Data2Vector3(), v4->Data2Vector3()};
}

} // namespace Ostrel::Moxtor
