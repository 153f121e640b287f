#pragma once

#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tests/support/ScreenStage.h"
#include "tests/support/Templates.h"

/// One of the common widgets, on a canvas of its own.
template <class T>
Ref<T> ShowWidget(const String& name) {
    return ShowTemplate("UI/Widgets/" + name)->GetComponent<T>();
}

/// From a template's source text.
template <class T>
Ref<T> MakeWidget(std::string_view source) {
    return Instantiate(TemplateFrom(source))->GetComponentInChildren<T>(Search::IncludeInactive);
}

inline bool IsShown(const Ref<GameObject>& object) {
    return object->IsActiveInTree();
}

inline bool IsShown(const Ref<Component>& component) {
    return IsShown(component->GetGameObject());
}

/// The names of the children that are switched on, with spaces between them.
inline std::string ShownChildren(const Ref<GameObject>& parent) {
    std::vector<String> names;
    for (const Ref<GameObject>& child : parent->GetChildren())
        if (child->IsActive()) names.push_back(child->GetName());
    return fmt::format("{}", fmt::join(names, " "));
}
