#pragma once

// The head of an arena battle's screen.

#include "game/core/bus/MessageListener.h"

class Data_Team_Characters;
class Image;
class Label;

/// One side's name, its leader, and the health of all its members together.
class UIPvPBattleTeamHpBar : public MessageListener {
public:
    // Game seconds.
    static constexpr float BarFillDuration = 1;
    static constexpr float UpdateInterval = 0.5f;

    bool Ally = true;
    Ref<GameObject> Window;
    Ref<Image> LeaderIamge;
    Ref<Label> UserName;
    Ref<Transform> HpBar; // as wide as at full health

    void UpdateHpBar();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    Ref<Data_Team_Characters> _targetTeam;
    float _barWidth = 0;
    bool _updateCheck = false;
    float _updateDelayCheck = 0;
};

/// The mark and the play time between the two bars.
class UIPvPBattleTeamHpInfo : public MessageListener {
public:
    Ref<GameObject> VS;
    Ref<Label> Time;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// Who has won the earlier matches of a series.
class UIPvP3vs3BattleWinInfo : public MessageListener {
public:
    Ref<GameObject> Window;
    List<Ref<GameObject>> AllyWins;
    List<Ref<GameObject>> EnemyWins;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
