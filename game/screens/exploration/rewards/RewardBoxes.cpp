/*
 * Shows the slots for timed boxes and the opening of a box. Each slot view takes one
 * `Data_BoxSlot`, shows the objects that fit its state and, while the box is activating, counts
 * the time down by itself. A click on a finished box and a paid early opening both send
 * `Event_Box_OpenRequest` with the slot, to which the list listens. The list shows the player's
 * keys and owns the window with the animated box. When that animation completes, a reward message
 * that is held goes to the reward dialog, and closing the dialog hides the window again.
 */
#include "game/screens/exploration/rewards/RewardBoxes.h"

#include "engine/anim/Skeleton.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameFormula.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_BoxSlot.h"
#include "game/screens/exploration/Expeditions.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

using State = Data_BoxSlot::State;

// The pause at the start of `ShowBoxOpenDirection`, before the window is shown.
constexpr float SecondsUntilBoxShows = 0.1f;

} // namespace

void UISearchReward_FreeBox::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Reward->Clicked.Add(this, &UISearchReward_FreeBox::OnClickReward);
}

// Exactly one of `Enable` and `Disable` is shown. Only `Complete` counts as ready, so a box that
// is still activating shows `Disable` too.
void UISearchReward_FreeBox::SetFreeBoxInfo(const Ref<Data_BoxSlot>& slot) {
    _info = slot;
    Image_Box->Sprite = ResourceLoad::GetIcon(slot->IconImageName());
    Enable->SetActive(slot->SlotState == State::Complete);
    Disable->SetActive(slot->SlotState != State::Complete);
}

void UISearchReward_FreeBox::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
}

void UISearchReward_List_ItemBox::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_Reward->Clicked.Add(this, &UISearchReward_List_ItemBox::OnClickReward);
    Button_Open->Clicked.Add(this, &UISearchReward_List_ItemBox::OnClickOpen);
    Button_ImmediOpen->Clicked.Add(this, &UISearchReward_List_ItemBox::OnClickImmediOpen);
    Button_UnLock->Clicked.Add(this, &UISearchReward_List_ItemBox::OnClickUnLock);
}

// Restarts the countdown from the slot. `_deltaTime` goes back to 0 so that the first second runs
// in full, even if the view was counting for another slot before. The remaining time is asked for
// only while the box is activating; in the other states `_time` is 0, which makes `ShowTime` hide
// the label.
void UISearchReward_List_ItemBox::SetBoxInfo(const Ref<Data_BoxSlot>& slot) {
    const State state = slot->SlotState;
    _info = slot;
    _isActivating = state == State::Activated;
    _time = _isActivating ? slot->RemainingTime() : 0;
    _deltaTime = 0;

    TMP_UnLockLevel->SetText(Format(TextManager::GetText("ui_mail_lockslot"), slot->OpenLevel()));
    // Without an icon name the image keeps its sprite, and no icon is looked up.
    if (!slot->IconImageName().IsEmpty()) Image_Box->Sprite = ResourceLoad::GetIcon(slot->IconImageName());
    Button_UnLock->SetEnabled(state == State::Lock);
    Empty->SetActive(state == State::Empty);
    Lock->SetActive(state == State::Lock);
    Enable->SetActive(state != State::Empty && state != State::Lock);
    Open->SetActive(state == State::OpenEnable);
    ImmediOpen->SetActive(state == State::Activated);
    Reward->SetActive(state == State::Complete);
    ShowTime();
}

void UISearchReward_List_ItemBox::ShowTime() {
    TMP_Time->SetEnabled(_time > 0);
    TMP_Time->SetText(GameUtil::ToTimeString_Type1(_time));
}

// Takes at most one second off per call. At `_time` 1 the next tick gives 0, which clears
// `_isActivating`, swaps `ImmediOpen` for `Reward` and hides the label; later frames then return
// at once. Only the view changes here: the state in the slot is left alone.
void UISearchReward_List_ItemBox::OnFrame() {
    if (!_isActivating) return;
    _deltaTime += Time::GetDelta();
    if (_deltaTime < 1) return;
    _deltaTime = 0;
    _time = std::max(_time - 1, 0);
    _isActivating = _time > 0;
    ImmediOpen->SetActive(_isActivating);
    Reward->SetActive(!_isActivating);
    ShowTime();
}

