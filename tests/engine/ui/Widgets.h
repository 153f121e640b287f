#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

inline Ref<GameObject> AddCanvas() {
    return GameObject::Create("Canvas")->AddComponent<Canvas>()->GetGameObject();
}

/// An object that takes touches.
inline Ref<GameObject> AddPanel(const String& name, const Ref<GameObject>& parent, Vector2 size,
                                Vector2 position = {}) {
    const auto panel = GameObject::Create(name, parent);
    panel->GetTransform()->SetSize(size);
    panel->GetTransform()->SetAnchoredPosition(position);
    panel->AddComponent<Image>();
    return panel;
}
