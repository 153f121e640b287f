/*
 * Answers requests to fill a card slot with a skill card and its target, a move within the hand,
 * or a blank. RequestFillSlot stores slot and callback and fires the graph's event; the graph can
 * then find a fighter with GetTarget, fit a card to it with GetSkillCard, and close the request
 * through a FillSlot method. A card chosen that way is kept with the rule that found its target,
 * so the target can be found afresh from the card. Messages feed a tally of the other side's
 * picked cards for the AttackReady condition. Set must follow Create before the first request.
 */
#include "game/battle/skills/BoltMacro_Func_AI.h"

#include "engine/files/TextAsset.h"
#include "engine/math/Random.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/cards/UIBattleCardController.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/skills/BoltMacro_Data.h"
#include "game/battle/skills/BoltMacro_Event.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterController.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

namespace {

bool IsAwakenCard(const Ref<UISkillCard>& card) {
    return card->CardData->SkillData->Type == Type_Skill::Awaken;
}

// An empty place in the hand may be passed in, so the null test has to come first.
bool CanMerge(const Ref<UISkillCard>& card) {
    return card && card->CardData->Rank != GameDefine::InGame_Card_MaxCardRank && !IsAwakenCard(card);
}

// The owner counts as well as the skill, so the same skill held by two fighters makes no pair.
bool AreTwins(const Data_Card& a, const Data_Card& b) {
    return a.Character == b.Character && a.SkillData->ID() == b.SkillData->ID();
}

// The divine shield rules a fighter out whatever the flags. Without `snake` a sneaking fighter is
// out too; with it sneaking no longer matters, but a freezing one is out unless `freezing` is set.
// `freezing` alone changes nothing.
bool IsOutOfReach(const BattleCharacter& fighter, bool snake, bool freezing) {
    if (fighter.HasCondition(Type_Condition::shield_devine)) return true;
    if (!snake) return fighter.HasCondition(Type_Condition::sneak);
    return !freezing && fighter.HasCondition(Type_Condition::freezing);
}

/// In whole numbers, since as floats 300 of 1,000 are more than 3,000 of 10,000.
bool HasAtMost(int hpRate, const BattleCharacter& fighter) {
    // Widened before multiplying, so that large health values don't overflow an int. The limit
    // itself counts: at a rate of three tenths of the full percentage, 300 of 1,000 passes and 301
    // does not.
    return int64_t(fighter.CurrentHp()) * GameDefine::Game_OneHundredPercent <= int64_t(fighter.MaxHp()) * hpRate;
}

/// Nothing helpful for an enemy, nothing harmful for a friend.
bool Suits(Type_SkillCondition effect, bool friendly) {
    if (!friendly) return effect != Type_SkillCondition::Buff;
    return effect != Type_SkillCondition::Attack && effect != Type_SkillCondition::Debuff;
}

} // namespace

// A new rule has no card yet; GetSkillCard adds it once one is chosen.
BoltMacro_Func_AI::SelectionTargetInfo::SelectionTargetInfo(Type_AIMacro_Target targetType,
                                                            Type_AIMacro_Condition targetCondition, int conditionValue,
                                                            Type_AIMacro_TargetSelection targetSelection, bool snake,
                                                            bool freezing)
    : TargetType(targetType), TargetCondition(targetCondition), ConditionValue(conditionValue),
      TargetSelection(targetSelection), Snake(snake), Freezing(freezing) {}

Ref<BoltMacro_Func_AI::SelectionTargetInfo> BoltMacro_Func_AI::SelectionTargetInfo::Copy() const {
    return New<SelectionTargetInfo>(*this);
}

// All three components sit on one object, because RequestFillSlot looks up the event component
// beside itself. The graph is loaded by the same name the object gets.
Ref<BoltMacro_Func_AI> BoltMacro_Func_AI::Create(const String& macroName, const Ref<GameObject>& parent) {
    const Ref<GameObject> object = GameObject::Create(macroName, parent);
    object->AddComponent<BoltMacro_Event>();
    const auto functions = object->AddComponent<BoltMacro_Func_AI>();
    object->AddComponent<GraphRunner>()->SetGraph(ResourceLoad::GetCharacterAIMacro(macroName), functions);
    return functions;
}

void BoltMacro_Func_AI::Set(int groupID, int enemyGroupID, const Ref<BattleCharacterController>& characterController,
                            const Ref<UIBattleCardController>& cardController, const Ref<Data_Team_Zovurari>& allyTeam,
                            const Ref<Data_Team_Enemy>& enemyTeam) {
    _groupID = groupID;
    _enemyGroupIDFlag = enemyGroupID;
    _characterController = characterController;
    _cardController = cardController;
    _allyTeam = allyTeam;
    _enemyTeam = enemyTeam;
}

