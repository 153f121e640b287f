/*
 * Finds the component of a given class in the scenes, or makes one on a new object that lasts for
 * the whole run.
 */
#include "game/sdk/quillon/MonoSingleton.h"

#include "engine/scene/Scenes.h"
#include "game/sdk/bridge/BridgeMsg.h"

using GantrelLib::LogUtils;

namespace Quillon {

Ref<Component> MonoSingletons::FindOrCreate(const String& className) {
    // The full name has to be equal, so an instance of a derived class does not count.
    const auto found = Scenes::FindComponents<Component>().FindAll(
        [&](const Ref<Component>& component) { return component->GetType().GetFullName() == className.Str(); });
    // Several are reported but not removed; the first found is used.
    if (found.Count() > 1)
        LogUtils::E("[Singleton] Something went really wrong  - there should never be more than 1 singleton! Reopening "
                    "the scene might fix it.");
    if (!found.IsEmpty()) {
        LogUtils::D("[Singleton] Using instance already created: " + found.First()->GetGameObject()->GetName());
        return found.First();
    }
    const Ref<GameObject> object = GameObject::Create("(singleton) " + className);
    object->SetLifetime(Lifetime::WholeRun);
    LogUtils::D("[Singleton] An instance of " + className + " was needed, and has been created.");
    return object->AddComponent(className);
}

} // namespace Quillon
