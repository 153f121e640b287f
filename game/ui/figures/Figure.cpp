/*
 * Builds skeleton figures for the widgets, mirrors them, and moves them on by real time while the
 * time scale is 0.
 */
#include "game/ui/figures/Figure.h"

#include "engine/anim/Skeleton.h"
#include "engine/scene/GameObject.h"

Ref<Skeleton> Figure::Create(const Ref<SkeletonData>& data, const String& name, const Ref<GameObject>& parent) {
    const Ref<Skeleton> figure = GameObject::Create(name, parent)->AddComponent<Skeleton>();
    figure->GetGameObject()->SetLayer(parent->GetLayer());
    figure->TakesTouches = false;
    figure->SetData(data);
    figure->SetSkin(SkinName);
    // The caller must start the fade, or the figure stays unseen.
    figure->SetAlpha(0);
    return figure;
}

void Figure::KeepMovingWhilePaused(const Ref<Skeleton>& figure) {
    if (figure && Time::GetScale() == 0) figure->Advance(Time::GetDelta(Clock::Real));
}

void Figure::SetFlip(const Ref<GameObject>& figure, bool flip) {
    // This replaces the whole local scale, not just the sign of x.
    figure->GetTransform()->SetLocalScale({flip ? -1.0f : 1.0f, 1, 1});
}
