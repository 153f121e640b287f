/*
 * Lets the player fill slots with characters and counts, then grinds them by one server request
 * per character, sent one after another. Each count passes through `SetCount`, which updates slot,
 * stored count and price together. The stored counts also serve as the queue of requests, and the
 * rewards of all replies are summed. When the queue is empty the machine plays with the input
 * locked, shows the result midway, and its end clears the slots and unlocks the input.
 */
#include "game/screens/workshop/grinder/UIWorkshopGrinder.h"

#include "engine/anim/Skeleton.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/ScreenTabs.h"

using enum MessageID;

namespace {

constexpr int LeastCount = GameDefine::Workshop_ZovurariGrind_MinCount;

// The price depends on the character's grade alone; a missing character or row counts as 0.
int GoldPerCopy(int characterID) {
    const auto tables = Table_Manager::Instance();
    const auto character = tables->GetData<Table_Character>(characterID);
    const auto row = character ? tables->GetData(&Table_Decomposition::character_grade, character->grade) : nullptr;
    return row ? row->gold : 0;
}

void ClearPose(const Ref<Skeleton>& skeleton) {
    skeleton->ClearTracks();
    skeleton->ResetPose();
}

} // namespace

Ref<Data_Character_Zovurari> UIWorkshopGrinderSlot::GetZovurariData() const {
    return _zovurariData;
}

void UIWorkshopGrinderSlot::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    SlotFx->Completed.Add(this, &UIWorkshopGrinderSlot::OnFxCompleted);
    SlotFx->GetTransform()->SetLocalPosition(GetTransform()->GetLocalPosition() * -1); // it is drawn for the whole row
    Set(nullptr, 0);
}

void UIWorkshopGrinderSlot::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Workshop_Grinder_UpdateCharacterCount);
}

void UIWorkshopGrinderSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    const auto update = data.As<Msg_LabGrinderZovurariNumber>();
    // The message reaches every slot, and each takes only the count of the character it holds.
    if (update && update->ZovurariData == _zovurariData) Set(_zovurariData, update->Count);
}

void UIWorkshopGrinderSlot::Set(const Ref<Data_Character_Zovurari>& character, int count) {
    // Read before the character is replaced, so that the start animation plays only when an empty
    // slot is filled and not at each change of count.
    const bool wasEmpty = !_zovurariData;
    _zovurariData = character;
    Window->SetActive(bool(character));
    if (!character) return ClearPose(SlotFx);
    TokenImage->Sprite = ResourceLoad::GetZovurariTokenImage(character->ResourceKey());
    Value->SetText(GameUtil::ToNumberText(count));
    if (wasEmpty) SlotFx->Play(Format(AnimationKey_Start, Index + 1));
}

void UIWorkshopGrinderSlot::OnFxCompleted(const Ref<TrackEntry>& entry) {
    // Animations are numbered from 1, so the slot with `Index` 0 plays number 1. The check keeps
    // the idle animation from starting itself anew.
    if (entry->GetName() == Format(AnimationKey_Start, Index + 1))
        SlotFx->Play(Format(AnimationKey_Idle, Index + 1), true);
}

void UIWorkshopGrinderSlot::OnClickImpl() {
    if (_zovurariData) SendMessage(Event_Workshop_Grinder_RemoveCharacter, _zovurariData);
}

void UIWorkshopGrinder::AwakeImpl() {
    UIBase::AwakeImpl();
    Background->Play(AnimationName_Idle, true);
    Background->Signalled.Add(this, &UIWorkshopGrinder::OnAnimationEvent);
    Background->Completed.Add(this, &UIWorkshopGrinder::OnAnimationCompleted);
    BackgroundFx->GetGameObject()->SetActive(false);
}

void UIWorkshopGrinder::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // The active effect means that the input is still locked. Destroyed in that state, the machine
    // would never reach the end that unlocks it.
    if (BackgroundFx->GetGameObject()->IsActive()) SendMessage(Call_InputEvent_Unlock);
}

void UIWorkshopGrinder::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_ChangedTap, Event_Workshop_Grinder_SelectedCharacter, Event_Workshop_NumberInputValue,
                 Event_Workshop_NumberInputValue_MinCheck, Event_Workshop_Grinder_RemoveCharacter,
                 Event_Workshop_Grinder_Click_Reset, Event_Workshop_Grinder_Click_Grind,
                 Call_Workshop_Grinder_PlayGrindFx, Event_Workshop_Grinder_GrindFxEnd});
}

