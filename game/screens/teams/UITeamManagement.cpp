/*
 * Picks the set of team tabs to show and fills in the leader's skill and the member cards. The
 * kind of team is read from the state store once, on awaking. The skill panel follows the board:
 * it keeps the team from the last Event_Team_UpdateTeamInfo, because a change of language or of
 * user data brings none. The cards follow Event_Team_SelectedTeamSlot instead and read the
 * player's stored team, so edits on the board do not reach them from here.
 */
#include "game/screens/teams/UITeamManagement.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/screens/teams/UITeamWindow_TeamInfo.h"

using enum MessageID;
using Key = UIStateInfoManager::Key;

void UITeamManagement::AwakeImpl() {
    UIBase::AwakeImpl();
    const bool isArena = UIStateInfoManager::ContainsKey(Key::TeamUI_PvP_Data);
    // The arena's key wins if both are present, so exactly one of the three sets is shown.
    const bool isGroupArena = !isArena && UIStateInfoManager::ContainsKey(Key::TeamUI_PvP3vs3_Data);
    PvPTeamLeftSlots->SetActive(isArena);
    PvP3vs3TeamLeftSlots->SetActive(isGroupArena);
    StageTeamLeftSlots->SetActive(!isArena && !isGroupArena);
}

void UITeamManagement::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    UIStateInfoManager::Remove(Key::TeamUI_PvP_Data);
    // By now the team window may have replaced the value under this key with the copy that it
    // edits.
    UIStateInfoManager::Remove(Key::TeamUI_PvP3vs3_Data);
}

void UITeamManagement::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Team_SelectedTeamSlot);
}

void UITeamManagement::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Only the message of the stage tabs is stored; choosing a side or position in an arena leaves
    // the index as it was.
    if (msgID == Event_Team_SelectedTeamSlot) UIStateInfoManager::SetInfo(Key::SelectedTeamIndex, data);
}

void UITeamTeamSettingTap::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Team_UpdateTeamInfo, Event_TextManager_ChangedLanguage});
}

void UITeamTeamSettingTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_Team_UpdateTeamInfo) _teamInfo = data.As<UITeamWindow_TeamInfo>();
    if (msgID == Event_Team_UpdateTeamInfo || msgID == Event_TextManager_ChangedLanguage) UpdateInfo();
}

void UITeamTeamSettingTap::UpdateUserData(const Ref<Data_User>&) {
    UpdateInfo();
}

void UITeamTeamSettingTap::UpdateInfo() {
    constexpr auto Ability = Type_OpenAbility_Awake::LeaderSkill;
    if (!_teamInfo) return;
    const auto leader = _teamInfo->GetLeader();
    // Without a leader only NoLeader is shown, with a leader whose ability is closed only the
    // lock, and otherwise only the skill. An open ability may still have no skill, in which case
    // the texts are empty.
    const bool isOpen = leader && leader->ZovurariData->IsEnableAbility(Ability);
    const Ref<Data_Skill> skill = isOpen ? leader->ZovurariData->LeaderSkill : nullptr;

    EnableLeaderSkill->SetActive(isOpen);
    LockLeaderSkill->SetActive(leader && !isOpen);
    NoLeader->SetActive(!leader);
    LeaderSkillName->SetText(skill ? skill->Name() : "");
    LeaderSkillExplication->SetText(skill ? skill->Explication() : "");
    // Filled in every state, even while the lock is hidden, so a change of language reaches it
    // too.
    LeaderSkillNotice->SetText(
        Format(TextManager::GetText("ui_awken_limit_leaderskill"), GameUtil::GetAwakeFromEnableAbility(Ability)));
}

void UITeamManagementTeamCharSlot::AwakeImpl() {
    UIBase::AwakeImpl();
    CharacterImage->GetGameObject()->SetActive(false);
}

void UITeamManagementTeamCharSlot::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Team_SelectedTeamSlot);
}

void UITeamManagementTeamCharSlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // A message without a number counts as team 0.
    if (msgID == Event_Team_SelectedTeamSlot) UpdateInfo(data.As<int>().value_or(0));
}

void UITeamManagementTeamCharSlot::UpdateInfo(int teamIndex) {
    const Ref<Data_Team_Zovurari> team = _userData->GetTeamByIndex(teamIndex);
    // Tested before the index: a team that the player lacks hides every card, while an existing
    // team with another index leaves this card as it was.
    if (!team) return EnableWindow->SetActive(false);
    if (teamIndex != Index) return;

    const auto character = team->GetCharacterDataByIndex(Index).As<Data_Character_Zovurari>();
    EnableWindow->SetActive(bool(character));
    if (!character) return;
    // This compares references, so it relies on the team giving the same object for a member and
    // for its leader.
    LeaderMark->SetActive(character == team->Leader());
    CharacterGrade->SetText(GameUtil::ToAwakenText(character->Awaken));
    CharacterPower->SetText(GameUtil::ToPowerText(character->Power));
    CharacterName->SetText(character->Name());
}
