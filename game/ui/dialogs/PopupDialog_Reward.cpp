/*
 * Reveals a list of rewards slot by slot while input is locked. Up to 15 are shown in one go, in
 * slots reused from earlier showings; a longer list is cut into parts, and ShowRewards takes one
 * part per run and then starts itself again. The lock ends after the last delay, or in OnDisable
 * if the dialog goes away earlier.
 */
#include "game/ui/dialogs/PopupDialog_Reward.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

using FxGrade = UICommonRewardSlot::Type_FxGrade;

constexpr char DefaultTitle[] = "ui_reward";
/// The tutorial that waits for this dialog to be confirmed.
constexpr int WaitingTutorial = 3;

/// None for a character without a row.
std::optional<FxGrade> FxGradeOf(int currencyID, int itemID) {
    // Only these two currencies have an itemID that is looked up as a character; the others get
    // the plain effect.
    if (currencyID != ID_Currency::Zovurari && currencyID != ID_Currency::ZovurariAvatar) return FxGrade::None;
    const auto character = Table_Manager::Instance()->GetData<Table_Character>(itemID);
    if (!character) return std::nullopt;
    switch (character->grade) {
    case 3: return FxGrade::Noraml;
    case 4: return FxGrade::Unique;
    case 5: return FxGrade::Epic;
    default: return FxGrade::None;
    }
}

} // namespace

void PopupDialog_Reward::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({YesButton, CloseButton});
    Title->SetText(TextManager::GetText(DefaultTitle));
}

void PopupDialog_Reward::Show(const Ref<Msg_Popup_Reward>& rewardMsg, const PopupResult& callBack) {
    _countBelowOneVisible = rewardMsg->countBelowOneVisible;
    _callBack = callBack;
    // The object is pooled, so a task from its last showing could still be adding slots or about
    // to unlock.
    StopAllTasks();
    LockInput();

    Title->SetText(rewardMsg->Title.IsEmpty() ? TextManager::GetText(DefaultTitle) : rewardMsg->Title);
    // Slots of an earlier showing are hidden rather than destroyed, and ShowReward switches them
    // on again by index.
    for (const Ref<GameObject>& slot : Items->GetChildren()) slot->SetActive(false);
    const Ref<Transform> list = Items->GetTransform();
    list->SetHeight(MinShowLine * LineSpace);
    list->SetAnchoredPosition({list->GetAnchoredPosition().x, 0});

    const Rewards rewards = rewardMsg->Rewards;
    // 15 rewards fill the three lines and don't scroll; with 16 scrolling is on.
    ScrollView->SetEnabled(rewards.Count() > ScrollLockCount);
    PopupDialogBase::Show({this, [this, rewards] { BeginRewards(rewards); }});
}

void PopupDialog_Reward::BeginRewards(const Rewards& rewards) {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_effect_pop_open);
    LockInput();
    if (rewards.Count() <= ScrollLockCount) {
        Start(UnlockAfter(ShowPart(rewards, false)));
        return;
    }

    // The first part takes the 15 that fit, each later one a line of up to five. With 23 rewards
    // new parts begin at index 15 and 20, which gives parts of 15, 5 and 3.
    _direction = {Rewards()};
    for (int index = 0; index < rewards.Count(); ++index) {
        if (index >= ScrollLockCount && index % ColCount == 0) _direction.Add(Rewards());
        _direction.Last().Add(rewards[index]);
    }
    Start(ShowRewards(0));
}

// For parts of 15, 5 and 3 this runs four times: three times with a part, and once with the list
// empty, to wait one more delay and unlock.
Task PopupDialog_Reward::ShowRewards(int addline) {
    if (_direction.IsEmpty()) {
        co_await UnlockAfter(GameDefine::Animation_Reward_ShowDelay);
        co_return;
    }
    if (addline > 0) {
        // Every part after the first needs one more line: the height goes from 306 to 408, then
        // 510.
        Items->GetTransform()->SetHeight(Items->GetTransform()->GetHeight() + LineSpace);
        ScrollView->SetVerticalPosition(0);
    }
    const Rewards part = _direction.First();
    _direction.RemoveAt(0);
    co_await RealSeconds(ShowPart(part, true));
    Start(ShowRewards(addline + 1));
}

// The index starts at 0 in each part, so the delays start anew too. The result is one delay per
// reward, and ShowRewards waits that long before the next part.
float PopupDialog_Reward::ShowPart(const Rewards& rewards, bool forceNew) {
    for (int index = 0; index < rewards.Count(); ++index) {
        const Ref<Msg_Popup_Reward::Item> reward = rewards[index];
        ShowReward(index, reward->Currency, reward->ItemID, reward->Count, _countBelowOneVisible, forceNew);
    }
    return rewards.Count() * GameDefine::Animation_Reward_ShowDelay;
}

void PopupDialog_Reward::ShowReward(int index, int currencyID, int itemID, int count, bool countBelowOneVisible,
                                    bool forceNew) {
    // A part of a long list must get new slots: its index starts at 0 again and would otherwise
    // overwrite the slots of the part before.
    const Ref<GameObject> object =
        forceNew || index >= Items->GetChildCount() ? Instantiate(ItemObject, Items) : Items->GetChild(index);
    object->SetActive(true);
    const auto slot = object->GetComponent<UICommonRewardSlot>();
    slot->Set(currencyID, itemID, count, false, countBelowOneVisible);
    // A character without a row still gets its slot, but no animation is played.
    if (const std::optional<FxGrade> grade = FxGradeOf(currencyID, itemID)) slot->PlayAnimation(index, *grade);
}

Task PopupDialog_Reward::UnlockAfter(float seconds) {
    co_await RealSeconds(seconds);
    UnlockInput();
}

// The game may close the dialog while the rewards appear, which ends the task that would unlock.
void PopupDialog_Reward::OnDisable() {
    UnlockInput();
}

void PopupDialog_Reward::LockInput() {
    _locksInput = true;
    SendMessage(MessageID::Call_InputEvent_Lock);
}

void PopupDialog_Reward::UnlockInput() {
    // Sends the unlock only if this dialog still holds the lock, so OnDisable after a normal end
    // sends nothing.
    if (std::exchange(_locksInput, false)) SendMessage(MessageID::Call_InputEvent_Unlock);
}

void PopupDialog_Reward::PlayAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_effect_get);
}

// Runs for a yes only, so a dialog closed by Hide or ForceHide neither moves the tutorial on nor
// sends the closing event.
void PopupDialog_Reward::OnClickYesImpl() {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    const Ref<Table_Tutorial> step = tutorials->IsTutorialPlay ? tutorials->CurrentTutorial : nullptr;
    if (step && step->tutorial_id == WaitingTutorial) SendMessage(MessageID::Call_Tutorial_Next);
    SendMessage(MessageID::Event_Popup_CloseRewardDialog);
}
