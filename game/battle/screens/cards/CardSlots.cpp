/*
 * Handles a hero's card slot and the display of a monster's chosen card. A hero slot is free, or
 * holds a card, a move or a blank mark, and Empty follows these. Turn messages unlock and lock
 * taps, while OnPress, OnFrame and OnRelease together time a hold that explains the card. The slot
 * only asks for a blank mark by message; SetUnselection applies it.
 */
#include "game/battle/screens/cards/CardSlots.h"

#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/messages/TurnMessages.h"
#include "game/battle/screens/UISkillCard.h"
#include "game/core/GameDefine.h"
#include "game/player/analytics/GameAnalyticsManager.h"

using enum MessageID;

void UIBattleCardSlot_Zovurari::AwakeImpl() {
    MessageListener::AwakeImpl();
    // A separate holder lets OnDisable find the effect without touching the card view beside it.
    _readyFx = GameObject::Create("ReadyFx", SkillCardParent);
}

void UIBattleCardSlot_Zovurari::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_SeletAllSkillCards_Ready, Event_Battle_BeginTeamTurn, Event_Battle_BeginTeamAction});
}

void UIBattleCardSlot_Zovurari::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Only the start of a team's turn unlocks the slot; any other message that arrives here locks
    // it.
    SetSlotEanble(msgID == Event_Battle_BeginTeamTurn);
}

void UIBattleCardSlot_Zovurari::OnDisable() {
    if (_readyFx->GetChildCount() > 0) SendMessage(Call_Battle_DespawnFx, _readyFx->GetChild(0));
}

Ref<UISkillCard> UIBattleCardSlot_Zovurari::CardUI() const {
    return _cardUI;
}

void UIBattleCardSlot_Zovurari::SetGroupID(int id) {
    _groupID = id;
}

// Leaves the lock and the group as they were. The view is forgotten in the same step that hands it
// over for destruction.
void UIBattleCardSlot_Zovurari::Reset() {
    CardData = nullptr;
    Empty = true;
    for (const Ref<GameObject>& mark : {Card, Move, Unselection}) mark->SetActive(false);
    if (const Ref<UISkillCard> view = std::exchange(_cardUI, nullptr)) view->SetDestroy(0);
}

// Expects a slot that was Reset, since _cardUI is overwritten without destroying an earlier view.
void UIBattleCardSlot_Zovurari::SetCard(const Ref<Data_Card>& cardData) {
    CardData = cardData;
    Empty = false;
    _cardUI = Instantiate<UISkillCard>(SkillCardObject, SkillCardParent);
    _cardUI->GetGameObject()->MoveToFirst(); // behind the effect
    _cardUI->Set(cardData, false);
    _cardUI->SetDisableOff();
    _cardUI->SetOnlyViewer(true);
    Card->SetActive(true);

    const auto fx = New<Msg_BattleFX>();
    fx->FXName = GameDefine::InGame_Fx_CardReady;
    fx->LocalScale = {100, 100, 100};
    fx->Parent = _readyFx->GetTransform();
    SendMessage(Call_Battle_SpawnFx, fx);
}

void UIBattleCardSlot_Zovurari::SetMove() {
    Move->SetActive(true);
    Empty = false;
}

// Taking the mark away makes the slot free again, so this is for slots without a card or a move.
void UIBattleCardSlot_Zovurari::SetUnselection(bool unselection) {
    Empty = !unselection;
    Unselection->SetActive(unselection);
}

void UIBattleCardSlot_Zovurari::SetSlotEanble(bool enable) {
    _slotEnable = enable;
}

void UIBattleCardSlot_Zovurari::OnClick() {
    // Only a free or blank slot gets past this; the Unselection mark then decides whether to ask
    // for on or off.
    if (!_slotEnable || Move->IsActive() || Card->IsActive()) return;
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Battle,
                                                  GameAnalyticsManager::Event2::Lock, "On");
    const auto blank = New<Msg_BattleSelectionBlankCardSlot>();
    blank->GroupID = _groupID;
    blank->SlotIndex = Slot;
    SendMessage(Unselection->IsActive() ? Event_Battle_SelectionBlankSlot_Off : Event_Battle_SelectionBlankSlot_On,
                blank);
}

void UIBattleCardSlot_Zovurari::OnPress() {
    _cardInfoShowCheck = bool(CardData);
    _cardInfoShowCheckSecond = 0;
}

void UIBattleCardSlot_Zovurari::OnRelease() {
    _cardInfoShowCheck = false;
    // Sent after short taps too, when no card info was shown.
    SendMessage(Call_Battle_HideCardInfo);
}

void UIBattleCardSlot_Zovurari::OnFrame() {
    // CardData is tested again because Reset may clear it during the hold.
    if (!_cardInfoShowCheck || !CardData) return;
    _cardInfoShowCheckSecond += Time::GetDelta();
    if (_cardInfoShowCheckSecond <= CardInfoShowDelay) return;
    // Ends the count, so one hold shows the info once.
    _cardInfoShowCheck = false;
    SendMessage(Call_Battle_ShowCardInfo, CardData);
}

void UIBattleCardSlot_Monster::Set(const Ref<Data_Card>& cardData, bool back) {
    Front->SetActive(!back);
    Back->SetActive(back);
    // For a hidden card the front is left untouched and cardData is not read.
    if (back) return;
    SkillCard->Set(cardData, false);
    SkillCard->SetEnable(true);
    SkillCard->SetButtonEnable(false);
    SkillCard->SetOnlyViewer(true);
}
