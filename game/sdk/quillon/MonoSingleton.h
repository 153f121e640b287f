#pragma once

#include <mutex>

#include "engine/scene/GameObject.h"

namespace Quillon {

/// What `MonoSingleton` does, for any class.
class MonoSingletons {
public:
    static Ref<Component> FindOrCreate(const String& className);
};

/// The base of a manager of the SDK: it is found or made at its first use, on an object that lasts for the run.
template <class T>
class MonoSingleton : public Component {
public:
    static Ref<T> instance() {
        static std::recursive_mutex _lock;
        static Weak<T> _instance;
        const std::scoped_lock lock(_lock);
        if (!_instance) _instance = MonoSingletons::FindOrCreate(TypeOf<T>().GetFullName()).template As<T>();
        return _instance.Lock();
    }

    static void Initialize() { instance(); }
};

} // namespace Quillon
