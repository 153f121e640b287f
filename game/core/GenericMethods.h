#pragma once

#include "engine/scene/Component.h"

class Table_Manager;

/// Twins of other classes' generic methods for patches, which can make no instance of a template. They take the name of
/// the type first, and then the object whose method it is; for the searches that is a component or its object.
class GenericMethods {
public:
    static Ref<Component> GetOrAddComponent(const String& className, const Ref<Object>& owner);
    static List<Ref<Component>> GetComponents(const String& className, const Ref<Object>& owner);
    static Ref<Component> GetComponentInParent(const String& className, const Ref<Object>& owner);
    static Ref<Component> GetComponentInChildren(const String& className, const Ref<Object>& owner, Search search);
    static List<Ref<Component>> GetComponentsInChildren(const String& className, const Ref<Object>& owner,
                                                        Search search);
    static List<Ref<Component>> FindComponents(const String& className, Search search);

    static Any GetLastData(const String& rowType, const Ref<Table_Manager>& tables);

    static List<Any> GetListOfEnum(const String& enumName);
    static Any StringToEnum(const String& enumName, const String& stringValue);
};
