#pragma once

#include "game/core/bus/MessageListener.h"

/// Lets the two sides take turns, and numbers the turns of a phase, both sides' together. It shows nothing.
///
/// A side reports that it is ready once it has been dealt its cards, and that starts the turn of whoever is next. The
/// first turn of a phase waits for both reports.
class UIBattleTeamTurnController : public MessageListener {
public:
    /// The number that the next turn will have.
    int GetTurnNum() const;

    /// Starts the next turn, unless one is running.
    void CheckTurn();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void BeginPhase();
    void EndPhase();
    void OnReady();

    int _allyGroupID = 0;
    int _enemyGroupID = 0;
    bool _allyTurn = true; // the player's side is next
    bool _turnPlay = false;
    bool _phaseFinish = false;
    int _turnNumber = 1;
    bool _firstMonsterCardIssueCehck = false; // one side has reported in this phase

    // What has been asked of the sides' gauges. They do not decide who is next.
    int _allyGageChange = 0;
    int _enemyGageChange = 0;
};
