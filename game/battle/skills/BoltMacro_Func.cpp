/*
 * The functions a skill graph calls to act on the battle: it picks fighters, plays animations and
 * effects, steers the camera, moves bodies, pauses the game and ends its run. Much of this fills a
 * message and sends it, while the tween moves shift a body directly. A move the graph can wait for
 * returns a key, which is later fired as an event on the same object. Open pauses and the fighters
 * kept out of the black screen outlast a call, and the ending functions clean up after them. Set
 * must come first, since many functions use _character unchecked.
 */
#include "game/battle/skills/BoltMacro_Func.h"

#include "engine/text/Format.h"
#include "game/battle/messages/FighterMessages.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/CelAniSkipManager.h"
#include "game/battle/skills/BoltMacro_Listener.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/battle/units/BattleCharacterZovurari.h"
#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/TimeManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"

using enum MessageID;
using Fighter = Ref<BattleCharacter>;
using Record = BoltMacro_Data_Target;
using Targets = BoltMacro_Func::Targets;

namespace {

// None for a fighter that is not a BattleCharacterZovurari, such as a monster.
Type_Affiliation AffiliationOf(const Fighter& fighter) {
    const auto hero = fighter.As<BattleCharacterZovurari>();
    return hero ? hero->Data_Zovurari->AffiliationType() : Type_Affiliation::None;
}

// Local to the fighter's parent, so it goes with MoveLocal and SetLocalPosition and must not be
// mixed with world positions.
Vector3 HomeOf(const Fighter& fighter) {
    return GameUtil::GetCharacterLocalPosition(fighter->SlotX, fighter->SlotY);
}

bool IsMirrored(const Fighter& fighter) {
    return fighter->GetTransform()->GetWorldScale().x < 0;
}

/// Of the box around them.
Vector3 CenterOf(const List<Fighter>& fighters) {
    // Needs at least one fighter; callers test for an empty list. The result is the middle of the
    // extremes, not the mean: x values of 0, 1 and 8 give 4, not 3.
    Vector3 low = fighters.First()->GetTransform()->GetPosition();
    Vector3 high = low;
    for (const Fighter& fighter : fighters) {
        const Vector3 place = fighter->GetTransform()->GetPosition();
        low = {std::min(low.x, place.x), std::min(low.y, place.y), std::min(low.z, place.z)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y), std::max(high.z, place.z)};
    }
    return (low + high) * 0.5f;
}

/// What a tween is to move, with its earlier tweens stopped. A further body follows its master, so only its figure
/// moves.
Ref<Transform> Seize(const Fighter& fighter) {
    const Ref<Transform> body =
        fighter.As<BattleCharacterZovurariSub>() ? fighter->CharacterTransform() : fighter->GetTransform();
    Tween::StopAllOf(body);
    return body;
}

// The share is a part of the way that is left from the current place. From x 0 to a goal at 10, a
// share of 0.5 stops at 5 and a share of 1 arrives.
void MoveToward(const Fighter& fighter, Vector3 goal, float share, float duration, Ease ease) {
    if (!fighter) return;
    const Ref<Transform> body = Seize(fighter);
    Tween::Move(body, body->GetPosition() + (goal - body->GetPosition()) * share, duration).WithEase(ease);
}

Ref<Msg_BattleCameraZoom> MakeZoom(Msg_BattleCameraZoom::Zoom type, float rate, float delay, float duration,
                                   Ease ease) {
    const auto zoom = New<Msg_BattleCameraZoom>();
    zoom->ZoomType = type;
    zoom->Rate = rate;
    zoom->Delay = delay;
    zoom->Duration = duration;
    zoom->Ease = ease;
    return zoom;
}

// A group that is neither Ally nor Monster counts as Enemy.
Msg_BattleCameraZoom::Target ZoomTargetOf(int group) {
    using enum Msg_BattleCameraZoom::Target;
    return group == CharacterGroupID::Ally ? Ally : group == CharacterGroupID::Monster ? Monster : Enemy;
}

