/*
 * Plays a fighter's skeleton animations and moves the fighter along with its dashes. A request
 * passes through ChangeAnimationImpl or PlayAnimationImpl to PlayAnimationImmediate, which starts
 * the track and repeats the request on the further bodies. The skeleton reports back through the
 * OnTrack handlers, and FollowUp turns a completed animation into the next animation, a state
 * change or a notice to the graphs. `_currentAnimationTrackType`, `_moveReady` and `_dashing` tie
 * these steps together. CreateBody has to come before SetImpl, which needs a Skeleton under
 * CharacterRoot.
 */
#include "game/battle/units/BattleCharacterSpine.h"

#include "engine/anim/Skeleton.h"
#include "engine/scene/Transform.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/effects/BattleCharacterCharacterFx.h"
#include "game/battle/presentation/effects/BattleCharacterConditionFxController.h"
#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/units/BattleCharacterTeam.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/player/characters/Data_Character.h"

using enum MessageID;

namespace {

using Animation = Type_SDAnimation;
using Skeletal = BattleCharacterSpine;

// Decides whether a track loops, whether starting another one cuts off a dash, and what FollowUp
// does on completion.
enum class Use {
    Loop,
    Once,
    Dash,
    Show,  // graphs are told of its end
    Skill, // that, and it begins with a sound
};

struct AnimationRow {
    Animation type;
    const char* name;
    Use use;
};

// The first row is also what RowOf falls back on, so it has to stay the None row. A type without a
// row is handled as None, which neither loops nor reports its end.
constexpr AnimationRow AnimationRows[] = {
    {Animation::None, "", Use::Once},
    {Animation::Stand, Skeletal::AnimationName_Stand, Use::Loop},
    {Animation::Idle, Skeletal::AnimationName_Idle, Use::Loop},
    {Animation::Run, Skeletal::AnimationName_Run, Use::Loop},
    {Animation::Condition, Skeletal::AnimationName_Condition, Use::Loop},
    {Animation::Dash_1, Skeletal::AnimationName_Dash_1, Use::Dash},
    {Animation::Dash_2, Skeletal::AnimationName_Dash_2, Use::Dash},
    {Animation::Dash_Back_1, Skeletal::AnimationName_Dash_Back_1, Use::Dash},
    {Animation::Dash_Back_2, Skeletal::AnimationName_Dash_Back_2, Use::Dash},
    {Animation::DashRun_Back, Skeletal::AnimationName_DashRun_Back, Use::Loop},
    {Animation::DashRun, Skeletal::AnimationName_DashRun, Use::Loop},
    {Animation::Damage, Skeletal::AnimationName_Damage, Use::Once},
    {Animation::Skill01, Skeletal::AnimationName_Skill01, Use::Skill},
    {Animation::Skill02, Skeletal::AnimationName_Skill02, Use::Skill},
    {Animation::Skill03, Skeletal::AnimationName_Skill03, Use::Skill},
    {Animation::Skill01_2, Skeletal::AnimationName_Skill01_2, Use::Skill},
    {Animation::Skill01_3, Skeletal::AnimationName_Skill01_3, Use::Skill},
    {Animation::Skill02_2, Skeletal::AnimationName_Skill02_2, Use::Skill},
    {Animation::Skill02_3, Skeletal::AnimationName_Skill02_3, Use::Skill},
    {Animation::Pattern, Skeletal::AnimationName_Pattern, Use::Show},
    {Animation::Posture_Start, Skeletal::AnimationName_RSkill_Start, Use::Skill},
    {Animation::Posture_Play, Skeletal::AnimationName_RSkill_Play, Use::Loop},
    {Animation::Posture_End, Skeletal::AnimationName_RSkill_End, Use::Once},
    {Animation::Appear, Skeletal::AnimationName_Appear, Use::Show},
    {Animation::Dead, Skeletal::AnimationName_Dead, Use::Once},
    {Animation::Win, Skeletal::AnimationName_Win, Use::Once},
    {Animation::Lose, Skeletal::AnimationName_Lose, Use::Once},
};

// Stands for the position of a bone that was not found, far enough out that an effect placed there
// is not seen on the stage.
constexpr Vector3 Nowhere = {-10000, -10000, -10000};

/// How far behind its master a further body is drawn, or in front of it.
constexpr float SubBodyDepth = 0.01f;

const AnimationRow& RowOf(Animation type) {
    const auto row = std::ranges::find(AnimationRows, type, &AnimationRow::type);
    return row == std::end(AnimationRows) ? AnimationRows[0] : *row;
}

} // namespace

