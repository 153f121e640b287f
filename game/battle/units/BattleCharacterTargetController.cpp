/*
 * Turns taps and battle messages into one announcement, Event_Battle_SetTarget, which says who is
 * aimed at. OnMessage switches picking on and off as turns begin and end, and OnFrame measures a
 * press and passes the fighter under it to Toggle. Choice, provocation, sneaking, death and
 * automatic play all change the same two remembered targets, and Announce reports the outcome.
 * HideMarks reads those targets to know whose mark to take away, so it has to run before they are
 * replaced.
 */
#include "game/battle/units/BattleCharacterTargetController.h"

#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Transform.h"
#include "engine/task/Time.h"
#include "engine/ui/Pointer.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacterSpine.h"
#include "game/player/TutorialDataManager.h"

using enum MessageID;

namespace {

/// A longer press opens the detail view.
constexpr float LongestTap = 0.5f;

// During the tutorial a tap aims only at these steps. Call_Tutorial_SetTarget is not bound to
// them, since it goes straight to Toggle.
constexpr const char* StepsWithFreeAim[] = {TutorialKeys::event_stage2_attack1, TutorialKeys::event_stage2_attack2,
                                            TutorialKeys::event_stage3_attack1, TutorialKeys::event_stage3_attack2};

bool TutorialLetsAim() {
    return !TutorialDataManager::Instance()->IsTutorialPlay ||
           std::ranges::any_of(StepsWithFreeAim, [](const char* step) { return TutorialDataManager::IsAtStep(step); });
}

} // namespace

// Casts a very short ray upwards from the pointer's place in the field, with the depth dropped by
// XY. The box that it hits may sit on a child object, so the fighter is looked up through the
// parents.
Ref<BattleCharacter> BattleCharacterTargetController::FindUnderPointer() {
    const auto camera = Camera::GetMain();
    if (!camera) return nullptr;
    const auto box = BoxCollider::Raycast(camera->ScreenToWorld(Input::GetPointerPosition()).XY(), {0, 1}, 0.1f);
    return box ? box->GetComponentInParent<BattleCharacter>() : nullptr;
}

void BattleCharacterTargetController::AwakeImpl() {
    MessageListener::AwakeImpl();
    Target->SetActive(false);
}

void BattleCharacterTargetController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_BeginTeamTurn, Event_Battle_BeginTeamAction,
                 Event_Battle_BeginTurn, Event_Battle_EndTeamTurn});
    AddListener({Event_Battle_ConditionAppy, Event_Battle_ConditionUnapplied, Event_Battle_DeadMonster,
                 Event_Battle_DeadEnemy, Event_Battle_DeadAlly});
    AddListener({Event_Battle_AutoPlay, Call_Tutorial_SetTarget, Event_BattleDetail_Show, Event_BattleDetail_Hide});
}

// The same data is a fighter, a group, a flag or a condition depending on the message, so it is
// read per case. Data that is no number gives an empty optional, which equals no group, and the
// case then does nothing.
void BattleCharacterTargetController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto character = data.As<BattleCharacter>();
    switch (msgID) {
    case Event_Battle_CreatedAlly:
        // The player's own fighters tell which group opposes them. Toggle needs that number
        // because it may announce that nobody is aimed at, and then there is no target to ask.
        if (character) _enemyGroupID = character->EnemyGroupIDFlag;
        return;
    case Event_Battle_BeginTeamTurn:
        if (data.As<int>() == CharacterGroupID::Ally) BeginPicking();
        return;
    // Holds for the action of either side. It is BeginPicking, at the player's next team turn,
    // that clears the flag again.
    case Event_Battle_BeginTeamAction: _turnPlay = true; return HideMarks();
    case Event_Battle_BeginTurn:
        if (character && character->GroupID == CharacterGroupID::Ally) EndPicking();
        return;
    case Event_Battle_EndTeamTurn:
        if (data.As<int>() == CharacterGroupID::Ally) EndPicking();
        return;
    case Event_Battle_ConditionAppy: return OnConditionApplied(data.As<CharacterCondition_Base>());
    case Event_Battle_ConditionUnapplied: return OnConditionRemoved(data.As<CharacterCondition_Base>());
    case Event_Battle_DeadMonster:
    case Event_Battle_DeadEnemy:
    case Event_Battle_DeadAlly: return OnDead(character);
    case Event_Battle_AutoPlay: return SetAutoPlay(data.As<bool>().value_or(false));
    case Call_Tutorial_SetTarget: return Toggle(character);
    // A press that is under way is dropped as well, so that letting go after the view has closed
    // does not count as a tap.
    case Event_BattleDetail_Show: _enable = _timeCheck = false; return;
    case Event_BattleDetail_Hide: _enable = true; return;
    default: return;
    }
}

void BattleCharacterTargetController::OnFrame() {
    // Taps are ignored while an opponent provokes, because the player has no choice of target
    // then.
    if (!_enable || !_targetSettingMode || _provocationMode || _turnPlay || _autoPlay) return;
    if (Input::PointerWentDown()) {
        // The field below everything takes touches too.
        _timeCheck = Pointer::Raycast(Input::GetPointerPosition()).Count() <= 1;
        _timeCheckSecond = 0;
    }
    // Stays false for a press that began on something lying above the field, so its release is
    // ignored too.
    if (!_timeCheck) return;

    // Real time keeps a tap equally long at any game speed. A press of 0.4 seconds aims, one of
    // 0.6 does not.
    _timeCheckSecond += Time::GetDelta(Clock::Real);
    if (!Input::PointerWentUp()) return;
    _timeCheck = false;
    if (_timeCheckSecond <= LongestTap && TutorialLetsAim()) Toggle(FindUnderPointer());
}

