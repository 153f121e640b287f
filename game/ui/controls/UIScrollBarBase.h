#pragma once

#include "game/ui/base/UIBase.h"

/// The base of what acts on the scroll bar or slider of its object. Changes made by code count too.
class UIScrollBarBase : public UIBase {
public:
    void OnValueChanged(float value);

protected:
    void AwakeImpl() override;

    /// Silent unless a subclass says otherwise.
    virtual void OnClickAudio();
    virtual void OnValueChangeImpl(float value);
};