// A name outside the table can still be played. It counts as None, so it runs once and FollowUp
// does nothing after it.
Type_SDAnimation BattleCharacterSpine::GetAnimationType(const String& name) const {
    for (const AnimationRow& row : AnimationRows)
        if (name == row.name) return row.type;
    return Animation::None;
}

Ref<Transform> BattleCharacterSpine::CharacterTransform() const {
    return _skeleton ? _skeleton->GetTransform() : nullptr;
}

Vector2 BattleCharacterSpine::Size() const {
    return _size;
}

// Even without a figure an empty Skeleton is added, because SetImpl and the playing methods use
// `_skeleton` without a null check.
void BattleCharacterSpine::CreateBody(const Template& body) {
    // A fighter whose figure is missing fights unseen.
    if (body) Instantiate(body, CharacterRoot->GetGameObject());
    else GameObject::Create("Body", CharacterRoot->GetGameObject())->AddComponent<Skeleton>();
}

void BattleCharacterSpine::SetImpl() {
    _skeleton = CharacterRoot->GetComponentInChildren<Skeleton>(Search::IncludeInactive);
    _sdCharacterName = Data->SDResourceName();
    // The name also selects the attached effects below, so a fighter without a resource name
    // borrows that of its skeleton's object.
    if (_sdCharacterName.IsEmpty()) _sdCharacterName = _skeleton->GetGameObject()->GetName();
    GetComponent<BattleObjectAlphaByBlackScreen>()->AddRenderObject(_skeleton->GetGameObject());

    _skeleton->Signalled.Add(this, &BattleCharacterSpine::OnTrackEvent);
    _skeleton->Started.Add(this, &BattleCharacterSpine::OnTrackStart);
    _skeleton->Ended.Add(this, &BattleCharacterSpine::OnTrackEnd);
    _skeleton->Completed.Add(this, &BattleCharacterSpine::OnTrackComplete);

    // Measured once, in the pose the skeleton has at setup. Size() keeps returning this value
    // whatever is played later.
    _size = _skeleton->GetBounds().Size();
    // Looked up once here, since LateUpdateImpl needs both bones every frame. Either may be null.
    _boneHead = GetBone(Bone_Head);
    _boneShadow = GetBone(Bone_Root);

    _characterAttachFx = GetGameObject()->AddComponent<BattleCharacterCharacterFx>();
    _characterAttachFx->Set(_sdCharacterName, _skeleton, this, _characterController);
    _characterAttachFx->ActionAlwaysFx();
}

void BattleCharacterSpine::CreateSubCharacters() {
    const auto create = [&](const String& resourceName, const char* suffix, float order) -> Ref<BattleCharacter> {
        if (resourceName.IsEmpty()) return nullptr;
        const auto sub = Instantiate<BattleCharacterZovurariSub>(
            ResourceLoad::Instance()->LoadObject(GameDefine::Resource_Zovurari_SubBaseObject),
            GetGameObject()->GetParent(), GetGameObject()->GetName() + suffix);
        sub->Set(resourceName, this, _characterController, order);
        return sub;
    };
    const String second = Data->SDSubResourceName2();
    // The sign of the first body's depth depends on whether there is a second. Alone it gets
    // -0.01; with a second one it gets 0.01 and the second -0.01, so that the master stands
    // between them.
    SubCharacter1 = create(Data->SDSubResourceName1(), "_Sub1", second.IsEmpty() ? -SubBodyDepth : SubBodyDepth);
    SubCharacter2 = create(second, "_Sub2", -SubBodyDepth);
}

