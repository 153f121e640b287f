/*
 * Turns animation starts and condition events into effects on a battle figure. ReadyCharacterFx
 * arms the rows of an animation, OnLateFrame plays each one when its track reaches the row's
 * frame, and PlayFx builds a request for the place and hands it to the effect controller. What
 * plays is kept in _playFxInfoList and updated each late frame until it ends or is removed. Set
 * has to come first, since it supplies the skeleton and the rows and asks for the controller by
 * message; until that has arrived, PlayFx shows nothing. Entries to drop are gathered in remove
 * lists and taken out after the loops.
 */
#include "game/battle/presentation/effects/BattleCharacterCharacterFx.h"

#include "engine/anim/Skeleton.h"
#include "engine/math/Numbers.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/messages/ConditionMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/effects/BattleEffectController.h"
#include "game/battle/presentation/effects/Fx_Base.h"
#include "game/battle/skills/BattleCharacterSkillController.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/content/DataManager_CharacterFx.h"
#include "game/core/GameUtil.h"
#include "game/core/LayerInfo.h"
#include "game/core/LogManager.h"

namespace {

using Row = BattleCharacterCharacterFx::Row;
using PlayFxInfo = BattleCharacterCharacterFx::PlayFxInfo;
using Attach = Data_Character_Fx::Type_Attach;
using Local = Data_Character_Fx::Type_Local;
using Placement = Data_Character_Fx::Type_Placement;

constexpr char AlwaysKey[] = "AlwaysTrack";
constexpr int AreaSlot = 5;
constexpr float AreaSeconds = 10;
constexpr float GraceSeconds = 1; // for which an effect stays when its animation is over

// Skill animations have rows of their own for card grades above 1: grade 3 gives the animation's
// name, the rule's text and then 3. Grade 1 and other animations use the plain name.
String KeyOf(const String& animationName, int cardGrade) {
    using Data = DataManager_CharacterFx;
    for (const char* graded : {Data::GradeAnimation_Skill1, Data::GradeAnimation_Skill2, Data::GradeAnimation_RSkill})
        if (cardGrade > 1 && Strings::Contains(animationName, graded))
            return fmt::format("{}{}{}", animationName, Data::GradeAnimation_NameRule, cardGrade);
    return animationName;
}

bool IsOnBone(const Row& row) {
    return row.LocalType == Local::Bone || row.LocalType == Local::AllBone;
}

bool IsOnArea(const Row& row) {
    return row.LocalType == Local::AllyArea || row.LocalType == Local::EnemyArea;
}

// Only x changes sign: (2, 1, 0) becomes (-2, 1, 0).
Vector3 Mirrored(Vector3 offset, bool mirrored) {
    return {mirrored ? -offset.x : offset.x, offset.y, offset.z};
}

// The row's values count relative to the parent, so the effect moves, turns and scales with it.
// AutoDestroy is off because PlayFxInfo ends the effect itself.
Ref<Msg_BattleFX> RequestUnder(const Ref<Transform>& parent, const Row& row) {
    const auto request = New<Msg_BattleFX>();
    request->FXName = row.FxName;
    request->Parent = parent;
    request->LocalPosition = row.Position;
    request->LocalRotation = row.Rotation;
    request->LocalScale = row.Scale;
    request->AutoDestroy = false;
    return request;
}

// Without a parent, the row's rotation and scale count in the world. The row's position is not
// added here; the caller has to include it in `position`.
Ref<Msg_BattleFX> RequestAt(Vector3 position, const Row& row) {
    const auto request = New<Msg_BattleFX>();
    request->FXName = row.FxName;
    request->Position = position;
    request->Rotation = row.Rotation;
    request->Scale = row.Scale;
    request->AutoDestroy = false;
    return request;
}

void WarnOfMissing(const String& characterName, const Row& row) {
    const bool onFigure = row.LocalType == Local::Transform &&
                          (row.AttatchType == Attach::Keep_StartPosition || row.AttatchType == Attach::Local);
    LogManager::LogWarning(onFigure
                               ? fmt::format("캐릭터FX 없음:<color=#ff8000>[{}:{}]</color>", characterName, row.FxName)
                               : fmt::format("캐릭터FX 없음:<color=#00FF00>{}/{}</color>", characterName, row.FxName));
}

} // namespace