void BattleCharacterTargetController::BeginPicking() {
    _turnPlay = false;
    _targetSettingMode = true;
    // A provoker gets no mark here and is not announced again; OnConditionApplied has already done
    // that.
    if (_provocationMode || !_lastEnemyTarget) return;
    ShowTarget(_lastEnemyTarget);
    Announce(_lastEnemyTarget->GroupID, _lastEnemyTarget);
}

// Only the marks go. The remembered target stays, so that BeginPicking can show and announce it
// again.
void BattleCharacterTargetController::EndPicking() {
    HideMarks();
    _targetSettingMode = _timeCheck = false;
}

// Empty ground, the fallen, the player's own side and sneaking fighters leave the present aim as
// it is. Tapping A aims at A, tapping B then moves the aim to B, and tapping B again clears it.
void BattleCharacterTargetController::Toggle(const Ref<BattleCharacter>& character) {
    if (!character || character->IsDead || character->GroupID == CharacterGroupID::Ally) return;
    if (character->HasCondition(Type_Condition::sneak)) return;

    // Must come before the assignment below, or the mark of the former target would stay on.
    HideMarks();
    _lastEnemyTarget = character == _lastEnemyTarget ? nullptr : character;
    if (_lastEnemyTarget) ShowTarget(_lastEnemyTarget);
    Announce(_enemyGroupID, _lastEnemyTarget);
}

void BattleCharacterTargetController::SetAutoPlay(bool on) {
    _autoPlay = on;
    if (!on) return;
    HideMarks();
    // A provoker remains the target during automatic play, while a choice of the player is
    // forgotten. The exchange empties the field and still hands over the old target, whose group
    // the message needs.
    if (!_provocationMode && _lastEnemyTarget) Announce(std::exchange(_lastEnemyTarget, nullptr)->GroupID, nullptr);
}

void BattleCharacterTargetController::OnConditionApplied(const Ref<CharacterCondition_Base>& condition) {
    const auto carrier = condition ? condition->Target : nullptr;
    if (!carrier) return;

    if (condition->ConditionType == Type_Condition::sneak) {
        // Nobody can aim at a sneaking fighter, so the teams are told to drop it.
        if (carrier == _lastAllyTarget || carrier == _lastEnemyTarget) Announce(carrier->GroupID, nullptr);
        if (carrier != _lastEnemyTarget) return;
        HideMarks();
        _lastEnemyTarget = nullptr;
    }
    if (condition->ConditionType != Type_Condition::provocation) return;

    if (carrier->GroupID == CharacterGroupID::Ally) {
        _lastAllyTarget = carrier;
    } else {
        // The provoker takes the place of the player's choice, which is not restored when the
        // provocation ends.
        HideMarks();
        _provocationMode = true;
        _lastEnemyTarget = carrier;
    }
    Announce(carrier->GroupID, carrier, true);
}

void BattleCharacterTargetController::OnConditionRemoved(const Ref<CharacterCondition_Base>& condition) {
    if (!condition || condition->ConditionType != Type_Condition::provocation) return;
    const int groupID = condition->Target->GroupID;
    if (groupID == CharacterGroupID::Ally) {
        _lastAllyTarget = nullptr;
    } else {
        _lastEnemyTarget = nullptr;
        _provocationMode = false;
    }
    // This announces the provocation type without a target. Receivers therefore have to check the
    // target as well as the type.
    Announce(groupID, nullptr, true);
}

void BattleCharacterTargetController::OnDead(const Ref<BattleCharacter>& dead) {
    if (!dead || (dead != _lastAllyTarget && dead != _lastEnemyTarget)) return;
    dead->SetShowTarget(false);
    Target->SetActive(false);
    (dead == _lastAllyTarget ? _lastAllyTarget : _lastEnemyTarget) = nullptr;
    // The group is still read from the fallen fighter, so the side that was aiming at it learns
    // that its target is gone.
    Announce(dead->GroupID, nullptr);
}

// Two marks belong together: the one that the fighter shows itself and the marker object. Only a
// fighter with a skeleton has a root bone to place the marker at; for another the marker keeps its
// last position.
void BattleCharacterTargetController::ShowTarget(const Ref<BattleCharacter>& target) {
    target->SetShowTarget(true);
    Target->SetActive(true);
    if (const auto body = target.As<BattleCharacterSpine>())
        Target->GetTransform()->SetPosition(body->GetBoneWorldPosition(BattleCharacterSpine::Bone_Root));
}

void BattleCharacterTargetController::HideMarks() {
    if (_lastEnemyTarget) _lastEnemyTarget->SetShowTarget(false);
    if (_lastAllyTarget) _lastAllyTarget->SetShowTarget(false);
    Target->SetActive(false);
}

// The group is that of the side aimed at. BattleCharacterTeam ignores messages that carry its own
// group, so only the opposing side takes up the target.
void BattleCharacterTargetController::Announce(int groupID, const Ref<BattleCharacter>& target, bool provocation) {
    using Type = Msg_BattleTarget::Type;
    SendMessage(Event_Battle_SetTarget,
                New<Msg_BattleTarget>(groupID, provocation ? Type::Provocation : Type::Normal, target));
}
