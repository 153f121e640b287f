#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

/// What the directions of all battles share: the teams' walk, and the outcome. That is fixed by the side that is down
/// first, and told when a turn ends and the finishing direction is through.
class BattleDirectionBase : public MessageListener {
public:
    enum class PlayState { Play, Success, Failure, End };

    virtual void CheckResult();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Only the first decision counts.
    void Decide(bool win);

    /// Ends the battle a second from now.
    virtual void AnnounceResult(bool win);

    /// To that local x, at the pace of all teams.
    static Tween Walk(const Ref<Transform>& team, float x);

    PlayState _playState = PlayState::Play;
    bool _finishActionBegin = false;
    bool _finishActionEnd = false;
};

/// The direction of a battle against waves: the player's team walks from one to the next, and the camera with it.
class BattleWaveDirection : public BattleDirectionBase {
public:
    Ref<Transform> ZovurariTeam;
    Ref<Transform> MonsterTeam;
    Ref<GameObject> StartText;

    /// When the start text has had its time.
    void AutoHideAnimator(const Ref<GameObject>& object);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

    /// What follows the team.
    virtual Ref<Transform> GetCameraRig() const = 0;

    /// Puts the monsters further on, and walks there. The first walk passes the leader skill and the start text.
    void WalkToNextWave(int phase);

    /// Ends in the encounter.
    void WalkTo(float x);

    float _firstFxDuraiton = 1.8f; // the seconds of the start text, which the walk is made long enough for
    Vector3 _movePos;              // where the present wave stands
    bool _move = false;            // the camera follows
    bool _startDirection = false;  // the leader skill has had its moment

private:
    void OnWalking();
    void FollowTeam();
    void Encounter();

    bool _startTextDirection = false;
    bool _lastPhase = false;
    float _showFxPosX = std::numeric_limits<float>::max();
    Vector3 _cameraMovePos;
};
