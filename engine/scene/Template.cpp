/*
 * Makes live copies of a blueprint: the objects are built, named and woken, and then attached to
 * the parent.
 */
#include "engine/scene/Template.h"

#include "engine/scene/Blueprint.h"

Template Template::Load(const String& path) {
    return Template(Internal::Blueprint::Load(path, ".template.json"));
}

String Template::GetName() const {
    return _blueprint ? _blueprint->GetName() : nullptr;
}

Ref<GameObject> Template::Instantiate(const Ref<GameObject>& parent, const String& name) const {
    if (!_blueprint) {
        Log::Error("There is no template to copy{}", parent ? " under " + parent->GetPath() : "");
        return nullptr;
    }
    // The layer is passed in here because the copy is attached after it wakes.
    const List<Ref<GameObject>> roots = _blueprint->Build(parent ? parent->GetLayer() : 0);
    if (roots.IsEmpty()) return nullptr;

    const Ref<GameObject> copy = roots.First();
    // Before Wake, so that hooks already see the new name.
    if (!name.IsNone()) copy->SetName(name);
    GameObject::Wake(roots);
    if (parent.Identity()) copy->SetParent(parent);
    if (parent.Identity() && !parent) copy->Destroy(); // refused, it would stay behind as a root
    return copy;
}
