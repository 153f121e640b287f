#pragma once

#include "game/ui/base/UIBase.h"

/// The base of what acts on the toggle of its object: the action, then the sound. Changes made by code count too.
class UIToggleButtonBase : public UIBase {
public:
    void OnClick(bool isCheck);

protected:
    void AwakeImpl() override;

    virtual void OnClickAudio();
    virtual void OnClickToCheckImpl();
    virtual void OnClickToUnCheckImpl();
};
