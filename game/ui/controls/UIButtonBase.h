#pragma once

#include "game/ui/base/UIBase.h"

class Button;

/// The base of everything clickable: a guard against repeated clicks, the sound, then the action.
class UIButtonBase : public UIBase {
public:
    static constexpr float ButtonDelay = 0.5f; // real seconds

    /// Without a `Button`, takes the first one on or below the object.
    bool AutoFindButton = true;
    Ref<::Button> Button;
    bool ButtonDelayOn = true;

    /// Code may call it too.
    void OnClick();

    /// The next click counts as the first again.
    void ResetFirstClick();

protected:
    void AwakeImpl() override;

    virtual void OnClickAudio();
    virtual void OnClickImpl();

    /// After the first click's `OnClickImpl`.
    virtual void OnFirstClickImpl();

    /// Each frame.
    virtual void vUpdate();

private:
    void OnFrame() final;

    bool _firstClick = false;
    float _buttonDelayCheck = 0; // the seconds of guard that are left
};
