#pragma once

#include "engine/scene/Transform.h"

class Scene;

/// What it takes to end an object that nobody destroys.
enum class Lifetime {
    Scene,       // the unloading of its scene
    AcrossLoads, // the full reset
    WholeRun,    // the end of the program; only for objects made in code
};

/// A named node of a scene's tree, with its components. The scene owns it; a `Ref` to it is a link.
/// Changing a destroyed object logs an error and does nothing.
class GameObject final : public Object {
public:
    static constexpr int LayerCount = 32;

    /// An empty, active object under `parent`, or at the root of the active scene. Under a destroyed parent it is
    /// told to go at once, with an error line.
    static Ref<GameObject> Create(const String& name, const Ref<GameObject>& parent = nullptr);

    /// An object for putting a tree together: nothing in or below it is active until `Wake`.
    static Ref<GameObject> CreateDormant(const String& name);

    /// Brings dormant trees to life together: all turn active, then every `OnCreate` runs, then every `OnEnable`.
    static void Wake(const List<Ref<GameObject>>& roots);

    /// The first active object of this name in all scenes, or none.
    static Ref<GameObject> Find(const String& name);
    static List<Ref<GameObject>> FindAllWithTag(const String& tag);

    String GetName() const { return _name; }
    void SetName(const String& name) { _name = name; }

    /// The names from the root down, "Canvas/Window/Close".
    String GetPath() const;
    String ToString() const override { return _name; }

    String GetTag() const { return _tag; }
    void SetTag(const String& tag) { _tag = tag; }

    /// 0 to 31; cameras choose by it what they draw.
    int GetLayer() const { return _layer; }
    void SetLayer(int layer);
    void SetLayerInTree(int layer);

    /// The object's own switch. Hooks that follow from a change run inside the call.
    bool IsActive() const { return _active; }
    void SetActive(bool active);

    /// Whether the object and all its parents are switched on.
    bool IsActiveInTree() const { return _activeInTree; }

    Ref<Transform> GetTransform() const { return _transform; }
    Ref<Scene> GetScene() const;

    /// A root that outlives its scene leaves it at once. An object below a root stays where it is until its scene is
    /// unloaded, and becomes a root then.
    Lifetime GetLifetime() const { return _lifetime; }
    void SetLifetime(Lifetime lifetime);

    /// The object becomes the last child and keeps its local placement. None makes it a root of its scene.
    Ref<GameObject> GetParent() const { return _parent; }
    void SetParent(const Ref<GameObject>& parent);
    void SetParentKeepingWorldPlace(const Ref<GameObject>& parent);

    /// True for the object itself too.
    bool IsWithin(const Ref<GameObject>& ancestor) const;

    // Children that have been told to go are left out of everything here at once.
    int GetChildCount() const { return static_cast<int>(_children.size()); }
    Ref<GameObject> GetChild(int index) const;

    /// A copy, safe to walk while children come and go.
    List<Ref<GameObject>> GetChildren() const { return {_children.begin(), _children.end()}; }

    /// The children in place, for walks that run no hooks.
    std::span<const Ref<GameObject>> ViewChildren() const { return _children; }

    /// A child by name, or further down by a path such as "Window/Close"; inactive ones count. Else none.
    Ref<GameObject> FindChild(const String& path) const;

    /// The first object of this name anywhere below, parents before their children; inactive ones count.
    Ref<GameObject> FindDescendant(const String& name) const;

    /// Later siblings are drawn in front.
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveToFirst() { SetSiblingIndex(0); }
    void MoveToLast() { SetSiblingIndex(std::numeric_limits<int>::max()); }

    /// On an active object the component's `OnCreate` and `OnEnable` run inside the call.
    template <class T>
    Ref<T> AddComponent() {
        Ref<T> component = New<T>();
        Attach(component);
        return component;
    }

    /// By the full name of its class. Throws `ArgumentError` when that is no component.
    Ref<Component> AddComponent(const String& className);

    /// Adds a component that has been made, and perhaps filled, beforehand.
    void Attach(const Ref<Component>& component);

    /// The transform first, then the others as they were added. In place, for walks that run no hooks.
    std::span<const Ref<Component>> ViewComponents() const { return _components; }