void UIWorkshopGrinder::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_ChangedTap:
        // Without a current character `IsEditing` is false, so numbers entered on another tab
        // leave the grinder's counts alone.
        if (data.As<UIWorkshopTap_Tap>() != UIWorkshopTap_Tap::ZovurariGrind) _currentZovurari = nullptr;
        break;
    case Event_Workshop_Grinder_SelectedCharacter:
        if (const auto selection = data.As<Msg_LabGrinderSelectedCharacter>()) Select(selection->ZovurariData);
        break;
    case Event_Workshop_NumberInputValue:
        if (IsEditing()) SetCount(data.As<int>().value_or(0));
        break;
    case Event_Workshop_NumberInputValue_MinCheck:
        if (!IsEditing()) break;
        return ShowToast(Format(TextManager::GetText("ui_zovurariproduction_notice_1"), LeastCount), Timing::AtOnce);
    case Event_Workshop_Grinder_RemoveCharacter:
        // While requests run, the stored counts are the queue still to be sent, so the player may
        // not change them.
        if (const auto character = data.As<Data_Character_Zovurari>(); character && !_request->IsOpen())
            Remove(character);
        break;
    case Event_Workshop_Grinder_Click_Reset:
        if (!_request->IsOpen()) RemoveAll();
        break;
    case Event_Workshop_Grinder_Click_Grind: return Grind();
    case Call_Workshop_Grinder_PlayGrindFx: return PlayGrindFx();
    // The end of the effect is the one place where slots, counts and price are cleared after a
    // completed grind.
    case Event_Workshop_Grinder_GrindFxEnd: StopGrindFx(); return RemoveAll();
    default: break;
    }
}

// The selection

void UIWorkshopGrinder::Select(const Ref<Data_Character_Zovurari>& character) {
    _currentZovurari = character;
    // The grinder listens to this message itself: a newly chosen character thereby enters a slot
    // with the least count, through `SetCount`.
    if (!_selectedValues.ContainsKey(character->ID())) SendMessage(Event_Workshop_NumberInputValue, LeastCount);
    // A character chosen earlier gets its stored count back. The fallback serves one whose count
    // is not stored yet.
    SendMessage(Call_Workshop_SetNumberInput, _selectedValues.Get(character->ID(), LeastCount));
    SendMessage(Call_Workshop_SetNumberInputSelectionName, character->Name());
    SendMessage(Call_Workshop_SetNumberInputMinValue, LeastCount);
    SendMessage(Call_Workshop_SetNumberInputMaxValue, character->Avatar);
}

bool UIWorkshopGrinder::IsEditing() const {
    return GetGameObject()->IsActiveInTree() && _currentZovurari && !_request->IsOpen();
}

void UIWorkshopGrinder::SetCount(int count) {
    // The number input learns of a new character two frames late, and until then counts within the last one's limit.
    count = std::min(count, _currentZovurari->Avatar);
    // A player who owns fewer than the least count cannot put the character in a slot at all.
    if (count < LeastCount) return;
    if (!FindSlot(_currentZovurari)) {
        const Ref<UIWorkshopGrinderSlot> free = FindSlot(nullptr);
        // With all slots taken the choice is dropped before any count is stored, so the price
        // never includes a character without a slot.
        if (!free) return;
        free->Set(_currentZovurari, count);
        SendMessage(Event_Workshop_Grinder_InputCharacter, _currentZovurari);
    }
    _selectedValues.Set(_currentZovurari->ID(), count);

    const auto update = New<Msg_LabGrinderZovurariNumber>();
    update->ZovurariData = _currentZovurari;
    update->Count = count;
    SendMessage(Event_Workshop_Grinder_UpdateCharacterCount, update);
    UpdateRequiredGold();
}

void UIWorkshopGrinder::Remove(const Ref<Data_Character_Zovurari>& character) {
    if (const Ref<UIWorkshopGrinderSlot> slot = FindSlot(character)) slot->Set(nullptr, 0);
    _selectedValues.Remove(character->ID());
    UpdateRequiredGold();
}

void UIWorkshopGrinder::RemoveAll() {
    for (const Ref<UIWorkshopGrinderSlot>& slot : GrinderSlots) slot->Set(nullptr, 0);
    _selectedValues.Clear();
    UpdateRequiredGold();
}

// Null finds the first empty slot, since an empty slot holds null as its character.
Ref<UIWorkshopGrinderSlot> UIWorkshopGrinder::FindSlot(const Ref<Data_Character_Zovurari>& character) const {
    return GrinderSlots.Find([&](const auto& slot) { return slot->GetZovurariData() == character; });
}

void UIWorkshopGrinder::UpdateRequiredGold() {
    _requiredGold = 0;
    // Summed afresh each time rather than adjusted: 3 copies at 200 and 2 at 500 make 600 + 1000 =
    // 1600.
    for (const auto& [id, count] : _selectedValues) _requiredGold += count * GoldPerCopy(id);
    SendMessage(Event_Workshop_Grinder_ChangedRequiredGold, _requiredGold);
}

