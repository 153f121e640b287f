#pragma once

#include "game/battle/flow/BattleSceneBase.h"
#include "game/battle/screens/hud/BattlePause.h"

class Msg_BattlePvPReady;
class Msg_BattleStaistics;
class Msg_PvPBattleResultInfo;

/// The root of an arena battle. It hands the outcome to the result screens; in the group arena it first loads itself
/// anew for each match that is left.
class BattlePvPScene : public BattleSceneBase {
protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnOutcome(bool win) override;
    void OnPlayTime(int seconds) override;

private:
    void Begin(const Ref<Msg_BattlePvPReady>& ready);
    void OnMatchRecorded(const Ref<Msg_BattleStaistics>& statistics);
    void EndSeries();
    Ref<Msg_PvPBattleResultInfo> CreateResult(bool win) const;

    /// For a match that the player has left out.
    Ref<Msg_BattleStaistics> CreateEmptyStatistics(int match) const;

    Ref<Msg_BattlePvPReady> _pvpReadyMsg;
    bool _forceEnd = false;   // the player has given up
    bool _result3vs3 = false; // the series is over
    Ref<HeldPause> _betweenMatches = New<HeldPause>();
};