Ref<Msg_BattleBlackScreen> MakeBlackScreen(float rate, float duration) {
    const auto screen = New<Msg_BattleBlackScreen>();
    screen->Rate = rate;
    screen->Duration = duration;
    return screen;
}

Ref<Msg_BattleCharacterMoveToTarget> MakeMove(const Targets& target, Type_MoveAnimationType animationType,
                                              float pxPerSecond, Ease ease) {
    const auto move = New<Msg_BattleCharacterMoveToTarget>();
    // Null for an empty record; SendMove checks this before it sends.
    move->MoveCharacter = Record::FirstOf(target);
    move->AnimationType = animationType;
    move->PxPerSecond = pxPerSecond;
    move->MoveEase = ease;
    return move;
}

} // namespace

void BoltMacro_Func::Set(const Ref<BoltMacro_Listener>& boltMacroListener,
                         const Ref<BattleCharacterController>& characterController,
                         const Ref<BattleCharacterSkillController>& characterSkillController,
                         const Fighter& character) {
    _boltMacroListener = boltMacroListener;
    _characterController = characterController;
    _characterSkillController = characterSkillController;
    _character = character;
    // An object that is set up again must not keep fighters from an earlier use out of the black
    // screen.
    _orderModifyList.Clear();
}

void BoltMacro_Func::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CharacterAttackDashEnd, Event_Battle_CelAnimation_End});
}

void BoltMacro_Func::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!_character) return;
    // The message may concern another animation, so its name is compared with the one that
    // Play_CelAnimation sent last.
    if (msgID == Event_Battle_CelAnimation_End && data.As<String>() == _beginCelAniName)
        CelAniSkipManager::Instance()->CheckSkip(_character->Data->ID());

    // Closes the loop that SendMove opens: the key it put into the request comes back with the
    // arrival and is fired as the event the graph waits for. An empty key belongs to a move that
    // nobody waits for.
    const auto arrival = data.As<Msg_BattleCharacterAttackDashEnd>();
    if (arrival && arrival->Character == _character && !arrival->BoltEndTrigger.IsEmpty())
        GraphRunner::Fire(GetGameObject(), arrival->BoltEndTrigger);
}

Targets BoltMacro_Func::Get_TargetData_Me() const {
    return New<Record>(_character);
}

// Without this further body the record holds one null entry instead of being empty; FirstOf gives
// null and AllOf an empty list for it.
Targets BoltMacro_Func::Get_TargetData_MeSub() const {
    return New<Record>(_character->SubCharacter1);
}

Targets BoltMacro_Func::Get_TargetData_MeSub2() const {
    return New<Record>(_character->SubCharacter2);
}

// Both team choices leave out the dead and empty places, while Target_Me gives the fighter in
// whatever state it is. An unknown choice gives an empty record, not null.
Targets BoltMacro_Func::Get_TargetData(Type_SkillEditor_Target target) const {
    const auto living = [&](int group) {
        return New<Record>(_characterController->GetCharacterList(group).FindAll(
            [](const Fighter& one) { return one && !one->IsDead; }));
    };
    switch (target) {
    case Type_SkillEditor_Target::Target_Me: return Get_TargetData_Me();
    case Type_SkillEditor_Target::Target_Each: return living(_character->GroupID);
    case Type_SkillEditor_Target::Target_Enemy: return living(_character->EnemyGroupIDFlag);
    }
    return New<Record>();
}

Targets BoltMacro_Func::Get_AllyTargetDataFromAffiliation(Type_Affiliation type) const {
    const Targets allies = Get_TargetData(Type_SkillEditor_Target::Target_Each);
    // CharacterList is the record's own list, so this edits the record itself. That is harmless to
    // others because Get_TargetData has just made it.
    allies->CharacterList().RemoveAll(
        [&](const Fighter& ally) { return !ally.As<BattleCharacterZovurari>() || AffiliationOf(ally) != type; });
    return allies;
}

