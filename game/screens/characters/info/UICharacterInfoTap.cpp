/*
 * Switches the information screen between its pages and builds a page when it is first needed. A
 * tab announces its choice by message, `ChangeTap` checks it against the `Pages` table, and
 * `CreateTapWindow` builds the page if `ShowTab` returns true. The new page is then sent the user
 * and the character, because it was not there to hear of them earlier.
 */
#include "game/screens/characters/info/UICharacterInfoTap.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/badges/UICommonContentNotice.h"

using enum MessageID;

namespace {

// What belongs to a tab besides its number. A null `report` or a `guide` of 0 leaves that step
// out.
struct Page {
    const char* templateName;
    int help;
    const char* report = nullptr; // of the first visit, to the analytics
    int guide = 0;
};

// The order must follow the values of `UICharacterInfoTap_Tap`, since `PageOf` uses them as
// positions.
constexpr Page Pages[] = {
    {UICharacterInfoTap::TapWindow1Name, ID_Help::Management_Infomation},
    {UICharacterInfoTap::TapWindow2Name, ID_Help::Management_Level, "Level_In", ID_EnterTutorial::Potion},
    {UICharacterInfoTap::TapWindow3Name, ID_Help::Management_Skill, "Skill_In"},
    {UICharacterInfoTap::TapWindow4Name, ID_Help::Management_Equipment, "Equip_In", ID_EnterTutorial::Equipment},
    {UICharacterInfoTap::TapWindow5Name, ID_Help::Management_Awake, "Advancement_In"},
    {UICharacterInfoTap::TapWindow6Name, ID_Help::Management_Rebirth, "Limit"},
};

// Values count from 1: 1 gives the first entry, 6 the last and 7 null. A 0 wraps round to the
// largest `size_t`, so the single comparison refuses it too.
const Page* PageOf(UICharacterInfoTap_Tap tap) {
    const size_t index = size_t(tap) - 1;
    return index < std::size(Pages) ? &Pages[index] : nullptr;
}

} // namespace

void UICharacterInfoTap::AddMessageListener() {
    ShowsCharacter::AddMessageListener();
    AddListener(Event_CharacterInfo_ChangedTap);
}

void UICharacterInfoTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ShowsCharacter::OnMessage(msgID, sender, data);
    if (msgID == Event_CharacterInfo_ChangedTap) ChangeTap(data.As<Tap>().value_or(Tap::None));
}

void UICharacterInfoTap::ChangeTap(Tap tap) {
    // A repeated choice ends here, so an open page is neither built again nor reported again.
    if (tap == _currentTap || !PageOf(tap)) return;
    if (ShowTab(int(tap))) CreateTapWindow(tap);
    _currentTap = tap;
    SendMessage(Call_ChangeAction_Hide);
}

void UICharacterInfoTap::CreateTapWindow(Tap tap) {
    const Page& page = *PageOf(tap);
    // Reported before the page is built, so the visit counts even if `BuildPage` fails.
    if (page.report && _currentZovurari)
        GameAnalyticsManager::Instance()->DesignEvent("Management", Format("CharacterID{0}", _currentZovurari->ID()),
                                                      page.report);
    if (!BuildPage(int(tap), page.templateName)) return;
    SendMessageImmediate(Event_CharacterInfo_UserData, _userData);
    SendMessageImmediate(Event_CharacterInfo_SetZovurariData, _currentZovurari);
    // Last, so that the page has been sent its data before a tutorial can begin on it.
    if (page.guide != 0) GameUtil::CheckAndGoTutorial(page.guide);
}

Any UICharacterInfo_Button_Tap::GetChoice() const {
    return Tap;
}

void UICharacterInfo_Button_Tap::OnClickImpl() {
    ShowsCharacter::OnClickImpl();
    if (const Page* page = PageOf(Tap)) SendMessage(Call_Help_Index_Change, page->help);
}

void UICharacterInfo_Button_Tap::UpdateInfo() {
    UpdateMark();
}

void UICharacterInfo_Button_Tap::UpdateMark() {
    using enum UICharacterInfoTap_Tap;
    // Of the six tabs only these two use the mark; the others leave it as the template has it.
    if (!NoticeMark || (Tap != Awaken && Tap != Rebirth)) return;
    const auto ready = Tap == Awaken ? SaveManager::Key::ReadyAwakeZovuraris : SaveManager::Key::ReadyRebirthZovuraris;
    NoticeMark->SetForceVisible(true);
    // The list holds IDs as text: character 12 is marked on the Rebirth tab if
    // `ReadyRebirthZovuraris` contains "12".
    NoticeMark->SetVisibleWarning(SaveManager::ContainsStringListItem(ready, FormatValue(_currentZovurari->ID())));
}
