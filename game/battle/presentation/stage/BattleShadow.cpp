/*
 * Creates a shadow under the marked anchor of each announced fighter and holds it at local height
 * 0. Each shadow also registers itself to be hidden with the black screen.
 */
#include "game/battle/presentation/stage/BattleShadow.h"

#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"

void BattleShadow::OnCreate() {
    GetGameObject()->GetOrAddComponent<BattleObjectAlphaByBlackScreen>()->AddRenderObject(GetGameObject());
}

void BattleShadow::Set(const Ref<Transform>& targetTransform) {}

// Runs late so that it corrects what moved the shadow earlier in the frame; x and z are kept.
void BattleShadow::OnLateFrame() {
    _pos = GetTransform()->GetLocalPosition();
    _pos.y = 0;
    GetTransform()->SetLocalPosition(_pos);
}

void BattleShadowController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Event_Battle_CreatedAlly, Event_Battle_CreatedEnemy, Call_Battle_CreateMonsterInfoMacro});
}

void BattleShadowController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The search includes inactive objects, so an anchor that is switched off is still found.
    if (const auto fighter = data.As<Component>())
        CreateShadow(fighter->GetComponentInChildren<BattleShadowPos>(Search::IncludeInactive));
}

void BattleShadowController::CreateShadow(const Ref<BattleShadowPos>& shadowPos) {
    // A fighter without an anchor gets no shadow.
    if (!shadowPos) return;
    if (const auto shadow = Instantiate<BattleShadow>(ShadowObject, shadowPos->GetGameObject()))
        shadow->Set(shadowPos->GetTransform());
}
