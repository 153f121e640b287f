/*
 * Declares the listener that holds the option screen's widgets, grouped by type because they share
 * no common base on which SetData could be called.
 */
#pragma once

#include "game/core/bus/MessageListener.h"

// Names are enough for the references below; the source file includes the full types for its
// calls.
class UIOption_ScrollBar_Volume;
class UIOption_ToggleButton_AI;
class UIOption_ToggleButton_Language;
class UIOption_ToggleButton_LowHigh;
class UIOption_ToggleButton_OnOff;
class UIOption_ToggleButton_ProduceSkip;
class UIOption_ToggleButton_SavingPower;
class UIOption_ToggleButton_Single;

/// Hands the options to the screen's widgets whenever they are announced.
class UIOption_OptionSetter : public MessageListener {
public:
    // No list may hold an empty reference, since SetData is called on each entry unchecked. An
    // empty list is simply passed over.
    List<Ref<UIOption_ScrollBar_Volume>> Volume;
    List<Ref<UIOption_ToggleButton_AI>> AI;
    List<Ref<UIOption_ToggleButton_Language>> Languages;
    List<Ref<UIOption_ToggleButton_LowHigh>> LowHighs;
    List<Ref<UIOption_ToggleButton_OnOff>> OnOffs;
    List<Ref<UIOption_ToggleButton_ProduceSkip>> ProduceSkips;
    List<Ref<UIOption_ToggleButton_SavingPower>> SavingPowers;
    List<Ref<UIOption_ToggleButton_Single>> Mutes;

protected:
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