BattleCharacterCharacterFx::ReadyFxInfo::ReadyFxInfo(int trackNumber, const Ref<TrackEntry>& track,
                                                     const Ref<Row>& fxInfo)
    : TrackNumber(trackNumber), FxInfo(fxInfo), _track(track) {}

bool BattleCharacterCharacterFx::ReadyFxInfo::CheckPlay() const {
    // The track's time is turned into a frame number. The test is "at least", because a slow frame
    // can jump past the exact one. Without a track the row never plays and waits until the next
    // animation on that track drops it.
    return _track && ToInt(_track->GetTime() / GameUtil::SecondPerFrame) >= FxInfo->ActiveFrame;
}

// The life is the effect's duration plus the grace second: 1.5 seconds give 2.5. The ticket is
// noted now, to recognise later whether the effect is still this one's.
PlayFxInfo::PlayFxInfo(const String& animationName, int trackNumber, const Ref<Row>& fxInfo,
                       const Ref<BattleEffectController>& effectController, const Ref<Fx_Base>& characterFx,
                       const Ref<Bone>& bone, bool allBone)
    : AnimationName(animationName), TrackNumber(trackNumber), IsLoop(characterFx->IsLoop()), FxInfo(fxInfo),
      _effectController(effectController), _bone(bone), _characterFx(characterFx),
      _destroyTime(characterFx->GetDuration() + GraceSeconds), _allBone(allBone), _ticket(characterFx->GetTicket()) {
    if (const Ref<GameObject> holder = characterFx->GetGameObject()->GetParent()) _parent = holder->GetTransform();
    // Places the holder at once, rather than at the first Update; a bone that is dropped straight
    // afterwards has then still set the starting place.
    FollowBone();
}

bool PlayFxInfo::OwnsEffect() const {
    return _characterFx && _characterFx->GetTicket() == _ticket;
}

// Lets a running loop carry on under the next animation with that row's placement, without
// restarting. FxInfo stays the row it was started with.
void PlayFxInfo::SetTransformInfo(const Ref<Row>& fxInfo) {
    if (!OwnsEffect()) return;
    const Ref<Transform> place = _characterFx->GetTransform();
    place->SetLocalPosition(fxInfo->Position);
    place->SetLocalScale(fxInfo->Scale);
    place->SetLocalRotation(fxInfo->Rotation);
}

void PlayFxInfo::Update(const Ref<Transform>& fixCamera) {
    if (IsDestroy) return;
    // An effect that went back to the pool by another way is only marked as ended here, since
    // Remove does not despawn what is no longer owned.
    if (!OwnsEffect()) return Remove();
    // The effect itself is moved, not its holder, so in this mode the camera's position replaces
    // the row's offset on every update.
    if (FxInfo->AttatchType == Attach::UICamera && fixCamera)
        _characterFx->GetTransform()->SetPosition(fixCamera->GetPosition());
    FollowBone();
    // Loops have no time limit. They end through the next animation on their track, the end of
    // their condition, an awakening or the figure's destruction.
    if (_characterFx->IsLoop()) return;
    _destroyCheck += Time::GetDelta();
    if (_destroyTime < _destroyCheck) Remove();
}

// Moves the holder and not the effect, so the row's own offset, turn and scale below it stay as
// they are.
void PlayFxInfo::FollowBone() {
    if (!_bone || !_parent) return;
    _parent->SetPosition(_bone->GetWorldPosition());
    if (!_allBone) return;
    _parent->SetLocalRotation({0, 0, _bone->GetRotation()});
    // The bone's scale covers x and y; the holder keeps its z.
    _parent->SetLocalScale(WithZ(_bone->GetScale(), _parent->GetLocalScale().z));
}

