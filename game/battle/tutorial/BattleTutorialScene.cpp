/*
 * Runs a guided battle from its ready message to the film that closes the tutorial. Begin starts
 * the clock and copies team and stage into _battleReadyMsg, which OnOutcome and the packet handler
 * then read. A click on the exit or the end of the third stage leads to PlayClosingFilm, and the
 * flag _tutorialPV set there lets the animation events tell the film from other animations.
 */
#include "game/battle/tutorial/BattleTutorialScene.h"

#include "engine/files/Resources.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/core/GameTypes.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/TutorialDataManager.h"

using enum MessageID;
using State = UIStateInfoManager;

void BattleTutorialScene::AddMessageListener() {
    BattleSceneBase::AddMessageListener();
    AddListener({Call_Battle_Tutorial_Ready, Response_Net_Packet, Call_Tutorial_Stage3End, Event_Battle_Click_Exit,
                 Event_Battle_CelAnimation_Begin, Event_Battle_CelAnimation_End});
}

void BattleTutorialScene::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    BattleSceneBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_Battle_Tutorial_Ready: return Begin(data.As<Msg_BattleTutorialReady>());
    case Response_Net_Packet:
        if (AnnounceCompletion(_battleReadyMsg, data)) SendMessage(Call_Tutorial_Next);
        return;
    case Event_Battle_Click_Exit: // the result screen's way out when the server refuses the victory
    case Call_Tutorial_Stage3End: return PlayClosingFilm();
    // An awakening skill raises this event too, so without the flag its animation would also pop a
    // screen.
    case Event_Battle_CelAnimation_Begin:
        if (_tutorialPV) SendMessage(Call_UI_Pop);
        return;
    case Event_Battle_CelAnimation_End:
        if (!_tutorialPV) return; // an awakening skill's
        State::Remove(State::Key::Battle_Type);
        // At this step two advances go out, one to end the step and one to move on from it; at
        // other steps only the second is sent.
        if (TutorialDataManager::IsAtStep(TutorialKeys::event_stage3_attack2))
            SendMessage(Call_Tutorial_Next); // no answer has ended it
        return SendMessage(Call_Tutorial_Next);
    default: return;
    }
}

void BattleTutorialScene::Begin(const Ref<Msg_BattleTutorialReady>& ready) {
    if (!ready) return;
    StartClock();
    _battleReadyMsg = New<Msg_BattleStageReady>();
    _battleReadyMsg->AllyTeamData = ready->AllyTeamData;
    _battleReadyMsg->StageData = ready->StageData;
    _battleReadyMsg->UserData = _userData;
    State::SetInfo(State::Key::StageType, Type_Stage::Tutorial);
}

void BattleTutorialScene::OnOutcome(bool win) {
    ShowStageResult(_battleReadyMsg, win);
}

void BattleTutorialScene::PlayClosingFilm() {
    // Two messages lead here, and the exchange lets only the first of them start the film.
    if (std::exchange(_tutorialPV, true)) return;
    for (const MessageID id : {Call_InputEvent_Lock, Call_Audio_StopBGM, Call_Audio_StopAllFx})
        SendMessageImmediate(id);
    TutorialDataManager::Instance()->CheckFirstTutorialCheck(int(TutorialDataManager::ID_FirstTutorial::Lobby4));
    Resources::ReleaseUnused();
    SendMessage(Call_Battle_PlayCelAnimation, Tutorial_PV);
}