    /// The first component that is a `T` (a class or an interface), or none.
    template <class T>
    Ref<T> GetComponent() const {
        for (const Ref<Component>& component : _components)
            if (Ref<T> match = component->_doomed ? nullptr : component.As<T>()) return match;
        return nullptr;
    }

    Ref<Component> GetComponent(const String& className) const;

    template <class T>
    Ref<T> GetOrAddComponent() {
        const Ref<T> present = GetComponent<T>();
        return present ? present : AddComponent<T>();
    }

    template <class T>
    List<Ref<T>> GetComponents() const {
        List<Ref<T>> found;
        CollectComponents(found);
        return found;
    }

    /// On this object or the nearest above it.
    template <class T>
    Ref<T> GetComponentInParent() const {
        for (const GameObject* object = this; object; object = object->_parent)
            if (Ref<T> match = object->GetComponent<T>()) return match;
        return nullptr;
    }

    /// On this object and below, parents first. `ActiveOnly` leaves out the branches that are switched off below this
    /// object, whatever its own state.
    template <class T>
    List<Ref<T>> GetComponentsInChildren(Search search = Search::ActiveOnly) const {
        List<Ref<T>> found;
        VisitTree(search, [&](const GameObject& object) {
            object.CollectComponents(found);
            return false;
        });
        return found;
    }

    template <class T>
    Ref<T> GetComponentInChildren(Search search = Search::ActiveOnly) const {
        Ref<T> found;
        VisitTree(search, [&](const GameObject& object) { return bool(found = object.GetComponent<T>()); });
        return found;
    }

    /// Takes effect late in the frame, for the children too. Until then the object works and hears messages; only its
    /// parent's children and searches leave it out at once.
    void Destroy();
    void DestroyAfter(float gameSeconds);
    void DestroyChildren();

private:
    friend class Hooks;
    friend class Scenes;
    friend class Transform;

    template <class T, class... Arguments>
    friend Ref<T> New(Arguments&&...);

    enum class Stage : uint8_t { Dormant, Awake, Ending };
    using Objects = std::vector<Ref<GameObject>>;

    explicit GameObject(const String& name);

    template <class T>
    void CollectComponents(const List<Ref<T>>& found) const {
        for (const Ref<Component>& component : _components)
            if (Ref<T> match = component->_doomed ? nullptr : component.As<T>()) found.Add(match);
    }

    /// Parents first, until `visit` gives true.
    bool VisitTree(Search search, auto&& visit) const {
        if (visit(*this)) return true;
        for (const Ref<GameObject>& child : _children)
            if ((child->_active || search == Search::IncludeInactive) && child->VisitTree(search, visit)) return true;
        return false;
    }

    bool RefuseIfDestroyed(const char* call) const;
    Objects& Siblings() const;
    Objects AllChildren() const;
    void MoveTo(GameObject* parent, Scene* scene);
    void FollowActivity();
    void MarkActivity(Objects& changed);
    static void RunActivityHooks(const Objects& changed);
    void End(Objects& ended);
    void Dismantle(Scene& scene);

    String _name;
    String _tag;
    int _layer = 0;
    bool _active = true;
    bool _activeInTree = false;
    bool _doomed = false; // `Destroy` was called
    Stage _stage = Stage::Dormant;
    Lifetime _lifetime = Lifetime::Scene;

    Scene* _scene = nullptr; // only roots know it
    GameObject* _parent = nullptr;
    Objects _children;
    Objects _doomedChildren;
    Ref<Transform> _transform;
    std::vector<Ref<Component>> _components;
};

template <class T>
Ref<T> Component::GetComponent() const {
    return _gameObject->GetComponent<T>();
}

template <class T>
Ref<T> Component::GetComponentInParent() const {
    return _gameObject->GetComponentInParent<T>();
}

template <class T>
Ref<T> Component::GetComponentInChildren(Search search) const {
    return _gameObject->GetComponentInChildren<T>(search);
}

template <class T>
List<Ref<T>> Component::GetComponentsInChildren(Search search) const {
    return _gameObject->GetComponentsInChildren<T>(search);
}
