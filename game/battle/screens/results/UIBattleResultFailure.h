/*
 * Declares the defeat screen, which fills in the hooks of the stage results and ends repeat runs.
 */
#pragma once

#include "game/battle/screens/results/UIStageResultBase.h"

/// The end of a stage that is lost.
class UIBattleResultFailure : public UIStageResultBase {
public:
    Ref<GameObject> LoseText;
    // Stays hidden until the server's answer is there.
    Ref<GameObject> Window;

protected:
    void OnFirstFrame() override;

    Ref<GameObject> GetBanner() const override;
    List<String> GetCoveringScreens() const override;
    bool IsVictory() const override;
    void ShowAnswer(const Ref<Msg_BattleResultNetInfo>& answer) override;

private:
    void EndRepeatRun();
};
