/*
 * Carries one slot through its cycle of being bound to an item, drawn, and freed again, and fades
 * its graphics in and out. `ReadyShow` collects the graphics that `Show` and `Hide` then work on,
 * so it has to run before them.
 */
#include "game/ui/lists/UIListItemBase.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/RichLabel.h"

void UIListItemBase::Set(int index, const Any& data) {
    GetGameObject()->SetActive(true);
    Index = index;
    _data = data;
    UpdateInfo();
}

void UIListItemBase::Reset() {
    GetGameObject()->SetActive(false);
    // A negative index is how `UIListBase::Recycle` recognises a slot it may bind again.
    Index = -1;
    ResetImpl();
}

void UIListItemBase::ReadyShow() {
    _fadeGraphics = GetComponentsInChildren<Graphic>().FindAll([](const Ref<Graphic>& graphic) {
        return (graphic.As<Image>() || graphic.As<RichLabel>()) && graphic->GetAlpha() > 0;
    });
    for (const Ref<Graphic>& graphic : _fadeGraphics) graphic->SetAlpha(0);
}

void UIListItemBase::Show() {
    for (const Ref<Graphic>& graphic : _fadeGraphics) Tween::Fade(graphic, 1, FadeInOutDuration);
}

void UIListItemBase::Hide() {
    for (const Ref<Graphic>& graphic : _fadeGraphics) {
        // Ends a fade-in still running, which would otherwise pull against this fade-out.
        Tween::StopAllOf(graphic);
        Tween::Fade(graphic, 0, FadeInOutDuration);
    }
}

void UIListItemBase::UpdateInfo() {}

void UIListItemBase::ResetImpl() {}
