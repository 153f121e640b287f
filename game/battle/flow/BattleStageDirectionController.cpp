/*
 * Places the two sides for a stage battle and sets off the walk at each phase number. The stage
 * type is stored from the ready message, which must come before the first phase number: until then
 * it is Story, and a tower floor would be walked like a wave.
 */
#include "game/battle/flow/BattleStageDirectionController.h"

#include "engine/scene/Transform.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

void BattleStageDirectionController::AddMessageListener() {
    BattleWaveDirection::AddMessageListener();
    AddListener({Call_Battle_Stage_Ready, Event_Battle_StagePhaseNumber, Event_Battle_GameResult_Success,
                 Event_Battle_GameResult_Failure, Call_Test_Battle_SkillTestReady, Call_Test_Battle_AITestReady});
}

void BattleStageDirectionController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleWaveDirection::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Stage_Ready:
        if (const auto ready = data.As<Msg_BattleStageReady>()) StageType = ready->StageData->StageType;
        return;
    case Event_Battle_StagePhaseNumber: return BeginPhase(data.As<int>().value_or(0));
    case Call_Test_Battle_SkillTestReady:
    case Call_Test_Battle_AITestReady:
        // A test has no waves to walk to.
        ZovurariTeam->SetLocalPosition({});
        return MonsterTeam->SetLocalPosition({});
    case Event_Battle_GameResult_Success:
    // A walk still under way ends where the team stands, so it does not go on under the result.
    case Event_Battle_GameResult_Failure: return Tween::StopAllOf(ZovurariTeam);
    default: return;
    }
}

Ref<Transform> BattleStageDirectionController::GetCameraRig() const {
    return CameraTarget;
}

void BattleStageDirectionController::BeginPhase(int phase) {
    if (StageType != Type_Stage::Tower) return WalkToNextWave(phase);

    // A floor of the tower is one room.
    MonsterTeam->SetLocalPosition({});
    // The monsters are put at the origin first, and the walk then goes to position 0 instead of a
    // further wave.
    WalkTo(0);
}
