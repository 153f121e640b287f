#pragma once

#include "engine/scene/GameObject.h"
#include "game/devtools/remote/wire/PropertyData.h"

// The running game as the desktop sees it. All of it is built anew for each request.

namespace Ostrel::Moxtor {

class GameObjectNode : public WireRecord {
public:
    String Path;
    String Name;
    List<Ref<GameObjectNode>> ChildList;
};

class SceneData : public WireRecord {
public:
    List<Ref<GameObjectNode>> GameObjectList; // the roots
    String SceneName;
};

/// One component, with those of its public members that the desktop can edit.
class ComponentData : public WireRecord {
public:
    /// A graphic is its own material, and shows as a member of this name without children.
    static inline const String MaterialName = "sharedMaterial";

    bool Expanded = false;
    bool CanBeDisabled = false;
    bool Enabled = false;
    String Name;
    String AssemblyName;
    List<Ref<PropertyData>> PropertyDatas;
    int InstanceId = 0;

    ComponentData() = default;
    ComponentData(bool canBeDisabled, bool enabled, const String& name);
    explicit ComponentData(const Ref<Component>& component);

    /// Properties first, then fields. Objects of the game's classes are gone into, each once; of a list, ten items
    /// show.
    void GetProperties(const Ref<Component>& component);

    /// The form in which a value travels.
    static Any GetbySpecialType(const Any& value);

private:
    void SetFromComponet(const Ref<Component>& component);
};

/// One object of a scene.
class InspectorData : public WireRecord {
public:
    bool Enable = false; // its own switch
    String Path;
    List<Ref<ComponentData>> ComponentDatas;
    Ref<EnumData> Layer;

    InspectorData() = default;
    InspectorData(const String& path, const Ref<GameObject>& obj);

    void UpdateAllComponent(const Ref<GameObject>& obj);
    static Ref<EnumData> GetLayersEnum(const Ref<GameObject>& obj);
};

} // namespace Ostrel::Moxtor
