/*
 * Plays the screen directions at the start of a stage, around its waves and at its end. The stage
 * direction compares the two sides' power when the stage is ready, and uses the result later to
 * choose the turn sound of a boss phase. The start action fades graphics in and lifts a block
 * after a delay. The finish action keeps both banners hidden until the result arrives, then plays
 * the fitting one.
 */
#include "game/battle/screens/directions/StageDirections.h"

#include "engine/anim/Skeleton.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/content/audio/Audio.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"

using enum MessageID;

namespace {

// Game seconds.
constexpr float StartBlockSeconds = 0.3f;
constexpr float StartFadeDelay = 2;
constexpr float StartFadeSeconds = 0.3f;

constexpr float LeastVisibleAlpha = 0.01f;

} // namespace

void UIBattleStageDirection::AwakeImpl() {
    UIBattleWaveDirection::AwakeImpl();
    RewardInfo->SetActive(false);
}

void UIBattleStageDirection::AddMessageListener() {
    UIBattleWaveDirection::AddMessageListener();
    AddListener(Call_Battle_Stage_Ready);
}

void UIBattleStageDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleWaveDirection::OnMessage(msgID, sender, data);
    // Equal power counts for the player's side: 500 against 500 sets _allyTurn to true.
    if (const auto ready = data.As<Msg_BattleStageReady>())
        _allyTurn = ready->AllyTeamData->Power() >= ready->StageData->MonsterPower();
}

void UIBattleStageDirection::OnFirstFrame() {
    if (PhaseText) PhaseText->SetActive(false);
    // Leaves only the initial widget of the list visible.
    for (const Ref<GameObject>& widget : DirectionUIList) widget->SetActive(widget == DirectionInitShowUI);
}

// The rewards stay in view from the first wave on, also between the waves.
void UIBattleStageDirection::SetEnableDirectionUI(bool enable, bool animate) {
    UIBattleWaveDirection::SetEnableDirectionUI(enable, animate);
    // On enabling, the rewards wait until the fade time is over. Disabling also shows them,
    // without that delay, and nothing here hides them again. The lambda holds the reward object
    // itself and so does not need this screen.
    After(RewardInfo, enable ? FadeDuration : 0, Clock::Real, [rewards = RewardInfo] { rewards->SetActive(true); });
}

void UIBattleStageDirection::OnEntrancesEnded() {
    UIBattleWaveDirection::OnEntrancesEnded();
    // The turn sound belongs to boss phases only, and by then the ready message must have set
    // _allyTurn.
    if (_bossPhase)
        SendMessage(Call_Audio_PlayFX, _allyTurn ? Audio::ingame_effect_ally_turn : Audio::ingame_effect_enemy_turn);
}

void UIBattleStageStartAction::OnFirstFrame() {
    for (const Ref<GameObject>& object : ActionObjectList) {
        for (const Ref<Graphic>& graphic : object->GetComponentsInChildren<Graphic>(Search::IncludeInactive)) {
            // The alpha is read before it is set to 0, because the fade has to end at each
            // graphic's own value. One at 0.5 stays at 0 for 2 seconds and is back at 0.5 after
            // 2.3.
            const float alpha = graphic->GetAlpha();
            // Graphics that are practically invisible are left alone, as a fade would have nothing
            // to bring back.
            if (alpha < LeastVisibleAlpha) continue;
            graphic->SetAlpha(0);
            Tween::Fade(graphic, alpha, StartFadeSeconds).WithDelay(StartFadeDelay);
        }
    }
    // The block goes after 0.3 seconds, well before the fade begins at 2.
    After(Block, StartBlockSeconds, Clock::Game, [block = Block] { block->SetActive(false); });
}

void UIBattleFinishAction::AwakeImpl() {
    MessageListener::AwakeImpl();
    for (const Ref<Skeleton>& banner : {FinishAnimation_Win, FinishAnimation_Lose})
        banner->GetGameObject()->SetActive(false);
}

void UIBattleFinishAction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_Battle_BeginFinishAction);
}

void UIBattleFinishAction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A message without a truth value counts as a defeat.
    const bool won = data.As<bool>().value_or(false);
    const Ref<Skeleton> banner = won ? FinishAnimation_Win : FinishAnimation_Lose;
    banner->GetGameObject()->SetActive(true);
    banner->Play(won ? Animation_Win : Animation_Lose);
}
