#pragma once

#include "engine/anim/Tween.h"
#include "game/ui/controls/SendButton.h"

class Label;
class Table_World;

/// The world that is to be explored, and how the party's power compares with what it asks for.
class UISearch_SearchInfo : public UIBase {
public:
    /// More power brings no more.
    static constexpr int MostPercent = 300;

    Ref<Label> ReconmmanPower;
    Ref<Label> IncomePercent;
    Ref<Label> WorldName;
    Ref<Label> SearchTime;

    // A bar for each hundred percent.
    Ref<Image> ImageUnder100;
    Ref<Image> ImageUnder200;
    Ref<Image> ImageUnder300;

    Ref<Image> Image_Background;
    Ref<GameObject> StartDim;

    void SetWorldInfo();
    /// Tells the percentage at once with `Event_Search_Percent`.
    void SetIcomePercent(int power);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void MoveBars();

    Ref<Table_World> _tableWorld;
    int _curPercent = 0;
    int _prePercent = 0;
    Tween _mySeq;
};

class UISearch_Button_Exit : public SendButton<UISearch_Button_Exit, MessageID::Call_UI_Pop> {};