// The order of the tests is the order of precedence: a posture condition wins over stun, and stun
// over leaving a posture. `animation` is played only if none of them applies, so a fighter coming
// out of State::Posture passes through Posture_Restore first.
void BattleCharacterSpine::Rest(Type_SDAnimation animation) {
    using enum Type_Condition;
    if (HasCondition(provocation) || HasCondition(reflect) || HasCondition(sneak)) ChangeState(State::Posture);
    else if (HasCondition(stun)) ChangeState(State::Stun);
    else if (LastState == State::Posture) ChangeState(State::Posture_Restore);
    else ChangeAnimation(animation);
}

void BattleCharacterSpine::ChangeAnimationImpl(Type_SDAnimation animation) {
    if (animation == Animation::None) return;

    // A loop that the figure lacks is left out. Anything else has somebody waiting for its end, which comes even so.
    const AnimationRow& row = RowOf(animation);
    if (row.use != Use::Loop || HasAnimation(row.name)) PlayAnimation(row.name);
}

bool BattleCharacterSpine::HasAnimation(const String& name) const {
    return _skeleton->GetData() && _skeleton->GetData()->HasAnimation(name);
}

void BattleCharacterSpine::PlayAnimationImpl(const String& animationName, bool animatinOverride) {
    // What is already playing is not started over unless the caller insists. OnTrackComplete
    // resets the type when a track that does not loop is through, so a finished animation can be
    // asked for again.
    if (!animatinOverride && GetAnimationType(animationName) == _currentAnimationTrackType) return;
    PlayAnimationImmediate(animationName, animatinOverride);
}

void BattleCharacterSpine::PlayAnimationImmediate(const String& name, bool animatinOverride) {
    const Animation type = GetAnimationType(name);
    // A dead fighter keeps its death pose; a late hit or skill must not raise it again.
    if (CurrentState == State::Die && type != Animation::Dead && type != Animation::Condition) return;

    const Use use = RowOf(type).use;
    const bool rests = type == Animation::Stand || type == Animation::Idle;
    // The hax figure is given nothing but its Idle: looping while the fighter rests, once when it
    // is hurt. Other animations leave it as it is.
    if (_skeleton_hax && (rests || type == Animation::Damage)) _skeleton_hax->Play(AnimationName_Idle, rests);

    const Ref<TrackEntry> entry = _skeleton->Play(name, use == Use::Loop);
    if (entry != _skeleton->GetCurrent()) return; // who heard of its start has played another
    _currentTrack = entry;
    // Sent only after the test above, so a skill that was replaced during its own start makes no
    // sound.
    if (use == Use::Skill) SendMessageImmediate(Event_BattleSound_SkillAnimationBegin);
    _characterAttachFx->ReadyCharacterFx(0, SkillController ? SkillController->CurrentCardLevel() : 0, name);
    // OnTrackStart has set this already, but when an animation replaces itself, the end of the old
    // track carries the same type and may have cleared it since.
    _currentAnimationTrackType = type;
    CurrentAnimationName = name;
    for (const auto& sub : GetSubCharacters()) sub->PlayAnimation(name, animatinOverride);
}

// Takes the name by value, because the coroutine outlives the call and a reference could dangle.
// The test for a dead fighter runs after the wait, so a death within that frame still stops the
// animation.
Task BattleCharacterSpine::PlayAnimationCoroutine(String name, bool animatinOverride) {
    co_await NextFrame();
    PlayAnimationImmediate(name, animatinOverride);
}

void BattleCharacterSpine::AddEmptyAnimation() {
    _skeleton->QueueEmpty();
}

float BattleCharacterSpine::CurrentTrackDuration() const {
    return _currentTrack ? _currentTrack->GetDuration() : 0;
}

void BattleCharacterSpine::SetCurrentTrackTimeScale(float scale) {
    if (_currentTrack) _currentTrack->SetTimeScale(scale);
}

// Halts the skeleton and not the track, so the rate DashMoveStart gave a dash still holds after
// ResumeCurrentAnimation.
void BattleCharacterSpine::PauseCurrentAnimation() {
    _skeleton->TimeScale = 0;
    for (const auto& sub : GetSubCharacters()) sub->PauseCurrentAnimation();
}

void BattleCharacterSpine::ResumeCurrentAnimation() {
    _skeleton->TimeScale = 1;
    for (const auto& sub : GetSubCharacters()) sub->ResumeCurrentAnimation();
}

