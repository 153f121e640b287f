/*
 * Collects chosen cards, paid moves and blanks in a row of slots and hands the cards over once no
 * slot is free. One selection message serves two listeners: the hand drops the card and the row
 * puts it into its first free slot. Going back is also done by message, as TakeCardsBack makes the
 * slots empty themselves and the hand deal its saved cards, until Event_Battle_EndedCardReset ends
 * the wait. The subclasses let the shared row handle a message first and then fit notices and
 * buttons to the result.
 */
#include "game/battle/cards/SlotRows.h"

#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/battle/screens/cards/CardSlots.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/player/analytics/GameAnalyticsManager.h"

using enum MessageID;

namespace {

void Report(GameAnalyticsManager::Event2 action) {
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Battle, action, "On");
}

bool IsEmpty(const Ref<UIBattleCardSlot_Zovurari>& slot) {
    return slot->Empty;
}

} // namespace

void UIBattleCardSlotController_Row::AwakeImpl() {
    UIBattleCardSlotController::AwakeImpl();
    // A copy is needed because UpdateSlotCountImpl clears this list, while CardSlotList has to go
    // on naming the whole row.
    _cardSlotList = CardSlotList.Copy();
}

void UIBattleCardSlotController_Row::AddMessageListener() {
    UIBattleCardSlotController::AddMessageListener();
    AddListener({Event_Battle_UseCard, Event_Battle_RemoveCard, Event_Battle_EndedCardReset,
                 Call_Battle_SelectionCardReset, Event_Battle_SetTarget, Call_Battle_ShowTargetSelection,
                 Event_Battle_TargetSelectionClose});
}

void UIBattleCardSlotController_Row::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardSlotController::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_BeginTeamTurn:
        if (IsOwnGroup(data)) BeginChoosing();
        break;
    case Event_Battle_BeginTeamAction:
        if (IsOwnGroup(data)) BeginPlaying();
        break;
    case Event_Battle_SelectionCard: PutCard(data.As<Data_Card>()); break;
    case Event_Battle_MoveCard:
        if (IsOwnGroup(data)) PutMove();
        break;
    case Event_Battle_SelectionBlankSlot_On:
    case Event_Battle_SelectionBlankSlot_Off:
        // The check also makes sure that the payload has the right type before it is read below.
        if (IsOwnBlank(data))
            SetBlank(data.As<Msg_BattleSelectionBlankCardSlot>()->SlotIndex,
                     msgID == Event_Battle_SelectionBlankSlot_On);
        break;
    case Event_Battle_UseCard:
    case Event_Battle_RemoveCard: ClearSlotOf(data.As<Data_Card>()); break;
    case Call_Battle_SkillCardLevelUpDown: ChangeLevels(data.As<Msg_BattleSkillCardLevelUpDown>()); break;
    case Call_Battle_SelectionCardReset:
        if (_enabled) ResetSlots();
        break;
    case Event_Battle_EndedCardReset:
        // A row that is not in use did not start the reset and leaves its block alone.
        if (!_enabled) break;
        _slotAction = false;
        // With automatic play on, the block stays after the reset.
        SetEnableInputBlock(_autoPlay, _autoPlay);
        break;
    case Event_Battle_StagePhaseEnd: ResetSlots(); break;
    case Event_Battle_SetTarget:
        // Only targets of the other side are remembered; PutCard gives them to cards that bring
        // none.
        if (const auto target = data.As<Msg_BattleTarget>(); target && target->GroupID != _groupID)
            _targetCharacter = target->Target;
        break;
    case Call_Battle_ShowTargetSelection: Window->SetActive(false); break;
    // Follows _enabled instead of plain true, so a row that is out of use does not appear when the
    // target selection closes.
    case Event_Battle_TargetSelectionClose: Window->SetActive(_enabled); break;
    default: break;
    }
}

// Brings the window back from where BeginPlaying moved it, at once and without a tween, and
// empties what the last turn left in the slots.
void UIBattleCardSlotController_Row::BeginChoosing() {
    Window->GetTransform()->SetPosition(ReadyTransform->GetPosition());
    Window->GetTransform()->SetLocalScale(ReadyTransform->GetLocalScale());
    for (const Ref<UIBattleCardSlot_Zovurari>& slot : CardSlotList) slot->SetGroupID(_groupID);
    ResetSlots();
}

void UIBattleCardSlotController_Row::BeginPlaying() {
    Tween::Move(Window->GetTransform(), PlayTransform->GetPosition(), SlotMoveDuration);
    Tween::Scale(Window->GetTransform(), PlayTransform->GetLocalScale(), SlotMoveDuration);
}