void PlayFxInfo::RemoveBone() {
    _bone = nullptr;
}

// The flag is set first, so a second call does nothing. The entry stays in _playFxInfoList until
// the caller or the next late frame takes it out.
void PlayFxInfo::Remove() {
    if (IsDestroy) return;
    IsDestroy = true;
    if (OwnsEffect() && _effectController) _effectController->DespawnFx(_characterFx->GetGameObject(), 0);
}

void BattleCharacterCharacterFx::Set(const String& sdCharacteName, const Ref<Skeleton>& skeletion,
                                     const Ref<BattleCharacterSpine>& characterSpine,
                                     const Ref<BattleCharacterController>& characterController) {
    _skeleton = skeletion;
    _characterSpine = characterSpine;
    _characterController = characterController;
    _fxDataDic = DataManager_CharacterFx::Instance()->GetDataByCharacterSDName(sdCharacteName);
    // Both answers come in through OnMessage. The camera may still be missing when the first
    // effects play, which Update allows for.
    SendMessageImmediate(MessageID::Request_Battle_FxController);
    SendMessage(MessageID::Request_Battle_FixCamera);
}

void BattleCharacterCharacterFx::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    // Loops would not end by themselves, so whatever still plays is given back here.
    for (const Ref<PlayFxInfo>& playing : _playFxInfoList) playing->Remove();
}

void BattleCharacterCharacterFx::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Response_Battle_FxController, Response_Battle_FixCamera, Call_Battle_SetCharacterContitionFx,
                 Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied, Event_Battle_SkillAwakenActionBegin});
}

void BattleCharacterCharacterFx::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Response_Battle_FxController: _effectController = data.As<BattleEffectController>(); return;
    case MessageID::Response_Battle_FixCamera: _fixCamera = data.As<Transform>(); return;
    case MessageID::Call_Battle_SetCharacterContitionFx:
        // The message names one figure, and others ignore it. The first effect linked to a
        // condition stays; later links for the same name change nothing.
        if (const auto link = data.As<Msg_BattleCharacterConditionFx>(); link && link->Target == _characterSpine)
            _characterConditionFXNames.TryAdd(link->ConditionName, link->CharacterFxName);
        return;
    case MessageID::Event_Battle_ConditionAppy: return StartConditionFx(data.As<CharacterCondition_Base>());
    case MessageID::Event_Battle_ConditionUnapplied: return EndConditionFx(data.As<CharacterCondition_Base>());
    case MessageID::Event_Battle_SkillAwakenActionBegin:
        for (const Ref<PlayFxInfo>& playing : _playFxInfoList) {
            // The track number doubles as a placement: ActionAlwaysFx and StartConditionFx pass
            // one in its place. Special and Always survive an awakening. The rest is only marked
            // here, as the list is being walked, and leaves it in the next late frame.
            const auto placement = Placement(playing->TrackNumber);
            if (placement != Placement::Special && placement != Placement::Always) playing->Remove();
        }
        return;
    default: return;
    }
}

// These rows play at once, without waiting for their ActiveFrame, and belong to no animation,
// hence the empty name.
void BattleCharacterCharacterFx::ActionAlwaysFx() {
    if (const Ref<Data_Character_Fx> data = GetFxData(AlwaysKey))
        for (const Ref<Row>& row : data->FxInfoList) PlayFx("", int(Placement::Always), row);
}

