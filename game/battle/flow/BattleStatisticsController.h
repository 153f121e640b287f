#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class Data_Character;
class Data_PvPEnemy;
class Data_Team_Characters;
class Data_User;
class Msg_BattleCharacterDeathInfo;
class Msg_BattleCharacterHpVarianceInfo;
class Msg_BattlePvPReady;
class Msg_BattleStageReady;
class Msg_BattleStageSkillUseInfo;
class Msg_BattleStaistics;
class Msg_PvPBattleResultInfo;

/// Counts what every fighter of a battle deals, takes and heals, and tells whoever asks.
class BattleStatisticsController : public MessageListener {
public:
    class HpVarianceInfo : public Object {
    public:
        Ref<Data_Character> Target;
        int Hit = 0;    // dealt
        int Damage = 0; // taken
        int Heal = 0;   // given
        Map<Ref<Data_Character>, bool> Kills;
        bool Dead = false;
        bool Ally = false;
    };

    /// Whom it does not know yet it counts among the opponents. None, with an error line, for none.
    Ref<HpVarianceInfo> GetInfo(const Ref<Data_Character>& target);
    Ref<Msg_BattleStaistics> CreateBattleStaisticsMessageData() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void RegisterStage(const Ref<Msg_BattleStageReady>& ready);
    void RegisterArena(const Ref<Msg_BattlePvPReady>& ready);
    void RegisterTeam(const Ref<Data_Team_Characters>& team, bool ally);
    void CountHp(const Ref<Msg_BattleCharacterHpVarianceInfo>& change);
    void CountDeath(const Ref<Msg_BattleCharacterDeathInfo>& death);
    void SetOutcome(int seconds, bool win, const Ref<Data_User>& user);
    void SetArenaOutcome(const Ref<Msg_PvPBattleResultInfo>& result, const Ref<Data_PvPEnemy>& enemy);

    Map<Ref<Data_Character>, Ref<HpVarianceInfo>> _infos;
    bool _isWin = false;
    int _battleTime = 0;
    String _userName = "";
    String _userGuildName = "";
    String _enemyName = "";
    String _enemyGuildName = "";
    int _allyPower = 0;
    int _enemyPower = 0;
    Ref<Data_User> _userData;
};

/// Counts the player's skills in a stage battle, for the server's missions.
class BattleStageSkillCheckController : public MessageListener {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Msg_BattleStageSkillUseInfo> _checkData;
};