void BattleCharacterSpine::OnTrackStart(const Ref<TrackEntry>& entry) {
    const Animation type = GetAnimationType(entry->GetName());
    _currentAnimationTrackType = type;
    TrackEntryStartDelegateImpl(entry->GetTrack(), type, entry->GetName());

    // A dash that is cut off, by a late projectile say, would never tell its graph that it has arrived.
    if (_dashing && RowOf(type).use != Use::Dash) After(this, 0, Clock::Game, &BattleCharacterSpine::EndCutDash);
    // Set only if a move is waiting, as otherwise nobody is to be told of an arrival. Going from
    // Dash_1 to Dash_2 does not count as a cut, since both rows have Use::Dash.
    if (RowOf(type).use == Use::Dash && _moveReady) _dashing = true;
}

void BattleCharacterSpine::OnTrackEvent(const Ref<TrackEntry>& entry, const String& eventName) {
    if (eventName == AnimationEvent_Hit) SendMessageImmediate(Event_BattleSound_SkillAnimationEventHit);
    TrackEntryEventDelegateImpl(entry->GetTrack(), GetAnimationType(entry->GetName()), entry->GetName(), eventName);
}

void BattleCharacterSpine::OnTrackEnd(const Ref<TrackEntry>& entry) {
    const Animation type = GetAnimationType(entry->GetName());
    // A replaced track may end after its successor has started. If Idle ends when Run is already
    // current, Run must stay.
    if (type == _currentAnimationTrackType) _currentAnimationTrackType = Animation::None;
    TrackEntryEndDelegateImpl(entry->GetTrack(), type, entry->GetName());
}

void BattleCharacterSpine::OnTrackComplete(const Ref<TrackEntry>& entry) {
    const Animation type = GetAnimationType(entry->GetName());
    // Cleared before FollowUp, which may start the next animation; clearing afterwards would wipe
    // out that one's type. A looping track completes on every round and stays current.
    if (!entry->IsLooping() && type == _currentAnimationTrackType) {
        _currentAnimationTrackType = Animation::None;
        CurrentAnimationName = "";
    }
    FollowUp(type, entry->GetName());
    TrackEntryCompleteDelegateImpl(entry->GetTrack(), type, entry->GetName());
}

// A dash runs in two parts: the end of Dash_1 starts Dash_2 and the movement, and the end of
// Dash_2 reports the arrival. Loops, and one-time animations without a case of their own, need
// nothing further.
void BattleCharacterSpine::FollowUp(Type_SDAnimation completed, const String& name) {
    switch (completed) {
    case Animation::Dash_1:
        PlayAnimation(AnimationName_Dash_2);
        // Must follow the line above, because DashMoveStart adapts the rate of the current track,
        // and that has to be Dash_2 by now.
        if (_moveReady) DashMoveStart(false);
        return;
    case Animation::Dash_Back_1: return PlayAnimation(AnimationName_Dash_Back_2);
    case Animation::Dash_2:
    case Animation::Dash_Back_2:
        if (_dashing) DashMoveEnd();
        return;
    case Animation::Damage:
    case Animation::Posture_End: return ChangeState(State::Stand);
    default:
        if (const Use use = RowOf(completed).use; use == Use::Skill || use == Use::Show) CallAnimationEnd(name);
    }
}

// The move lasts distance divided by speed, and a Dash stretches or squeezes its track to fit.
// Over 6 units at 12 units a second it takes 0.5 seconds, so a track of 1 second runs at rate 2. A
// speed of 0 gives a duration of 0, which leaves the rate alone. Other move types than Dash and
// DashRun do nothing here.
void BattleCharacterSpine::DashMoveStart(bool back) {
    const bool dashes = _moveAnimationType == Type_MoveAnimationType::Dash;
    if (!dashes && _moveAnimationType != Type_MoveAnimationType::DashRun) return;

    const Vector3 start = GetTransform()->GetPosition();
    const float speed = GameUtil::ConvertPixelToSpace(_pxPerSecond);
    const float duration = speed > 0 ? (_movePosition - start).Length() / speed : 0;
    if (dashes && duration > 0) SetCurrentTrackTimeScale(CurrentTrackDuration() / duration);

    SendMessageImmediate(back ? Event_BattleSound_SkillMoveBackBegin : Event_BattleSound_SkillMoveBegin);
    _moveTween = Tween::Move(GetTransform(), _movePosition, duration)
                     .WithEase(_moveEase)
                     .OnUpdate(this, [this, start] { KeepDepth(start); })
                     .OnComplete(this, [this, back] { Arrive(back); });
}

