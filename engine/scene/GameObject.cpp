/*
 * Keeps the tree of named objects and settles when their components' hooks run. `MoveTo` changes
 * an object's place without running hooks; where activity may change, `FollowActivity` afterwards
 * settles `_activeInTree` down the branch and then runs the hooks of what changed. Destruction
 * takes two steps: `Destroy` moves the object to a doomed list and queues it with `Hooks`, which
 * later has `End` run the last hooks and `Dismantle` unlink the parts. A scene is noted on roots
 * alone, so finding it means climbing the tree.
 */
#include "engine/scene/GameObject.h"

#include "engine/object/Log.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scenes.h"
#include "engine/types/Types.h"

namespace {

// The weak link lets the object go earlier by other means; the task then ends without doing
// anything.
Task DestroyLater(Weak<GameObject> link, float gameSeconds) {
    co_await Seconds(gameSeconds);
    if (link) link->Destroy();
}

float Ratio(float value, float divisor, float fallback) {
    return divisor != 0 ? value / divisor : fallback;
}

} // namespace

GameObject::GameObject(const String& name) : _name(name), _transform(New<Transform>()) {
    // Linked by hand, since `Attach` refuses transforms. It must stay the first component:
    // `RunActivityHooks` skips that place.
    _transform->_gameObject = this;
    _components.push_back(_transform);
}

Ref<GameObject> GameObject::Create(const String& name, const Ref<GameObject>& parent) {
    const Ref<GameObject> object = New<GameObject>(name);
    object->_stage = Stage::Awake;
    if (parent) object->_layer = parent->_layer;
    object->MoveTo(parent.Get(), parent ? nullptr : Scenes::GetActive().Get());
    object->FollowActivity();
    // An identity without a live object means a destroyed parent, as opposed to none given. The
    // new object has then been made as a root, so the caller still gets a valid reference before
    // it goes.
    if (parent.Identity() && !parent) {
        Log::Error("{} cannot be made under a destroyed object", name);
        object->Destroy();
    }
    return object;
}

Ref<GameObject> GameObject::CreateDormant(const String& name) {
    const Ref<GameObject> object = New<GameObject>(name);
    object->MoveTo(nullptr, Scenes::GetActive().Get());
    return object;
}

void GameObject::Wake(const List<Ref<GameObject>>& roots) {
    // One list for all roots: each tree is marked active before the first hook runs, so an
    // `OnCreate` in one tree finds the others active. A root given twice is no longer dormant the
    // second time and is skipped.
    Objects changed;
    for (const Ref<GameObject>& root : roots) {
        if (root->_stage != Stage::Dormant) continue;
        root->_stage = Stage::Awake;
        root->MarkActivity(changed);
    }
    RunActivityHooks(changed);
}

Ref<GameObject> GameObject::Find(const String& name) {
    Ref<GameObject> found;
    for (const Ref<GameObject>& root : Scenes::GetAllRoots())
        root->VisitTree(Search::ActiveOnly, [&](const GameObject& object) {
            // `VisitTree` checks the switches of children but not that of the root it starts from,
            // so `_activeInTree` is tested here too. Once something is found, the visit of each
            // further root stops at its first object.
            if (!found && object._activeInTree && object._name == name) found = const_cast<GameObject*>(&object);
            return bool(found);
        });
    return found;
}

List<Ref<GameObject>> GameObject::FindAllWithTag(const String& tag) {
    List<Ref<GameObject>> found;
    for (const Ref<GameObject>& root : Scenes::GetAllRoots())
        root->VisitTree(Search::ActiveOnly, [&](const GameObject& object) {
            if (object._activeInTree && object._tag == tag) found.Add(const_cast<GameObject*>(&object));
            return false;
        });
    return found;
}

String GameObject::GetPath() const {
    return _parent ? _parent->GetPath() + "/" + _name : _name;
}

void GameObject::SetLayer(int layer) {
    if (layer < 0 || layer >= LayerCount) return Log::Error("{}: there is no layer {}", GetPath(), layer);
    _layer = layer;
}

void GameObject::SetLayerInTree(int layer) {
    SetLayer(layer);
    // A refused layer leaves `_layer` different, and stopping here gives one error line instead of
    // one for each object below.
    if (_layer != layer) return;
    for (const Ref<GameObject>& child : _children) child->SetLayerInTree(layer);
}

void GameObject::SetActive(bool active) {
    if (RefuseIfDestroyed("SetActive") || _active == active) return;
    _active = active;
    FollowActivity();
}

Ref<Scene> GameObject::GetScene() const {
    return _parent ? _parent->GetScene() : _scene;
}

void GameObject::SetLifetime(Lifetime lifetime) {
    if (RefuseIfDestroyed("SetLifetime")) return;
    _lifetime = lifetime;
    // Below a root the lifetime is just noted; the object stays with its parent.
    if (_parent) return;
    Scene* lasting = Scenes::GetLasting().Get();
    const bool outlivesScenes = lifetime != Lifetime::Scene;
    // Moves the root only if it stands on the wrong side. From `AcrossLoads` to `WholeRun`, for
    // example, it stays where it is and keeps its place among its siblings.
    if (outlivesScenes != (_scene == lasting)) MoveTo(nullptr, outlivesScenes ? lasting : Scenes::GetActive().Get());
}