// The graph counts slots from 1 and the fighters from 0, so index 1 finds SlotIndex 0. Unlike
// Get_TargetData this also finds a dead ally. An empty slot gives an empty record.
Targets BoltMacro_Func::Get_TargetData_AllySlot(int index) const {
    const Fighter ally = _characterController->GetCharacterList(_character->GroupID).Find([&](const Fighter& one) {
        return one.As<BattleCharacterZovurari>() && one->SlotIndex == index - 1;
    });
    return ally ? New<Record>(ally) : New<Record>();
}

Type_Affiliation BoltMacro_Func::Get_TargetAffiliation(const Targets& target) const {
    return AffiliationOf(Record::FirstOf(target));
}

Type_Stage BoltMacro_Func::GetStageType() const {
    return UIStateInfoManager::GetInfo(UIStateInfoManager::Key::StageType).As<Type_Stage>().value_or(Type_Stage::None);
}

// Leaves both inputs as they are. [A, B] and [B, C] give [A, B, C]; repeats and null entries of
// the first stay, while those of the second are not taken over.
Targets BoltMacro_Func::Sum_Target(const Targets& target1, const Targets& target2) const {
    const Targets sum = target1 ? New<Record>(target1) : New<Record>();
    for (const Fighter& fighter : Record::AllOf(target2))
        if (!sum->IsExistence(fighter)) sum->Add(fighter);
    return sum;
}

// Sorts the given record and returns that same one, so other steps that hold it see the new order
// too.
Targets BoltMacro_Func::SetTargetSort(Type_SkillEditor_SortType sortType, const Targets& target) const {
    if (target) target->Sort(sortType);
    return target;
}

Targets BoltMacro_Func::SetTargetLimitCount(const Targets& target, int count) const {
    // A limit of 5 on 3 targets changes nothing, nor does a negative one. The test also keeps
    // RemoveRange from throwing. Like sorting, the cut happens in the given record.
    if (target && count >= 0 && count < target->Count()) target->RemoveRange(count);
    return target;
}

// Counts from 0. An index out of range gives null and not an empty record.
Targets BoltMacro_Func::GetTargetData(const Targets& target, int index) const {
    return target && target->CharacterList().HasIndex(index) ? New<Record>(target->GetCharacter(index)) : nullptr;
}

Targets BoltMacro_Func::GetTargetCount(const Targets& target, Out<int> count) const {
    // Null entries are counted as well.
    count = target ? target->Count() : 0;
    return target;
}

Targets BoltMacro_Func::DebugLog_Target(const Targets& target, const String& tag, const String& text) const {
    if (const Fighter fighter = Record::FirstOf(target)) fighter->DebugLog(tag, text);
    return target;
}

Targets BoltMacro_Func::GetCurrentAnimationName(const Targets& target, Out<String> animationName) const {
    const auto figure = Record::FirstOf(target).As<BattleCharacterSpine>();
    // Empty for a figure without Spine animation, which MoveToOriginalSpot_Move takes as nothing
    // to restore.
    animationName = figure ? figure->CurrentAnimationName : "";
    return target;
}

void BoltMacro_Func::Play_SDAnimation(Type_SkillEditor_SDAnimation animationName) {
    _character->PlayAnimation(FormatValue(animationName));
}

void BoltMacro_Func::Play_CelAnimation(const String& animationName) {
    // Stored before the request goes out, because OnMessage recognises the end of the animation by
    // this name.
    _beginCelAniName = animationName;
    SendMessage(Call_Battle_PlayCelAnimation, animationName);
}

bool BoltMacro_Func::IsCelAnimationSkip() const {
    return CelAniSkipManager::Instance()->IsSkip(_character->Data->ID());
}

Targets BoltMacro_Func::Play_FX(const Targets& target, float x, float y, const String& fxName,
                                Type_CharacterBone boneName) {
    for (const Fighter& fighter : Record::AllOf(target)) fighter->PlayFx(fxName, x, y, FormatValue(boneName));
    return target;
}

