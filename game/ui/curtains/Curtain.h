#pragma once

#include "engine/object/Callback.h"

class Skeleton;
class TrackEntry;

/// The figure that closes over the screen, and opens again when what it hides has been changed. It does at once what it
/// is told: whether that fits its state is for its owner to ask.
class Curtain : public Object {
public:
    static constexpr char Animaiton_ScreenIn[] = "in";
    static constexpr char Animaiton_ScreenOut[] = "out";

    /// The figure's object is switched off while it is open.
    explicit Curtain(const Ref<Skeleton>& screenFx);

    bool IsOpen() const;
    bool IsClosing() const;
    bool IsClosed() const;

    void Close(const Callback<void()>& whenClosed);
    void Open(const Callback<void()>& whenOpen = nullptr);

private:
    void Play(const String& animation, const Callback<void()>& whenThrough);
    void OnAnimationEnd(const Ref<TrackEntry>& entry);

    Ref<Skeleton> _screenFx;
    String _animation; // the one that plays, or empty
    Callback<void()> _whenThrough;
};