// The track entry is fetched here, so the animation must already be running on the track;
// otherwise the rows would be timed by whatever ran there before.
void BattleCharacterCharacterFx::ReadyCharacterFx(int trackNumber, int cardGrade, const String& animationName) {
    _currentAnimationName = animationName;
    if (!_fxDataDic) return;

    const List<Ref<ReadyFxInfo>> armed;
    if (const Ref<Data_Character_Fx> data = GetFxData(KeyOf(animationName, cardGrade)))
        for (const Ref<Row>& row : data->FxInfoList)
            armed.Add(New<ReadyFxInfo>(trackNumber, _skeleton->GetCurrent(trackNumber), row));
    // Has to run before the rows are queued: it takes out of `armed` those whose loop is already
    // showing, which would otherwise start a second time.
    RemoveLoopCharacterFx(trackNumber, armed);

    // Rows of the previous animation that have not reached their frame are dropped, as when a
    // skill is interrupted early. The new rows are added only afterwards, or this loop would drop
    // them as well.
    for (const Ref<ReadyFxInfo>& waiting : _readyFxInfoList)
        if (waiting->TrackNumber == trackNumber) _readyFxInfoRemoveList.Add(waiting);
    RemoveReadyFxInfoRemoveList();
    for (const Ref<ReadyFxInfo>& effect : armed) _readyFxInfoList.Add(effect);
}

void BattleCharacterCharacterFx::OnLateFrame() {
    for (const Ref<ReadyFxInfo>& waiting : _readyFxInfoList) {
        if (!waiting->CheckPlay()) continue;
        // The row is done whether or not PlayFx manages to show it; there is no second try.
        _readyFxInfoRemoveList.Add(waiting);
        PlayFx(_currentAnimationName, waiting->TrackNumber, waiting->FxInfo);
    }
    // Effects started just above are already in this list, so they get their first update in the
    // same frame.
    for (const Ref<PlayFxInfo>& playing : _playFxInfoList) {
        playing->Update(_fixCamera);
        if (playing->IsDestroy) _playFxInfoRemoveList.Add(playing);
    }
    RemoveReadyFxInfoRemoveList();
    RemovePlayFxInfoRemoveList();
}

Ref<Data_Character_Fx> BattleCharacterCharacterFx::GetFxData(const String& animationName) const {
    return _fxDataDic ? _fxDataDic.Get(animationName) : nullptr;
}

// Gives null when the row has no effect name, the controller has not arrived, the place cannot be
// worked out or the controller returns no effect. Otherwise the effect is listed, and OnLateFrame
// looks after it from then on.
Ref<PlayFxInfo> BattleCharacterCharacterFx::PlayFx(const String& animationName, int trackNumber,
                                                   const Ref<Row>& fxInfo) {
    const String name = GetGameObject()->GetName();
    if (fxInfo->FxName.IsEmpty()) {
        LogManager::LogWarning(fmt::format("FX 없음:<color=#00FF00>{}/{}/{}</color>", name, trackNumber, fxInfo->ID));
        return nullptr;
    }
    const Ref<Bone> bone = IsOnBone(*fxInfo) ? _characterSpine->GetBone(fxInfo->BoneName) : nullptr;
    const Ref<Msg_BattleFX> request = _effectController ? MakeRequest(trackNumber, fxInfo, bone) : nullptr;
    if (!request) return nullptr;
    const Ref<Fx_Base> fx = _effectController->PlayFx(request);
    if (!fx) {
        WarnOfMissing(name, *fxInfo);
        return nullptr;
    }
    // An area effect is given a despawn after ten seconds in any case, which also ends one that
    // loops. PlayFxInfo then sees that it no longer owns the effect and retires.
    if (IsOnArea(*fxInfo)) _effectController->DespawnFx(fx->GetGameObject(), AreaSeconds);

    const Attach attach = fxInfo->AttatchType;
    // World effects get no bone, so they stay where they began. Turn and scale are followed only
    // for AllBone rows that keep their attachment.
    const auto playing = New<PlayFxInfo>(animationName, trackNumber, fxInfo, _effectController, fx,
                                         attach == Attach::World ? nullptr : bone,
                                         fxInfo->LocalType == Local::AllBone && attach == Attach::Keep_StartPosition);
    // The constructor has put the holder on the bone once; from here on it moves with the figure
    // but no longer with the bone.
    if (attach == Attach::Local) playing->RemoveBone();
    _playFxInfoList.Add(playing);
    return playing;
}