void BoltMacro_Func::Play_FX_Slot(bool myTeamBase, int slotX, int slotZ, int height, const String& fxName) {
    const auto effect = New<Msg_BattleFX>();
    effect->FXName = fxName;
    effect->Position = GetSlotPos(myTeamBase, slotX, slotZ) + InFront;
    SendMessage(Call_Battle_SpawnFx, effect);
}

// Pauses may be nested, and each one is passed on to TimeManager. The first also starts a limit
// after which all open ones are lifted, so a graph that forgets to resume cannot hold the game for
// good.
void BoltMacro_Func::Pause_InGame() {
    TimeManager::Pause();
    if (_openPauses++ > 0) return;
    // Measured in real time, since game time stands still during the pause it has to end.
    _pauseLimit = After(this, GraphRunner::Patience, Clock::Real, [this] {
        LogManager::LogError(GetGameObject()->GetName() + ": the graph has not ended its pause");
        LiftPauses();
    });
}

void BoltMacro_Func::Resume_InGame() {
    // Stays at 0 when a graph resumes more often than it paused; otherwise the next pause would
    // not be counted as open.
    _openPauses = std::max(_openPauses - 1, 0);
    // The limit is stopped with the last pause, or it would go off later and cut short a new one.
    if (_openPauses == 0) _pauseLimit.Stop();
    TimeManager::Resume();
}

// Resumes once for each open pause, so TimeManager gets as many calls back as it got from here.
// After two pauses it runs twice.
void BoltMacro_Func::LiftPauses() {
    while (_openPauses > 0) Resume_InGame();
}

void BoltMacro_Func::Pause_CurrentSDAnimation() {
    if (_character) _character->PauseCurrentAnimation();
}

void BoltMacro_Func::Resume_CurrentSDAnimation() {
    if (_character) _character->ResumeCurrentAnimation();
}

// The index comes back as the argument of delay_trigger and tells the graph which of its delays is
// over. Index 0 is refused with a warning, and no trigger follows.
void BoltMacro_Func::SetDelay(int index, float delayTime) {
    if (index == 0) return LogManager::LogWarning("SetDelay 0");
    const auto fire = [this, index] { GraphRunner::Fire(GetGameObject(), "delay_trigger", {index}); };
    // In its turn among the tweens: a long frame may end both a shot's flight and the graph's wait for it.
    Tween::Together({After(this, delayTime, Clock::Game, fire)});
}

void BoltMacro_Func::PlaySound(const String& audio) {
    // Each sound exists in two variants, picked by the current game speed: "hit" becomes
    // "hit_fast" or "hit_slow".
    SendMessageImmediate(Call_Audio_PlayFX, audio + (TimeManager::IsFast() ? "_fast" : "_slow"));
}

void BoltMacro_Func::PlayPCAudio(const String& audio) {}

void BoltMacro_Func::PlayFXAudio(const String& audio) {}

Targets BoltMacro_Func::ShowConditionText(const String& stringKey, const Targets& target, Type_BattleText textType) {
    if (!target) return nullptr;
    const auto text = New<Msg_BattleConditionText>();
    text->StringKey = stringKey;
    // The text appears for the first fighter of the record, not for each of them.
    text->Target = target->Character();
    text->TextType = textType;
    SendMessage(Call_Battle_ShowConditionText, text);
    return target;
}

void BoltMacro_Func::Shake_Camera(Type_SkillEditor_CameraShakeType shakeType, int pxRange, int strength, float delay,
                                  float duration, int count, Ease ease) {
    const auto shake = New<Msg_BattleCameraShake>();
    // Converted by number, so both enums must keep the same numbering.
    shake->ShakeType = Msg_BattleCameraShake::Shake(shakeType);
    shake->Range = pxRange;
    shake->Strength = strength;
    shake->Delay = delay;
    shake->Duraiton = duration;
    shake->Count = count;
    shake->Ease = ease;
    SendMessage(Call_Battle_CameraShake, shake);
}

