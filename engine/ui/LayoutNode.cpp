/*
 * Gathers what layout needs to know of one object and turns it into sizes and positions. The
 * constructor looks the components up once, and the other methods work from these pointers, so a
 * node must not outlive the call or a change of the components. A stated size goes before a
 * measured one, and that before the size the object has. `Fit` applies this to an object that
 * stands by itself, while groups read `WantedSize` and then call `Place`.
 */
#include "engine/ui/LayoutNode.h"

namespace Internal {

LayoutNode::LayoutNode(const GameObject& object) : _object(&object) {
    // Every active object comes through here in every frame. A cast to a final class is one comparison, while one to
    // `LayoutGroup` would search the bases.
    for (const Ref<Component>& link : object.ViewComponents().subspan(1)) {
        Component* component = &*link;
        // Disabled components count as absent. If several of a kind are enabled, the last one is
        // kept.
        if (!component->IsEnabled()) continue;
        if (auto* item = dynamic_cast<LayoutItem*>(component)) _item = item;
        else if (auto* fitter = dynamic_cast<SizeFitter*>(component)) _fitter = fitter;
        else if (auto* row = dynamic_cast<HorizontalLayout*>(component)) _group = row;
        else if (auto* column = dynamic_cast<VerticalLayout*>(component)) _group = column;
        else if (auto* grid = dynamic_cast<GridLayout*>(component)) _group = grid;
    }
}

bool LayoutNode::StatesSize(Axis axis) const {
    return _item && Along(axis, {_item->Width, _item->Height}) >= 0;
}

float LayoutNode::WantedSize(Axis axis, ChildSize rule, float width) const {
    if (StatesSize(axis)) return Along(axis, {_item->Width, _item->Height});

    const bool horizontal = axis == Axis::Horizontal;
    const bool fitted = _fitter && (horizontal ? _fitter->FitsWidth : _fitter->FitsHeight);
    // A fitter brings in the content even under `Own`. An object without content falls through to
    // the line below.
    if (const IMeasurable* content = fitted || rule != ChildSize::Own ? FindContent() : nullptr)
        return horizontal ? content->MeasureWidth() : content->MeasureHeight(width);

    // What was handed out before is no wish, or a filling child could never shrink again.
    return rule == ChildSize::Fill ? 0 : Along(axis, GetTransform().GetSize());
}

void LayoutNode::Fit() const {
    if (!_fitter) return;
    Transform& transform = GetTransform();
    if (_fitter->FitsWidth) transform.SetWidth(WantedSize(Axis::Horizontal, ChildSize::Own));
    // The height comes second, since it is measured for the width that was just set.
    if (_fitter->FitsHeight) transform.SetHeight(WantedSize(Axis::Vertical, ChildSize::Own, transform.GetWidth()));
}

// With both anchors in the parent's upper left corner, the size delta is the size itself. The
// position is that of the pivot and counts upwards: corner (10, 20), size (100, 40) and a central
// pivot give (60, -40).
void LayoutNode::Place(Vector2 corner, Vector2 size) const {
    Transform& transform = GetTransform();
    const Vector2 pivot = transform.GetPivot();
    transform.SetAnchorMin({0, 1});
    transform.SetAnchorMax({0, 1});
    transform.SetSizeDelta(size);
    transform.SetAnchoredPosition({corner.x + size.x * pivot.x, -corner.y - size.y * (1 - pivot.y)});
}

Transform& LayoutNode::GetTransform() const {
    // Relies on the transform being the first component, which is also why the searches start at
    // the second.
    return static_cast<Transform&>(*_object->ViewComponents().front());
}

const IMeasurable* LayoutNode::FindContent() const {
    // The group goes first, so an object that also holds another measurable component is sized by
    // its children.
    if (_group) return _group;
    for (const Ref<Component>& component : _object->ViewComponents().subspan(1))
        if (auto* content = dynamic_cast<const IMeasurable*>(&*component); content && component->IsEnabled())
            return content;
    return nullptr;
}

} // namespace Internal
