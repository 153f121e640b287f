/*
 * Fades a sprite over the stage to the requested opacity and switches its object off once it has
 * become fully clear.
 */
#include "game/battle/presentation/stage/BattleBlackScreenController.h"

#include "engine/anim/Tween.h"
#include "engine/draw/SpriteRenderer.h"
#include "game/battle/messages/PresentationMessages.h"

void BattleBlackScreenController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Battle_BlackScreenFadeInOut);
}

void BattleBlackScreenController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto request = data.As<Msg_BattleBlackScreen>()) Fade(request->Rate, request->Duration);
}

void BattleBlackScreenController::Fade(float rate, float duration) {
    // An earlier fade must stop first, or two would write the same opacity.
    Tween::StopAllOf(BlackScreen);
    BlackScreen->GetGameObject()->SetActive(true);
    Tween::Fade(BlackScreen, rate, duration).OnComplete(this, [this, rate] {
        // A rate of 0.6 leaves the screen on, and a rate of 0 turns it off.
        BlackScreen->GetGameObject()->SetActive(rate > 0);
    });
}
