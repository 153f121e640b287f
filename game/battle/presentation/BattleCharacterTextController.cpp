/*
 * Turns requests for floating texts into pooled objects that play one clip and go back. Requests
 * gather by fighter as messages come in; `OnFrame` spawns their objects and empties the map.
 * `ShowText` waits out the delay and calls `Set`, which places the text and starts its clip, and
 * `OnLateFrame` returns the object once the clip is over.
 */
#include "game/battle/presentation/BattleCharacterTextController.h"

#include "engine/anim/Animator.h"
#include "engine/object/Enum.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/core/LogManager.h"

namespace {

// The gap between two requests for one fighter; the two lines of a single request start together.
constexpr float StaggerSeconds = 0.6f;

/// Into `SortTrasnforms`.
constexpr std::pair<Type_BattleText, int> Families[] = {
    {Type_BattleText::Formation, 0},      {Type_BattleText::LeaderSkill, 0},
    {Type_BattleText::PassiveSkill, 0},   {Type_BattleText::Condition, 0},
    {Type_BattleText::PhysicalDamage, 4}, {Type_BattleText::PhysicalCriticalDamage, 1},
    {Type_BattleText::MagicDamage, 4},    {Type_BattleText::MagicCriticalDamage, 1},
    {Type_BattleText::DotDamage, 3},      {Type_BattleText::Shield, 4},
    {Type_BattleText::Recovery, 1},       {Type_BattleText::Dodge, 2},
    {Type_BattleText::Immun, 2},
};

} // namespace

// Stays hidden until `Set`, because the object is spawned before its delay has passed.
void BattleCharacterText::OnCreate() {
    Animator->GetGameObject()->SetActive(false);
}

void BattleCharacterText::Set(Type_BattleText textType, const Ref<BattleCharacter>& target, const String& text,
                              const Ref<ObjectSpawnPool>& pool) {
    _pool = pool;
    _enable = true;
    Animator->GetGameObject()->SetActive(true);
    // A reused object may still have its clip at the end, and `OnLateFrame` would then take the
    // text away at once.
    Animator->Restart();
    Text->SetText(text);
    // Head and body positions come from this class alone; for another kind of fighter the cast
    // gives none and `Place` does nothing.
    _target = target.As<BattleCharacterSpine>();
    Place();
}

void BattleCharacterText::Place() {
    if (!_target) return;
    if (StartPos == Type_StartPos::Body)
        GetTransform()->SetPosition(_target->GetBoneWorldPosition(BattleCharacterSpine::Bone_Body));
    else if (_target->HeadPos) GetTransform()->SetPosition(_target->HeadPos->GetPosition());
}

void BattleCharacterText::OnLateFrame() {
    // Holds back a text that still waits for its delay, and keeps a finished one from being
    // despawned twice.
    if (!_enable) return;
    if (Trace) Place();
    if (Animator->GetNormalizedTime() < 1) return;
    _enable = false;
    Animator->GetGameObject()->SetActive(false);
    _pool->Despawn(GetGameObject());
}

void BattleCharacterTextController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _pool = GetComponent<ObjectSpawnPool>();
    // The table's indices run up to 4, so `SortTrasnforms` needs five entries. A type that is to
    // be shown needs a line in the table, since `SpawnText` looks up its parent here.
    for (const auto& [type, family] : Families) _sortTransforms.Set(type, SortTrasnforms[family]);
}

void BattleCharacterTextController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Call_Battle_CharacterText);
}

void BattleCharacterTextController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto request = data.As<Msg_BattleCharacterText>(); request && request->Target)
        _textVisibleDic.GetOrAdd(request->Target).Add(request);
}

void BattleCharacterTextController::OnFrame() {
    // Three requests for one fighter start at 0, 0.6 and 1.2 seconds; the next fighter begins at 0
    // again.
    for (const auto& [target, requests] : _textVisibleDic) {
        float delay = 0;
        for (const Ref<Msg_BattleCharacterText>& request : requests)
            delay = CreateText(request, delay) + StaggerSeconds;
    }
    // The spacing is not carried over, so a request in the next frame starts without a delay.
    _textVisibleDic.Clear();
}

float BattleCharacterTextController::CreateText(const Ref<Msg_BattleCharacterText>& msgData, float delay) {
    SpawnText(msgData->TextType1, msgData->Target, msgData->Text1, delay);
    SpawnText(msgData->TextType2, msgData->Target, msgData->Text2, delay);
    return delay;
}

void BattleCharacterTextController::SpawnText(Type_Text textType, const Ref<BattleCharacter>& target,
                                              const String& textValue, float delay) {
    // Also the way out for a request with one line, whose second type is still `None`.
    if (!target || textType == Type_Text::None) return;
    const String name = ObjectName + EnumName(textType);
    const Ref<GameObject> text = _pool->Spawn(name);
    if (!text) return LogManager::LogError("There is no floating text " + name);
    text->SetParent(_sortTransforms[textType]->GetGameObject());
    Start(ShowText(text->GetComponent<BattleCharacterText>(), textType, target, textValue, _pool, delay));
}

// The parameters are taken by value because the coroutine outlives the call, and references could
// dangle after the wait.
Task BattleCharacterTextController::ShowText(Ref<BattleCharacterText> text, Type_Text textType,
                                             Ref<BattleCharacter> target, String textValue, Ref<ObjectSpawnPool> pool,
                                             float delay) {
    if (delay > 0) co_await Seconds(delay);
    // The fighter may be gone after the wait; the object then goes back to the pool without having
    // been shown.
    if (target) text->Set(textType, target, textType == Type_Text::Recovery ? "+ " + textValue : textValue, pool);
    else pool->Despawn(text->GetGameObject());
}
