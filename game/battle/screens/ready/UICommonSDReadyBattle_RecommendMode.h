#pragma once

#include "game/ui/base/UIBase.h"

class Table_Stage;
class UICommonCharacterSlot;

/// Tells the player which character a stage expects, and dims the start button while the team lacks that one.
class UICommonSDReadyBattle_RecommendMode : public UIBase {
public:
    Ref<GameObject> Fingers; // the hint that points at the team's slots
    Ref<GameObject> RecommendCharacter;
    Ref<UICommonCharacterSlot> RecommendCharacterSlot;
    Ref<GameObject> StartButtonDim;
    int RecommendCharacterID = 0; // the last that was shown

    /// Leaves `Fingers` as it is for a stage that recommends nobody.
    void CheckRecommendCharacter(const Ref<Table_Stage>& stageTable, const Ref<Data_User>& user, int curTeamIndex);

    int GetNeedCharacterID() const;

    /// Recommends only when the player first sees the stage on this device, and never dims.
    void SetStageInfo(const Ref<Table_Stage>& stageTable, const Ref<Data_User>& user);

private:
    /// False for an id without a row.
    bool ShowCharacter(int id);
};
