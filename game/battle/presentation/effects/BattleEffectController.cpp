/*
 * Answers the battle's requests for effects with pooled objects. A spawn request leads to PlayFx,
 * which registers the name with the pool if needed, takes an object, starts its animation, places
 * it and, if asked, schedules its return. The second class works ahead of that: when the stage is
 * ready it collects the effect names of all conditions and sends them to the first one to be
 * loaded, so that later requests find them in the pool. It also holds on to the pictures a battle
 * will show.
 */
#include "game/battle/presentation/effects/BattleEffectController.h"

#include "engine/anim/Animator.h"
#include "engine/anim/Particles.h"
#include "engine/anim/Skeleton.h"
#include "engine/text/Strings.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/effects/Fx_Base.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/player/characters/Data_Character.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/BattleTables.h"
#include "game/tables/Table_Manager.h"

namespace {

// The component stays on the pooled object, so the search below runs only on first use. The order
// decides for mixed effects: one with both an Animator and Particles is driven, and timed, by the
// Animator. Parts that are switched off count too.
Ref<Fx_Base> FindOrAddFx(const Ref<GameObject>& object) {
    if (const auto fx = object->GetComponent<Fx_Base>()) return fx;
    if (object->GetComponentInChildren<Animator>(Search::IncludeInactive)) return object->AddComponent<Fx_Animator>();
    if (object->GetComponentInChildren<Particles>(Search::IncludeInactive)) return object->AddComponent<Fx_Particle>();
    if (object->GetComponentInChildren<Skeleton>(Search::IncludeInactive)) return object->AddComponent<Fx_Spine>();
    return nullptr;
}

// A request with a parent uses the local values, one without uses the world values, and Flip
// matters only in the second case. Position, rotation and scale are all written each time, because
// a pooled object may still carry those of its last use.
void Place(const Ref<GameObject>& object, const Msg_BattleFX& request) {
    const Ref<Transform> place = object->GetTransform();
    if (request.Parent) {
        object->SetParent(request.Parent->GetGameObject());
        place->SetLocalPosition(request.LocalPosition);
        place->SetLocalScale(request.LocalScale);
        place->SetLocalRotation(request.LocalRotation);
        return;
    }
    place->SetPosition(request.Position);
    place->SetRotation(request.Rotation);
    // Flipping mirrors along x only: a scale of (2, 2, 2) becomes (-2, 2, 2).
    place->SetLocalScale(request.Scale * Vector3{request.Flip ? -1.0f : 1.0f, 1, 1});
}

} // namespace

void BattleEffectController::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Taken once; the handlers below use it without a check, so the pool component must be on this
    // object by now.
    _pool = GetComponent<ObjectSpawnPool>();
}

void BattleEffectController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Call_Battle_LoadFx, Call_Battle_SpawnFx, Call_Battle_DespawnFx, Request_Battle_FxController});
}

void BattleEffectController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Call_Battle_LoadFx: return LoadFx(data.As<Map<String, int>>());
    case MessageID::Call_Battle_SpawnFx:
        if (const auto request = data.As<Msg_BattleFX>()) PlayFx(request);
        return;
    case MessageID::Call_Battle_DespawnFx: return _pool->Despawn(data.As<GameObject>());
    case MessageID::Request_Battle_FxController:
        // Hands out the controller itself, so that the asker can call PlayFx directly and keep the
        // Fx_Base it returns.
        return SendMessageImmediate(MessageID::Response_Battle_FxController, this);
    default: return;
    }
}

// A name the pool already knows is skipped together with its copies, so asking twice does not add
// more. The copies are made only when the pool has accepted the object.
void BattleEffectController::LoadFx(const Map<String, int>& counts) {
    for (const auto& [name, count] : counts)
        if (!_pool->ContainsObject(name) && _pool->AddObject(name, ResourceLoad::GetFx(name)))
            _pool->PreSpawn(name, count);
}

Ref<Fx_Base> BattleEffectController::PlayFx(const Ref<Msg_BattleFX>& msgFx) {
    // A parent that was never set has no identity and passes, to be placed in the world; one that
    // was set but no longer exists ends the request.
    if (msgFx->Parent.Identity() && !msgFx->Parent) return nullptr; // it died while the request was under way

    const String name = msgFx->FXName;
    // Effects that were not preloaded are loaded here on first use.
    if (!_pool->ContainsObject(name) && !_pool->AddObject(name, ResourceLoad::GetFx(name))) {
        LogManager::LogWarning("FX없음:<color=#ff8000>[" + name + "]</color>");
        return nullptr;
    }
    const Ref<GameObject> object = _pool->Spawn(name);
    const Ref<Fx_Base> fx = FindOrAddFx(object);
    // Play must come before GetDuration: Fx_Spine picks its track while playing, and without a
    // track it would report the default of 10 seconds.
    if (fx) fx->Play(_pool);
    const float duration = fx ? fx->GetDuration() : Fx_Base::DefaultDuration;

    Place(object, *msgFx);
    // A negative layer leaves the object's layers as they are.
    if (msgFx->Layer >= 0) ChangeLayer(object->GetTransform(), msgFx->Layer);
    // Looping is not considered, so a looping effect also goes after one duration. Without
    // AutoDestroy the effect stays until somebody sends Call_Battle_DespawnFx.
    if (msgFx->AutoDestroy) DespawnFx(object, duration);
    return fx;
}

void BattleEffectController::ChangeLayer(const Ref<Transform>& layerRoot, int layer) {
    layerRoot->GetGameObject()->SetLayerInTree(layer);
}

void BattleEffectController::DespawnFx(const Ref<GameObject>& fx, float delay) {
    _pool->Despawn(fx, delay);
}

void BattleResourceController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener(
        {Call_Battle_Stage_Ready, Event_Battle_CreatedAlly, Event_Battle_CreatedMonster, Event_Battle_CreatedEnemy});
}

void BattleResourceController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The other three messages carry the new fighter as their data.
    if (msgID == MessageID::Call_Battle_Stage_Ready) Preload();
    else if (const auto fighter = data.As<BattleCharacter>()) PreloadCards(fighter);
}

void BattleResourceController::Preload() {
    _preloadFxName.Clear();
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Condition_info>()) {
        _pictures.Add(ResourceLoad::GetIcon(row->ui_icon_resource_name));
        // The position after "#" is cut off, since the pool knows effects by name alone. TryAdd
        // keeps one entry per name, so an effect shared by ten conditions is still prepared 5
        // times and not 50.
        for (const String& cell : {row->resource_start_name, row->resource_play_name, row->resource_play_name_2,
                                   row->resource_end_name, row->resource_end_timming})
            if (!cell.IsEmpty()) _preloadFxName.TryAdd(Strings::Split(cell, "#").First(), PreloadCount);
    }
    SendMessageImmediate(MessageID::Call_Battle_LoadFx, _preloadFxName);
}

// Runs for each fighter that is created and covers only its active skills, a card image and a type
// icon for each.
void BattleResourceController::PreloadCards(const Ref<BattleCharacter>& fighter) {
    for (const Ref<Data_Skill>& skill : fighter->Data->GetSkillDataByType(Type_Skill::Active)) {
        _pictures.Add(ResourceLoad::GetSkillImage(skill->Image_Card()));
        _pictures.Add(ResourceLoad::GetIcon(skill->GetSkillTypeIconName(1)));
    }
}
