#pragma once

#include "game/battle/units/BattleCharacterSpine.h"
#include "game/player/PlayerTypes.h"

class Data_Character_Monster;

/// A monster of a stage. It is made with the battle, and hears nothing until its wave has come.
class BattleCharacterMonster : public AnimatedFighter<BattleCharacterMonster> {
public:
    Type_Boss BossType = Type_Boss::None;
    int RewardGold = 0;
    int RewardBoxGrade = 0; // 0: no box
    Ref<Data_Character_Monster> Data_Monster;

    void SetMonsterInfo(int rewardGold, int rewardBoxGrade, Type_Boss bossType, const String& trunEndMacro,
                        const String& teamTurnEndMacro);

    /// Its wave has come.
    void SetReadyMonster();
    void SetAppearDirectionReady() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetImpl() override;
    void ChangeStateImpl(State state) override;
    void UpdateImpl() override;
    void LateUpdateImpl() override;
    void Damage_Apply_Normal(const Ref<BattleCharacter>& attacker, int resultDamage, int multipleHitCount,
                             int skillChain, bool critical, const String& damageFxName, Type_Attack attackType,
                             Type_AttackMethod attackMethod, bool showText) override;
    void Vanish() override;

private:
    void FitTouchBox();

    /// `start` is said at once, and `end` by the graph or, without one, in the next frame.
    void AnswerCheck(MessageID start, MessageID end, const Ref<GameObject>& macro);

    bool _battleReady = false;
    Ref<GameObject> _trunEndMacro; // the graphs' objects; none without a graph
    Ref<GameObject> _teamTrunEndMacro;
    std::optional<MessageID> _checkEnd; // what the graph that began last owes while its object is on
};
