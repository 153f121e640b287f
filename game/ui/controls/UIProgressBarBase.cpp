/*
 * Writes the fill straight to the scroll bar, or keeps it in _value until AwakeImpl has looked for
 * one.
 */
#include "game/ui/controls/UIProgressBarBase.h"

#include "engine/anim/Tween.h"
#include "engine/ui/ScrollBar.h"

void UIProgressBarBase::AwakeImpl() {
    MessageListener::AwakeImpl();
    if (!Bar) Bar = GetComponent<ScrollBar>();
    if (Bar && _value) Bar->SetSize(*_value);
}

void UIProgressBarBase::SetValue(float value) {
    if (Bar) Bar->SetSize(value);
    else _value = value;
}

void UIProgressBarBase::SetValue_Animation(float value, const Callback<void()>& callBack) {
    if (!Bar) return SetValue(value);
    // Runs from the bar's present size. A value below 0, such as -0.2, is animated to 0.
    Tween::Property(Bar, &ScrollBar::GetSize, &ScrollBar::SetSize, std::max(value, 0.0f), GageFillAnimationDuration)
        .WithClock(Clock::Real)
        .OnComplete(callBack);
}
