#pragma once

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/SizeFitter.h"

namespace Internal {

/// One object as layout sees it, for the length of a call.
class LayoutNode {
public:
    explicit LayoutNode(const GameObject& object);

    LayoutGroup* GetGroup() const { return _group; }

    /// Whether a group above would place the object.
    bool TakesPart() const { return _object->IsActive() && !(_item && _item->Ignored); }
    bool StatesSize(Axis axis) const;

    /// The size that the object asks for under a rule. Its height may depend on the width that it gets.
    float WantedSize(Axis axis, ChildSize rule, float width = 0) const;

    /// Does what the size fitter asks for, if there is one.
    void Fit() const;

    /// `corner` is the upper left one, right and down from that of the parent.
    void Place(Vector2 corner, Vector2 size) const;

private:
    Transform& GetTransform() const;
    const IMeasurable* FindContent() const;

    const GameObject* _object;
    const LayoutItem* _item = nullptr;
    const SizeFitter* _fitter = nullptr;
    LayoutGroup* _group = nullptr;
};

} // namespace Internal