// Replaces the tween's gradual depth by a single switch at the team's x, or at the starting x
// without a team. Going from x -4 to 4 with the team at 0, the fighter keeps its starting z up to
// x 0 and has the target's z beyond it. Moving left, the comparison is reversed.
void BattleCharacterSpine::KeepDepth(Vector3 start) {
    Vector3 position = GetTransform()->GetPosition();
    const float middle = _team ? _team->GetTransform()->GetPosition().x : start.x;
    const bool crossed = _movePosition.x >= start.x ? position.x > middle : position.x < middle;
    position.z = crossed ? _movePosition.z : start.z;
    GetTransform()->SetPosition(position);
}

void BattleCharacterSpine::Arrive(bool back) {
    SendMessageImmediate(back ? Event_BattleSound_SkillMoveBackEnd : Event_BattleSound_SkillMoveEnd);
    _moveReady = false;
    // Emptied before DashMoveEnd is called, which completes the tween it finds and would otherwise
    // meet this one again.
    _moveTween = {};
    // A DashRun is over on arrival. A Dash still waits for its Dash_2 animation, whose completion
    // calls DashMoveEnd through FollowUp.
    if (_moveAnimationType == Type_MoveAnimationType::DashRun) DashMoveEnd();
}

void BattleCharacterSpine::EndCutDash() {
    // This call was put off by OnTrackStart, and the dash may have ended properly in the meantime.
    if (!_dashing) return;
    // If the cut came during Dash_1, no tween has begun that DashMoveEnd could complete, so the
    // fighter is put at its target here.
    if (_moveReady && CurrentState != State::Die) GetTransform()->SetPosition(_movePosition);
    DashMoveEnd();
}

void BattleCharacterSpine::DashMoveEnd() {
    _moveTween.Complete(); // the animation may be through a frame before it
    // Both flags are cleared before the message goes out, because its listeners run at once and
    // may prepare the next move.
    _moveReady = false;
    _dashing = false;

    const auto end = New<Msg_BattleCharacterAttackDashEnd>();
    end->Character = this;
    end->BoltEndTrigger = _moveEndTrigger;
    SendMessageImmediate(Event_Battle_CharacterAttackDashEnd, end);
}

// Searches its own skeleton first and then the further bodies, where the first match wins. Only
// bones that were found are remembered, so a miss is searched again next time and a body added
// later can still supply it.
Ref<Bone> BattleCharacterSpine::GetBone(const String& boneName) {
    if (const auto known = _saveBone.Get(boneName)) return known;

    Ref<Bone> bone = _skeleton ? _skeleton->FindBone(boneName) : nullptr;
    for (const auto& sub : GetSubCharacters())
        if (const auto body = sub.As<BattleCharacterSpine>(); body && !bone) bone = body->GetBone(boneName);
    if (bone) _saveBone.Set(boneName, bone);
    return bone;
}

Vector3 BattleCharacterSpine::GetBoneWorldPosition(const String& boneName) {
    const auto bone = GetBone(boneName);
    return bone ? bone->GetWorldPosition() : Nowhere;
}

void BattleCharacterSpine::LateUpdateImpl() {
    BattleCharacter::LateUpdateImpl();
    // The markers follow the bones after the base class has done its late update. A fighter that
    // lacks a marker or a bone simply skips that one.
    if (ShadowPos && _boneShadow) ShadowPos->SetPosition(_boneShadow->GetWorldPosition());
    if (HeadPos && _boneHead) HeadPos->SetPosition(_boneHead->GetWorldPosition());
}

void BattleCharacterSpine::UpdateSDLocalPosition() {
    for (const auto& sub : GetSubCharacters()) sub->UpdateSDLocalPosition();
}

