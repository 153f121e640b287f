#pragma once

#include "game/core/Data_Option.h"
#include "game/ui/controls/UIScrollBarBase.h"

class Image;
class Toggle;

/// The slider of one volume. Reaching 0 mutes that sound, and any other move brings it back.
class UIOption_ScrollBar_Volume : public UIScrollBarBase {
public:
    Data_Option::OptionID ID = Data_Option::OptionID::Volume_BGM;
    Ref<Toggle> TargetToggleButton; // on while the sound is muted
    Ref<Image> Gauge;
    Ref<Image> VolumeOff; // dimmed at 0

    void SetData(const Ref<Data_Option>& dataOption);
    void OnPressDownScroll();

protected:
    void AwakeImpl() override;
    void OnValueChangeImpl(float value) override;

private:
    Ref<Data_Option> _dataOption; // none until the live record has come; a move before that is not kept
    Vector2 _oriGaugeSize;
};
