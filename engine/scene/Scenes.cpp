/*
 * Keeps the loaded scenes and changes them at fixed points of the frame. Load requests queue up
 * until FinishLoads builds and wakes their objects; Unload marks a scene, and FinishDestruction
 * takes it down. Both hand out an operation that the caller can watch. Destroying objects runs
 * hooks that may make new ones, so emptying a scene and clearing the list repeat until nothing is
 * left that must go. All of this shares the one LoadedScenes that Loaded() returns.
 */
#include "engine/scene/Scenes.h"

#include "engine/object/Log.h"
#include "engine/scene/Blueprint.h"
#include "engine/scene/Hooks.h"

namespace {

// Both the queued request and the operation that the caller holds, so setting `done` in
// FinishLoads is seen by both.
class Loading final : public Operation {
public:
    Loading(const String& name, std::optional<Lifetime> clears) : name(name), clears(clears) {}

    bool IsDone() const override { return done; }

    String name;
    std::optional<Lifetime> clears; // the longest life that ends before the scene comes
    bool done = false;
};

struct LoadedScenes {
    List<Ref<Scene>> all;
    Ref<Scene> active;
    Ref<Scene> lasting = New<Scene>("Lasting");
    std::vector<Ref<Loading>> waiting;
    String first;
};

LoadedScenes& Loaded() {
    // Never deleted, so it can still be used by code that runs while the program exits.
    static auto* loaded = new LoadedScenes;
    return *loaded;
}

class Unloading final : public Operation {
public:
    explicit Unloading(const Ref<Scene>& scene) : _scene(scene) {}

    // The link tests as none once UnloadNow has marked the scene destroyed, even if it is still
    // held somewhere.
    bool IsDone() const override { return !_scene; }

private:
    Weak<Scene> _scene;
};

Ref<Operation> RequestLoad(const String& name, std::optional<Lifetime> clears) {
    return Loaded().waiting.emplace_back(New<Loading>(name, clears));
}

void LoadNow(const Loading& loading) {
    // Read before anything is cleared, so a scene that cannot be loaded leaves the present ones
    // standing.
    const Ref<Internal::Blueprint> blueprint = Internal::Blueprint::Load("Scenes/" + loading.name, ".scene.json");
    if (!blueprint) return Log::Error("The scene {} cannot be loaded", loading.name);
    if (loading.clears) Scenes::Clear(*loading.clears);

    // Looked up after the clearing: if that left no scene, there is none to go back to and the new
    // one stays active. The test for empty comes first because GetActive would make an "Untitled"
    // scene.
    const Ref<Scene> earlier = Loaded().all.IsEmpty() ? nullptr : Scenes::GetActive();
    Loaded().active = Scenes::Create(loading.name);
    GameObject::Wake(blueprint->Build());
    if (earlier) Loaded().active = earlier;
}

} // namespace

Ref<GameObject> Scene::FindRoot(const String& name) const {
    return GetRoots().Find([&](const Ref<GameObject>& root) { return root->GetName() == name; });
}

void Scene::Bury(const Ref<Object>& object) {
    Internal::MarkDestroyed(object.Identity());
    // Sweeping when the vector is full keeps the cost per burial low. If all of 8 links are still
    // held, room for 16 is reserved; if 3 are, the capacity of 8 remains and five more fit before
    // the next sweep. `Identity()` is asked because a destroyed object tests as none even while it
    // is held.
    if (_buried.size() == _buried.capacity()) {
        std::erase_if(_buried, [](const Weak<Object>& link) { return !link.Lock().Identity(); });
        _buried.reserve(2 * _buried.size());
    }
    _buried.emplace_back(object);
}

Ref<Scene> Scenes::Create(const String& name) {
    Loaded().all.Add(New<Scene>(name));
    return Loaded().all.Last();
}

Ref<Operation> Scenes::Load(const String& name) {
    return RequestLoad(name, std::nullopt);
}

Ref<Operation> Scenes::LoadInstead(const String& name) {
    return RequestLoad(name, Lifetime::Scene);
}

Ref<Operation> Scenes::Start(const String& name) {
    // Remembered even if the load fails later, so Restart asks for the same scene again.
    Loaded().first = name;
    return LoadInstead(name);
}

Ref<Operation> Scenes::Restart() {
    return RequestLoad(Loaded().first, Lifetime::AcrossLoads);
}