Ref<Msg_BattleFX> BattleCharacterCharacterFx::MakeRequest(int trackNumber, const Ref<Row>& row, const Ref<Bone>& bone) {
    switch (row->LocalType) {
    case Local::Transform: return RequestOnFigure(trackNumber, row, _skeleton->GetTransform()->GetPosition());
    // Without the bone, a World effect falls back to the world's origin.
    case Local::Bone: return RequestOnFigure(trackNumber, row, bone ? bone->GetWorldPosition() : Vector3());
    case Local::AllBone: return RequestWithBone(trackNumber, row, bone);
    case Local::Target: return RequestOnTarget(row);
    case Local::AllyArea:
    case Local::EnemyArea: return RequestOnArea(row);
    }
    return nullptr;
}

// `worldPosition` matters only to World. The attached kinds start at the figure's origin, and
// PlayFxInfo then moves their holder to the bone, if there is one.
Ref<Msg_BattleFX> BattleCharacterCharacterFx::RequestOnFigure(int trackNumber, const Ref<Row>& row,
                                                              Vector3 worldPosition) {
    switch (row->AttatchType) {
    case Attach::Keep_StartPosition:
    case Attach::Local: return RequestUnder(GetFxParent(trackNumber, row), *row);
    case Attach::World: {
        const Ref<Transform> holder = GetLooseParent(row->FxName + "_wolrd");
        holder->SetPosition(worldPosition);
        // The holder is not under the figure, so it copies the figure's scale and turn. A negative
        // x scale comes along, and the effect faces the same way as the figure.
        holder->SetLocalScale(_skeleton->GetTransform()->GetWorldScale());
        holder->SetRotation(_skeleton->GetTransform()->GetRotation());
        return RequestUnder(holder, *row);
    }
    case Attach::UICamera: {
        // Rows on a bone have no camera version and show nothing.
        if (row->LocalType != Local::Transform) return nullptr;
        const Ref<Msg_BattleFX> request = RequestUnder(GetLooseParent(row->FxName + "_uicamera"), *row);
        request->AutoDestroy = true;
        request->Layer = LayerInfo::Fix;
        return request;
    }
    }
    return nullptr;
}

Ref<Msg_BattleFX> BattleCharacterCharacterFx::RequestWithBone(int trackNumber, const Ref<Row>& row,
                                                              const Ref<Bone>& bone) {
    // Without a bone these are neutral: no turn, and a scale of one.
    const Vector3 turn = {0, 0, bone ? bone->GetRotation() : 0};
    const Vector3 scale = bone ? WithZ(bone->GetScale(), 1) : Vector3{1, 1, 1};
    switch (row->AttatchType) {
    // The bone's turn and scale are left out, because FollowBone puts them on the holder every
    // frame and they would count twice.
    case Attach::Keep_StartPosition: return RequestUnder(GetFxParent(trackNumber, row), *row);
    // The bone is not followed here, so its turn and scale at the start go into the request: a row
    // turned by 10 on a bone turned by 30 gives 40, and scale 2 on a bone of 0.5 gives 1.
    case Attach::Local: {
        const Ref<Msg_BattleFX> request = RequestUnder(GetFxParent(trackNumber, row), *row);
        request->LocalScale = row->Scale * scale;
        request->LocalRotation = row->Rotation + turn;
        return request;
    }
    case Attach::World: {
        // Nothing above the effect mirrors it, so the offset is flipped by hand: on a figure with
        // negative x scale, an offset of 2 becomes -2. The figure's scale and turn are worked in
        // below for the same reason.
        const Vector3 offset = Mirrored(row->Position, GetTransform()->GetWorldScale().x < 0);
        const Ref<Msg_BattleFX> request = RequestAt((bone ? bone->GetWorldPosition() : Vector3()) + offset, *row);
        request->Scale = _skeleton->GetTransform()->GetWorldScale() * row->Scale * scale;
        request->Rotation = _skeleton->GetTransform()->GetRotation() + row->Rotation + turn;
        return request;
    }
    default: return nullptr;
    }
}