void BoltMacro_Func::ShakeTween_Camera(float duration, float strength, int vibrato, float randomness) {
    const auto shake = New<Msg_BattleCameraShake_Tween>();
    shake->Duration = duration;
    shake->Strength = strength;
    shake->Vibrato = vibrato;
    shake->Randomness = randomness;
    SendMessage(Call_Battle_CameraShake_Tween, shake);
}

// Takes just the x of the middle between the fighters. With no fighter there, no message is sent.
Targets BoltMacro_Func::MoveX_Target_Camera(const Targets& target, float delay, float duration, Ease ease) {
    const List<Fighter> fighters = Record::AllOf(target);
    if (fighters.IsEmpty()) return target;
    const auto move = New<Msg_BattleCameraMove>();
    move->Delay = delay;
    move->Duration = duration;
    move->Ease = ease;
    move->Position.x = CenterOf(fighters).x;
    SendMessage(Call_Battle_CameraMoveX, move);
    return target;
}

// The x and y are an offset in pixels from the middle of the targets, not a place on the screen.
Targets BoltMacro_Func::ZoomIn_Camera(const Targets& target, float rate, float x, float y, float delay, float duration,
                                      Ease ease) {
    ZoomOn(target, {x, y}, MakeZoom(Msg_BattleCameraZoom::Zoom::In, rate, delay, duration, ease));
    return target;
}

Targets BoltMacro_Func::ZoomOut_Camera(const Targets& target, float rate, float x, float y, float delay, float duration,
                                       Ease ease) {
    ZoomOn(target, {x, y}, MakeZoom(Msg_BattleCameraZoom::Zoom::Out, rate, delay, duration, ease));
    return target;
}

void BoltMacro_Func::ZoomOn(const Targets& target, Vector2 pixels, const Ref<Msg_BattleCameraZoom>& zoom) {
    const List<Fighter> fighters = Record::AllOf(target);
    if (fighters.IsEmpty()) return;
    // Troop is the assumption for a group and is replaced below when the record has a single
    // entry.
    zoom->TargetType = Msg_BattleCameraZoom::Target::Troop;
    zoom->TargetPosition = CenterOf(fighters);
    zoom->AddPosition = WithZ(pixels * PixelToWorldValue, 0);
    // Asks the record and not the filtered list, so a fighter beside a null entry is still treated
    // as a troop, though the centre is that fighter's own place.
    if (target->Count() == 1) {
        const Fighter fighter = fighters.First();
        zoom->TargetType = ZoomTargetOf(fighter->GroupID);
        zoom->TargetTransform = fighter->GetTransform();
        if (const auto monster = fighter->Data.As<Data_Character_Monster>()) zoom->MonsterType = monster->MonsterType();
    }
    SendMessage(Call_Battle_CameraZoom, zoom);
}

// Aims at a slot instead of fighters. Mind the order of the arguments: here the duration comes
// before the delay, while the overload for targets has it the other way round.
void BoltMacro_Func::ZoomIn_Camera(Type_SkillEditor_Target targetType, float rate, int slotX, int slotY, float duration,
                                   float delay, Ease ease) {
    using enum Msg_BattleCameraZoom::Target;
    // Target_Me and Target_Each both mean the fighter's own side.
    const bool ownSide = targetType != Type_SkillEditor_Target::Target_Enemy;
    const auto zoom = MakeZoom(Msg_BattleCameraZoom::Zoom::In, rate, delay, duration, ease);
    zoom->TargetType = ownSide ? Ally : _character->EnemyGroupIDFlag == CharacterGroupID::Monster ? Monster : Enemy;
    zoom->TargetPosition = GetSlotPos(ownSide, slotX, slotY);
    SendMessage(Call_Battle_CameraZoom, zoom);
}

void BoltMacro_Func::ZoomRestore_Camera(float delay, float duration, Ease ease) {
    SendMessage(Call_Battle_CameraZoom, MakeZoom(Msg_BattleCameraZoom::Zoom::Restore, 1, delay, duration, ease));
}

