/*
 * Keeps the cards that the monsters' side has chosen and shows them above their heads. The
 * controller adds an entry to _selectionCardList for every card, move or blank, so the list's
 * length tells which slot is next. The groups read that list when the other side's turn begins and
 * create a slot for each card of their own monster. When the monsters' own turn begins, the
 * controller hands over the cards that can still be played, and the end of their action empties
 * the list.
 */
#include "game/battle/cards/MonsterSlots.h"

#include "engine/object/Enum.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/conditions/CharacterCondition_Base.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/cards/CardSlots.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/core/GameDefine.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

namespace {

constexpr Vector3 AboveHead = {0, 0.4f, 0};

} // namespace

void UIBattleCardSlotGroup_Monster::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_BeginTeamTurn, Event_Battle_BeginTeamAction});
}

void UIBattleCardSlotGroup_Monster::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The data is the group whose turn begins. The slots appear in the opponents' turn, so the
    // player sees beforehand what the monster is going to use.
    if (msgID == Event_Battle_BeginTeamTurn && _monster && data.As<int>() != _monster->GroupID) Show();
    if (msgID == Event_Battle_BeginTeamAction) Reset();
}

// Done late in the frame, so that the slots follow the place the head has reached in it.
void UIBattleCardSlotGroup_Monster::OnLateFrame() {
    if (_monster) GetTransform()->SetPosition(_monster->HeadPos->GetPosition() + AboveHead);
}

Ref<BattleCharacterMonster> UIBattleCardSlotGroup_Monster::Monster() const {
    return _monster;
}

void UIBattleCardSlotGroup_Monster::Set(const Ref<BattleCharacterMonster>& monster,
                                        const List<Ref<Data_Card>>& selectionCardList) {
    _monster = monster;
    _selectionCardList = selectionCardList;
}

// Only adds slots. Reset has to run before the next call, or the old ones stay beside the new.
void UIBattleCardSlotGroup_Monster::Show() {
    for (const Ref<Data_Card>& card : _selectionCardList) {
        // Blanks are null entries, and the list also holds the cards of the other monsters.
        if (!card || card->Character != _monster) continue;
        const auto slot = Instantiate<UIBattleCardSlot_Monster>(MonsterSlotObject, LayoutTransform->GetGameObject(),
                                                                "slot_" + EnumName(card->SkillCondition()));
        slot->Set(card, true);
        _slots.Add(slot->GetGameObject());
    }
}

void UIBattleCardSlotGroup_Monster::Reset() {
    for (const Ref<GameObject>& slot : _slots) slot->Destroy();
    _slots.Clear();
}

void UIBattleCardSlotController_Monster::AddMessageListener() {
    UIBattleCardSlotController::AddMessageListener();
    // The other messages handled below are left to the base class to register.
    AddListener({Event_Battle_CreatedMonster, Event_Battle_DeadMonster, Event_Battle_ConditionAppy,
                 Event_Battle_FullCancelAwakenPoint, Call_Battle_CheckEmptyCardSlot});
}

void UIBattleCardSlotController_Monster::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardSlotController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedMonster: AddMonster(data.As<BattleCharacterMonster>()); break;
    case Event_Battle_DeadMonster: RemoveMonster(data.As<BattleCharacterMonster>()); break;
    case Event_Battle_StagePhaseNumber:
        _monsterSlotGroups.Clear();
        _selectionCardList.Clear();
        break;
    case Event_Battle_StagePhaseEnd: _maxSlotCount = 0; break;
    case Event_Battle_BeginTeamTurn:
        if (IsOwnGroup(data)) CheckSlotFullAndAction(false);
        break;
    case Event_Battle_EndTeamAction:
        if (IsOwnGroup(data)) _selectionCardList.Clear();
        // Outside the check for the own group: the shown slots go at the end of either side's
        // action, the chosen cards only at the end of their own.
        for (const Ref<UIBattleCardSlotGroup_Monster>& group : _monsterSlotGroups) group->Reset();
        break;
    case Event_Battle_SelectionCard:
        if (const auto card = data.As<Data_Card>(); IsOwn(card) && CheckEmptySlot()) AddCard(card);
        break;
    case Event_Battle_MoveCard:
        // A move takes a slot but brings no card, so it is entered as null.
        if (IsOwnGroup(data)) AddCard(nullptr);
        break;
    case Event_Battle_SelectionBlankSlot_On:
        if (const auto blank = data.As<Msg_BattleSelectionBlankCardSlot>(); blank && blank->GroupID == _groupID)
            AddCard(nullptr);
        break;
    case Event_Battle_ConditionAppy: RemoveBlockedCards(data.As<CharacterCondition_Base>()); break;
    case Event_Battle_FullCancelAwakenPoint: RemoveAwakenCard(data.As<BattleCharacter>()); break;
    case Call_Battle_SkillCardLevelUpDown: ChangeLevels(data.As<Msg_BattleSkillCardLevelUpDown>()); break;
    case Call_Battle_CheckEmptyCardSlot:
        if (IsOwnGroup(data)) StartOverWithoutCards();
        break;
    default: break;
    }
}