void GameObject::SetParent(const Ref<GameObject>& parent) {
    if (RefuseIfDestroyed("SetParent") || parent.Identity() == _parent) return;
    if (parent.Identity() && !parent) return Log::Error("{} cannot move under a destroyed object", GetPath());
    // A parent from the object's own branch would close a ring, and walks such as `GetPath` would
    // never end.
    if (parent && parent->IsWithin(this)) return Log::Error("{} cannot move under itself", GetPath());

    // Worked out before the move, because `GetScene` climbs through the old parent.
    const Ref<Scene> scene = _lifetime == Lifetime::Scene ? GetScene() : Scenes::GetLasting();
    MoveTo(parent.Get(), parent ? nullptr : scene.Get());
    FollowActivity();
}

void GameObject::SetParentKeepingWorldPlace(const Ref<GameObject>& parent) {
    if (RefuseIfDestroyed("SetParentKeepingWorldPlace")) return;
    Transform& transform = *_transform;
    // The world values must be read before the parent changes, as they depend on it.
    const Vector3 position = transform.GetPosition();
    const Vector3 rotation = transform.GetRotation();
    const Vector3 scale = transform.GetWorldScale();
    const Vector2 size = transform.GetSize();

    SetParent(parent);
    // Read from `_parent` rather than the argument, since `SetParent` may have refused. A world
    // scale of 6 under a parent's 3 becomes a local 2; under a parent's 0 no scale would restore
    // it, so the local one stays.
    const Vector3 outer = _parent ? _parent->_transform->GetWorldScale() : Vector3{1, 1, 1};
    const Vector3 own = transform.GetLocalScale();
    transform.SetLocalScale(
        {Ratio(scale.x, outer.x, own.x), Ratio(scale.y, outer.y, own.y), Ratio(scale.z, outer.z, own.z)});
    transform.SetRotation(rotation);
    transform.SetSize(size);
    // Position comes last and so has the final word over whatever the setters before it shift.
    transform.SetPosition(position);
}

bool GameObject::IsWithin(const Ref<GameObject>& ancestor) const {
    return ancestor == this || (_parent && _parent->IsWithin(ancestor));
}

Ref<GameObject> GameObject::GetChild(int index) const {
    if (index < 0 || index >= GetChildCount())
        throw IndexOutOfRange(fmt::format("{} has {} children and none at {}", GetPath(), GetChildCount(), index));
    return _children[index];
}

Ref<GameObject> GameObject::FindChild(const String& path) const {
    const size_t slash = path.Str().find('/');
    const std::string name = path.Str().substr(0, slash);
    for (const Ref<GameObject>& child : _children) {
        if (child->_name.Str() != name) continue;
        if (slash == std::string::npos) return child;
        // Siblings may share a name: if the first "Window" has no "Close" below it, the next
        // "Window" is tried.
        if (Ref<GameObject> found = child->FindChild(path.Str().substr(slash + 1))) return found;
    }
    return nullptr;
}

Ref<GameObject> GameObject::FindDescendant(const String& name) const {
    for (const Ref<GameObject>& child : _children)
        if (Ref<GameObject> found = child->_name == name ? child : child->FindDescendant(name)) return found;
    return nullptr;
}