void BoltMacro_Func::FadeInOutBlackScreen(float rate, float duration) {
    // The rate is a percentage here, so 50 is sent as 0.5. Show_BlackScreen passes its rate on
    // unchanged.
    SendMessageImmediate(Call_Battle_BlackScreenFadeInOut, MakeBlackScreen(rate * 0.01f, duration));
}

void BoltMacro_Func::Show_BlackScreen(const Targets& excludeList, float rate, float duration) {
    const auto screen = MakeBlackScreen(rate, duration);
    if (excludeList) {
        // Adds to the list instead of replacing it: fighters excluded by an earlier call stay
        // excluded in this one until Hide_BlackScreen or EndBolt clears the list.
        _orderModifyList.AddRange(Record::AllOf(excludeList).FindAll([](const Fighter& one) { return !one->IsDead; }));
        for (const Fighter& fighter : _orderModifyList)
            if (fighter) screen->CheckDic.Set(fighter->GetGameObject(), true);
    }
    // The acting fighter is marked in any case, even when no exclusion list is given.
    screen->CheckDic.Set(_character->GetGameObject(), true);
    SendMessageImmediate(Call_Battle_ShowBlackScreen, screen);
}

void BoltMacro_Func::Hide_BlackScreen(float duration) {
    _orderModifyList.Clear();
    SendMessageImmediate(Call_Battle_HideBlackScreen, MakeBlackScreen(0, duration));
}

// Returns the key that is fired when the fighter arrives, as do the other moves that go through
// SendMove.
String BoltMacro_Func::MoveToTarget(const Targets& target, const Targets& toTarget,
                                    Type_MoveAnimationType animationType, float distanceFromTarget, float pxPerSecond,
                                    Ease moveEase) {
    const auto move = MakeMove(target, animationType, pxPerSecond, moveEase);
    move->TargetCharacter = Record::FirstOf(toTarget);
    move->DistanceFromTarget = distanceFromTarget;
    return SendMove(Call_Battle_CharacterMoveToTarget, move);
}

String BoltMacro_Func::MoveToCenter(const Targets& target, Type_MoveAnimationType animationType, float pxPerSecond,
                                    Ease moveEase) {
    return SendMove(Call_Battle_CharacterMoveToCenter, MakeMove(target, animationType, pxPerSecond, moveEase));
}

String BoltMacro_Func::MoveToOriginalSpot(const Targets& target, Type_MoveAnimationType animationType,
                                          float pxPerSecond, Ease moveEase) {
    return SendMove(Call_Battle_CharacterMoveToOriginalSpot, MakeMove(target, animationType, pxPerSecond, moveEase));
}

String BoltMacro_Func::MoveToSlot(const Targets& target, Type_MoveAnimationType animationType, int slotX, int slotY,
                                  float pxPerSecond, Ease moveEase) {
    const auto move = MakeMove(target, animationType, pxPerSecond, moveEase);
    move->TargetSlotPos = GameUtil::GetCharacterLocalPosition(slotX, slotY);
    return SendMove(Call_Battle_CharacterMoveToSlot, move);
}

String BoltMacro_Func::SendMove(MessageID msgID, const Ref<Msg_BattleCharacterMoveToTarget>& move) {
    // A move without an animation type takes no time, so it gets an empty key and there is no
    // arrival to wait for.
    const bool takesTime = move->AnimationType != Type_MoveAnimationType::None;
    // The counter gives each move its own key, so the arrival of an earlier one is not taken for a
    // later one. MoveToOriginalSpot_Move draws on the same counter: character_dash_key1 may be
    // followed by character_move_key2.
    move->BoltEndTrigger = takesTime ? Format("character_dash_key{0}", ++_moveIndex) : "";
    if (move->MoveCharacter) SendMessage(msgID, move);
    return move->BoltEndTrigger;
}

