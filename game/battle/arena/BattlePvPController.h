#pragma once

#include "game/battle/flow/BattleDirectionBase.h"

class BattleCharacterController;

/// The turns of an arena battle, which has one phase and waits for no graphs. A battle that drags on is brought to an
/// end by ever more damage over time for both sides.
class BattlePvPController : public MessageListener {
public:
    Ref<BattleCharacterController> CharacterController;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Task AnnouncePhase();
    void OnEndTeamTurn(int groupID);
    void AddDamageOverTime();
    void DealAgain();

    int _turn = 0;             // those begun, of both sides
    int _trunEndedGroupID = 0; // the side that is dealt next
    bool _pvpFinish = false;
};

/// Walks both teams to the middle of the arena, and tells the outcome.
class BattlePvPDirectionController : public BattleDirectionBase {
public:
    Ref<Transform> AllyTeam;
    Ref<Transform> EnemyTeam;

    void CheckResult() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void AnnounceResult(bool win) override;

private:
    void OnArrival();

    // A side has come with somebody who can fight.
    bool _hasAlly = false;
    bool _hasEnemy = false;
};