// The row's bone is looked up on the target, not on this figure, and only at the start: the effect
// does not follow a target that moves. Without a skill controller or a target there is no effect.
Ref<Msg_BattleFX> BattleCharacterCharacterFx::RequestOnTarget(const Ref<Row>& row) const {
    const Ref<BattleCharacterSkillController> skills = _characterSpine->SkillController;
    if (!skills) return nullptr;
    const auto target = skills->TargetCharacter().As<BattleCharacterSpine>();
    if (!target) {
        LogManager::Log("none!!");
        return nullptr;
    }
    const Ref<Msg_BattleFX> request = RequestAt(target->GetBoneWorldPosition(row->BoneName) + row->Position, *row);
    request->AutoDestroy = true;
    return request;
}

// Centres the effect on one slot of the chosen side. For a figure with negative x scale both the
// row's offset and the effect itself are flipped.
Ref<Msg_BattleFX> BattleCharacterCharacterFx::RequestOnArea(const Ref<Row>& row) const {
    const bool mirrored = _skeleton->GetTransform()->GetWorldScale().x < 0;
    const Vector3 middle = GetSlotPos(row->LocalType == Local::AllyArea, AreaSlot, AreaSlot);
    const Ref<Msg_BattleFX> request = RequestAt(middle + Mirrored(row->Position, mirrored), *row);
    request->Flip = mirrored;
    return request;
}

Ref<Transform> BattleCharacterCharacterFx::GetFxParent(int track, const Ref<Row>& fxInfo) {
    Ref<Transform> holder;
    // A holder without children is free for use again, so their number grows only with the effects
    // attached at the same time.
    for (const Ref<Transform>& candidate : _fxParentList)
        if (candidate->GetGameObject()->GetChildCount() == 0) holder = candidate;
    if (!holder) {
        holder = GameObject::Create("", _skeleton->GetGameObject())->GetTransform();
        _fxParentList.Add(holder);
    }
    // The last user may have been moved, turned and scaled by a bone, so the holder is reset
    // first.
    holder->SetLocalPosition({});
    holder->SetLocalRotation({});
    holder->SetLocalScale({1, 1, 1});
    // The name is only a label; holders are found by their lack of children.
    holder->GetGameObject()->SetName(
        fmt::format("{}{}{}", track + fxInfo->ID, fxInfo->FxName, EnumName(fxInfo->AttatchType)));
    return holder;
}

Ref<Transform> BattleCharacterCharacterFx::GetLooseParent(const String& name) {
    // A reference into the map, so the assignment below also stores the new holder for the next
    // call with this name.
    Ref<GameObject>& holder = _fxObjects.GetOrAdd(name);
    if (!holder) {
        // By way of the figure, so that it ends with the battle's scene whichever scene is the active one.
        holder = GameObject::Create(name, GetGameObject());
        holder->SetParent(nullptr);
    }
    return holder->GetTransform();
}

// Slots count from 1 and the layout from 0, so slot 5 asks for index 4. With a positive x scale
// the figure's own side is taken as it is and the enemy's is mirrored; with a negative one it is
// the other way round.
Vector3 BattleCharacterCharacterFx::GetSlotPos(bool myTeamBase, int slotX, int slotY) const {
    const int side = myTeamBase ? _characterSpine->GroupID : _characterSpine->EnemyGroupIDFlag;
    const bool facesLeft = _skeleton->GetTransform()->GetWorldScale().x < 0;
    return _characterController->GetTeamPos(side) +
           Mirrored(GameUtil::GetCharacterLocalPosition(slotX - 1, slotY - 1), myTeamBase == facesLeft);
}

