#pragma once

#include "engine/scene/GameObject.h"

namespace Internal {

/// The first live component of the type, or else a new one that lasts for the whole run.
Ref<Component> FindOrMakeSingleton(const TypeInfo& type);

} // namespace Internal

/// The base of a component of which the run has one, made at its first use below the object "Singleton".
template <class T>
class Singleton : public Component {
public:
    static Ref<T> Instance() {
        static Weak<T> instance;
        if (!instance) instance = Internal::FindOrMakeSingleton(TypeOf<T>()).template As<T>();
        return instance.Lock();
    }
};
