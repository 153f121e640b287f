#pragma once

#include "game/core/bus/MessageListener.h"

class Data_User;
class Msg_BattleResultNetInfo;
class Msg_BattleStageReady;

/// What the roots of all battle scenes do: they keep the player's data, count the play time, and take the first outcome
/// and no other.
class BattleSceneBase : public MessageListener {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

    /// The clock has stopped, and the battle's speed is back at 1.
    virtual void OnOutcome(bool win) = 0;
    virtual void OnPlayTime(int seconds);

    /// From 0.
    void StartClock();

    /// Stops time and all sound. The screen lets time run again.
    void ShowResultScreen(const String& name, MessageID infoID, const Any& info);

    // For the battles that are fought on a stage of the game.
    void ShowStageResult(const Ref<Msg_BattleStageReady>& ready, bool win);
    /// Hands the server's word on the victory to the result screen. False for any other answer.
    bool AnnounceCompletion(const Ref<Msg_BattleStageReady>& ready, const Any& packet);
    Ref<Msg_BattleResultNetInfo> CreateNetInfo(const Ref<Msg_BattleStageReady>& ready) const;

    Ref<Data_User> _userData;
    Ref<Data_User> _savedData; // a copy from before the battle
    int _playTime = 0;         // whole seconds of game time
    bool _result = false;      // no further outcome is taken
    bool _resultSuccess = false;

private:
    void TakeOutcome(bool win);

    bool _checkPlayTime = false;
    float _playSecond = 0;
};