// With "None" the fighter's own effect controller plays the effect. Otherwise the bone's position
// is read once, at the call, so the effect does not follow the bone afterwards. The offsets are in
// pixels and are converted to space units.
void BattleCharacterSpine::PlayFx(const String& fxName, float x, float y, const String& boneName) {
    if (boneName == "None") return _fxController->PlayFx(fxName, x, y);

    const auto effect = New<Msg_BattleFX>();
    effect->FXName = fxName;
    effect->Position =
        GetBoneWorldPosition(boneName) + Vector3{GameUtil::ConvertPixelToSpace(x), GameUtil::ConvertPixelToSpace(y)};
    SendMessage(Call_Battle_SpawnFx, effect);
}

void BattleCharacterSpine::TurnOnHax() {
    // A null figure means that the fighter is already changed or that there is nothing to change
    // it into; both leave it as it is.
    const Template figure = _haxCharacter ? nullptr : ResourceLoad::GetHaxCharacter();
    if (!figure) return;

    // A running tint would set the skeleton back to opaque white when it ends, and the hidden
    // figure would show beside the new one.
    StopTint();
    // Hidden by its alpha and not switched off, so its tracks go on and their events still drive
    // dashes and skills.
    _skeleton->SetColor(_skeleton->GetColor().WithAlpha(0));
    _haxCharacter = Instantiate(figure, _skeleton->GetGameObject()->GetParent());
    _skeleton_hax = _haxCharacter->GetComponentInChildren<Skeleton>();
    if (_skeleton_hax) _skeleton_hax->Play(AnimationName_Idle, true);
    for (const auto& sub : GetSubCharacters()) sub->TurnOnHax();
}

void BattleCharacterSpine::TurnOffHax() {
    if (!_haxCharacter) return;

    _haxCharacter->Destroy();
    _haxCharacter = nullptr;
    _skeleton_hax = nullptr;
    // White has full alpha, so this also undoes the hiding in TurnOnHax.
    _skeleton->SetColor(Color::White);
    for (const auto& sub : GetSubCharacters()) sub->TurnOffHax();
}

// `delay` is how long the colour stays, in real time and not game time. With 0 or less nothing
// changes, not even a tint that is already on.
void BattleCharacterSpine::SetColor(Color color, float delay) {
    if (delay <= 0) return;
    StopTint();
    // Remembered, so that StopTint restores the very skeleton that was coloured, even if the hax
    // figure has come or gone since.
    _tinted = _skeleton_hax ? _skeleton_hax : _skeleton;
    _tinted->SetColor(color);
    _skeletonColorTween = After(this, delay, Clock::Real, &BattleCharacterSpine::StopTint);
}

void BattleCharacterSpine::StopTint() {
    _skeletonColorTween.Stop();
    // Emptied along with the reset, so that a second call leaves the colour alone, such as the
    // zero alpha set by TurnOnHax.
    if (const auto tinted = std::exchange(_tinted, nullptr)) tinted->SetColor(Color::White);
}

// The real figure has to be back and free of tints before the fade begins, since TurnOffHax and
// StopTint both set it to opaque white. A tint ending later would make the dying fighter visible
// again.
void BattleCharacterSpine::DeathDirection(float duration, const Callback<void()>& callBack) {
    TurnOffHax();
    StopTint();
    _skeletonColorFadeOutTween.Stop();
    _skeletonColorFadeOutTween = Tween::Fade(_skeleton, 0, duration).OnComplete(callBack);
}

// This hook and the three below are empty here. The start hook runs before the dash flags are
// examined, and the completion hook runs after FollowUp, when the next animation may already be
// playing.
void BattleCharacterSpine::TrackEntryStartDelegateImpl(int track, Type_SDAnimation animationType,
                                                       const String& animationName) {}

void BattleCharacterSpine::TrackEntryEventDelegateImpl(int track, Type_SDAnimation animationType,
                                                       const String& animationName, const String& eventName) {}

void BattleCharacterSpine::TrackEntryEndDelegateImpl(int track, Type_SDAnimation animationType,
                                                     const String& animationName) {}

void BattleCharacterSpine::TrackEntryCompleteDelegateImpl(int track, Type_SDAnimation animationType,
                                                          const String& animationName) {}
