#pragma once

#include "game/battle/flow/BattlePhaseController.h"
#include "game/core/GameTypes.h"

class BattleCharacter;
class BattleCharacterController;
class Table_Tutorial;
class UIBattleCardController;

/// Plays a guided battle by the keys of the tutorial's steps, and ends each step that waits for the battle.
class BattleTutorialController : public BattlePhaseController {
public:
    Ref<UIBattleCardController> AllyCardController;
    Ref<BattleCharacterController> CharacterController;

    // For what a step lifts in front of everything else.
    Ref<GameObject> FrontWorldUICamera;
    Ref<GameObject> FrontUICamera; // none where that canvas needs no camera
    Ref<GameObject> FrontWorldCanvas;
    Ref<GameObject> FrontUICanvas;

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    struct Lifted {
        Ref<GameObject> object;
        Ref<GameObject> parent;
        int layer = 0;
    };

    void OnStartKey(const String& key);
    void OnTouchKey(const String& key);
    void OnTurnMessage(MessageID msgID, const Any& data);
    void EndWaitingStep(MessageID msgID, int side);
    /// Once for each step, however often the battle gives cause.
    bool EndStep(float delay = 0);

    Task ChangePhase();
    void ShakeStage();
    void PlayBossSkill(Type_Skill type, int index, const Ref<BattleCharacter>& target);
    void SelectCard(int place);
    Ref<BattleCharacter> FindFighter(int group, int index) const;

    void LiftOverlay();
    void LiftToFront(const Ref<GameObject>& object);
    void PutBackLifted();

    bool _monsterAllDead = false;
    bool _fighting = false; // from a wave's first turn until its last monster has fallen
    bool _acting = false;   // a team is playing its cards
    int _currentTurnGroupID = 0;
    Ref<Table_Tutorial> _endedStep;
    Ref<GameObject> _tutorialUI;
    List<Lifted> _lifted;
};
