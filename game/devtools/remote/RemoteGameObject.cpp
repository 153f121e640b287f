#include "game/devtools/remote/RemoteGameObject.h"

#include "engine/files/Resources.h"
#include "engine/object/Log.h"
#include "engine/text/Strings.h"
#include "engine/types/Members.h"
#include "engine/ui/Graphic.h"

namespace Ostrel::Moxtor {

namespace {

/// What one step of a path names in a list or an object.
class Member {
public:
    Member(const Any& owner, const String& step) : _owner(owner) {
        if (!owner) throw ArgumentError(fmt::format("there is nothing to hold {}", step));
        if (const Ref<UntypedList> list = owner.As<UntypedList>()) {
            const std::optional<int> index = Strings::ParseInt(step);
            if (!index) throw FormatError(fmt::format("{} is no index", step));
            _item = list->ItemAddress(*index);
            return;
        }
        _property = owner.GetType()->FindProperty(step);
        if (const FieldInfo* field = owner.GetType()->FindField(step); field && field->IsPublic()) _field = field;
    }

    bool Exists() const { return _item || _property || _field; }

    Any Get() const {
        if (_item) return _owner.GetType()->GetElement()->Box(_item);
        return _property ? _property->Get(_owner) : _field->Get(_owner);
    }

    /// Not for an item of a list.
    const TypeInfo& GetType() const { return _property ? _property->GetType() : _field->GetType(); }

    void ModifyValue(const Any& value) const {
        if (_item) _owner.GetType()->GetElement()->Unbox(value, _item);
        else if (_property) _property->Set(_owner, value);
        else _field->Set(_owner, value);
    }

private:
    Any _owner;
    void* _item = nullptr;
    const PropertyInfo* _property = nullptr;
    const FieldInfo* _field = nullptr;
};

/// The member says whether the picture is wanted as a texture or as a sprite.
void ModifyTexture(const Member& property, const String& textureName) {
    const Ref<Asset> picture = Resources::GetLoaded().Find([&](const Ref<Asset>& asset) {
        return asset->GetName() == textureName && asset->GetType() == property.GetType();
    });
    if (picture) property.ModifyValue(picture);
}

void ModifyMaterial(const Ref<Graphic>& mat, const PropertyData& data) {
    const Member property(mat, data.Name);
    if (!property.Exists()) return;
    if (data.TypeName == "Texture") ModifyTexture(property, data.Value.ToString());
    else if (List<String>{"Color", "Vector4", "Single"}.Contains(data.TypeName)) property.ModifyValue(data.GetValue());
}

} // namespace

RemoteGameObject::RemoteGameObject(const Ref<BaseJsonRpcEndpoint>& rpcEndpoint) : RpcEndpoint(rpcEndpoint) {}

List<MoxtorRpcAttribute> RemoteGameObject::GetRpcMarks() const {
    return {
        {"OnUpdateGameObject"}, {"OnUpdateInspector"}, {"OnChangeProperty"}, {"OnEnableGameObject"}, {"OnChangeLayer"}};
}

void RemoteGameObject::OnUpdateGameObject() {
    m_Path2GameObjects = {};
    const List<Ref<Scene>> scenes = Scenes::GetAll();
    scenes.Insert(0, Scenes::GetLasting());
    const List<Ref<SceneData>> trees;
    for (const Ref<Scene>& scene : scenes) {
        trees.Add(New<SceneData>());
        trees.Last()->SceneName = scene->GetName();
        trees.Last()->GameObjectList = GetGameObjectList(scene);
    }
    RpcEndpoint->Call("OnDisplayAllGO", {trees});
}

List<Ref<GameObjectNode>> RemoteGameObject::GetGameObjectList(const Ref<Scene>& scene) {
    const List<Ref<GameObjectNode>> trees;
    for (const Ref<GameObject>& root : scene->GetRoots()) trees.Add(Dfs(scene->GetName(), root));
    return trees;
}

Ref<GameObjectNode> RemoteGameObject::Dfs(const String& path, const Ref<GameObject>& go) {
    const auto node = New<GameObjectNode>();
    node->Name = go->GetName();
    const String plainPath = path + "/" + node->Name;
    node->Path = plainPath;
    for (int twin = 1; !m_Path2GameObjects.TryAdd(node->Path, go); ++twin)
        node->Path = fmt::format("{}___{}", plainPath, twin);
    for (const Ref<GameObject>& child : go->GetChildren()) node->ChildList.Add(Dfs(node->Path, child));
    return node;
}

void RemoteGameObject::OnUpdateInspector(const String& path) {
    if (!m_Path2GameObjects.ContainsKey(path)) return;
    const Ref<GameObject> target = m_Path2GameObjects[path];
    if (!target) return RpcEndpoint->Call("OnErrorPopup", {"failed to update inspector, target is null..."});
    if (!Guarded([&] { RpcEndpoint->Call("OnDisplayInspector", {New<InspectorData>(path, target)}); }))
        OnUpdateGameObject();
}

void RemoteGameObject::OnChangeProperty(const String& gameObjectPath, const String& propertyPath, int instanceId,
                                        const Ref<PropertyData>& data) {
    if (!m_Path2GameObjects.ContainsKey(gameObjectPath)) return;
    const Ref<GameObject> target = Find(gameObjectPath);
    if (!target) return OnUpdateGameObject();
    const Ref<Component> component = target->GetComponents<Component>().Find(
        [&](const Ref<Component>& each) { return each->GetInstanceId() == instanceId; });
    if (!component) throw ArgumentError(fmt::format("{} has no component {}", gameObjectPath, instanceId));
    ChangeProperty(component, propertyPath, data);
}

void RemoteGameObject::ChangeProperty(Any father, const String& propertyPath, const Ref<PropertyData>& data) {
    const List<String> steps = Strings::Split(propertyPath, ".");
    for (int index = 0; index < steps.Count(); ++index) {
        if (const auto graphic = father.As<Graphic>(); graphic && steps[index] == ComponentData::MaterialName)
            return ModifyMaterial(graphic, *data);
        const Member member(father, steps[index]);
        if (!member.Exists()) return Log::Info("Error!");
        if (index + 1 < steps.Count()) father = member.Get();
        else member.ModifyValue(data->GetValue());
    }
}

void RemoteGameObject::OnEnableGameObject(const String& path, bool enable) {
    if (const Ref<GameObject> target = Find(path)) target->SetActive(enable);
}

void RemoteGameObject::OnChangeLayer(const String& path, int layer) {
    if (const Ref<GameObject> target = Find(path)) target->SetLayer(layer);
}

Ref<GameObject> RemoteGameObject::Find(const String& path) const {
    const Ref<GameObject> target = m_Path2GameObjects.Get(path);
    if (!target) Log::Error("There is no object at {}", path);
    return target;
}

} // namespace Ostrel::Moxtor
