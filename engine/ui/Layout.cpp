/*
 * Walks object trees from the top down. Each object is fitted if nothing above places it, then its
 * group arranges the children, and only then are these visited, so that they lay out their own
 * content within their final size.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Scenes.h"
#include "engine/ui/LayoutNode.h"

using Internal::LayoutNode;

namespace {

void UpdateTree(const GameObject& object, bool underGroup) {
    const LayoutNode node(object);
    // A child that a group has placed skips its fitter, because the group already asked for the
    // fitted size through `WantedSize`.
    if (!underGroup || !node.TakesPart()) node.Fit();
    if (node.GetGroup()) node.GetGroup()->Arrange();
    for (const Ref<GameObject>& child : object.ViewChildren())
        if (child->IsActive()) UpdateTree(*child, node.GetGroup());
}

bool StandsInGroup(const GameObject& object) {
    return object.GetParent() && LayoutNode(*object.GetParent()).GetGroup() && LayoutNode(object).TakesPart() &&
           object.GetSiblingIndex() >= 0;
}

} // namespace

void Layout::UpdateNow(const Ref<GameObject>& object) {
    if (!object) return;
    if (StandsInGroup(*object)) UpdateNow(object->GetParent());
    else UpdateTree(*object, false);
}

void Layout::Update() {
    for (const Ref<GameObject>& root : Scenes::GetAllRoots())
        if (root->IsActiveInTree()) UpdateTree(*root, false);
}
