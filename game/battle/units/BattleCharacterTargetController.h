#pragma once

#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class CharacterCondition_Base;

/// Lets the player tap an opponent to aim at, keeps track of who provokes, and tells the teams and the slots of every
/// change. A target stays from turn to turn.
class BattleCharacterTargetController : public MessageListener {
public:
    Ref<GameObject> Target; // the marker at its feet

    /// Of either side; none over empty ground.
    static Ref<BattleCharacter> FindUnderPointer();

    void ShowTarget(const Ref<BattleCharacter>& target);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void BeginPicking();
    void EndPicking();
    void Toggle(const Ref<BattleCharacter>& character);
    void SetAutoPlay(bool on);
    void OnConditionApplied(const Ref<CharacterCondition_Base>& condition);
    void OnConditionRemoved(const Ref<CharacterCondition_Base>& condition);
    void OnDead(const Ref<BattleCharacter>& dead);
    void HideMarks();
    void Announce(int groupID, const Ref<BattleCharacter>& target, bool provocation = false);

    Ref<BattleCharacter> _lastAllyTarget;  // a character of the player who provokes
    Ref<BattleCharacter> _lastEnemyTarget; // the player's choice, or an opponent who provokes
    int _enemyGroupID = 0;
    bool _targetSettingMode = false; // the player is choosing cards
    bool _provocationMode = false;   // an opponent provokes
    bool _turnPlay = false;
    bool _autoPlay = false;
    bool _enable = true; // false under the detail view
    bool _timeCheck = false;
    float _timeCheckSecond = 0; // how long the press has lasted
};
