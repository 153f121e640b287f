#pragma once

#include "game/core/bus/MessageListener.h"

class ScrollBar;

/// A gauge, from 0 (empty) to 1 (full). A value that is set before there is a bar is shown once there is one.
class UIProgressBarBase : public MessageListener {
public:
    static constexpr float GageFillAnimationDuration = 0.2f; // real seconds

    /// Its size is the fill. Unless given, that of the own object.
    Ref<ScrollBar> Bar;

    void SetValue(float value);

    /// Without a bar the value is only kept, and nobody is called.
    void SetValue_Animation(float value, const Callback<void()>& callBack = nullptr);

protected:
    void AwakeImpl() override;

private:
    std::optional<float> _value;
};
