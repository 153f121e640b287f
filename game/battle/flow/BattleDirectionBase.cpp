/*
 * Turns battle messages into an outcome and walks the player's team from wave to wave. A message
 * about a beaten side only records success or failure; the end of a turn, team action or finishing
 * action then passes it on, once and after a delay. In a wave battle, a walk tween moves the team,
 * and its updates pull the camera along and set off the leader skill and the start text. Its
 * completion sends the encounter messages.
 */
#include "game/battle/flow/BattleDirectionBase.h"

#include "engine/scene/Transform.h"
#include "game/core/GameDefine.h"

using enum MessageID;

namespace {

constexpr float ResultDelay = 1;

/// How far the team walks before the start text comes.
constexpr float RunUp = 8;

} // namespace

void BattleDirectionBase::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_AllZovurariDead, Event_Battle_EndTurn, Event_Battle_EndTeamAction,
                 Event_Battle_BeginFinishAction, Event_Battle_EndFinishAction});
}

void BattleDirectionBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_AllZovurariDead: return Decide(false);
    case Event_Battle_BeginFinishAction: _finishActionBegin = true; return;
    case Event_Battle_EndFinishAction: _finishActionEnd = true; return CheckResult();
    case Event_Battle_EndTurn:
    case Event_Battle_EndTeamAction: return CheckResult();
    default: return;
    }
}

void BattleDirectionBase::Decide(bool win) {
    // Play is left for good on the first decision, so if both sides fall, the later message
    // changes nothing.
    if (_playState == PlayState::Play) _playState = win ? PlayState::Success : PlayState::Failure;
}

void BattleDirectionBase::CheckResult() {
    // A finishing action that has begun holds the result back until its end message, which calls
    // this again. Without one, both flags stay false and nothing is held.
    if (_finishActionBegin && !_finishActionEnd) return;
    if (_playState == PlayState::Success || _playState == PlayState::Failure)
        AnnounceResult(_playState == PlayState::Success);
}

void BattleDirectionBase::AnnounceResult(bool win) {
    // Leaving Success or Failure here keeps later turn-end messages from sending the result twice.
    _playState = PlayState::End;
    After(this, ResultDelay, Clock::Game,
          [this, win] { SendMessage(win ? Event_Battle_GameResult_Success : Event_Battle_GameResult_Failure); });
}

Tween BattleDirectionBase::Walk(const Ref<Transform>& team, float x) {
    // The time comes from the distance, so the pace is the same for near and far targets: at a
    // speed of 4, 12 units would take 3 seconds.
    const float seconds = std::abs(x - team->GetLocalPosition().x) / GameDefine::InGame_ZovurariMoveSpeed;
    return Tween::MoveLocalX(team, x, seconds).WithEase(Ease::Linear);
}

void BattleWaveDirection::AwakeImpl() {
    BattleDirectionBase::AwakeImpl();
    if (StartText) StartText->SetActive(false);
}

void BattleWaveDirection::AddMessageListener() {
    BattleDirectionBase::AddMessageListener();
    AddListener({Event_Battle_EnterLastPhase, Event_Battle_AllMonsterDead, Event_Battle_BeginTeamAction,
                 Event_Battle_AllMonsterAearDirectionEnd});
}

void BattleWaveDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleDirectionBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_EnterLastPhase: _lastPhase = true; return;
    case Event_Battle_AllMonsterDead:
        // Clearing an earlier wave decides nothing; the last phase must have been announced before
        // its monsters die.
        if (_lastPhase) Decide(true);
        return;
    case Event_Battle_BeginTeamAction: _move = false; return;
    case Event_Battle_AllMonsterAearDirectionEnd: return SendMessage(Call_Battle_FirstCardIssue);
    default: return;
    }
}

void BattleWaveDirection::OnFrame() {
    FollowTeam();
}

void BattleWaveDirection::FollowTeam() {
    if (!_move) return;
    Vector3 position = GetCameraRig()->GetPosition();
    position.x = _cameraMovePos.x;
    GetCameraRig()->SetPosition(position);
}

void BattleWaveDirection::WalkToNextWave(int phase) {
    _showFxPosX = _movePos.x + RunUp;
    // At a linear pace, the stretch after the text's trigger point takes as long as the text is
    // shown. Starting from 0, the text comes at 8, and the wave stands 1.8 seconds of walking
    // beyond that.
    _movePos.x += _firstFxDuraiton * GameDefine::InGame_ZovurariMoveSpeed + RunUp;
    MonsterTeam->SetLocalPosition(_movePos);
    if (phase == 1) SendMessage(Event_Battle_Start);
    WalkTo(_movePos.x);
}

void BattleWaveDirection::WalkTo(float x) {
    _move = true;
    Walk(ZovurariTeam, x)
        .OnUpdate(this, &BattleWaveDirection::OnWalking)
        .OnComplete(this, &BattleWaveDirection::Encounter);
}

void BattleWaveDirection::OnWalking() {
    const Vector3 position = ZovurariTeam->GetLocalPosition();
    if (position.x < 0) return; // it is still coming into the picture
    _cameraMovePos = position;
    FollowTeam(); // in the same frame, or the team would shiver against the camera

    // The exchange returns the old flag while setting it, so this runs once, on the first update
    // at or past 0, and not on later walks.
    if (!std::exchange(_startDirection, true)) {
        SendMessage(Call_Battle_ActionReadyLeaderSkill);
        SendMessage(Call_Battle_ActionLeaderSkill);
        SendMessage(Event_Battle_ZovurariTeamAppearance);
    }
    if (position.x >= _showFxPosX && !std::exchange(_startTextDirection, true) && StartText) {
        StartText->SetActive(true);
        AutoHideAnimator(StartText);
    }
}

void BattleWaveDirection::Encounter() {
    SendMessage(Event_Battle_Encounter);
    SendMessage(Event_Battle_MonsterTeamAppearance);
}

void BattleWaveDirection::AutoHideAnimator(const Ref<GameObject>& object) {
    After(object, _firstFxDuraiton, Clock::Game, [object] { object->SetActive(false); });
}
