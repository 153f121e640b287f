/*
 * Runs the result popups after an awakening or a rebirth. One message brings the character to the
 * main view and to the smaller info view beside it, and each fills its own labels. When the popup
 * reports that it is shown, the base class holds the input, plays star and sound, and releases the
 * input after a delay. The character already carries its new count here, so the current step is
 * the one just gained.
 */
#include "game/screens/characters/upgrade/UpgradeResults.h"

#include "engine/anim/Animator.h"
#include "engine/device/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/scenes/InputEventController.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/screens/characters/upgrade/RebirthTab.h"
#include "game/screens/characters/upgrade/UpgradeLadders.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

void UpgradeResult::AddMessageListener() {
    CharacterView::AddMessageListener();
    AddListener(Event_UI_Showed);
}

void UpgradeResult::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CharacterView::OnMessage(msgID, sender, data);
    // Event_UI_Showed carries the name of the screen that was shown, so other screens are sorted
    // out here. Once the show has run to its end, a further showing of this one does not start it
    // again.
    if (msgID != Event_UI_Showed || data.ToString() != _screenName || _actionEnd) return;
    // Held before the task starts, because the task waits at once; Direct releases it under the
    // same owner.
    InputEventController::Hold(this);
    Start(Direct());
}

void UpgradeResult::OnCharacter() {
    ZovurariName->SetText(_currentZovurari->Name());
    // The subclass fills its own part last, through UpdateInfo, once name and picture are set.
    Illust->GetGameObject()->SetActive(true);
    Illust->SetIllustraion(_currentZovurari->ResourceKey(), false, false, false);
    UpdateInfo();
}

Task UpgradeResult::Direct() {
    co_await NextFrame();
    // Without a character only the star is left out. The sound, the wait and above all the release
    // still follow, so the input does not stay held.
    if (_currentZovurari) PlayStar();
    SendMessage(Call_Audio_PlayFX, _sound);
    co_await RealSeconds(DirectionDelay);
    _actionEnd = true;
    InputEventController::Release(this);
}

// Awakening

UICharacterInfo_Upgrade_AwakeResultZovurariInfo::UICharacterInfo_Upgrade_AwakeResultZovurariInfo()
    : UpgradeResult(WindowUIName::CharacterInfo_Upgrade_AwakeResult, Audio::ui_effect_up_promotion) {}

void UICharacterInfo_Upgrade_AwakeResultZovurariInfo::AddMessageListener() {
    UpgradeResult::AddMessageListener();
    AddListener(Event_TextManager_ChangedLanguage);
}

void UICharacterInfo_Upgrade_AwakeResultZovurariInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UpgradeResult::OnMessage(msgID, sender, data);
    // The step texts are written as finished strings, so a change of language has to build them
    // again.
    if (msgID == Event_TextManager_ChangedLanguage && _currentZovurari) UpdateInfo();
}

void UICharacterInfo_Upgrade_AwakeResultZovurariInfo::OnFrame() {
    // With the developer setting at 1, the A key plays the star and the sound once more without a
    // new awakening.
    if (Input::KeyWentDown(KeyCode::A) && SaveManager::GetInt(SaveManager::Key::Developer) == 1) Start(Direct());
}

List<MessageID> UICharacterInfo_Upgrade_AwakeResultZovurariInfo::CharacterMessages() const {
    return {Event_CharacterInfo_Updage_AwakenResult_ZovurariInfo};
}

void UICharacterInfo_Upgrade_AwakeResultZovurariInfo::UpdateInfo() {
    // Taken from the same list as the info popup, so both word the steps alike.
    UpgradeLadder::WriteSteps(AwakeInfos1, AwakeInfos2, UICharacterInfo_Upgrade_AwakenInfo::DescribeSteps());
    ShowAwakenMark(AwakeMark, AwakeSprites, *_currentZovurari);
}

void UICharacterInfo_Upgrade_AwakeResultZovurariInfo::PlayStar() {
    // The trigger is named after the new count, such as star3 for the third awakening, so the
    // animator needs one for each count that can be reached.
    AwakeAnimator->SetTrigger(Format("star{0}", _currentZovurari->Awaken));
}

List<MessageID> UICharacterInfo_Upgrade_AwakeResult_StatInfo::CharacterMessages() const {
    return {Event_CharacterInfo_Updage_AwakenResult_ZovurariInfo};
}

void UICharacterInfo_Upgrade_AwakeResult_StatInfo::UpdateInfo() {
    TotalPower->SetText(GameUtil::ToNumberText(_currentZovurari->Power));
}

// Rebirth

UICharacterInfo_Upgrade_RebirthResultZovurariInfo::UICharacterInfo_Upgrade_RebirthResultZovurariInfo()
    : UpgradeResult(WindowUIName::CharacterInfo_Upgrade_RebirthResult, Audio::ui_effect_up_awaken) {}

List<MessageID> UICharacterInfo_Upgrade_RebirthResultZovurariInfo::CharacterMessages() const {
    return {Event_CharacterInfo_Updage_RebirthResult_ZovurariInfo};
}

void UICharacterInfo_Upgrade_RebirthResultZovurariInfo::UpdateInfo() {
    Power->SetText(GameUtil::ToPowerText(_currentZovurari->Power));
    // The rebirth page passes Rebirth + 1 to preview; here the count is already raised. At Rebirth
    // 3 the lines compare step 2 with step 3.
    UICharacterInfo_Upgrade_Rebirth::ShowStats(Stats, _currentZovurari, _currentZovurari->Rebirth);
}

void UICharacterInfo_Upgrade_RebirthResultZovurariInfo::PlayStar() {
    RebirthAnimator->SetTrigger(Format("star{0}", _currentZovurari->Rebirth));
}

List<MessageID> UICharacterInfo_Upgrade_RebirthResult_Info::CharacterMessages() const {
    return {Event_CharacterInfo_Updage_RebirthResult_ZovurariInfo};
}

void UICharacterInfo_Upgrade_RebirthResult_Info::UpdateInfo() {
    const auto step = UICharacterInfo_Upgrade_Rebirth::FindStep(_currentZovurari, _currentZovurari->Rebirth);
    NoticeBox->SetActive(step && step->attribution != 0);
    Notice1->SetText(UICharacterInfo_Upgrade_Rebirth::DescribeStep(step));
}

void UICharacterInfo_Upgrade_RebirthResult_PlayFxSound::PlaySound() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_effect_up_awaken_star);
}