void UISearchReward_List_ItemBox::OnClickReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_info) SendMessage(Event_Box_OpenRequest, _info);
}

void UISearchReward_List_ItemBox::OnClickOpen() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (!_info) return;
    ShowToast(TextManager::GetText("ui_box_open_notice"));
    ShowTime();
}

void UISearchReward_List_ItemBox::OnClickImmediOpen() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (!_info) return;
    // The price comes from the slot's own remaining time, not from the `_time` that is counted
    // here. The callback captures it by value, so the player is held to the price that was
    // offered, even though the countdown goes on behind the dialog.
    const int price = GameFormula::GetImmediatelyCompleteDiaValue(_info->RemainingTime());
    const auto offer =
        Expeditions::MakeOffer("ui_immediate_commit", "ui_popup_Immediatelycomplete_key", ID_Currency::Item, price);
    offer->ItemID = ID_Item::Key;
    // The keys are compared when the player answers, since their number may have changed while the
    // dialog was open. Having exactly `price` keys is enough. The box then goes the same way as a
    // finished one, through `Event_Box_OpenRequest`.
    offer->CallBack = {this, [this, price](bool yes, int) {
                           if (!yes) return;
                           if (_userData->Key() < price) ShowToast(TextManager::GetText("ui_popup_lackkey"));
                           else SendMessage(Event_Box_OpenRequest, _info);
                       }};
    SendMessage(Call_Popup_ShowDialog_ImmediatelyComplete, offer);
}

void UISearchReward_List_ItemBox::OnClickUnLock() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (!_info) return;
    // Depends on the player's level as well as on the slot, so it is worked out at each click and
    // not kept.
    const int price = GameFormula::GetBoxUnlockJewel(_info->OpenCost(), _info->OpenLevel(), _userData->Level);
    const auto offer = Expeditions::MakeOffer("ui_team_release", "ui_popup_unlock_dia", ID_Currency::Diamond, price);
    offer->CallBack = {this, [this, price](bool yes, int) {
                           if (yes && _userData->Diamond < price) ShowToast(TextManager::GetText("ui_popup_lackdia"));
                       }};
    SendMessage(Call_Popup_ShowDialog_ImmediatelyComplete, offer);
}

void UISearchReward_ListBox::AwakeImpl() {
    UIBase::AwakeImpl();
    DirectionWindow->SetActive(false);
    OpenSpine->Completed.Add(this, &UISearchReward_ListBox::OnBoxOpened);
}

void UISearchReward_ListBox::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Box_OpenRequest, Event_Popup_CloseRewardDialog});
}

void UISearchReward_ListBox::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (const auto slot = data.As<Data_BoxSlot>()) _openBoxGrade = slot->Grade;
    // The order of the tests matters: `_rewardMsg` is emptied only by a closing dialog, so an open
    // request can't discard a reward that is still waiting. Emptying it in the same step means
    // that a second close, or the close of a dialog that was not opened from here, finds null and
    // leaves the window as it is.
    if (msgID != Event_Popup_CloseRewardDialog || !std::exchange(_rewardMsg, nullptr)) return;
    OpenSpine->ClearTracks();
    DirectionWindow->SetActive(false);
}

void UISearchReward_ListBox::SetUserData(const Ref<Data_User>&) {
    SetBoxList();
}

void UISearchReward_ListBox::UpdateUserData(const Ref<Data_User>&) {
    SetBoxList();
}

// Reads `_userData` and not the argument of the two methods above. Without user data the label
// keeps its text.
void UISearchReward_ListBox::SetBoxList() {
    if (_userData) TMP_KeyValue->SetText(FormatValue(_userData->Key()));
}

Task UISearchReward_ListBox::ShowBoxOpenDirection(int number) {
    co_await Seconds(SecondsUntilBoxShows);
    DirectionWindow->SetActive(true);
    // Skin numbers run one ahead of the rarity: `number` 1 takes "skin02".
    OpenSpine->SetSkin(Format("skin0{0}", number + 1));
    OpenSpine->ClearTracks();
    OpenSpine->Play("Idle");
}

// The message stays in `_rewardMsg` after it is sent, because `OnMessage` needs it to recognise
// the close of this dialog.
void UISearchReward_ListBox::OnBoxOpened(const Ref<TrackEntry>&) {
    if (_rewardMsg) SendMessage(Call_Popup_ShowDialog_Reward, _rewardMsg);
}