Ref<Operation> Scenes::Unload(const String& name) {
    const Ref<Scene> oldest =
        Loaded().all.Find([&](const Ref<Scene>& scene) { return scene->_name == name && !scene->_unloadRequested; });
    if (oldest) oldest->_unloadRequested = true;
    else Log::Error("The scene {} cannot be unloaded: it is not loaded", name);
    return New<Unloading>(oldest);
}

Ref<Scene> Scenes::Find(const String& name) {
    const List<Ref<Scene>> named = Loaded().all.FindAll([&](const Ref<Scene>& scene) { return scene->_name == name; });
    return named.IsEmpty() ? nullptr : named.Last();
}

List<Ref<Scene>> Scenes::GetAll() {
    return Loaded().all.Copy();
}

Ref<Scene> Scenes::GetActive() {
    // Chosen when first needed after the active scene has gone. Create adds to the list without
    // making the scene active, hence the assignment.
    if (!Loaded().active) Loaded().active = Loaded().all.IsEmpty() ? Create("Untitled") : Loaded().all.Last();
    return Loaded().active;
}

void Scenes::SetActive(const Ref<Scene>& scene) {
    // The lasting scene is not in this list, so it is refused too.
    if (!Loaded().all.Contains(scene)) return Log::Error("Only a loaded scene can become the active one");
    Loaded().active = scene;
}

Ref<Scene> Scenes::GetLasting() {
    return Loaded().lasting;
}

List<Ref<GameObject>> Scenes::GetAllRoots() {
    const List<Ref<GameObject>> roots = GetLasting()->GetRoots();
    for (const Ref<Scene>& scene : Loaded().all) roots.AddRange(scene->GetRoots());
    return roots;
}

void Scenes::FinishLoads() {
    // The queue is taken away first: a load requested by a hook during this loop waits for the
    // next call instead of growing the vector being walked.
    for (const Ref<Loading>& loading : std::exchange(Loaded().waiting, {})) {
        LoadNow(*loading);
        loading->done = true;
    }
}

void Scenes::ForgetLoads() {
    Loaded().waiting.clear();
    Loaded().first = nullptr;
}

void Scenes::FinishDestruction() {
    Hooks::DestroyDoomed();
    // Searched afresh each time, as hooks run by UnloadNow may create scenes or mark more of them.
    while (const Ref<Scene> scene = Loaded().all.Find([](const Ref<Scene>& scene) { return scene->_unloadRequested; }))
        UnloadNow(scene);
}

void Scenes::Clear(Lifetime longest) {
    // Hooks may make objects, and with them a scene, while everything is going.
    do {
        while (!Loaded().all.IsEmpty()) UnloadNow(Ref(Loaded().all.First()));
        if (longest != Lifetime::Scene) Empty(*GetLasting(), longest);
    } while (!Loaded().all.IsEmpty());
}

void Scenes::UnloadNow(const Ref<Scene>& scene) {
    // Emptied while still listed, so hooks that run during the destruction can find the scene.
    Empty(*scene, Lifetime::Scene);
    Loaded().all.Remove(scene);
    if (Loaded().active == scene) Loaded().active = nullptr;
    Internal::MarkDestroyed(scene.Identity());
}

void Scenes::Empty(Scene& scene, Lifetime longest) {
    const auto mustGo = [&](const Ref<GameObject>& root) { return root->_lifetime <= longest; };
    do {
        // GetRoots returns a new list, so rescuing and destroying may change the scene's roots
        // during the loop. Survivors must leave before their root is destroyed, or they would go
        // with it.
        for (const Ref<GameObject>& root : scene.GetRoots().FindAll(mustGo)) {
            RescueSurvivors(*root, longest);
            root->Destroy();
        }
        Hooks::DestroyDoomed();
    } while (scene.GetRoots().Exists(mustGo));

    // By now the roots that had to go are gone. Buried objects that somebody still holds are
    // handed to Retire; the others need nothing more.
    for (const Weak<Object>& link : std::exchange(scene._buried, {}))
        if (const Ref<Object> held = link.Lock(); held.Identity()) Internal::Retire(held.Identity());
}

void Scenes::RescueSurvivors(GameObject& object, Lifetime longest) {
    for (const Ref<GameObject>& child : object.GetChildren()) {
        // A survivor becomes a root and takes its whole subtree along, so the search goes deeper
        // just below children that must go.
        if (child->_lifetime > longest) child->SetParentKeepingWorldPlace(nullptr);
        else RescueSurvivors(*child, longest);
    }
}
