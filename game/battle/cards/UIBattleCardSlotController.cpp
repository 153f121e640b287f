/*
 * Runs one side's card window through a team turn by turning battle messages into window
 * visibility, the input block and the turn flags. AddCharacter has to come first, because it
 * supplies both the group ID that messages are matched against and the fighters that
 * UpdateSlotCount counts. OnBeginTeamTurn then resets the flags, and the action messages set them
 * again. What a slot is stays open here: CheckSlotFullAndAction, UpdateSlotCountImpl and
 * GetEmptySlotIndex are placeholders for an override.
 */
#include "game/battle/cards/UIBattleCardSlotController.h"

#include "engine/anim/Tween.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/player/characters/Data_Character.h"

using enum MessageID;

void UIBattleCardSlotController::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UIBattleCardSlotController::AddMessageListener() {
    MessageListener::AddMessageListener();
    // Each ID in this first list has a case in OnMessage; those in the second reach its default
    // and do nothing here.
    AddListener({Event_Battle_AutoPlay, Event_PvPBattle_BeginBuffDirection, Event_PvPBattle_EndBuffDirection,
                 Event_Battle_BeginTeamTurn, Event_Battle_BeginTeamAction, Event_Battle_EndTeamAction,
                 Event_Battle_SeletAllSkillCards_Ready, Event_Battle_GameResult_Success,
                 Event_Battle_GameResult_Failure, Editor_AI_Battle_Go, Request_Battle_GetEmptyCardSlot,
                 Call_Test_Battle_SkillTestReady});
    // For the sides.
    AddListener({Event_Battle_EndTeamTurn, Event_Battle_SelectionCard, Event_Battle_MoveCard,
                 Event_Battle_SelectionBlankSlot_On, Event_Battle_SelectionBlankSlot_Off, Event_Battle_StagePhaseNumber,
                 Event_Battle_StagePhaseEnd, Call_Battle_SkillCardLevelUpDown});
}

void UIBattleCardSlotController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_AutoPlay:
        _autoPlay = data.As<bool>().value_or(false);
        // Turning automatic play on forces the block up, while turning it off is an ordinary
        // request, which _slotAction can still hold back.
        SetEnableInputBlock(_autoPlay, _autoPlay);
        break;
    case Event_PvPBattle_BeginBuffDirection: SetEnableInputBlock(true, false); break;
    case Event_PvPBattle_EndBuffDirection: SetEnableInputBlock(false, false); break;
    case Event_Battle_BeginTeamTurn: OnBeginTeamTurn(IsOwnGroup(data)); break;
    case Event_Battle_SeletAllSkillCards_Ready: _turnPlay = true; break;
    case Event_Battle_BeginTeamAction:
        _turnPlay = true;
        if (!IsOwnGroup(data)) break;
        // Must come before _slotAction is set, because an unforced call is ignored from then on.
        SetEnableInputBlock(true, false);
        _slotAction = true;
        break;
    case Event_Battle_EndTeamAction:
        if (IsOwnGroup(data)) Window->SetActive(false);
        break;
    case Call_Test_Battle_SkillTestReady:
    case Event_Battle_GameResult_Success:
    case Event_Battle_GameResult_Failure: GetGameObject()->Destroy(); break;
    case Editor_AI_Battle_Go:
        if (_enabled) CheckSlotFullAndAction(true);
        break;
    case Request_Battle_GetEmptyCardSlot:
        if (IsOwnGroup(data)) TellEmptySlot();
        break;
    default: break;
    }
}

void UIBattleCardSlotController::OnBeginTeamTurn(bool own) {
    _enabled = own;
    if (own) {
        // Cleared before the unforced call below, which would otherwise leave last turn's block
        // up. On the other side's turn _slotAction keeps its value.
        _turnPlay = _slotAction = false;
        UpdateSlotCount();
    }
    Tween::StopAllOf(Window->GetTransform());
    Window->SetActive(own);
    SetEnableInputBlock(!own, false);
}

// A call that is held back is dropped, not remembered for later.
void UIBattleCardSlotController::SetEnableInputBlock(bool enable, bool force) {
    if (InputBlock && (force || (!_slotAction && !_autoPlay))) InputBlock->SetActive(enable);
}

// One slot for each fighter plus their bonuses, kept between 0 and the maximum: three fighters,
// one with a bonus of 1, ask for 4.
void UIBattleCardSlotController::UpdateSlotCount() {
    int count = _characters.Count();
    for (const Ref<BattleCharacter>& character : _characters) {
        if (!character->HasCondition(Type_Condition::card_select_add)) continue;
        const int more = character->GetConditionValue(Type_Condition::card_select_add);
        count += more;
        LogManager::Instance()->GameLog(LogManager::Tag::CONDITION,
                                        fmt::format("{} [카드 선택 개수 증가]: {}", character->Data->Name(), more));
    }
    _maxSlotCount = std::clamp(count, 0, GameDefine::InGame_Card_MaxSelectionCount);
    UpdateSlotCountImpl();
}

void UIBattleCardSlotController::CheckSlotFullAndAction(bool) {}

void UIBattleCardSlotController::UpdateSlotCountImpl() {}

int UIBattleCardSlotController::GetEmptySlotIndex() const {
    return -1;
}

void UIBattleCardSlotController::AddCharacter(const Ref<BattleCharacter>& character) {
    // The last fighter added decides the group, so all of them must be from one side.
    _groupID = character->GroupID;
    _characters.Add(character);
}

bool UIBattleCardSlotController::IsOwnGroup(const Any& groupID) const {
    // Data that holds no int matches no group.
    return groupID.As<int>() == _groupID;
}

bool UIBattleCardSlotController::IsOwn(const Ref<Data_Card>& card) const {
    return card && card->Character->GroupID == _groupID;
}

bool UIBattleCardSlotController::CheckEmptySlot() const {
    const int index = GetEmptySlotIndex();
    if (index < 0) Log::Error("EmptySlotIndex:{}", index);
    return index >= 0;
}

// Answers even when nothing is free, with -1 as the slot; the group ID tells whose answer it is.
void UIBattleCardSlotController::TellEmptySlot() {
    const auto answer = New<Msg_BattleEmptySlot>();
    answer->CheckGroupID = _groupID;
    answer->EmptySlot = GetEmptySlotIndex();
    SendMessage(Response_Battle_GetEmptyCardSlot, answer);
}

// Sending the cards does not set _turnPlay; that waits for the messages handled in OnMessage.
void UIBattleCardSlotController::HandOver(const List<Ref<Data_Card>>& cards) {
    const auto selection = New<Msg_BattleSeletAllSkillCards>();
    selection->GroupID = _groupID;
    selection->SelectionCardList = cards;
    SendMessage(Event_Battle_SelectAllSkillCards, selection);
}
