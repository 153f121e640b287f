/*
 * Keeps the controls around the grinder in step with its selection, using messages alone. The
 * total price drives both buttons: below 1 nothing is chosen that could be ground, so they are
 * disabled. Their clicks only announce the wish, and the grinder decides what comes of it.
 */
#include "game/screens/workshop/grinder/GrinderControls.h"

#include "game/core/messages/CharacterMessages.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/widgets/CostLabels.h"

using enum MessageID;

void UIWorkshopGrinderSelectionInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Workshop_Grinder_SelectedCharacter, Event_Workshop_Grinder_RemoveCharacter,
                 Event_Workshop_Grinder_Click_Reset, Call_Workshop_Grinder_PlayGrindFx});
}

void UIWorkshopGrinderSelectionInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Grinder_SelectedCharacter:
        if (const auto selection = data.As<Msg_LabGrinderSelectedCharacter>()) Show(selection->ZovurariData);
        break;
    case Event_Workshop_Grinder_RemoveCharacter:
        // Removing some other character from its slot leaves the selected one on display.
        if (data.As<Data_Character_Zovurari>() == _currentZovurari) Show(nullptr);
        break;
    case Event_Workshop_Grinder_Click_Reset:
    // Once everything is cleared or the machine starts, no character is left to edit, so the hint
    // returns.
    case Call_Workshop_Grinder_PlayGrindFx: return Show(nullptr);
    default: break;
    }
}

void UIWorkshopGrinderSelectionInfo::Show(const Ref<Data_Character_Zovurari>& character) {
    _currentZovurari = character;
    SelectionInfo->SetActive(bool(character));
    UnselectionInfo->SetActive(!character);
}

void UIWorkshopGrinder_Button_Grind::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    ShowPrice(0);
}

void UIWorkshopGrinder_Button_Grind::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_Workshop_Grinder_ChangedRequiredGold, Event_Workshop_Grinder_SentGrindPacket,
                 Event_Workshop_Grinder_GrindFxEnd});
}

void UIWorkshopGrinder_Button_Grind::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Workshop_Grinder_ChangedRequiredGold) ShowPrice(data.As<int>().value_or(0));
    // Blocks a second click while the requests run. The price stays readable until the effect has
    // ended.
    if (msgID == Event_Workshop_Grinder_SentGrindPacket) Disable->SetActive(true);
    if (msgID == Event_Workshop_Grinder_GrindFxEnd) ShowPrice(0);
}

void UIWorkshopGrinder_Button_Grind::ShowPrice(int gold) {
    // Too little gold does not disable the button: a price of 500 against 300 gold can still be
    // clicked, and the grinder answers with its dialog about missing gold.
    Disable->SetActive(gold < 1);
    if (gold < 1) return RequiredGoldText->SetText("");
    RequiredGoldText->SetCost(gold, _userData->Gold);
    GoldBack->Set(gold, _userData->Gold);
}

void UIWorkshopGrinder_Button_Grind::OnClickImpl() {
    // The `Disable` object is both the look and the state, so whatever shows it also blocks the
    // click.
    if (!Disable->IsActive()) SendMessage(Event_Workshop_Grinder_Click_Grind);
}

void UIWorkshopGrinder_Button_Reset::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // Nothing is selected at the start; the first price of at least 1 enables the button.
    Disable->SetActive(true);
}

void UIWorkshopGrinder_Button_Reset::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Workshop_Grinder_ChangedRequiredGold);
}

void UIWorkshopGrinder_Button_Reset::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Workshop_Grinder_ChangedRequiredGold) Disable->SetActive(data.As<int>().value_or(0) < 1);
}

void UIWorkshopGrinder_Button_Reset::OnClickImpl() {
    if (!Disable->IsActive()) SendMessage(Event_Workshop_Grinder_Click_Reset);
}
