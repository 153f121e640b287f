/*
 * Handles a background layer whose pieces vanish behind the black screen and which can tell when
 * the camera has left it behind. A separate effect makes a graphic pulse.
 */
#include "game/battle/presentation/stage/BattleStageBackgroundLayer.h"

#include "engine/anim/Tween.h"
#include "engine/draw/Camera.h"
#include "engine/math/Random.h"
#include "engine/ui/Graphic.h"
#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"

void BattleStageBackgroundLayer::AwakeImpl() {
    MessageListener::AwakeImpl();
    _alphaByBlackScreen = GetGameObject()->GetOrAddComponent<BattleObjectAlphaByBlackScreen>();
    for (const Ref<GameObject>& piece : GetGameObject()->GetChildren()) _alphaByBlackScreen->AddRenderObject(piece);
}

void BattleStageBackgroundLayer::Set(const String& layerName, const Ref<Camera>& mainCamera) {
    LayerName = layerName;
    // A null camera leaves the earlier one in place.
    if (mainCamera) _mainCamera = mainCamera->GetTransform();
}

bool BattleStageBackgroundLayer::RemoveCheck(float checkDistance) const {
    // With the camera at x 30, the layer at 10 and a distance of 15, the gap of 20 gives true.
    // Without a camera it is false.
    return _mainCamera && _mainCamera->GetPosition().x - GetTransform()->GetPosition().x > checkDistance;
}

void BattleStageBackgroundEffect_Shine::OnEnable() {
    const auto sprite = GetComponent<Graphic>();
    if (!sprite) return;
    Tween::StopAllOf(sprite);
    // Random opacity and duration keep neighbouring graphics out of step. A start of 0.8 swings
    // between 0.8 and 0.4.
    sprite->SetAlpha(Random::Range(0.3f, 1.0f));
    Tween::Fade(sprite, sprite->GetAlpha() / 2, Random::Range(1.0f, 2.0f)).WithRepeat(Repeat::BackAndForth);
}

void BattleStageBackgroundEffect_Shine::OnDisable() {
    if (const auto sprite = GetComponent<Graphic>()) Tween::StopAllOf(sprite);
}
