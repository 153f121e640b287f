#pragma once

#include "engine/math/Color.h"
#include "engine/math/Geometry.h"
#include "game/devtools/remote/wire/MessagePack.h"

// One member of an inspected object, and the forms in which its value travels to the desktop and back. The desktop
// knows more forms than the engine has types: each `Data2` gives what stands for that form here.

namespace Ostrel::Moxtor {

enum class PropertyType { Field, Property, Method };

class PropertyData : public WireRecord {
public:
    String Name;
    Any Value; // none for a list and for an object, which have children instead
    PropertyType PType = PropertyType::Field;
    String TypeName;
    bool IsEnum = false;
    bool IsMask = false;
    List<Ref<PropertyData>> ChildList = nullptr;
    bool Expanded = false;

    PropertyData() = default;
    PropertyData(const String& name, const Any& value, const String& typeName, PropertyType ptype, bool isEnum,
                 bool isMask);
    PropertyData(const String& name, const List<Ref<PropertyData>>& childList, const String& typeName,
                 PropertyType ptype);

    /// As the engine takes it. Throws when `Value` is not what `TypeName` promises.
    Any GetValue() const;

    String ToString() const override;
};

/// A choice among named numbers.
class EnumData : public WireRecord {
public:
    int SelectedValue = 0;
    Map<String, int> Name2Value;

    EnumData() = default;
    EnumData(int selectedValue, const Map<String, int>& name2Value);

    List<String> GetOptions() const;

    /// -1 when the value has no name.
    int GetSelected() const;
    void ChangeSelected(int index);
};

/// A bit for each layer of objects.
class MaskData : public WireRecord {
public:
    int MaskValue = 0;
    Map<int, String> Bit2Name; // empty for a layer without a name

    static Ref<MaskData> GetLayersMask(int maskValue);
    List<String> GetOptions() const;
};

class Vector2Data : public WireRecord {
public:
    float x = 0;
    float y = 0;

    Vector2Data() = default;
    explicit Vector2Data(Vector2 vector) : x(vector.x), y(vector.y) {}
    Vector2 Data2Vector2() const { return {x, y}; }
};

class Vector3Data : public WireRecord {
public:
    float x = 0;
    float y = 0;
    float z = 0;

    Vector3Data() = default;
    explicit Vector3Data(Vector3 vector) : x(vector.x), y(vector.y), z(vector.z) {}
    Vector3 Data2Vector3() const { return {x, y, z}; }
};

/// A column of a matrix, or insets from the left round to the bottom.
class Vector4Data : public WireRecord {
public:
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    Vector4Data() = default;
    Vector4Data(Vector3 vector, float w) : x(vector.x), y(vector.y), z(vector.z), w(w) {}
    explicit Vector4Data(Insets insets) : x(insets.left), y(insets.top), z(insets.right), w(insets.bottom) {}
    Vector3 Data2Vector3() const { return {x, y, z}; }
    Insets Data2Vector4() const { return {x, y, z, w}; }
};

/// A rotation, which the engine keeps as degrees about x, y and z.
class QuaternionData : public WireRecord {
public:
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    QuaternionData() = default;
    explicit QuaternionData(Vector3 degrees);
    /// Its length does not matter; four zeros turn nothing.
    Vector3 Data2Quaternion() const;
    Insets Data2Vector4() const { return {x, y, z, w}; }
};

class ColorData : public WireRecord {
public:
    float R = 0;
    float G = 0;
    float B = 0;
    float A = 0;

    ColorData() = default;
    explicit ColorData(Color color) : R(color.r), G(color.g), B(color.b), A(color.a) {}
    Color Data2Color() const { return {R, G, B, A}; }
};

class Color32Data : public WireRecord {
public:
    uint8_t R = 0;
    uint8_t G = 0;
    uint8_t B = 0;
    uint8_t A = 0;

    Color32Data() = default;
    explicit Color32Data(Color color);
    Color Data2Color32() const { return {R / 255.0f, G / 255.0f, B / 255.0f, A / 255.0f}; }
};

class RectData : public WireRecord {
public:
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    RectData() = default;
    explicit RectData(Rect rect) : x(rect.x), y(rect.y), width(rect.width), height(rect.height) {}
    Rect Data2Rect() const { return {x, y, width, height}; }
};

/// A box. The engine's bounds are flat, so its depth is not taken back.
class BoundsData : public WireRecord {
public:
    Ref<Vector3Data> Center;
    Ref<Vector3Data> Size;

    BoundsData() = default;
    explicit BoundsData(Rect bounds);
    Rect Data2Bounds() const;
};

/// By columns. The engine's matrices have no perspective, so the last row is not taken back.
class Matrix4x4Data : public WireRecord {
public:
    Ref<Vector4Data> v1;
    Ref<Vector4Data> v2;
    Ref<Vector4Data> v3;
    Ref<Vector4Data> v4;

    Matrix4x4Data() = default;
    explicit Matrix4x4Data(const Matrix& matrix);
    Matrix Data2Matrix4x4() const;
};

} // namespace Ostrel::Moxtor