void UIBattleCardSlotController_Monster::AddMonster(const Ref<BattleCharacterMonster>& monster) {
    const auto group = Instantiate<UIBattleCardSlotGroup_Monster>(MonsterSlotGroupObject, Window);
    // The group gets the list only here, yet shows cards that are chosen later. This relies on
    // both holding the same list, which is why it is emptied with Clear and not replaced.
    group->Set(monster, _selectionCardList);
    _monsterSlotGroups.Add(group);
    AddCharacter(monster);
    UpdateSlotCount();
}

void UIBattleCardSlotController_Monster::RemoveMonster(const Ref<BattleCharacterMonster>& monster) {
    _characters.Remove(monster);
    UpdateSlotCount();
    _monsterSlotGroups.RemoveAll(
        [&](const Ref<UIBattleCardSlotGroup_Monster>& group) { return group->Monster() == monster; });
}

// Null entries count as filled. With 2 entries and 3 slots the next is 2; with 3 entries there is
// none, hence -1.
int UIBattleCardSlotController_Monster::GetEmptySlotIndex() const {
    return _selectionCardList.Count() < _maxSlotCount ? _selectionCardList.Count() : -1;
}

// Hands over an empty list unless all slots are filled. With three slots holding a living
// monster's card, a blank and a dead monster's card, only the first is passed on.
void UIBattleCardSlotController_Monster::CheckSlotFullAndAction(bool) {
    const bool full = GetEmptySlotIndex() < 0;
    HandOver(_selectionCardList.FindAll(
        [=](const Ref<Data_Card>& card) { return full && card && card->Character && !card->Character->IsDead; }));
}

void UIBattleCardSlotController_Monster::AddCard(const Ref<Data_Card>& card) {
    _selectionCardList.Add(card);
    SendMessage(Event_Battle_MonsterSelectionCard, card);
}

// Leaves null in place of the card. The later entries keep their index and the slot still counts
// as filled, so it isn't offered again. The message carries the card that was taken out.
void UIBattleCardSlotController_Monster::RemoveCard(int index) {
    SendMessage(Event_Battle_MonsterUnselectionCard, std::exchange(_selectionCardList[index], nullptr));
}

void UIBattleCardSlotController_Monster::RemoveBlockedCards(const Ref<CharacterCondition_Base>& condition) {
    if (!condition) return;
    // Stands before the return below, so that a sub-condition of this type changes the slot count
    // too.
    if (condition->ConditionType == Type_Condition::card_select_add) UpdateSlotCount();
    if (condition->IsSubCondition || condition->IsSwitchType()) return;
    for (int index = 0; index < _selectionCardList.Count(); ++index) {
        const Ref<Data_Card> card = _selectionCardList[index];
        if (!card || card->Character != condition->Target) continue;
        // The attribution is the one at the card's present rank, so a change of rank can decide
        // whether a card is blocked.
        if (!condition->BlockSkillTypeList().Contains(int(card->SkillAttribution()))) continue;
        // Its gauge is still full, so it gets the card again.
        if (card->SkillAttribution() == Type_SkillAttribution::Awaken)
            SendMessage(Event_Battle_FullAwakenPoint, card->Character);
        // Safe within the loop, because RemoveCard doesn't shorten the list.
        RemoveCard(index);
    }
}

// Goes by the type of the skill itself, whatever its attribution at the card's rank, and takes out
// the first match.
void UIBattleCardSlotController_Monster::RemoveAwakenCard(const Ref<BattleCharacter>& monster) {
    const int index = _selectionCardList.FindIndex([&](const Ref<Data_Card>& card) {
        return card && card->Character == monster && card->SkillData->Type == Type_Skill::Awaken;
    });
    if (index >= 0) RemoveCard(index);
}

// Ranks stay between 1 and the highest: a card of rank 1 that is lowered by 1 remains at 1.
// Changes for characters of the other side are ignored.
void UIBattleCardSlotController_Monster::ChangeLevels(const Ref<Msg_BattleSkillCardLevelUpDown>& change) {
    if (!change || !_characters.Contains(change->Character)) return;
    for (const Ref<Data_Card>& card : _selectionCardList)
        if (card && card->Character == change->Character)
            card->Rank = std::clamp(card->Rank + change->AddLevel, 1, GameDefine::InGame_Card_MaxCardRank);
    // Sent after the ranks have changed, so that listeners read the new ones from the cards.
    SendMessage(Event_Battle_MonsterSkillCardLevelUpDown, change);
}

// Acts only when every slot is used up and none holds a card, for instance after blocks have
// removed them all. Emptying the list makes slot 0 the next one again, and choosing starts anew. A
// single remaining card is enough to keep things as they are.
void UIBattleCardSlotController_Monster::StartOverWithoutCards() {
    if (GetEmptySlotIndex() >= 0 || _selectionCardList.Exists([](const Ref<Data_Card>& card) { return bool(card); }))
        return;
    _selectionCardList.Clear();
    TellEmptySlot();
}
