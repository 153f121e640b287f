#pragma once

#include "engine/scene/Scenes.h"
#include "game/devtools/remote/InspectorData.h"
#include "game/devtools/remote/wire/BaseJsonRpcEndpoint.h"

namespace Ostrel::Moxtor {

/// Lets one peer browse and change the objects of the scenes. A path is one of the last tree that it was sent:
/// "Scene/Parent/Name", and "Scene/Parent/Name___1" for the next of that name.
class RemoteGameObject : public Object, public IMarkedMethods {
public:
    explicit RemoteGameObject(const Ref<BaseJsonRpcEndpoint>& rpcEndpoint);

    List<MoxtorRpcAttribute> GetRpcMarks() const override;

    void OnUpdateGameObject();
    void OnUpdateInspector(const String& path);

    /// `propertyPath` leads from the component through public members and list indexes, as in "Stats.Levels.3".
    /// Where it leads to a material, `data` names the graphic's member; a "Texture" is the name of a loaded picture.
    void OnChangeProperty(const String& gameObjectPath, const String& propertyPath, int instanceId,
                          const Ref<PropertyData>& data);
    void OnEnableGameObject(const String& path, bool enable);
    void OnChangeLayer(const String& path, int layer);

private:
    List<Ref<GameObjectNode>> GetGameObjectList(const Ref<Scene>& scene);
    Ref<GameObjectNode> Dfs(const String& path, const Ref<GameObject>& go);

    /// None, with an error line, for an unknown path and for an object that has been destroyed since.
    Ref<GameObject> Find(const String& path) const;
    static void ChangeProperty(Any father, const String& propertyPath, const Ref<PropertyData>& data);

    Weak<BaseJsonRpcEndpoint> RpcEndpoint;
    Map<String, Ref<GameObject>> m_Path2GameObjects;
};

} // namespace Ostrel::Moxtor