void BoltMacro_Func_AI::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_SelectionCard, Event_Battle_EndTeamTurn, Event_Battle_DeadAlly, Event_Battle_DeadMonster,
                 Event_Battle_DeadEnemy});
}

void BoltMacro_Func_AI::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_EndTeamTurn) _attackReadyEnemys.Clear();
    // Told by the type of the data, not by the message. A dead fighter left in the tally could
    // hold the highest count and keep the living from passing AttackReady.
    if (const auto dead = data.As<BattleCharacter>()) _attackReadyEnemys.Remove(dead);
    if (const auto card = data.As<Data_Card>(); card && card->Character && card->Character->GroupID != _groupID)
        ++_attackReadyEnemys.GetOrAdd(card->Character);
}

// The new count makes any callback from BlankIfUnanswered for an earlier request stale. Everything
// is stored before the event fires, since the graph may answer from inside it.
void BoltMacro_Func_AI::RequestFillSlot(int slot, const SetSlotDelegate& callBack) {
    _callBack = callBack;
    _currentSlot = slot;
    ++_requestCount;
    GetComponent<BoltMacro_Event>()->OnPlay_FillCardSlots(slot);
}

// Runs the card's stored rule again on the fighters as they are now, so the result can differ from
// the first choice. Null when no rule belongs to the card or nobody fits any longer.
Ref<BoltMacro_Data_Target> BoltMacro_Func_AI::GetTarget(const Ref<Data_Card>& cardData) {
    const auto rule = _aiSelectionTargetInfo.Find([&](const Ref<SelectionTargetInfo>& one) {
        return one->SelectedSkillCard.Readable() && one->SelectedSkillCard->CardData == cardData;
    });
    if (!rule) return nullptr;
    return GetTarget(rule->TargetType, rule->TargetCondition, rule->ConditionValue, rule->TargetSelection, rule->Snake,
                     rule->Freezing);
}

Ref<BoltMacro_Data_Target> BoltMacro_Func_AI::GetTarget(Type_AIMacro_Target targetType,
                                                        Type_AIMacro_Condition targetCondition, int conditionValue,
                                                        Type_AIMacro_TargetSelection targetSelection, bool snake,
                                                        bool freezing) {
    // Remembered even if nobody is found; a following GetSkillCard ties its card to this rule.
    _currentSelectionTargetInfo =
        New<SelectionTargetInfo>(targetType, targetCondition, conditionValue, targetSelection, snake, freezing);
    const int group = targetType == Type_AIMacro_Target::Each ? _groupID : _enemyGroupIDFlag;
    const auto isCandidate = [&](const Ref<BattleCharacter>& fighter) {
        // A fighter can be out of health before it is marked dead, so both are tested.
        if (!fighter || fighter->IsDead || fighter->CurrentHp() < 1) return false;
        return !IsOutOfReach(*fighter, snake, freezing) && Meets(fighter, targetCondition, conditionValue);
    };
    return SelectionTarget(_characterController->GetCharacterList(group).FindAll(isCandidate), targetSelection);
}

bool BoltMacro_Func_AI::Meets(const Ref<BattleCharacter>& candidate, Type_AIMacro_Condition condition,
                              int conditionValue) const {
    switch (condition) {
    case Type_AIMacro_Condition::HPRate: return HasAtMost(conditionValue, *candidate);
    case Type_AIMacro_Condition::AwakenSkillReady: return candidate->IsMaxAwakenPoint();
    case Type_AIMacro_Condition::Debuff: return candidate->HasConditionKind(Type_ConditionKind::Debuff);
    case Type_AIMacro_Condition::Buff: return candidate->HasConditionKind(Type_ConditionKind::Buff);
    case Type_AIMacro_Condition::AttackEnable: return candidate->IsSkillEnable();
    case Type_AIMacro_Condition::AttackReady:
        // Passes whoever has the highest count, ties included. With counts of 3 and 1 only the
        // first passes; with an empty tally everyone does.
        return !_attackReadyEnemys.Values().Exists(
            [&](int count) { return count > _attackReadyEnemys.Get(candidate); });
    }
    // A condition without a case rejects every candidate.
    return false;
}

Ref<BoltMacro_Data_Target> BoltMacro_Func_AI::SelectionTarget(const List<Ref<BattleCharacter>>& targetList,
                                                              Type_AIMacro_TargetSelection targetSelection) const {
    if (targetList.IsEmpty()) return nullptr;
    if (targetSelection != Type_AIMacro_TargetSelection::HPLower)
        return New<BoltMacro_Data_Target>(targetList[Random::Range(0, targetList.Count())]);

    // Sorted by lowest health and cut after the first entry, in a record of its own.
    const auto weakest = New<BoltMacro_Data_Target>(targetList);
    weakest->Sort(Type_SkillEditor_SortType::SortType_HP_Low);
    weakest->RemoveRange(1);
    return weakest;
}