void BattleCharacterCharacterFx::StartConditionFx(const Ref<CharacterCondition_Base>& condition) {
    if (!condition || condition->Target != _characterSpine) return;
    const String key = _characterConditionFXNames.Get(condition->ConditionName);
    if (key.IsEmpty()) return;
    const Map<String, Playing> byKey = _characterConditionFXs.GetOrAdd(condition->ConditionName);
    const Ref<Data_Character_Fx> data = GetFxData(key);
    // A condition applied again while its effects are still listed starts nothing new.
    if (byKey.ContainsKey(key) || !data) return;

    const Playing started;
    // These play at once, whatever their ActiveFrame. The placement goes in as the track number,
    // which decides whether an awakening clears them. Rows that could not be shown are left out of
    // the list.
    for (const Ref<Row>& row : data->FxInfoList)
        if (const Ref<PlayFxInfo> playing = PlayFx("", int(data->PlacementType), row)) started.Add(playing);
    byKey.Add(key, started);
}

void BattleCharacterCharacterFx::EndConditionFx(const Ref<CharacterCondition_Base>& condition) {
    if (!condition || condition->Target != _characterSpine) return;
    if (condition->ConditionName.IsEmpty() || !_characterConditionFXs.ContainsKey(condition->ConditionName)) return;
    for (const auto& [key, started] : _characterConditionFXs[condition->ConditionName])
        for (const Ref<PlayFxInfo>& playing : started) RemoveCharacterFx(playing);
    // Forgetting the entry is what lets the effects start again when the condition returns.
    _characterConditionFXs.Remove(condition->ConditionName);
}

// Takes the effect off the list at once. The caller walks the condition's own list, not
// _playFxInfoList, so its loop is not disturbed. For an effect that has already ended this changes
// nothing.
void BattleCharacterCharacterFx::RemoveCharacterFx(const Ref<PlayFxInfo>& fxInfo) {
    fxInfo->Remove();
    _playFxInfoRemoveList.Add(fxInfo);
    RemovePlayFxInfoRemoveList();
}

// Decides what becomes of a track's loops when its animation changes. If the old and the new
// animation both have a loop of the same effect name, it keeps playing and only takes the new
// placement; otherwise it ends. Effects that do not loop are left to run out.
void BattleCharacterCharacterFx::RemoveLoopCharacterFx(int track, const List<Ref<ReadyFxInfo>>& newReadyFxInfoList) {
    for (const Ref<PlayFxInfo>& playing : _playFxInfoList) {
        if (playing->TrackNumber != track || !playing->IsLoop || playing->IsDestroy) continue;
        const Ref<ReadyFxInfo> sequel = newReadyFxInfoList.Find(
            [&](const auto& armed) { return armed->FxInfo->FxName == playing->FxInfo->FxName; });
        if (sequel) {
            playing->SetTransformInfo(sequel->FxInfo);
            // Taken out of the caller's list too, so that the row is not launched beside the loop
            // that already shows it.
            newReadyFxInfoList.Remove(sequel);
        } else {
            playing->Remove();
            _playFxInfoRemoveList.Add(playing);
        }
    }
    RemovePlayFxInfoRemoveList();
}

// Empties the remove list as well, so the next pass starts with none pending.
void BattleCharacterCharacterFx::RemoveReadyFxInfoRemoveList() {
    for (const Ref<ReadyFxInfo>& done : _readyFxInfoRemoveList) _readyFxInfoList.Remove(done);
    _readyFxInfoRemoveList.Clear();
}

void BattleCharacterCharacterFx::RemovePlayFxInfoRemoveList() {
    for (const Ref<PlayFxInfo>& done : _playFxInfoRemoveList) _playFxInfoList.Remove(done);
    _playFxInfoRemoveList.Clear();
}
