#pragma once

#include "engine/object/Log.h"
#include "engine/scene/GameObject.h"

namespace Internal {
class Blueprint;
}

/// A tree of objects to make copies of, or none. demo/content/README.md tells how one is written.
class Template {
public:
    Template() = default;
    Template(std::nullptr_t) {}
    explicit Template(const Ref<Internal::Blueprint>& blueprint) : _blueprint(blueprint) {}

    /// None, without a word, when there is no such file.
    static Template Load(const String& path);

    explicit operator bool() const { return bool(_blueprint); }
    bool operator==(const Template&) const = default;

    /// That of its root object.
    String GetName() const;

    /// The copy comes alive on its own, under `name` if one is given, and is then attached, keeping its local
    /// placement. Copying none is logged and gives none. Under a destroyed parent the copy is told to go at once, with
    /// an error line.
    Ref<GameObject> Instantiate(const Ref<GameObject>& parent = nullptr, const String& name = nullptr) const;

private:
    Ref<Internal::Blueprint> _blueprint;
};

/// A copy of a template, or with `Instantiate<Row>(...)` that component of the copy's root.
template <class T = GameObject>
Ref<T> Instantiate(const Template& original, const Ref<GameObject>& parent = nullptr, const String& name = nullptr) {
    const Ref<GameObject> copy = original.Instantiate(parent, name);
    if constexpr (std::is_same_v<T, GameObject>) {
        return copy;
    } else {
        const Ref<T> component = copy ? copy->GetComponent<T>() : nullptr;
        if (copy && !component) Log::Error("The template {} has no {}", original.GetName(), TypeOf<T>().GetName());
        return component;
    }
}
