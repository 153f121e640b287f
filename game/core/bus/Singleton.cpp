/*
 * Finds or builds the component behind `Singleton<T>::Instance()`, which caches the result weakly
 * and comes back here once it has gone.
 */
#include "game/core/bus/Singleton.h"

#include "engine/object/Log.h"
#include "engine/scene/Scenes.h"

namespace {

Ref<GameObject> CreateLasting(const String& name, const Ref<GameObject>& parent) {
    const Ref<GameObject> object = GameObject::Create(name, parent);
    object->SetLifetime(Lifetime::WholeRun);
    return object;
}

} // namespace

Ref<Component> Internal::FindOrMakeSingleton(const TypeInfo& type) {
    // `IsA` also accepts derived types, so a subclass already in a scene serves as the instance.
    const auto live = Scenes::FindComponents<Component>().FindAll(
        [&](const Ref<Component>& component) { return component->GetType().IsA(type); });
    if (live.Count() > 1)
        Log::Error("[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                   "Reopenning the scene might fix it.");
    if (!live.IsEmpty()) return live.First();

    Ref<GameObject> holder = GameObject::Find("Singleton");
    // The holder lasts for the whole run too, like the children placed below it.
    if (!holder) holder = CreateLasting("Singleton", nullptr);
    return CreateLasting(type.GetName(), holder)->AddComponent(type.GetFullName());
}
