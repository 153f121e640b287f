/*
 * Turns the condition messages of one fighter into requests for effects, which another listener
 * spawns and returns. Set has to run first, since it makes the anchors that everything else hangs
 * on. After that each effect name gets one holder object below an anchor, kept in _effectPosDic
 * and used again whenever that name is played. Applying a condition fills holders and its end
 * empties them, while OnLateFrame moves the body and head anchors along with the bones. A second
 * map remembers the holders to be switched off during the fighter's own awaken skill.
 */
#include "game/battle/presentation/effects/BattleCharacterConditionFxController.h"

#include "engine/anim/Bone.h"
#include "engine/text/Strings.h"
#include "engine/ui/Canvas.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/LogManager.h"
#include "game/player/skills/Data_Skill.h"
#include "game/tables/BattleTables.h"

namespace {

constexpr Vector3 InFront = {0, 0, -0.01f};
constexpr Vector3 InFrontOfAll = {0, 0, -5};

Ref<Transform> MakePoint(const String& name, const Ref<Transform>& parent, Vector3 position = {}) {
    const Ref<Transform> point = GameObject::Create(name, parent ? parent->GetGameObject() : nullptr)->GetTransform();
    point->SetLocalPosition(position);
    return point;
}

Ref<Msg_BattleFX> RequestUnder(const Ref<Transform>& parent, const String& fxName) {
    const auto request = New<Msg_BattleFX>();
    request->FXName = fxName;
    request->Parent = parent;
    return request;
}

// A cell reads name, "#", position: "fx_a#2" gives "fx_a". The name alone is the key in both maps.
String EffectOf(const String& cell) {
    return Strings::Split(cell, "#").First();
}

bool CoversTheFighter(Type_Condition type) {
    return type == Type_Condition::shield_damage || type == Type_Condition::reflect ||
           type == Type_Condition::provocation;
}

} // namespace

// The three anchors become children of the character's transform, so they move with it even when
// there are no bones to follow.
void BattleCharacterConditionFxController::Set(const Ref<BattleCharacter>& character,
                                               const Ref<Transform>& characterRoot, float conditionFxScale) {
    _character = character;
    _characterTransform = character->CharacterTransform();
    _bodyTransform = MakePoint("Fx_Body", _characterTransform, InFront);
    _headTransform = MakePoint("Fx_Head", _characterTransform, InFront);
    _rootTransform = MakePoint("Fx_Root", _characterTransform, InFront);

    const bool monster = bool(character.As<BattleCharacterMonster>());
    const Ref<Transform> hit = MakePoint(EffectTransform_Hit, _bodyTransform, monster ? InFrontOfAll : InFront);
    // A negative x scale mirrors whatever is hung below the point, so hit effects on a monster
    // face the other way.
    if (monster) hit->SetLocalScale({-1, 1, 1});
    // The two fixed points share the map with the holders named after effects, so OnDestroyImpl
    // empties them in the same loop.
    _effectPosDic.Set(EffectTransform_Common, MakePoint(EffectTransform_Common, _bodyTransform));
    _effectPosDic.Set(EffectTransform_Hit, hit);

    // Only a Spine figure has bones to follow. For other fighters both stay null and OnLateFrame
    // leaves the anchors at the offsets given above.
    if (const auto figure = character.As<BattleCharacterSpine>()) {
        _boneBody = figure->GetBone(BattleCharacterSpine::Bone_Body);
        _boneHead = figure->GetBone(BattleCharacterSpine::Bone_Head);
    }
    _conditionFxScale = conditionFxScale;
}

// Effects are pooled objects hanging below this fighter's holders, so they are handed back here
// before they could go down with them.
void BattleCharacterConditionFxController::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    for (const auto& [name, point] : _effectPosDic) DespawnChildren(point);
    _awakenSkillOffFxs.Clear();
}

void BattleCharacterConditionFxController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Event_Battle_ConditionAppy, Event_Battle_ConditionActivation, Event_Battle_ConditionUnapplied,
                 Event_Battle_ActionSkill, Event_Battle_SkillActionEnd});
}

