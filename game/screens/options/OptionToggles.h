#pragma once

#include "engine/math/Color.h"
#include "game/screens/options/OptionController.h"
#include "game/ui/base/Timing.h"
#include "game/ui/controls/UIToggleButtonBase.h"

class Label;

/// A toggle that is on while one option has one value. It neither writes nor sounds before it has shown the live
/// record.
class UIOption_ToggleButtonBase : public UIToggleButtonBase {
public:
    void SetData(const Ref<Data_Option>& dataOption);

protected:
    void OnClickAudio() override;

    /// The option, and the value that this toggle stands for.
    virtual OptionController::OptionValue GetChoice() const = 0;
    virtual Timing GetTiming() const;

    bool IsChosen() const;

    /// Writes the option and hands the record back.
    void Store(const Any& value);

    Ref<Data_Option> _dataOption;
    bool isSet = false;
};

/// Mutes one kind of sound.
class UIOption_ToggleButton_Single : public UIOption_ToggleButtonBase {
public:
    Data_Option::OptionID ID = Data_Option::OptionID::Mute_BGM;

protected:
    void OnClickToCheckImpl() override;
    void OnClickToUnCheckImpl() override;
    OptionController::OptionValue GetChoice() const override;
    Timing GetTiming() const override;
};

/// One of the labelled values of an option, which stand together in a `ToggleGroup`.
class UIOption_ToggleButton_Choice : public UIOption_ToggleButtonBase {
public:
    Ref<Label> Text;
    List<Color> TextColor; // while on, while off

protected:
    void AwakeImpl() override;
    void OnClickToCheckImpl() override;
    void OnClickToUnCheckImpl() override;

    /// It has been turned on, by the player or by a changed record.
    virtual void Choose();

private:
    void ColorText(bool on);
};

class UIOption_ToggleButton_LowHigh : public UIOption_ToggleButton_Choice {
public:
    Data_Option::OptionID ID = Data_Option::OptionID::PlaySpeed;
    Data_Option::Value_LowHigh LowHigh_Value = Data_Option::Value_LowHigh::Low;

protected:
    OptionController::OptionValue GetChoice() const override;

    /// The content's quality is only shown: the download chooses it.
    void Choose() override;
};

class UIOption_ToggleButton_OnOff : public UIOption_ToggleButton_Choice {
public:
    Data_Option::OptionID ID = Data_Option::OptionID::Notice;
    Data_Option::Value_OnOff OnOff_Value = Data_Option::Value_OnOff::Off;

protected:
    OptionController::OptionValue GetChoice() const override;
    Timing GetTiming() const override;
};

class UIOption_ToggleButton_AI : public UIOption_ToggleButton_Choice {
public:
    Data_Option::Value_AI AI = Data_Option::Value_AI::Balance;

protected:
    OptionController::OptionValue GetChoice() const override;
};

class UIOption_ToggleButton_Language : public UIOption_ToggleButton_Choice {
public:
    TextManager::Language Language = TextManager::Language::None;

protected:
    OptionController::OptionValue GetChoice() const override;
};

class UIOption_ToggleButton_ProduceSkip : public UIOption_ToggleButton_Choice {
public:
    Data_Option::Value_Produce Skip = Data_Option::Value_Produce::Off;

protected:
    OptionController::OptionValue GetChoice() const override;
};

class UIOption_ToggleButton_SavingPower : public UIOption_ToggleButton_Choice {
public:
    Data_Option::Value_SavingPower Saving = Data_Option::Value_SavingPower::Off;

protected:
    OptionController::OptionValue GetChoice() const override;
};
