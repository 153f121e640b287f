#pragma once

#include "engine/anim/Tween.h"
#include "game/battle/flow/BattlePhaseController.h"

class BattleCharacter;
class Data_User;
class Table_Story_low;

/// Waits until everybody who has said "start" has said "end". All starts come a frame before the first end.
class BattleBarrier : public Object {
public:
    void Arm();
    void AddStart();

    /// True for the end that opens it. Until it is armed again it takes no more answers.
    bool AddEnd();

private:
    int _count = 0;
    bool _open = false;
};

/// Leads a stage battle through its phases, and closes each fighter's turn and each side's once the monsters' graphs
/// have had their say. game/battle/README.md tells the whole round of messages.
class BattleStageController : public BattlePhaseController {
public:
    static constexpr float EndDelay = 0.1f;

    /// Opens the story viewer over the battle.
    static void PlayStory(const String& fileName);

    Ref<Data_User> GetUser() const;

    /// Begins the next phase.
    void UpdateWave();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Begin(const Any& ready);
    Task StartPhase();
    void OnStoryMessage(MessageID msgID);
    void OnTurnMessage(MessageID msgID, const Any& data);
    void DealLater();
    void OnAllMonstersDead();
    void ChangePhase();
    void StopPlaying();

    Ref<Data_User> _userData;
    Ref<Table_Story_low> _storyTableData; // none but in a story battle
    bool _firstStory = true;              // the opening story is not over
    bool _turnReady = false;              // between two sides' turns, where no team would notice a wave's end
    bool _fighting = false;               // from a phase's first turn until one side is down
    bool _playFinish = false;             // the player's side is down
    bool _monsterAllDead = false;
    bool _nextPhaseCheck = false; // the next phase is on its way
    Tween _nextPhaseCall;
    int _currentTurnGroupID = 0;

    Ref<BattleBarrier> _endTurn = New<BattleBarrier>();
    Ref<BattleCharacter> _endTrunCharacter;
    Ref<BattleBarrier> _endTeamTurn = New<BattleBarrier>();
    int _endTeamGrouopID = 0;
};
