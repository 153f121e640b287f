#pragma once

#include "game/core/bus/MessageListener.h"

class Graphic;

/// Plays the entrance and the exit of the screen on whose root it stands. The window stack waits for its callbacks.
class UIDirection_Base : public MessageListener {
public:
    /// Their own graphics take no part in the fades; those of their children do.
    List<Ref<GameObject>> Ignores;

    /// A direction that is shown already only calls back, unless it is forced.
    void Show(const Callback<void()>& callback, bool force);
    void Hide(const Callback<void()>& callback);

    /// Notes the alpha of every graphic of the screen. One that is made later is not faded until this has run again.
    void UpdateChilder();

    // In game seconds. Fading out leaves alone what is switched off.
    void DoFadeOutAll(float duration, float delay);
    Task DoFadeInAll(float duration, float delay);
    void SetTransparencyAll();

protected:
    void AwakeImpl() override;

    // An override calls back once, when it is through. Whether the exit switches the screen off is its affair.
    virtual void ShowImpl(const Callback<void()>& callback);
    virtual void HideImpl(const Callback<void()>& callback);

private:
    Map<Ref<Graphic>, float> _originAlpha;
    bool _show = false;
};
