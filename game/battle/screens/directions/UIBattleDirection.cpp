/*
 * Turns the messages of a battle into what its screen shows around a wave. Entrances are counted
 * up and down; when the count is back at zero, a boss wave plays its banner first, and any other
 * goes straight on to Event_Battle_AllMonsterAearDirectionEnd. The wave direction both sends that
 * message and listens for it, and its arrival begins the wave. From then on, two ended card issues
 * announce the wave. The story wipe runs beside this and shares no state with it.
 */
#include "game/battle/screens/directions/UIBattleDirection.h"

#include "engine/anim/Skeleton.h"

using enum MessageID;

void UIBattleDirection::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_StagePhaseEnd, Event_Battle_EndedCardIssue, Event_Battle_SkillAwakenActionBegin,
                 Event_Battle_SkillAwakenActionEnd, Event_Battle_GameResult_Success, Event_Battle_GameResult_Failure});
}

void UIBattleDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The wave direction still handles the message after this return, so entrances and wipes go on
    // without InGameUI, but no card issue is counted.
    if (!InGameUI) return;
    switch (msgID) {
    case Event_Battle_StagePhaseEnd: SetEnableDirectionUI(false, true); break;
    case Event_Battle_EndedCardIssue: CountCardIssue(); break;
    case Event_Battle_SkillAwakenActionBegin: InGameUI->SetActive(false); break;
    case Event_Battle_SkillAwakenActionEnd: InGameUI->SetActive(true); break;
    case Event_Battle_GameResult_Success:
    case Event_Battle_GameResult_Failure: InGameUI->Destroy(); break;
    default: break;
    }
}

void UIBattleDirection::SetEnableDirectionUI(bool enable, bool animate) {
    const auto apply = [=, this] {
        for (const Ref<GameObject>& widget : DirectionUIList)
            if (widget) widget->SetActive(enable);
    };
    // A hide may still be waiting from the last wave. Left running, it would switch off the
    // widgets that a new wave has just shown. Showing is immediate even with `animate`; hiding
    // waits 0.2 s of game time.
    _hiding.Stop();
    if (animate && !enable) _hiding = After(this, FadeDuration, Clock::Game, apply);
    else apply();
}

void UIBattleDirection::BeginWave() {
    SetEnableDirectionUI(true, true);
    _waveStart = false;
    _checkEndedCardIssue = 0;
}

void UIBattleDirection::CountCardIssue() {
    // The first issue makes the count 1 and returns, the second makes it 2 and announces the wave.
    // Later ones stop at `_waveStart` until BeginWave resets both.
    if (_waveStart || ++_checkEndedCardIssue < 2) return;
    _waveStart = true;
    SendMessage(Event_Battle_BeginePhaseNotice);
    SendMessage(Event_Battle_EndedPhaseNotice);
}

void UIBattleWaveDirection::AwakeImpl() {
    UIBattleDirection::AwakeImpl();
    TurnDirection->GetGameObject()->SetActive(false);
    TurnDirection->Completed.Add(this, &UIBattleWaveDirection::OnBannerEnd);
    ScreenFx->Completed.Add(this, &UIBattleWaveDirection::OnWipeEnd);
}

void UIBattleWaveDirection::AddMessageListener() {
    UIBattleDirection::AddMessageListener();
    AddListener({Event_Battle_EnterBossPhase, Event_Battle_MonsterAearDirectionBegin,
                 Event_Battle_MonsterAearDirectionEnd, Event_Battle_AllMonsterAearDirectionEnd, Call_Battle_ScreenIn,
                 Call_Battle_ScreenOut});
}

void UIBattleWaveDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleDirection::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_EnterBossPhase: _bossPhase = true; break;
    case Event_Battle_StagePhaseEnd: _bossPhase = false; break;
    case Event_Battle_MonsterAearDirectionBegin: ++_checkMonsterApearDirectionCount; break;
    case Event_Battle_MonsterAearDirectionEnd:
        // With three monsters entering together the count runs 1, 2, 3 and back 2, 1, 0, and the
        // last end goes on.
        if (--_checkMonsterApearDirectionCount == 0) OnEntrancesEnded();
        break;
    case Event_Battle_AllMonsterAearDirectionEnd:
        _checkMonsterApearDirectionCount = 0;
        BeginWave();
        break;
    case Call_Battle_ScreenIn:
        _screenInStop = data.As<bool>().value_or(false);
        PlayWipe(Animaiton_ScreenIn);
        break;
    case Call_Battle_ScreenOut: PlayWipe(Animaiton_ScreenOut); break;
    default: break;
    }
}

void UIBattleWaveDirection::OnEntrancesEnded() {
    if (!_bossPhase) return SendMessage(Event_Battle_AllMonsterAearDirectionEnd);
    SendMessage(Evnet_Battle_TurnDecision, _allyTurn);
    TurnDirection->GetGameObject()->SetActive(true);
    TurnDirection->Play(_allyTurn ? Animaiton_Ally : Animaiton_Enemy);
}

void UIBattleWaveDirection::OnBannerEnd(const Ref<TrackEntry>&) {
    TurnDirection->GetGameObject()->SetActive(false);
    SendMessage(Event_Battle_AllMonsterAearDirectionEnd);
}

void UIBattleWaveDirection::PlayWipe(const String& animation) {
    ScreenFx->GetGameObject()->SetActive(true);
    ScreenFx->Play(animation);
}

void UIBattleWaveDirection::OnWipeEnd(const Ref<TrackEntry>& entry) {
    const bool closed = entry->GetName() == Animaiton_ScreenIn;
    // A closed wipe with `_screenInStop` keeps its track and stays over the screen; an opened one
    // is put away whatever the flag says. The end is reported after this, so listeners find the
    // wipe in its final state.
    if (!closed || !_screenInStop) {
        ScreenFx->ClearTracks();
        ScreenFx->GetGameObject()->SetActive(false);
    }
    SendMessageImmediate(closed ? Event_Battle_ScreenIn_End : Event_Battle_ScreenOut_End);
}