// Unlike MoveToOriginalSpot this runs the fighter home with a tween of its own, then puts back the
// earlier animation and fires the key itself.
String BoltMacro_Func::MoveToOriginalSpot_Move(const Targets& target, float pxPerSecond, Ease moveEase) {
    const String key = Format("character_move_key{0}", ++_moveIndex);
    const Fighter fighter = Record::FirstOf(target);
    if (!fighter) return key;

    String before;
    // Read before the run begins; afterwards it would name the run, and the fighter would keep
    // running on the spot.
    GetCurrentAnimationName(target, before);
    fighter->PlayAnimation(BattleCharacterSpine::AnimationName_Run);
    const Ref<Transform> body = fighter->GetTransform();
    Tween::MoveLocal(body, HomeOf(fighter), GetTravelTime(body->GetLocalPosition(), HomeOf(fighter), pxPerSecond))
        .WithEase(moveEase)
        .OnComplete(this, [this, fighter, before, key] {
            if (!before.IsEmpty()) fighter->PlayAnimation(before);
            GraphRunner::Fire(GetGameObject(), key);
        });
    return key;
}

void BoltMacro_Func::MoveToTarget_Tween(const Targets& target, const Targets& toTarget, float distanceFromTarget,
                                        float duration, float distanceRate, Ease moveEase) {
    const Fighter other = Record::FirstOf(toTarget);
    if (!other) return;
    // The distance is measured along the way the other fighter faces, so it changes sign for a
    // mirrored one: 100 pixels become -100 before the conversion to world units.
    const float gap = (IsMirrored(other) ? -distanceFromTarget : distanceFromTarget) * PixelToWorldValue;
    // Moved in front as well, so that the body does not lie in the same plane as the one it
    // approaches.
    const Vector3 goal = other->GetTransform()->GetPosition() + Vector3{gap, 0, 0} + InFront * 2;
    MoveToward(Record::FirstOf(target), goal, distanceRate, duration, moveEase);
}

void BoltMacro_Func::MoveToSlot_Tween(const Targets& target, int slotX, int slotY, float duration, float distanceRate,
                                      Ease moveEase) {
    // The slot is one on the enemy's side, since the first argument is false, and counts from 1.
    MoveToward(Record::FirstOf(target), GetSlotPos(false, slotX, slotY), distanceRate, duration, moveEase);
}

void BoltMacro_Func::MoveToOriginalSpot_Tween(const Targets& target, float duration, Ease moveEase) {
    const Fighter fighter = Record::FirstOf(target);
    if (!fighter) return;
    // Has to match what Seize returns. For a further body that is its figure, whose home is its
    // own local position; for others it is the fighter itself, whose home is its slot.
    const Vector3 home = fighter.As<BattleCharacterZovurariSub>() ? fighter->SDLocalPosition() : HomeOf(fighter);
    Tween::MoveLocal(Seize(fighter), home, duration).WithEase(moveEase);
}

// Offsets from the home slot, not from the current place, so repeating the call with the same
// values does not move the fighter further.
Targets BoltMacro_Func::MoveToPixel(const Targets& target, int pxX, int pxZ) {
    if (const Fighter fighter = Record::FirstOf(target))
        fighter->GetTransform()->SetLocalPosition(HomeOf(fighter) +
                                                  Vector3{float(pxX), 0, float(pxZ)} * PixelToWorldValue);
    return target;
}

Vector3 BoltMacro_Func::GetSlotPos(bool myTeamBase, int slotX, int slotY) const {
    // Slots count from 1 here, so slot (1, 1) is looked up as (0, 0).
    Vector3 offset = GameUtil::GetCharacterLocalPosition(slotX - 1, slotY - 1);
    // The two sides mirror each other. For a fighter that is not mirrored, an x offset of 2 stays
    // 2 on its own side and becomes -2 on the enemy's; for a mirrored one it is the reverse.
    if (myTeamBase == IsMirrored(_character)) offset.x = -offset.x;
    return _characterController->GetTeamPos(myTeamBase ? _character->GroupID : _character->EnemyGroupIDFlag) + offset;
}

