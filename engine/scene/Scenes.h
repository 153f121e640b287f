#pragma once

#include "engine/scene/GameObject.h"

/// A named set of root objects that are unloaded together. A link to an unloaded scene tests as none.
class Scene final : public Object {
public:
    explicit Scene(const String& name) : _name(name) {}

    String GetName() const { return _name; }
    List<Ref<GameObject>> GetRoots() const { return {_roots.begin(), _roots.end()}; }

    /// Active or not; none when there is no root of this name.
    Ref<GameObject> FindRoot(const String& name) const;

private:
    friend class GameObject;
    friend class Hooks;
    friend class Scenes;

    void Bury(const Ref<Object>& object);

    String _name;
    std::vector<Ref<GameObject>> _roots;
    std::vector<Ref<GameObject>> _doomedRoots;
    std::vector<Weak<Object>> _buried; // destroyed, but perhaps still held; they go with the scene
    bool _unloadRequested = false;
};

/// The loaded scenes. Two may share a name: looking up takes the newest, unloading the oldest.
class Scenes {
public:
    /// An empty scene beside the others.
    static Ref<Scene> Create(const String& name);

    // A load reads "Scenes/<name>" at the start of the next frame, and its objects are live before it is done.
    // A scene that is missing is logged and changes nothing; its operation ends all the same.

    /// Beside the loaded scenes. The new one is the active scene only while its objects come alive.
    static Ref<Operation> Load(const String& name);

    /// In place of all loaded scenes, which are first destroyed completely.
    static Ref<Operation> LoadInstead(const String& name);

    /// Begins the run with its first scene.
    static Ref<Operation> Start(const String& name);

    /// The full reset: only what lives for the whole run stays, and the first scene is loaded anew.
    static Ref<Operation> Restart();

    /// The scene goes late in this frame. An unknown name is logged, and the operation is done at once.
    static Ref<Operation> Unload(const String& name);

    static Ref<Scene> Find(const String& name);

    /// Oldest first, without the lasting scene.
    static List<Ref<Scene>> GetAll();

    /// Where new objects go. When it is unloaded the newest scene takes over; when there is none, one is made.
    static Ref<Scene> GetActive();
    static void SetActive(const Ref<Scene>& scene);

    /// The home of the objects that outlive scene loads.
    static Ref<Scene> GetLasting();

    /// The roots of all scenes, those of the lasting one first.
    static List<Ref<GameObject>> GetAllRoots();

    template <class T>
    static List<Ref<T>> FindComponents(Search search = Search::ActiveOnly) {
        List<Ref<T>> found;
        for (const Ref<GameObject>& root : GetAllRoots())
            if (root->IsActiveInTree() || search == Search::IncludeInactive)
                found.AddRange(root->GetComponentsInChildren<T>(search));
        return found;
    }

    // The rest is for the frame itself, and must not be called from a hook or a task.

    /// Carries out the loads that were asked for before this frame, in their order.
    static void FinishLoads();

    /// Forgets the loads that wait, and which scene is the first.
    static void ForgetLoads();

    /// Destroys what has been told to go, and unloads the scenes that have been.
    static void FinishDestruction();

    /// Unloads every scene at once, and destroys the lasting objects that live no longer than `longest`.
    static void Clear(Lifetime longest);

private:
    static void UnloadNow(const Ref<Scene>& scene);
    static void Empty(Scene& scene, Lifetime longest);
    static void RescueSurvivors(GameObject& object, Lifetime longest);
};
