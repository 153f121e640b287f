/*
 * Lets the player pick one of the team's heroes as the target of a card. Messages about created
 * and dead allies show and hide the slots, while the show request stores the card and opens the
 * window. A click on a slot writes the hero into the card, sends the card on and then closes the
 * window, so the selection message goes out before the close message.
 */
#include "game/battle/screens/cards/UIBattleTargetSelection.h"

#include "engine/ui/Image.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/player/characters/Data_Character.h"

using enum MessageID;

void UIBattleTargetSelection::AwakeImpl() {
    MessageListener::AwakeImpl();
    for (const Ref<GameObject>& slot : Slot) slot->SetActive(false);
    Window->SetActive(false);
}

void UIBattleTargetSelection::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_CreatedAlly, Event_Battle_DeadAlly, Call_Battle_ShowTargetSelection});
}

void UIBattleTargetSelection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_Battle_ShowTargetSelection) {
        _cardData = data.As<Data_Card>();
        return Window->SetActive(true);
    }
    const auto hero = data.As<BattleCharacter>();
    // A message without a fighter, or with a place outside Slot, ends here, since the lines below
    // index Slot directly.
    if (!hero || !Slot.HasIndex(hero->SlotIndex)) return;
    if (msgID == Event_Battle_CreatedAlly) AddHero(hero);
    else Slot[hero->SlotIndex]->SetActive(false);
}

void UIBattleTargetSelection::AddHero(const Ref<BattleCharacter>& hero) {
    Slot[hero->SlotIndex]->SetActive(true);
    SlotImageList[hero->SlotIndex]->Sprite = ResourceLoad::GetCharacterPotraitImage(hero->Data->ResourceKey());
    _slotCharacterDic.Set(hero->SlotIndex, hero);
}

void UIBattleTargetSelection::OnClickSlot(int slot) {
    // Taking the card out leaves _cardData empty, so a second click before the next show request
    // only closes the window again.
    const Ref<Data_Card> card = std::exchange(_cardData, nullptr);
    if (const Ref<BattleCharacter> hero = _slotCharacterDic.Get(slot); hero && card) {
        card->TargetCharacter = hero;
        SendMessage(Event_Battle_TargetSelection, card);
    }
    OnClickClose();
}

void UIBattleTargetSelection::OnClickClose() {
    Window->SetActive(false);
    SendMessage(Event_Battle_TargetSelectionClose);
}
