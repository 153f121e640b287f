/*
 * Draws the tab of one team and takes in its new name. The team is looked up in the user data by
 * Index, but while the tab is selected, power and warning come from the board with its unsaved
 * edits. A tap only sends Event_Team_SelectedTeamSlot; every tab, this one included, changes its
 * selection on hearing it. A name that passes the checks leaves in Call_Team_ChangeTeamName and is
 * saved elsewhere.
 */
#include "game/screens/teams/UITeamSlot.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/core/text/SlangChecker.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"
#include "game/ui/badges/UICommonContentNotice.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

void UITeamSlot::AwakeImpl() {
    UIBase::AwakeImpl();
    TeamNameInput->EditEnded.Add(this, &UITeamSlot::OnInputEndEvent);
}

void UITeamSlot::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Team_SelectedTeamSlot, Event_InfoUpdate_AllyTeam, Event_Team_UpdateTeamInfo,
                 Event_TextManager_ChangedLanguage});
}

void UITeamSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    // A message without a number matches no tab.
    case Event_Team_SelectedTeamSlot: return SetSelected(data.As<int>() == Index);
    case Event_InfoUpdate_AllyTeam:
    case Event_TextManager_ChangedLanguage: return UpdateInfo();
    case Event_Team_UpdateTeamInfo:
        // The board belongs to the selected tab; the others go on showing their stored team.
        if (SelectionWindow->IsActive()) _board = data.As<UITeamWindow_TeamInfo>();
        return UpdateMembers();
    default: break;
    }
}

void UITeamSlot::SetUserData(const Ref<Data_User>&) {
    ContentNotice->SetForceVisible(true);
    SetSelected(false);
}

void UITeamSlot::UpdateUserData(const Ref<Data_User>&) {
    UpdateMembers();
}

void UITeamSlot::SetSelected(bool selected) {
    // The old board may hold another team, so the stored figures serve until the next
    // Event_Team_UpdateTeamInfo.
    _board = nullptr;
    SelectionWindow->SetActive(selected);
    TeamNameInput->SetEnabled(selected); // otherwise a tap on the name is one on the tab
    UpdateInfo();
}

void UITeamSlot::UpdateInfo() {
    _teamData = _userData->GetTeamByIndex(Index);
    EnableWindow->SetActive(bool(_teamData));
    LockWindow->SetActive(!_teamData);
    TeamName->SetColor(_teamData ? EnableFontColor : DisableFontColor);
    if (!_teamData) return SelectionWindow->SetActive(false);

    _originTeamName = _teamData->Name();
    // An update that arrives during typing must not overwrite the player's text. The stored name
    // is renewed all the same.
    if (!TeamNameInput->HasFocus()) TeamNameInput->SetText(_originTeamName);
    UpdateMembers();
}

void UITeamSlot::UpdateMembers() {
    if (!_teamData) return;
    TeamPower->SetText(GameUtil::ToPowerText(_board ? _board->Power() : _teamData->Power()));
    // An empty slot is the id 0 on the board but a null character in the stored team.
    ContentNotice->SetVisibleWarning(_board ? _board->CharacterIDs().Contains(0)
                                            : _teamData->Zovuraris().Contains(nullptr));
}

void UITeamSlot::OnClickSlot() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Tapping the selected tab again sends nothing, so its board is not loaded anew.
    if (_teamData && !SelectionWindow->IsActive()) SendMessage(Event_Team_SelectedTeamSlot, Index);
}

void UITeamSlot::OnInputBeign() {
    TeamNameInput->SetText(_originTeamName);
}

void UITeamSlot::OnInputEndEvent(const String& text, bool) {
    const String name = Strings::Trim(text);
    if (!name.IsEmpty() && name != _originTeamName) Rename(name);
    // Rename changes _originTeamName only when the name passes. This line therefore shows the new
    // name after a success and restores the old one after a refusal or after blanks, which Trim
    // cuts down to an empty text.
    TeamNameInput->SetText(_originTeamName);
}

void UITeamSlot::Rename(const String& name) {
    using Report = GameAnalyticsManager;
    // Both checks return before anything is stored or sent.
    if (New<SlangChecker>(name)->CheckSlang())
        return ShowToast(TextManager::GetText("ui_contain_slang"), Timing::AtOnce);
    if (!GameUtil::CheckingEnableText(name)) return ShowToast(TextManager::GetText("ui_change_name_error2"));

    Report::Instance()->DesignEvent(Report::Event1::Teams, Report::Event2::NameChange, Format("TeamNumber{0}", Index));
    const auto request = New<Msg_User_ChangedTeamName>();
    request->TeamIndex = Index;
    // Taken over without waiting for the server, as OnInputEndEvent shows it right afterwards. The
    // next UpdateInfo replaces it with the name in the user data.
    request->TeamName = _originTeamName = name;
    SendMessage(Call_Team_ChangeTeamName, request);
}