int GameObject::GetSiblingIndex() const {
    // A doomed object is no longer in the list that callers count in, so it has no index.
    if (IsDestroyed() || _doomed) return -1;
    const Objects& siblings = Siblings();
    return static_cast<int>(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void GameObject::SetSiblingIndex(int index) {
    if (RefuseIfDestroyed("SetSiblingIndex") || _doomed) return;
    Objects& siblings = Siblings();
    const auto from = siblings.begin() + GetSiblingIndex();
    // Clamping lets `MoveToLast` pass the largest int. Moving A from 0 to 2 in A B C D rotates the
    // first three places and gives B C A D; the order of the others is kept.
    const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (to < from) std::rotate(to, from, from + 1);
    else std::rotate(from, from + 1, to + 1);
}

Ref<Component> GameObject::AddComponent(const String& className) {
    const TypeInfo* type = Types::Find(className);
    if (!type || !type->IsA(TypeOf<Component>())) throw ArgumentError(fmt::format("{} is no component", className));
    const Ref<Component> component = type->Create().As<Component>();
    Attach(component);
    return component;
}

void GameObject::Attach(const Ref<Component>& component) {
    if (component->_gameObject.Identity()) return Log::Error("{} already has an object", component->ToString());
    if (component.As<Transform>()) return Log::Error("{} already has a transform", GetPath());
    // The link is set even if the object turns out to be destroyed; the component is then marked
    // destroyed too and never joins the list.
    component->_gameObject = this;
    if (RefuseIfDestroyed("AddComponent")) return Internal::MarkDestroyed(component.Identity());

    _components.push_back(component);
    // On an inactive object the hooks wait until `RunActivityHooks` finds it switched on.
    if (!_activeInTree) return;
    component->CreateIfDue();
    component->FollowActivity();
}

Ref<Component> GameObject::GetComponent(const String& className) const {
    const TypeInfo* type = Types::Find(className);
    for (const Ref<Component>& component : _components)
        if (type && !component->_doomed && type->Cast(component.Get())) return component;
    return nullptr;
}

void GameObject::Destroy() {
    if (IsDestroyed() || _doomed) return;
    const Ref<GameObject> self = this;
    // `Siblings` chooses its list by `_doomed`, so the object must leave the old list before the
    // flag is set and join the new one after. `self` holds it in between.
    std::erase(Siblings(), self);
    _doomed = true;
    Siblings().push_back(self);
    Hooks::DestroyLate(self);
}

void GameObject::DestroyAfter(float gameSeconds) {
    // Run directly, not through a component's `Start`, so switching the object off does not stop
    // the countdown.
    Tasks::Run(DestroyLater(this, gameSeconds));
}

void GameObject::DestroyChildren() {
    for (const Ref<GameObject>& child : GetChildren()) child->Destroy();
}

bool GameObject::RefuseIfDestroyed(const char* call) const {
    if (IsDestroyed()) Log::Error("{} on the destroyed object {}", call, _name);
    return IsDestroyed();
}

// Needs a parent or a scene; `MoveTo` checks for one before each call.
GameObject::Objects& GameObject::Siblings() const {
    if (_parent) return _doomed ? _parent->_doomedChildren : _parent->_children;
    return _doomed ? _scene->_doomedRoots : _scene->_roots;
}

// A copy that includes the doomed children, since these must end with their parent if it goes
// first.
GameObject::Objects GameObject::AllChildren() const {
    Objects all = _children;
    all.insert(all.end(), _doomedChildren.begin(), _doomedChildren.end());
    return all;
}

// Puts the object last among its new siblings, or outside any tree if both arguments are null. No
// hooks run here.
void GameObject::MoveTo(GameObject* parent, Scene* scene) {
    const Ref<GameObject> self = this;
    if (_parent || _scene) std::erase(Siblings(), self);
    _parent = parent;
    _scene = scene;
    if (_parent || _scene) Siblings().push_back(self);
}

void GameObject::FollowActivity() {
    Objects changed;
    MarkActivity(changed);
    RunActivityHooks(changed);
}

void GameObject::MarkActivity(Objects& changed) {
    const bool activeInTree = _active && _stage == Stage::Awake && (!_parent || _parent->_activeInTree);
    // What lies below depends on this object only through `_activeInTree`, so an unchanged value
    // ends the walk. A parent has to be settled before its children, which also puts parents first
    // in `changed`.
    if (activeInTree == _activeInTree) return;
    _activeInTree = activeInTree;
    changed.emplace_back(this);
    for (const Objects* children : {&_children, &_doomedChildren})
        for (const Ref<GameObject>& child : *children) child->MarkActivity(changed);
}

void GameObject::RunActivityHooks(const Objects& changed) {
    // Who is due is settled before the first hook runs: a part that its parent hides in `OnCreate` still gets its own.
    std::vector<Ref<Component>> woken;
    std::vector<Ref<Component>> hidden;
    for (const Ref<GameObject>& object : changed) {
        auto& components = object->_activeInTree ? woken : hidden;
        components.insert(components.end(), object->_components.begin() + 1, object->_components.end());
    }

    // Tasks stop throughout the hidden branch before the first `OnDisable` runs. `FollowActivity`
    // alone would leave them going.
    for (const Ref<Component>& component : hidden) component->StopAllTasks();
    for (const Ref<Component>& component : hidden) component->FollowActivity();
    for (const Ref<Component>& component : woken) component->CreateIfDue();
    // Activity is looked up again here, so a component whose object was hidden during an
    // `OnCreate` gets no `OnEnable`.
    for (const Ref<Component>& component : woken) component->FollowActivity();
}

void GameObject::End(Objects& ended) {
    // `Ending` makes the object count as inactive, so `OnDisable` runs through the active branch
    // before the first `OnDestroy`.
    _stage = Stage::Ending;
    FollowActivity();
    ended.emplace_back(this);
    // Hooks may add components, hence the index and the fresh size; the temporary `Ref` holds the
    // component while it ends.
    for (size_t i = 0; i < _components.size(); ++i) Ref(_components[i])->End();
    // The children are copied first, as an `OnDestroy` may move one away. The parent check then
    // spares the one that left.
    for (const Ref<GameObject>& child : AllChildren())
        if (child->_parent == this && child->_stage != Stage::Ending) child->End(ended);
}

void GameObject::Dismantle(Scene& scene) {
    MoveTo(nullptr, nullptr);
    for (const Ref<Component>& component : _components) scene.Bury(component);
    scene.Bury(this);
    _components.clear();
    _transform->_gameObject = nullptr; // the object keeps its transform readable, so this link would close a ring
}
