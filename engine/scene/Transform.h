#pragma once

#include "engine/math/Geometry.h"
#include "engine/scene/Component.h"

/// Where an object stands in its parent, and the rectangle that it takes up there. Every object has one.
///
/// The anchors are two points of the parent's rectangle, (0, 0) its lower left corner and (1, 1) its upper right one.
/// The own rectangle is as large as the space between them plus the size delta, and its pivot lies at the anchored
/// position from the matching point of that space. With the defaults (anchors and pivot in the middle, no size) this
/// is an ordinary position, which is all that objects of the world need. Nothing is cached: every answer is current.
class Transform final : public Component {
public:
    /// Of the pivot, from the parent's pivot.
    Vector3 GetLocalPosition() const;
    void SetLocalPosition(Vector3 position);

    /// Degrees about x, y and z; they read back from 0 up to 360.
    Vector3 GetLocalRotation() const { return _rotation; }
    void SetLocalRotation(Vector3 degrees);

    Vector3 GetLocalScale() const { return _scale; }
    void SetLocalScale(Vector3 scale) { _scale = scale; }

    /// In the world.
    Vector3 GetPosition() const;
    void SetPosition(Vector3 position);

    /// The sum along the parents, which is exact as long as everything turns about one axis.
    Vector3 GetRotation() const;
    void SetRotation(Vector3 degrees);

    /// The product along the parents. A negative x means mirrored.
    Vector3 GetWorldScale() const;

    Vector2 GetAnchorMin() const { return _anchorMin; }
    void SetAnchorMin(Vector2 anchor) { _anchorMin = anchor; }
    Vector2 GetAnchorMax() const { return _anchorMax; }
    void SetAnchorMax(Vector2 anchor) { _anchorMax = anchor; }
    Vector2 GetPivot() const { return _pivot; }
    void SetPivot(Vector2 pivot) { _pivot = pivot; }
    Vector2 GetAnchoredPosition() const { return _anchored.XY(); }
    void SetAnchoredPosition(Vector2 position) { _anchored = WithZ(position, _anchored.z); }
    Vector2 GetSizeDelta() const { return _sizeDelta; }
    void SetSizeDelta(Vector2 delta) { _sizeDelta = delta; }

    /// The size as it comes out, whatever the anchors. Setting it keeps the pivot where it is.
    Vector2 GetSize() const;
    void SetSize(Vector2 size);
    float GetWidth() const { return GetSize().x; }
    void SetWidth(float width);
    float GetHeight() const { return GetSize().y; }
    void SetHeight(float height);

    /// Fills the parent's rectangle but for a margin.
    void Stretch(Insets margin = {});

    /// The rectangle in the object's own space, whose origin is the pivot.
    Rect GetRect() const { return RectIn(GetParentRect()); }

    Matrix GetLocalToWorld() const;
    Vector3 ToWorld(Vector3 localPoint) const { return GetLocalToWorld().Apply(localPoint); }
    Vector3 ToLocal(Vector3 worldPoint) const { return GetLocalToWorld().Unapply(worldPoint); }

    // For walks from the root down, which have the parent's rectangle at hand.
    Rect RectIn(Rect parentRect) const;
    Matrix PlacementIn(Rect parentRect) const;

    /// What an object without a parent stretches over: the canvas, so that a screen knows its size in `OnCreate`,
    /// before it has been attached.
    static Rect GetRootRect();
    static void SetRootSize(Vector2 size);

private:
    const Transform* GetParent() const;
    Rect GetParentRect() const;
    Vector3 AnchorPointIn(Rect parentRect) const;

    Vector3 _anchored;
    Vector3 _rotation;
    Vector3 _scale = {1, 1, 1};
    Vector2 _anchorMin = {0.5f, 0.5f};
    Vector2 _anchorMax = {0.5f, 0.5f};
    Vector2 _pivot = {0.5f, 0.5f};
    Vector2 _sizeDelta;
};
