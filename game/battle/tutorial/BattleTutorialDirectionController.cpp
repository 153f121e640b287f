/*
 * Stages the tutorial's movements: where the teams stand before a wave, the walk towards it, and a
 * camera look at the monsters. The stage that IsDream recognises has its own course, in which
 * PlaceDreamMonsters sets the distance and BeginPhase later walks exactly that far. Other stages
 * use the base class's walk. At the end AnnounceResult decides by the tutorial's step whether a
 * result is shown.
 */
#include "game/battle/tutorial/BattleTutorialDirectionController.h"

#include "engine/anim/Tween.h"
#include "engine/scene/GameObject.h"
#include "game/core/GameDefine.h"
#include "game/player/TutorialDataManager.h"

using enum MessageID;

namespace {

using Tutorials = TutorialDataManager;

constexpr float DreamRunUp = 4;
// Nine units to the left of the team's parent, where the first walk of an ordinary stage begins.
constexpr Vector3 Offstage = {-9, 0, 0};
constexpr float LookSeconds = 1; // there, at rest, and back

bool IsDream() {
    return Tutorials::Instance()->CurrentTutorialID == int(Tutorials::ID_FirstTutorial::Stage1);
}

} // namespace

void BattleTutorialDirectionController::AwakeImpl() {
    BattleWaveDirection::AwakeImpl();
    // Taken before anything moves the camera, as LookAhead returns to it.
    _cameraRootFirstPosX = CameraRoot->GetPosition().x;
}

void BattleTutorialDirectionController::AddMessageListener() {
    BattleWaveDirection::AddMessageListener();
    AddListener({Call_Battle_Tutorial_Ready, Call_Battle_Tutorial_EventMoveCamera, Event_Battle_BeginTurn,
                 Event_Battle_StagePhaseNumber});
}

void BattleTutorialDirectionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleWaveDirection::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Tutorial_Ready: return PlaceDreamMonsters();
    case Call_Battle_Tutorial_EventMoveCamera: Start(LookAhead()); return;
    case Event_Battle_BeginTurn: _move = false; return;
    case Event_Battle_StagePhaseNumber: return BeginPhase(data.As<int>().value_or(0));
    default: return;
    }
}

Ref<Transform> BattleTutorialDirectionController::GetCameraRig() const {
    return CameraRoot;
}

void BattleTutorialDirectionController::PlaceDreamMonsters() {
    if (!IsDream()) return;
    // The distance covered during the first effect, plus the run-up: 2 seconds at speed 3 would
    // add 2 * 3 + 4 = 10. It is added to _movePos, so the ready message should come once.
    _movePos.x += _firstFxDuraiton * GameDefine::InGame_ZovurariMoveSpeed + DreamRunUp;
    MonsterTeam->SetLocalPosition(_movePos);
}

void BattleTutorialDirectionController::BeginPhase(int phase) {
    if (!IsDream()) {
        if (phase == 1) ZovurariTeam->SetLocalPosition(Offstage);
        return WalkToNextWave(phase);
    }
    // Later phases of this stage involve no walk.
    if (phase != 1) return;
    _startDirection = true; // no leader skill
    SendMessage(Event_Battle_Start);
    WalkTo(_movePos.x);
}

Task BattleTutorialDirectionController::LookAhead() {
    Tween::MoveX(CameraRoot, MonsterTeam->GetPosition().x, LookSeconds).WithEase(Ease::OutQuad);
    // One second for the move and one at rest; with the way back, the next step comes after three.
    co_await Seconds(2 * LookSeconds);
    Tween::MoveX(CameraRoot, _cameraRootFirstPosX, LookSeconds).WithEase(Ease::OutQuad);
    co_await Seconds(LookSeconds);
    SendMessage(Call_Tutorial_Next);
}

// The outcome passed in is ignored. At event_stage3_attack2 the base class always gets true; at
// event_stage2_attack2 play ends and the tutorial moves on without a result; at other steps
// nothing happens.
void BattleTutorialDirectionController::AnnounceResult(bool) {
    if (Tutorials::IsAtStep(Tutorials::event_stage3_attack2)) return BattleWaveDirection::AnnounceResult(true);
    if (!Tutorials::IsAtStep(Tutorials::event_stage2_attack2)) return;
    _playState = PlayState::End;
    SendMessage(Call_Tutorial_Next);
}