// The requests

void UIWorkshopGrinder::Grind() {
    if (_request->IsOpen() || _selectedValues.IsEmpty()) return;
    // Checked once for the whole selection, before the first request, since the later ones follow
    // without asking again.
    if (_userData->Gold < _requiredGold) return SendMessageImmediate(Call_Popup_ShowDialog_LackGold);
    _acquiredReagents = {};
    SendMessage(Event_Workshop_Grinder_SentGrindPacket);
    SendNextRequest();
}

// Needs at least one stored count, as it takes the first without checking. Removing it before
// sending means that an empty map at the reply marks the last request. The price is deliberately
// not recomputed here, so the button keeps showing the total.
void UIWorkshopGrinder::SendNextRequest() {
    const auto [id, count] = *_selectedValues.begin();
    _selectedValues.Remove(id);
    const auto packet = New<Network::Packet_ResearchBreakHero>();
    packet->Request->hero_id = id;
    packet->Request->amount = count;
    // The callback holds the packet, so its response can still be read when the answer arrives.
    _request->Send(packet, Callback(this, [this, packet] { OnGround(packet->Response->rewards); }),
                   {this, &UIWorkshopGrinder::OnRefused});
}

void UIWorkshopGrinder::OnGround(const List<Ref<Network::RewardInfo>>& rewards) {
    for (const auto& reward : rewards) {
        // Rewards are grouped by type, then by id, across all replies: 10 and later 15 of the same
        // reward end up as 25.
        _acquiredReagents.TryAdd(reward->type, {});
        _acquiredReagents[reward->type].GetOrAdd(reward->id) += reward->amount;
    }
    if (_selectedValues.IsEmpty()) SendMessage(Call_Workshop_Grinder_PlayGrindFx);
    else SendNextRequest();
}

/// Those before the refused one are ground, so the player sees their yield and chooses anew.
void UIWorkshopGrinder::OnRefused() {
    SendMessage(Event_Workshop_Grinder_GrindError);
    // Sent as a message rather than calling `RemoveAll`, so that the selection panel returns to
    // its hint as well.
    SendMessage(Event_Workshop_Grinder_Click_Reset);
    // If the very first request was refused there is no yield, and no empty result is shown.
    if (!_acquiredReagents.IsEmpty()) ShowResult();
}

void UIWorkshopGrinder::ShowResult() {
    SendMessageImmediate(Call_Popup_ShowDialog_GrindResult, _acquiredReagents);
}

// The machine

void UIWorkshopGrinder::PlayGrindFx() {
    if (!GetGameObject()->IsActiveInTree()) { // a hidden machine would keep the input locked
        ShowResult();
        // Slots and price still have to be cleared as they are after the animation, so the end is
        // announced here too.
        return SendMessage(Event_Workshop_Grinder_GrindFxEnd);
    }
    SendMessageImmediate(Call_Audio_PlayFX, Audio::ui_effect_token_dismantle);
    Background->Play(AnimationName_Start);
    // From here until `StopGrindFx` the active object also records that the input is locked, which
    // `OnDestroyImpl` relies on.
    BackgroundFx->GetGameObject()->SetActive(true);
    BackgroundFx->Play(AnimationName_Fx);
    SendMessage(Call_InputEvent_Lock);
}

// Undoes `PlayGrindFx`. The effect must be switched off along with the unlock, or destroying the
// grinder later would unlock a second time.
void UIWorkshopGrinder::StopGrindFx() {
    Background->Play(AnimationName_Idle, true);
    ClearPose(BackgroundFx);
    BackgroundFx->GetGameObject()->SetActive(false);
    SendMessage(Call_InputEvent_Unlock);
}

void UIWorkshopGrinder::OnAnimationEvent(const Ref<TrackEntry>&, const String& name) {
    // The result appears at a moment marked within the animation, before the machine has come to
    // rest.
    if (name == AnimationEventName_Popup) ShowResult();
}

void UIWorkshopGrinder::OnAnimationCompleted(const Ref<TrackEntry>& entry) {
    // The idle animation runs on the same skeleton, so the name tells the end of a grind from the
    // end of an idle round.
    if (entry->GetName() == AnimationName_Start) SendMessage(Event_Workshop_Grinder_GrindFxEnd);
}

// A selection does not outlive its window. While a request is open the grinder ignores this reset,
// so a series already under way keeps its queue.
void UIWorkshopGrinderWindow::OnDisable() {
    SendMessage(Event_Workshop_Grinder_Click_Reset);
}
