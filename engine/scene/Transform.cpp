/*
 * Works out places and sizes from anchors, pivot, anchored position and size delta. Each question
 * walks up the parents and ends at the root rectangle, whose size all transforms without a parent
 * share. Setters turn the wanted result back into the stored values, using the parent as it is at
 * that moment.
 */
#include "engine/scene/Transform.h"

#include "engine/scene/GameObject.h"

namespace {

Vector2 rootSize = {1280, 720};

float WithinOneTurn(float degrees) {
    const float turned = std::fmod(degrees, 360.0f);
    // fmod keeps the sign, so -90 becomes 270. The second fmod is for tiny negatives, which
    // rounding would lift to exactly 360; they become 0.
    return turned >= 0 ? turned : std::fmod(turned + 360, 360.0f);
}

Vector3 WithinOneTurn(Vector3 degrees) {
    return {WithinOneTurn(degrees.x), WithinOneTurn(degrees.y), WithinOneTurn(degrees.z)};
}

} // namespace

Vector3 Transform::GetLocalPosition() const {
    return AnchorPointIn(GetParentRect()) + _anchored;
}

void Transform::SetLocalPosition(Vector3 position) {
    _anchored = position - AnchorPointIn(GetParentRect());
}

void Transform::SetLocalRotation(Vector3 degrees) {
    _rotation = WithinOneTurn(degrees);
}

Vector3 Transform::GetPosition() const {
    return GetLocalToWorld().origin;
}

void Transform::SetPosition(Vector3 position) {
    SetLocalPosition(GetParent() ? GetParent()->ToLocal(position) : position);
}

Vector3 Transform::GetRotation() const {
    return GetParent() ? WithinOneTurn(GetParent()->GetRotation() + _rotation) : _rotation;
}

void Transform::SetRotation(Vector3 degrees) {
    SetLocalRotation(GetParent() ? degrees - GetParent()->GetRotation() : degrees);
}

Vector3 Transform::GetWorldScale() const {
    return GetParent() ? GetParent()->GetWorldScale() * _scale : _scale;
}

Vector2 Transform::GetSize() const {
    return _anchorMin == _anchorMax ? _sizeDelta : GetRect().Size();
}

void Transform::SetSize(Vector2 size) {
    // Stretched over a parent 400 wide, a size of 300 is stored as -100.
    _sizeDelta = _anchorMin == _anchorMax ? size : size - GetParentRect().Size() * (_anchorMax - _anchorMin);
}

void Transform::SetWidth(float width) {
    const float heightDelta = _sizeDelta.y;
    // SetSize works on both axes, so the height's delta is put back afterwards.
    SetSize({width, 0});
    _sizeDelta.y = heightDelta;
}

void Transform::SetHeight(float height) {
    const float widthDelta = _sizeDelta.x;
    SetSize({0, height});
    _sizeDelta.x = widthDelta;
}

void Transform::Stretch(Insets margin) {
    _anchorMin = {0, 0};
    _anchorMax = {1, 1};
    // Margins of 10 left and 30 right give a delta of -40. With the pivot in the middle, the
    // anchored x is 10 - 20 = -10. The delta must be set first, as the next line reads it.
    _sizeDelta = {-margin.left - margin.right, -margin.top - margin.bottom};
    SetAnchoredPosition(Vector2{margin.left, margin.bottom} + _sizeDelta * _pivot);
}

Matrix Transform::GetLocalToWorld() const {
    const Transform* parent = GetParent();
    return parent ? parent->GetLocalToWorld() * PlacementIn(parent->GetRect()) : PlacementIn(GetRootRect());
}

Rect Transform::RectIn(Rect parentRect) const {
    const Vector2 size = parentRect.Size() * (_anchorMax - _anchorMin) + _sizeDelta;
    // Puts the pivot at the origin: a width of 100 with pivot 0.25 runs from -25 to 75.
    return {-size.x * _pivot.x, -size.y * _pivot.y, size.x, size.y};
}

Matrix Transform::PlacementIn(Rect parentRect) const {
    return Matrix::Place(AnchorPointIn(parentRect) + _anchored, _rotation, _scale);
}

Rect Transform::GetRootRect() {
    return {-rootSize.x / 2, -rootSize.y / 2, rootSize.x, rootSize.y};
}

void Transform::SetRootSize(Vector2 size) {
    rootSize = size;
}

const Transform* Transform::GetParent() const {
    const GameObject* object = _gameObject.Get();
    return object && object->_parent ? object->_parent->_transform.Get() : nullptr;
}

Rect Transform::GetParentRect() const {
    const Transform* parent = GetParent();
    if (!parent) return GetRootRect();
    // With equal anchors the parent's size does not depend on its own parent, so an empty
    // rectangle will do and the walk up ends here.
    return parent->_anchorMin == parent->_anchorMax ? parent->RectIn({}) : parent->GetRect();
}

Vector3 Transform::AnchorPointIn(Rect parentRect) const {
    // The pivot picks the point between the anchors: anchors 0 and 0.5 with pivot 0.5 give 0.25,
    // which is x = -100 in a parent from -200 to 200.
    return WithZ(parentRect.Min() + parentRect.Size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot));
}