float BoltMacro_Func::GetTravelTime(Vector3 from, Vector3 to, float pxPerSecond) {
    // Distance by speed, both in world units. If a pixel were 0.01 units, 6 units at 300 pixels a
    // second would take 2 seconds. A speed of 0 or less gives 0, which also avoids the division.
    return pxPerSecond > 0 ? (to - from).Length() / (pxPerSecond * PixelToWorldValue) : 0;
}

// Moves fighters whose health is gone, but who are not marked dead yet, into Die. The result is
// true if anyone in the list is dead, including those who were dead before the call.
bool BoltMacro_Func::SettleDeaths(const List<Fighter>& fighters) {
    bool anyDead = false;
    for (const Fighter& fighter : fighters) {
        // Skips entries that can no longer be read, since a fighter may go away while a list still
        // holds it.
        if (!fighter.Readable()) continue;
        if (!fighter->IsDead && fighter->CheckDead()) fighter->ChangeState(BattleCharacter::State::Die);
        anyDead |= fighter->IsDead;
    }
    return anyDead;
}

void BoltMacro_Func::EndBolt() {
    ZoomRestore_Camera(0, SkillEnd_CamreaRestoreDuration, Ease::Linear);
    SendMessage(Call_Battle_CameraShake_Stop);
    _orderModifyList.Clear();
    // Comes last, because the listener then finishes the skill and switches off the object this
    // runs on.
    _boltMacroListener->EndBolt();
}

// Ends the run like EndBolt but leaves the camera alone. The message names the check that has
// ended, which is what sets this apart from EndTeamTurn.
void BoltMacro_Func::EndTurn() {
    SendMessage(Event_Battle_EndTurnCheckMacroEnd);
    _boltMacroListener->EndBolt();
}

void BoltMacro_Func::EndTeamTurn() {
    SendMessage(Event_Battle_EndTeamTurnCheckMacroEnd);
    _boltMacroListener->EndBolt();
}

// Undoes what a graph may have left on the screen, without ending the run. The skill controller
// also calls it when a fighter falls in the middle of a skill.
void BoltMacro_Func::ClearStage() {
    LiftPauses();
    Hide_BlackScreen(0);
    // The fading screen and the one from Show_BlackScreen are separate requests, so each has to be
    // taken back.
    FadeInOutBlackScreen(0, 0);
    ZoomRestore_Camera(0, SkillEnd_CamreaRestoreDuration, Ease::Linear);
}

// Puts the battle in order but does not end the run; the callback in BoltMacro_Event does that
// right afterwards.
void BoltMacro_Func::TidyUpBrokenRun() {
    LogManager::LogError(GetGameObject()->GetName() + ": the graph has not ended its run");
    ClearStage();
    SendHome();
    // Covers all fighters, since a graph that stopped early may have left any of them without
    // health but still standing. It follows SendHome, which sets the acting fighter to Idle and
    // would otherwise come after the verdict.
    SettleDeaths(_characterController->GetAllCharacterList());
}

void BoltMacro_Func::SendHome() {
    using enum BattleCharacter::State;
    const BattleCharacter::State state = _character->CurrentState;
    // A frozen fighter stays still, as its animation is held by the freeze and not by the graph.
    if (state != Freezing) _character->ResumeCurrentAnimation();
    // A fallen fighter is neither set to Idle nor moved.
    if (state == Die) return;

    // A dash that is merely stopped would have every later one refused.
    const bool dashes = state == Dash || state == Dash_Back || state == Dashrun || state == Dashrun_Back;
    // Has to happen while the fighter is still in its dash state, before the change to Idle.
    if (const auto figure = _character.As<BattleCharacterSpine>(); figure && dashes) figure->DashMoveEnd();
    _character->ChangeState(Idle);
    // Takes as long as the camera's return in ClearStage, so both arrive together.
    MoveToOriginalSpot_Tween(Get_TargetData_Me(), SkillEnd_CamreaRestoreDuration, Ease::Linear);
}
