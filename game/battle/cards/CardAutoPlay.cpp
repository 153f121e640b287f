/*
 * Runs a loop over messages that fills one side's card slots. Request_Battle_GetEmptyCardSlot asks
 * for a free slot, and Fill takes the answer and settles on a card, a move or a blank. Each of
 * these announces the choice and asks for the next slot after the interval, until a negative slot
 * ends the loop.
 */
#include "game/battle/cards/CardAutoPlay.h"

#include "engine/object/Enum.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/skills/BoltMacro_Func_AI.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/player/skills/Data_Skill.h"

using enum MessageID;

void CardAutoPlay::Start(int groupID, float interval) {
    _groupID = groupID;
    _interval = interval;
    LogChoice("카드선택 시작");
    // While a run is under way this only renews the group and the interval. A second request would
    // start a second loop beside the first.
    if (!std::exchange(_selecting, true)) MessageManager::SendMessage(Request_Battle_GetEmptyCardSlot, _groupID);
}

void CardAutoPlay::Stop() {
    _selecting = false;
}

void CardAutoPlay::Fill(int slot, const Ref<Data_Card>& scripted, const Ref<BoltMacro_Func_AI>& ai) {
    _selecting = slot >= 0;
    if (!_selecting) return;
    if (scripted) {
        MessageManager::SendMessage(Event_Battle_SelectionCard, scripted);
        return AskForNextSlot();
    }
    // Without an AI the slot is still used up, or the loop would stop here.
    if (!ai) return LeaveBlank(slot);

    using SlotType = BoltMacro_Func_AI::SlotType;
    // Every branch of the answer ends in AskForNextSlot, which keeps the loop going. A SkillCard
    // answer that brings no card counts as a blank.
    ai->RequestFillSlot(slot, {this, [this](SlotType type, int filled, const Ref<BattleCharacter>& target,
                                            const Ref<UISkillCard>& card) {
                                   if (type == SlotType::Move) SpendOnMove(filled);
                                   else if (type == SlotType::SkillCard && card)
                                       PlayCard(filled, card->CardData, target);
                                   else LeaveBlank(filled);
                               }});
}

void CardAutoPlay::PlayCard(int slot, const Ref<Data_Card>& card, const Ref<BattleCharacter>& target) {
    // Set before the card is announced, so that listeners find the target on it.
    card->TargetCharacter = target;
    MessageManager::SendMessage(Event_Battle_SelectionCard, card);
    LogChoice(fmt::format("슬롯:{} 카드선택 스킬ID:{} 카드랭크:{} 조건:{}", slot, card->SkillData->ID(), card->Rank,
                          EnumName(card->AISkillCondition())));
    AskForNextSlot();
}

void CardAutoPlay::SpendOnMove(int slot) {
    // Names only the group. The monsters' controller uses up a slot for a move, just as it does
    // for a blank.
    MessageManager::SendMessage(Event_Battle_MoveCard, _groupID);
    LogChoice(fmt::format("슬롯:{} 카드이동", slot));
    AskForNextSlot();
}

void CardAutoPlay::LeaveBlank(int slot) {
    const auto blank = New<Msg_BattleSelectionBlankCardSlot>();
    blank->GroupID = _groupID;
    blank->SlotIndex = slot;
    MessageManager::SendMessage(Event_Battle_SelectionBlankSlot_On, blank);
    LogChoice(fmt::format("슬롯:{} 빈칸", slot));
    AskForNextSlot();
}

void CardAutoPlay::AskForNextSlot() {
    MessageManager::SendMessageDelay(Request_Battle_GetEmptyCardSlot, _groupID, _interval);
}

void CardAutoPlay::LogChoice(const String& text) const {
    LogManager::Instance()->GameLog(LogManager::Tag::CARD_SELECTION, GetSideName(_groupID) + " " + text);
}

String CardAutoPlay::GetSideName(int groupID) {
    return groupID == CharacterGroupID::Ally ? "아군" : "적군";
}
