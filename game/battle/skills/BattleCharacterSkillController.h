#pragma once

#include "engine/object/Map.h"
#include "game/battle/skills/BoltMacro_Listener.h"

class BoltMacro_Data_Target;
class Data_Skill;
class Msg_BattleSkill;

/// Keeps a graph object for each skill of one fighter: plays its cards, runs its leader skill and tells its passive
/// skills what happens. A card that is played always comes to its end, whatever its graph does.
class BattleCharacterSkillController : public BoltMacro_Listener {
public:
    using OnSkillAction = Event<void(const Ref<BoltMacro_Data_Target>& target)>;

    OnSkillAction EventOnSkill_Start;

    void Set(const Ref<BattleCharacterController>& characterController, const Ref<BattleCharacter>& character);

    /// False when the skill has no graph.
    bool SetSkill(const Ref<Data_Skill>& skillData, const Ref<BattleCharacterController>& characterController,
                  const Ref<BattleCharacter>& character, bool withTableValues);
    void EanblePassiveSkill(const Ref<Data_Skill>& skillData);

    /// One object for both graphs, or none unless both are there.
    Ref<GameObject> CreateTurnEndMacro(const String& turnEndName, const String& teamTurnEndName,
                                       const Ref<BattleCharacterController>& characterController,
                                       const Ref<BattleCharacter>& character, Out<Ref<GameObject>> turnEndObject,
                                       Out<Ref<GameObject>> teamTurnEndObject);

    Ref<GameObject> EnableSkill(const Ref<Data_Skill>& skillData, int cardRank);
    bool IsEnableSkill(int skillID) const;
    Ref<GameObject> GetSkillObject(int skillID) const;
    List<Ref<GameObject>> GetSkillObjects() const;

    void ActionSkill(const Ref<Msg_BattleSkill>& message);
    void ActionLeaderSkill();
    void BeginSkill(const Ref<BattleCharacter>& target);
    void SetTarget(const Ref<BattleCharacter>& target);

    /// False when no graph is linked.
    bool Call_SkillStart(const Ref<BattleCharacter>& target);

    Ref<BattleCharacter> TargetCharacter() const;
    int CurrentCardLevel() const;

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void EndBoltImpl() override;
    void LinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) override;
    void UnlinkEventImpl(const Ref<BoltMacro_Event>& skillEvent) override;

private:
    void OnLeaderSkillRequest();
    void TellPassiveSkill(const Ref<BoltMacro_Event>& passive, MessageID msgID, const Any& data);
    void FinishSkill();
    void AnnounceSkillEnd();

    Ref<BattleCharacter> _character;
    Ref<BattleCharacter> _targetCharacter;
    Ref<BattleCharacterController> _characterController;
    bool _skill = false; // the graph has been told to start
    int _skillCardLevel = 0;
    Map<int, Ref<GameObject>> _skillDataDic;
    Ref<Msg_BattleSkill> _skillMsg;
    Ref<GameObject> _currentActiveSkill;
    Ref<Data_Skill> _currentSkillData;
    Ref<Data_Skill> _leaderSkill;
    List<Ref<Data_Skill>> _passiveSkills;
    List<Ref<BoltMacro_Event>> _passiveSkillEvents;
    int _currentTeamGroupID = 0;
};
