#pragma once

#include "game/ui/base/UIBase.h"

class HoldRepeat;
class Label;

/// The count picker of the workshop. Whoever needs a count binds it over the bus and listens for
/// `Event_Workshop_NumberInputValue`. Several may exist: only one that is active hears anything.
class UIWorkshopNumberInput : public UIBase {
public:
    static constexpr float PressDelay = 0.2f;
    static constexpr float ContinuousInterval = 0.2f;

    static constexpr int ButtonType_MaxMinus = 0;
    static constexpr int ButtonType_Minus = 1;
    static constexpr int ButtonType_Plus = 2;
    static constexpr int ButtonType_MaxPlus = 3;

    Ref<GameObject> Window;
    Ref<Label> Value;
    Ref<Label> MinValue;
    Ref<Label> MaxValue;
    List<Ref<HoldRepeat>> StepButtons; // by their type

    /// Opens the number pad.
    void OnClickValue();

    // The events of a step button.
    void OnPress(int type);
    void OnAct();
    void OnRelease();

    void SetCurrentValue(int value);

    /// Unbinds it; the numbers stay.
    void Reset();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void SendNumber();
    void TakeTyped(int value);
    void DisablePress();

    bool _init = false; // it is bound
    int _currentButtonType = ButtonType_Minus;
    int _currentValue = 0;
    int _minValue = 0;
    int _maxValue = 0;
    String _selectionName;
};