// Puts the first _maxSlotCount slots to use and hides the rest. Of five slots with a limit of
// three, 0 to 2 stay. As the order is kept, an index means the same slot in both lists.
void UIBattleCardSlotController_Row::UpdateSlotCountImpl() {
    _cardSlotList.Clear();
    for (const Ref<UIBattleCardSlot_Zovurari>& slot : CardSlotList) {
        const bool used = _cardSlotList.Count() < _maxSlotCount;
        if (used) _cardSlotList.Add(slot);
        slot->GetGameObject()->SetActive(used);
    }
}

// Negative when no slot is free, which the callers test for.
int UIBattleCardSlotController_Row::GetEmptySlotIndex() const {
    return _cardSlotList.FindIndex(IsEmpty);
}

bool UIBattleCardSlotController_Row::AreAllEmpty() const {
    return std::ranges::all_of(_cardSlotList, IsEmpty);
}

bool UIBattleCardSlotController_Row::IsOwnBlank(const Any& data) const {
    const auto blank = data.As<Msg_BattleSelectionBlankCardSlot>();
    return blank && blank->GroupID == _groupID;
}

bool UIBattleCardSlotController_Row::Holds(const Ref<Data_Card>& card) const {
    return _cardSlotList.Exists([&](const Ref<UIBattleCardSlot_Zovurari>& slot) { return slot->CardData == card; });
}

// The hand asks this about a message that the row hears too. If the row was first, the card may
// itself have filled the last slot, and Holds keeps it from being refused.
bool UIBattleCardSlotController_Row::HasPlaceFor(const Ref<Data_Card>& card) const {
    return GetEmptySlotIndex() >= 0 || Holds(card);
}

// A card that already lies in a slot is ignored, so a repeated message cannot fill two slots with
// it.
void UIBattleCardSlotController_Row::PutCard(const Ref<Data_Card>& card) {
    if (!IsOwn(card) || Holds(card) || !CheckEmptySlot()) return;
    // A target that the card brings along is kept, and a card that still reports NeedTarget gets
    // none here.
    if (!card->TargetCharacter && !card->NeedTarget()) card->TargetCharacter = _targetCharacter;
    _cardSlotList[GetEmptySlotIndex()]->SetCard(card);
    CheckSlotFullAndAction(false);
}

// Moving a card in the hand costs a slot. It holds no card data, so it fills the row without being
// handed over.
void UIBattleCardSlotController_Row::PutMove() {
    if (!CheckEmptySlot()) return;
    _cardSlotList[GetEmptySlotIndex()]->SetMove();
    CheckSlotFullAndAction(false);
}

// A slot with a card in it cannot be blanked. Blanking the last free slot completes the row just
// as a card does, hence the check at the end.
void UIBattleCardSlotController_Row::SetBlank(int slot, bool blank) {
    if (!_cardSlotList.HasIndex(slot) || _cardSlotList[slot]->CardData) return;
    _cardSlotList[slot]->SetUnselection(blank);
    CheckSlotFullAndAction(false);
}

// Blanks and moves count as filled here. While a slot is free, or the side's turn is being played
// already, nothing happens.
void UIBattleCardSlotController_Row::CheckSlotFullAndAction(bool) {
    if (!_enabled || _turnPlay || GetEmptySlotIndex() >= 0) return;
    // Sent at once so that the hand blocks its input before the delay begins.
    SendMessageImmediate(Event_Battle_SeletAllSkillCards_Ready);
    After(this, GameDefine::InGame_Card_AllSelectionDelay, Clock::Game, [this] {
        // The list is gathered after the delay, from the slots as they are then. A row of card,
        // move and card hands over two cards.
        List<Ref<Data_Card>> cards;
        for (const Ref<UIBattleCardSlot_Zovurari>& slot : _cardSlotList)
            if (slot->CardData) cards.Add(slot->CardData);
        HandOver(cards);
    });
}

void UIBattleCardSlotController_Row::ClearSlotOf(const Ref<Data_Card>& card) {
    // The test for a card matters because slots with a move or a blank have no card data and would
    // match a null.
    for (const Ref<UIBattleCardSlot_Zovurari>& slot : _cardSlotList)
        if (card && slot->CardData == card) return slot->Reset();
}

void UIBattleCardSlotController_Row::ChangeLevels(const Ref<Msg_BattleSkillCardLevelUpDown>& change) {
    for (const Ref<UIBattleCardSlot_Zovurari>& slot : _cardSlotList)
        if (change && slot->CardData && slot->CardData->Character == change->Character)
            slot->CardUI()->SetLevelUpDown(change->AddLevel);
}

void UIBattleCardSlotController_Row::ResetSlots() {
    // Goes through the whole row, so slots that are hidden this turn do not keep old contents
    // either.
    for (const Ref<UIBattleCardSlot_Zovurari>& slot : CardSlotList) slot->Reset();
}

// _slotAction stays set until the hand reports that its cards are back.
void UIBattleCardSlotController_Row::TakeCardsBack() {
    SetEnableInputBlock(true, false);
    _slotAction = true;
    SendMessage(Call_Battle_SelectionCardReset);
}

