#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"
#include "game/player/teams/Data_Team_Monster.h"

class BattleCharacter;
class BattleCharacterMonster;
class BattleCharacterTeam;
class BattleCharacterZovurari;
class BattleStateCharState;
class Data_Character_Zovurari;
class Data_Stage;
class Data_Team_Enemy;
class Data_Team_Zovurari;
class Msg_Test_SkillTestReady;

/// Makes the fighters, knows who of each side is still standing, and takes them all away at the outcome. A battle has
/// one, of either subclass.
class BattleCharacterController : public MessageListener {
public:
    // A battle has two of the three.
    Ref<BattleCharacterTeam> Ally;
    Ref<BattleCharacterTeam> Monster;
    Ref<BattleCharacterTeam> Enemy;

    void AddCharacter(int group, const Ref<BattleCharacter>& character, int skillGage = 0);
    void RemoveCharacter(int group, const Ref<BattleCharacter>& character);

    // Of several groups, the lowest counts.

    /// A new list; none for no group.
    List<Ref<BattleCharacter>> GetCharacterList(int group) const;
    bool IsAllDead(int group) const;
    Vector3 GetTeamPos(int group) const;

    /// A new list: the player's, the opponent's, the monsters.
    List<Ref<BattleCharacter>> GetAllCharacterList() const;

    /// The list itself, which goes on changing.
    List<Ref<BattleCharacter>> GetAllyList() const;

    /// How the player's characters stood at the outcome.
    List<Ref<BattleStateCharState>> GetAllyListEnd() const;

    // The developers' commands, whose bodies stand in game/devtools. Each does nothing unless that fighter stands.
    void Test_Damage(int groupID, int slot, int turn);
    void Test_Heal(int groupID, int slot, int turn);
    void Test_Death(int groupID, int slot, int turn);
    void Test_Purify(int groupID, int slot, int turn);
    void Test_Freeze(int groupID, int slot, int turn);
    void Test_Stun(int groupID, int slot, int turn);
    void Test_Devine(int groupID, int slot, int turn);
    void Test_DotHeal(int groupID, int slot, int turn);
    void Test_Defile(int groupID, int slot, int turn);
    void Test_DotFire(int groupID, int slot, int turn);
    void Test_BlockAttack(int groupID, int slot, int turn);
    void Test_BlockRecovery(int groupID, int slot, int turn);
    void Test_BlockAwaken(int groupID, int slot, int turn);
    void Test_AwakeGageUp(int groupID, int slot, int value);
    void Test_AwakeGageDown(int groupID, int slot, int value);
    void Test_AttackUp(int groupID, int slot, int trun);
    void Test_AttackDown(int groupID, int slot, int trun);
    void Test_CardRankUp(int groupID, int slot, int value);
    void Test_CardRankDown(int groupID, int slot, int value);
    void Test_Skill1(int groupID, int slot, int value);
    void Test_Skill2(int groupID, int slot, int value);
    void Test_Skill3(int groupID, int slot, int value);
    void Test_ImmunCondition(int groupID, int slot, int value);
    void Test_Hax(int groupID, int slot, int turn);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;
    virtual void UpdateImpl();

    void CreateZovurari(int group, int enemyGroup, const Ref<Data_Character_Zovurari>& characterData, int index,
                        bool leader);

    void AnnounceAllDead(int group);

private:
    List<Ref<BattleCharacter>> GetSide(int group) const;
    void EndBattle();

    List<Ref<BattleCharacter>> _characterList;
    List<Ref<BattleCharacter>> _enemyList;
    List<Ref<BattleCharacter>> _monsterList;
    List<Ref<BattleStateCharState>> listCharState;
};

/// The player's team against waves of monsters, in a stage or a tutorial. All waves are made at the start and wait
/// unseen, so that none has to be loaded while the battle runs.
class BattleCharacterController_Stage : public BattleCharacterController {
public:
    void CreateAlly(const Ref<Data_Character_Zovurari>& characterData, int index, bool leader);
    void ReadyMonster(const Ref<Data_Character_Monster>& monsterData, int index,
                      const Ref<Data_Team_Monster::MonsterInfo>& monsterInfo);

    /// Brings a monster that is ready onto the field.
    void CreateMonster(const Ref<Data_Character_Monster>& monsterData, int index,
                       const Ref<Data_Team_Monster::MonsterInfo>& monsterInfo);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateAllies(const Ref<Data_Team_Zovurari>& team);
    void ReadyStage(const Ref<Data_Team_Zovurari>& team, const Ref<Data_Stage>& stage);
    void ReadyMonsters(const Ref<Data_Team_Monster>& team);
    void CreateMonsters(const Ref<Data_Team_Monster>& team);
    void StartTest(const Ref<Msg_Test_SkillTestReady>& test, bool testsAI);
    void OnDeadMonster(const Ref<BattleCharacter>& monster);
    void OnDeadAlly(const Ref<BattleCharacter>& ally);

    int _index = 0; // the monsters that have been made
    bool _allMonsterDead = false;
    Map<Ref<Data_Character_Monster>, Ref<BattleCharacterMonster>> _monsterObjs;
};

/// Two teams of characters, in an arena.
class BattleCharacterController_PvP : public BattleCharacterController {
public:
    void CreateAlly(const Ref<Data_Character_Zovurari>& characterData, int index, bool leader);
    void CreateEnemy(const Ref<Data_Character_Zovurari>& characterData, int index, bool leader);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
