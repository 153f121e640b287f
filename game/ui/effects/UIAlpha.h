#pragma once

#include "engine/scene/GameObject.h"

class Graphic;

/// Fades the image and the labels of its own object, never beyond the alpha that they began with. While the object is
/// switched off it does nothing.
class UIAlpha : public Component {
public:
    void SetAlpha(float value);
    void Show(float duration);
    void Hide(float duration);
    void Stop();

protected:
    void OnCreate() override;

private:
    void FadeTo(float alpha, float duration);

    List<Ref<Graphic>> _graphics;
    float _originAlpha = 1;
};

/// Switches all the active `UIAlpha` on and below its object. It begins as shown.
class UIAlphaControl : public Component {
public:
    bool IsSlotShow() const;

    /// After 0 it counts as hidden, and only `Show` changes that.
    void SetAlpha(float value);
    void Show(float duration);
    void Hide(float duration);
    void Stop();

private:
    bool _slotShow = true;
};