void UIBattleCardSlotController_Zovurari::AwakeImpl() {
    UIBattleCardSlotController_Row::AwakeImpl();
    ShowAllLocked(false);
    ShowControls();
}

void UIBattleCardSlotController_Zovurari::AddMessageListener() {
    UIBattleCardSlotController_Row::AddMessageListener();
    AddListener(
        {Event_Battle_CreatedAlly, Event_Battle_DeadAlly, Event_Battle_AllyAllCardsLock, Call_Battle_ReceiveCardAgain});
}

// Cases that return leave the controls as they are; those that break end in ShowControls. The
// shared row has run by then, so _autoPlay and the slots are current.
void UIBattleCardSlotController_Zovurari::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardSlotController_Row::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_CreatedAlly: return AddCharacter(data.As<BattleCharacter>());
    case Event_Battle_DeadAlly: _characters.Remove(data.As<BattleCharacter>()); return;
    case Event_Battle_AllyAllCardsLock: return ShowAllLocked(true);
    // A new deal replaces the hand, so cards chosen from the old one must leave the slots.
    case Call_Battle_ReceiveCardAgain: return ResetSlots();
    case Event_Battle_EndedCardReset: _resetButtonEnable |= _enabled; return;

    case Event_Battle_AutoPlay: break;
    case Event_Battle_BeginTeamTurn: _noticeEnable = IsOwnGroup(data); break;
    case Event_Battle_BeginTeamAction:
        if (!IsOwnGroup(data)) return;
        _noticeEnable = _resetButtonEnable = false;
        ShowAllLocked(false);
        break;
    case Event_Battle_SelectionCard:
        if (!IsOwn(data.As<Data_Card>())) return;
        SendMessage(Call_Audio_PlayFX, Audio::ingame_card_choice);
        _resetButtonEnable = true;
        break;
    case Event_Battle_MoveCard:
        if (!IsOwnGroup(data)) return;
        Report(GameAnalyticsManager::Event2::Move);
        _resetButtonEnable = true;
        break;
    case Event_Battle_SelectionBlankSlot_On:
        if (!IsOwnBlank(data)) return;
        SendMessage(Call_Audio_PlayFX, Audio::ingame_card_lock);
        _resetButtonEnable = true;
        break;
    case Event_Battle_SelectionBlankSlot_Off:
    case Call_Battle_SelectionCardReset:
        // After a reset the row has just emptied its slots. After a single blank is taken back,
        // other slots may still be filled, and then the button stays.
        if (AreAllEmpty()) _resetButtonEnable = false;
        break;
    default: return;
    }
    ShowControls();
}

// Automatic play hides both controls without touching their flags, so they can come back when it
// is switched off.
void UIBattleCardSlotController_Zovurari::ShowControls() {
    NoticeText->SetActive(_noticeEnable && !_autoPlay);
    ResetButton->SetActive(_resetButtonEnable && !_autoPlay);
}

void UIBattleCardSlotController_Zovurari::ShowAllLocked(bool locked) {
    Notice1->SetActive(!locked);
    Notice2->SetActive(locked);
}

// The exchange clears the flag, so a second click finds it down and does nothing but play the
// sound.
void UIBattleCardSlotController_Zovurari::OnClickReset() {
    SendMessage(Call_Audio_PlayFX, Audio::ingame_card_reset);
    if (_autoPlay || _turnPlay || !std::exchange(_resetButtonEnable, false)) return;
    // Goes out at once because the hand turns its buttons off on this message, before
    // TakeCardsBack has the cards replaced.
    SendMessageImmediate(Event_Battle_ResetCardList);
    TakeCardsBack();
}

void UIBattleCardSlotController_Enemy::AddMessageListener() {
    UIBattleCardSlotController_Row::AddMessageListener();
    AddListener({Event_Battle_CreatedEnemy, Event_Battle_DeadEnemy});
}

void UIBattleCardSlotController_Enemy::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBattleCardSlotController_Row::OnMessage(msgID, sender, data);
    if (msgID == Event_Battle_CreatedEnemy) AddCharacter(data.As<BattleCharacter>());
    if (msgID == Event_Battle_DeadEnemy) _characters.Remove(data.As<BattleCharacter>());
    // Both controls are shown while the opponent chooses and hidden when the cards are played.
    if ((msgID == Event_Battle_BeginTeamTurn || msgID == Event_Battle_BeginTeamAction) && IsOwnGroup(data))
        for (const Ref<GameObject>& control : {ResetButton, NoticeText})
            control->SetActive(msgID == Event_Battle_BeginTeamTurn);
}

void UIBattleCardSlotController_Enemy::OnClickReset() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_autoPlay || _turnPlay) return;
    TakeCardsBack();
    Report(GameAnalyticsManager::Event2::Reset);
}
