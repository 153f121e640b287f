/*
 * Plays one animation to close and another to open, and reads the curtain's state from two things:
 * whether the figure's object is active, and whether an animation name is still set.
 */
#include "game/ui/curtains/Curtain.h"

#include "engine/anim/Skeleton.h"

Curtain::Curtain(const Ref<Skeleton>& screenFx) : _screenFx(screenFx) {
    _screenFx->Completed.Add(this, &Curtain::OnAnimationEnd);
}

bool Curtain::IsOpen() const {
    return !_screenFx->GetGameObject()->IsActive();
}

bool Curtain::IsClosing() const {
    return _animation == Animaiton_ScreenIn;
}

bool Curtain::IsClosed() const {
    // While it opens the object is active as well, so the empty name is what tells closed from
    // moving.
    return !IsOpen() && _animation.IsEmpty();
}

void Curtain::Close(const Callback<void()>& whenClosed) {
    Play(Animaiton_ScreenIn, whenClosed);
}

void Curtain::Open(const Callback<void()>& whenOpen) {
    Play(Animaiton_ScreenOut, whenOpen);
}

void Curtain::Play(const String& animation, const Callback<void()>& whenThrough) {
    _animation = animation;
    _whenThrough = whenThrough;
    _screenFx->GetGameObject()->SetActive(true);
    _screenFx->Play(animation);
}

void Curtain::OnAnimationEnd(const Ref<TrackEntry>& entry) {
    if (entry->GetName() == Animaiton_ScreenOut) {
        _screenFx->ClearTracks();
        _screenFx->GetGameObject()->SetActive(false);
    }
    // State and callback are cleared before the callback runs. It therefore sees the curtain at
    // rest and may call Open or Close at once, without its new callback being wiped.
    _animation = nullptr;
    std::exchange(_whenThrough, nullptr)();
}