void BattleCharacterConditionFxController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Event_Battle_ConditionAppy: return AppliedCondition(data.As<CharacterCondition_Base>());
    case MessageID::Event_Battle_ConditionActivation: return ActivationCondition(data.As<CharacterCondition_Base>());
    case MessageID::Event_Battle_ConditionUnapplied: return UnappliedCondition(data.As<CharacterCondition_Base>());
    case MessageID::Event_Battle_ActionSkill: {
        const auto skill = data.As<Msg_BattleSkill>();
        // Messages reach every fighter's controller, so the skill must belong to this one. The
        // type is read last, after the null checks it depends on.
        if (skill && skill->Character == _character && skill->SkillData && skill->SkillData->Type == Type_Skill::Awaken)
            ShowAwakenSkillOffFxs(false);
        return;
    }
    // The end is not matched to a fighter or a skill type; switching on holders that are already
    // on changes nothing.
    case MessageID::Event_Battle_SkillActionEnd: return ShowAwakenSkillOffFxs(true);
    default: return;
    }
}

void BattleCharacterConditionFxController::OnLateFrame() {
    // Without a transform the frame is spent on asking the character for it again, and following
    // starts with the next one.
    if (!_characterTransform) {
        if (_character) _characterTransform = _character->CharacterTransform();
        return;
    }
    // Only the position is copied, so effects follow the bone without turning or stretching with
    // it.
    if (_boneBody) _bodyTransform->SetPosition(_boneBody->GetWorldPosition());
    if (_boneHead) _headTransform->SetPosition(_boneHead->GetWorldPosition());
}

void BattleCharacterConditionFxController::PlayFx(const String& fxName, float x, float y) {
    const Ref<Msg_BattleFX> request = RequestUnder(_effectPosDic[EffectTransform_Common], fxName);
    // Pixels become world units here, because the request's position is local to the point in the
    // body.
    request->LocalPosition = Vector3{x, y} / Canvas::UnitsPerWorldUnit;
    SendMessage(MessageID::Call_Battle_SpawnFx, request);
}

void BattleCharacterConditionFxController::PlayFx_Damage(const String& damageFxName) {
    if (damageFxName.IsEmpty()) return;
    SendMessage(MessageID::Call_Battle_SpawnFx, RequestUnder(_effectPosDic[EffectTransform_Hit], damageFxName));
}

// The gate for all three condition handlers. They read TableData() without a check of their own,
// so the test for a missing row must stay here.
bool BattleCharacterConditionFxController::Shows(const Ref<CharacterCondition_Base>& condition) const {
    return _character && condition && condition->Target == _character && condition->TableData() &&
           !condition->IsSubCondition && !condition->IsSwitchType();
}

// The start effect removes itself after its duration, while the two play effects stay until
// UnappliedCondition takes them away. Those of a covering type are also noted for hiding. That has
// to follow PlayColumn, which drops the name from the same map on its way.
void BattleCharacterConditionFxController::AppliedCondition(const Ref<CharacterCondition_Base>& condition) {
    if (!Shows(condition)) return;
    const Ref<Table_Condition_info> row = condition->TableData();
    PlayColumn(row->resource_start_name, true, condition->IsScaleLock());
    for (const String& cell : {row->resource_play_name, row->resource_play_name_2}) {
        const Ref<Transform> holder = PlayColumn(cell, false, condition->IsScaleLock());
        if (holder && CoversTheFighter(condition->ConditionType))
            _awakenSkillOffFxs.TryAdd(EffectOf(cell), holder->GetGameObject());
    }
}

// Despite its name, resource_end_timming is the column played at each activation, as an effect
// that removes itself.
void BattleCharacterConditionFxController::ActivationCondition(const Ref<CharacterCondition_Base>& condition) {
    if (Shows(condition)) PlayColumn(condition->TableData()->resource_end_timming, true, condition->IsScaleLock());
}

void BattleCharacterConditionFxController::UnappliedCondition(const Ref<CharacterCondition_Base>& condition) {
    if (!Shows(condition)) return;
    const Ref<Table_Condition_info> row = condition->TableData();
    for (const String& cell : {row->resource_play_name, row->resource_play_name_2})
        if (!cell.IsEmpty()) RemoveConditionFx(EffectOf(cell));
    PlayColumn(row->resource_end_name, true, condition->IsScaleLock());
}

