#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Stage;
class Data_Team_Monster;

/// What the battles against monsters share: going from one wave, or phase, to the next.
class BattlePhaseController : public MessageListener {
public:
    /// From 1; 0 before the first.
    int GetPhase() const;
    Ref<Data_Stage> GetStage() const;

protected:
    /// Closes the old phase, and announces the new one's monsters and its boss. False, with an error line, when the
    /// stage has no monsters for it.
    bool EnterNextPhase();

    /// Sets the player's team walking.
    void AnnouncePhase();

    int _phase = 0;
    Ref<Data_Stage> _stageData;
    Ref<Data_Team_Monster> _currentMonsterTeam;
    bool _lastPhase = false;
    bool _bossPhase = false;
};
