#pragma once

#include "engine/object/Map.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacterController;
class CharacterCondition_Shield;
class Msg_BattleCharacterCondition;
class Msg_BattleCharacterCondition_Mix;
class Msg_BattleDamgeInfo;

/// The conditions of one fighter: takes or refuses them, ticks them, and keeps its stats in step. One that has ended
/// stays stored until the next sweep.
class BattleCharacterConditionController : public MessageListener {
public:
    void Set(const Ref<BattleCharacter>& character, const Ref<BattleCharacterController>& characterController);

    /// By name, in the order in which they came. Only for reading.
    Map<String, Ref<CharacterCondition_Base>> ConditionDic() const;

    bool IsInvincibility() const;
    bool HasCondition(Type_Condition condition) const;

    // These two count ended conditions too; the second gives none for a type that is not there.
    bool HasConditionKind(Type_ConditionKind conditionKind) const;
    List<Ref<CharacterCondition_Shield>> GetShield(Type_Condition conditionType) const;

    List<Ref<CharacterCondition_Base>> GetConditionByType(Type_Condition conditionType) const;
    List<Ref<CharacterCondition_Base>> GetConditionByKind(Type_ConditionKind conditionKind) const;
    bool HasAllImmunity(Out<String> conditionName) const;
    bool HasPartImmunity(Out<String> conditionName) const;
    Ref<Table_Condition_info> GetConditionTableData(Type_Condition conditionType) const;

    void ActivationCondition(Type_Condition condition);

    /// With the next sweep.
    void RemoveCondition(const Ref<CharacterCondition_Base>& condition);

    /// At once.
    void RemoveCondition(Type_Condition condition);

    /// The sweep.
    void CheckRemoveCondition();

    // While a leader skill is applied, only forced texts are shown. A negative value shows the caption alone.
    void ShowText(const String& stringKey, const Ref<BattleCharacter>& target, bool force);
    void ShowText(const String& stringKey, const Ref<BattleCharacter>& target, Type_BattleText valueTextType,
                  bool force);
    void ShowText(const String& stringKey, Type_BattleText valueTextType, int value, const Ref<BattleCharacter>& target,
                  bool force);
    void ShowResistFx();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnRequest(MessageID msgID, const Ref<Msg_BattleCharacterCondition>& request);
    void SetCondition(const Ref<Msg_BattleCharacterCondition>& msgData);
    void AnnounceLeaderSkill();
    bool Refuses(const Ref<Msg_BattleCharacterCondition>& msgData);
    bool Resists(Type_Condition debuff);
    void ApplyClearing(const Ref<Msg_BattleCharacterCondition>& msgData);
    void ApplyMix(const Ref<Msg_BattleCharacterCondition_Mix>& msgData);
    void SwitchOff(const String& conditionName);

    Ref<CharacterCondition_Base> CreateCondition(const Ref<Msg_BattleCharacterCondition>& msgData);
    void AddCondition(const Ref<CharacterCondition_Base>& condition, const String& startStringKey);

    /// For a condition whose name is taken. False when it has only switched the holder on, and is not to be stored.
    bool MakeRoom(const Ref<CharacterCondition_Base>& holder, const Ref<CharacterCondition_Base>& condition);
    void AddSubCondition(const Ref<CharacterCondition_Base>& condition);
    void Forget(const Ref<CharacterCondition_Base>& condition);
    String GetCreateConditionName(Type_Condition conditionType) const;
    String GetCreateSubConditionName(Type_Condition conditionType);
    void UpdateCharacterStat();

    void TickTurnStart();
    void TickTurnEnd();
    void EndPhase();
    void EndAndSweep(const List<Ref<CharacterCondition_Base>>& conditions);
    void OnDeath(const Ref<BattleCharacter>& dead);
    void OnConditionStarted(const Ref<CharacterCondition_Base>& condition);
    void OnSkillDamage(const Ref<Msg_BattleDamgeInfo>& hit);
    void OnLeaderSkillMessage(MessageID msgID, const Ref<BattleCharacter>& leader);
    void Log(const String& text) const;

    Ref<BattleCharacter> _character;
    Ref<BattleCharacterController> _characterController;
    Map<String, Ref<CharacterCondition_Base>> _conditionDic;
    Map<Type_Condition, Ref<Table_Condition_info>> _conditionTableDataDic;
    Map<Type_Condition, List<Ref<CharacterCondition_Base>>> _conditionListDic;
    List<Ref<CharacterCondition_Base>> _conditionRemoveList;
    List<Ref<CharacterCondition_Base>> _conditionInputOrderList;
    int _index = 0; // for names
    bool _leaderSkillApplying = false;
    bool _leaderSkillTextShowed = true;
    String _leaderSkillNameKey = "";
};