Ref<BoltMacro_Data_Card> BoltMacro_Func_AI::GetSkillCard(const Ref<BoltMacro_Data_Target>& target,
                                                         Type_AIMacro_SkillCondition skillCondition1,
                                                         Type_AIMacro_SkillCondition skillCondition2,
                                                         Type_AIMacro_SkillCondition skillCondition3,
                                                         Type_AIMacro_SkillCondition skillCondition4,
                                                         Type_AIMacro_SkillCondition skillCondition5) {
    const Ref<BattleCharacter> fighter = BoltMacro_Data_Target::FirstOf(target);
    if (!fighter) return nullptr;

    const List<Type_AIMacro_SkillCondition> wanted{skillCondition1, skillCondition2, skillCondition3, skillCondition4,
                                                   skillCondition5};
    const auto cards = _cardController->ActiveCardList().FindAll([&](const Ref<UISkillCard>& card) {
        return card && !card->IsLock() && wanted.Contains(card->CardData->AISkillCondition());
    });
    // Awakening cards come first whatever their rank, then higher ranks: rank 1, rank 3 and an
    // awakening card end up as awakening, 3, 1. Two awakening cards count as equal, which keeps
    // the ordering consistent.
    cards.Sort([](const Ref<UISkillCard>& a, const Ref<UISkillCard>& b) {
        return !IsAwakenCard(b) && (IsAwakenCard(a) || a->CardData->Rank > b->CardData->Rank);
    });
    // Only the front card is judged, by whether the fighter is of the own group.
    if (cards.IsEmpty() || !Suits(cards.First()->CardData->SkillCondition(), fighter->GroupID == _groupID))
        return nullptr;

    if (_currentSelectionTargetInfo) {
        _currentSelectionTargetInfo->SelectedSkillCard = cards.First();
        _aiSelectionTargetInfo.Add(_currentSelectionTargetInfo);
    }
    return New<BoltMacro_Data_Card>(cards.First());
}

void BoltMacro_Func_AI::FillSlot_Card(const Ref<BoltMacro_Data_Target>& target, const Ref<BoltMacro_Data_Card>& card) {
    if (card && card->SkillCard) Answer(SlotType::SkillCard, BoltMacro_Data_Target::FirstOf(target), card->SkillCard);
    else Answer(SlotType::Blank, nullptr, nullptr);
}

void BoltMacro_Func_AI::FillSlot_MoveOrBlank() {
    // Without an open request the hand must not be touched.
    if (_currentSlot < 0) return;
    if (!MoveTwinsTogether()) return Answer(SlotType::Blank, nullptr, nullptr);

    // Closed before the hand updates, so nothing else can answer meanwhile. The callback is
    // copied, because a later request may replace the stored one before the update ends.
    const int slot = std::exchange(_currentSlot, -1);
    _cardController->UpdateCardList(
        Callback(this, [slot, answer = _callBack] { answer(SlotType::Move, slot, nullptr, nullptr); }));
}

// Searches from the back for a card with a twin further forward and puts it right behind the
// nearest one. In a hand of A, B, C, A the card at 3 goes to 1. It stops after one move, as the
// indexes are then out of date.
bool BoltMacro_Func_AI::MoveTwinsTogether() {
    const List<Ref<UISkillCard>> hand = _cardController->ActiveCardList();
    for (int from = hand.Count() - 1; from >= 0; --from) {
        if (!CanMerge(hand[from])) continue;
        for (int twin = from - 1; twin >= 0; --twin) {
            if (!CanMerge(hand[twin]) || !AreTwins(*hand[from]->CardData, *hand[twin]->CardData)) continue;
            _cardController->MoveCard(from, twin + 1);
            return true;
        }
    }
    return false;
}

// Meant to be made while its request is open: it holds that request's number and does nothing once
// another has begun. If the same request was answered already, Answer drops the blank.
Callback<void()> BoltMacro_Func_AI::BlankIfUnanswered() {
    return Callback(this, [this, request = _requestCount] {
        if (request == _requestCount) Answer(SlotType::Blank, nullptr, nullptr);
    });
}

/// The request is closed first, since the hand may make its next from inside the answer.
void BoltMacro_Func_AI::Answer(SlotType slotType, const Ref<BattleCharacter>& target, const Ref<UISkillCard>& card) {
    // -1 means no open request, so a second answer to the same one is ignored.
    const int slot = std::exchange(_currentSlot, -1);
    // The stored callback is emptied before the call, so one set by a request made inside it
    // survives.
    if (slot >= 0) std::exchange(_callBack, nullptr)(slotType, slot, target, card);
}