// "fx_a#2" is split into "fx_a" and 2, which puts the effect on the body. "fx_a" alone has no
// position, so it is logged and nothing is played.
Ref<Transform> BattleCharacterConditionFxController::PlayColumn(const String& cell, bool autoDestroy, bool scaleLock) {
    if (cell.IsEmpty()) return nullptr;
    const List<String> pieces = Strings::Split(cell, "#");
    const std::optional<int> positionIndex = pieces.HasIndex(1) ? Strings::ParseInt(pieces[1]) : std::nullopt;
    if (!positionIndex) {
        LogManager::LogError("The condition effect \"" + cell + "\" does not say where it goes");
        return nullptr;
    }
    // Removal goes first. A name played for the first time has no holder yet, so nothing is
    // scheduled; the other way round, the new holder would be emptied in the next frame.
    RemoveConditionFx(pieces[0]);
    return PlayFx_Condition(pieces[0], *positionIndex, autoDestroy, scaleLock);
}

Ref<Transform> BattleCharacterConditionFxController::PlayFx_Condition(const String& fxName, int positionIndex,
                                                                      bool autoDestroy, bool scaleLock) {
    const Ref<Transform> holder = GetConditionTransform(fxName, positionIndex);
    const Ref<Msg_BattleFX> request = RequestUnder(holder, fxName);
    request->AutoDestroy = autoDestroy;
    // Dividing by this object's own world scale cancels it out: a wanted scale of 1.5 at a world
    // scale of 3 asks for 0.5 on each axis. A locked effect keeps the request's default scale.
    if (!scaleLock) request->LocalScale = Vector3{1, 1, 1} * (_conditionFxScale / GetTransform()->GetWorldScale().y);
    SendMessage(MessageID::Call_Battle_SpawnFx, request);
    return holder;
}

// The position counts only when the holder is made. If "fx_a" was first played at 1, a later
// "fx_a#2" still lands on the head. An unknown position is logged and gives a holder without a
// parent.
Ref<Transform> BattleCharacterConditionFxController::GetConditionTransform(const String& fxName, int positionIndex) {
    if (const Ref<Transform> known = _effectPosDic.Get(fxName)) return known;
    Ref<Transform> anchor;
    switch (positionIndex) {
    case RootTransform_Index_Head: anchor = _headTransform; break;
    case RootTransform_Index_Body: anchor = _bodyTransform; break;
    case RootTransform_Index_Root: anchor = _rootTransform; break;
    default: LogManager::LogError(fmt::format("GetConditionTransform PositionIndex:{}", positionIndex));
    }
    const Ref<Transform> holder = MakePoint(fxName, anchor);
    _effectPosDic.Set(fxName, holder);
    return holder;
}

// The holder outlives its effects, so a hidden one is switched on again before it is forgotten;
// otherwise the next effect of that name would stay invisible.
void BattleCharacterConditionFxController::RemoveConditionFx(const String& fxName) {
    if (const Ref<GameObject> hidden = _awakenSkillOffFxs.Get(fxName)) hidden->SetActive(true);
    _awakenSkillOffFxs.Remove(fxName);
    const Ref<Transform> holder = _effectPosDic.Get(fxName);
    if (!holder) return;
    // Waiting for a frame needs a running object; without one the holder is emptied at once.
    if (IsRunning()) Start(EmptyHolder(holder));
    else DespawnChildren(holder);
}

// It looks only in the next frame, when an effect that was asked for just before has arrived too.
Task BattleCharacterConditionFxController::EmptyHolder(Ref<Transform> holder) {
    co_await NextFrame();
    DespawnChildren(holder);
}

void BattleCharacterConditionFxController::DespawnChildren(const Ref<Transform>& holder) {
    if (!holder) return;
    for (const Ref<GameObject>& effect : holder->GetGameObject()->GetChildren())
        SendMessageImmediate(MessageID::Call_Battle_DespawnFx, effect);
}

// Switches the holders and not the effects, which therefore stay spawned and come back with their
// holder.
void BattleCharacterConditionFxController::ShowAwakenSkillOffFxs(bool shown) {
    for (const auto& [name, holder] : _awakenSkillOffFxs) holder->SetActive(shown);
}
