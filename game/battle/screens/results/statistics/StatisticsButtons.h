#pragma once

#include "game/ui/controls/UIButtonBase.h"

/// Opens the statistics of the battle that has just ended.
class UIBattleStistics_Button : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIBattleStistics_Button_Category : public UIButtonBase {
public:
    int Category = 0; // a `Msg_BattleStaistics::StaisticsValueType`

protected:
    void OnClickImpl() override;
};

/// Opens the statistics at the first match of the group arena's series. The next two page through the matches.
class UIBattleStisticsPvP3vs3_Button : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIBattleStisticsPvP3vs3_Button_Next : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

class UIBattleStisticsPvP3vs3_Button_Prev : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
