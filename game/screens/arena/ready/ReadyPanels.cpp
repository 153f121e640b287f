/*
 * Draws the two sides that meet in an arena battle, with their powers, leaders and order of
 * attack. ArenaReadyPanel collects the user, the player's arena data and the opponent, and calls
 * UpdateInfo only when it has all three, so the panels derived from it use them unchecked. UIType
 * tells a panel which side it shows, and GetTeams gives the teams of either. The panels with team
 * details run ArenaReadySide::UpdateInfo first for the name, guild, grade and total power.
 */
#include "game/screens/arena/ready/ReadyPanels.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/teams/Data_Team_Characters.h"

using enum MessageID;

namespace {

constexpr float SecondsOpacity = 0.5f;

/// The opponent's reads from the right.
String ToTotalPowerText(int power, bool ally) {
    const String word = TextManager::GetText("ui_total_power");
    const String number = GameUtil::ToPowerText(power);
    return ally ? fmt::format("<size=20>{}</size> <color=#E86D77>{}", word, number)
                : fmt::format(" <color=#E86D77>{}  </color><size=20>{}</size>", number, word);
}

} // namespace

void ArenaReadyPanel::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({_pvp3vs3 ? Call_PvP3vs3_Ready_SetPvPData : Call_ReadyPvP_SetPvPData, Response_Net_Packet});
}

void ArenaReadyPanel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    const auto sides = data.As<Msg_ReadyPvP_Set>();
    if (sides) {
        // The message has a field for each arena's data of the player, and only the one for this
        // panel's mode is taken.
        if (_pvp3vs3) _pvpData = sides->AllyData_3vs3;
        else _pvpData = sides->AllyData;
        _enemyData = sides->EnemyData;
    }
    // Saved teams can change the powers and the leader, so the answer to either arena's save
    // redraws the panel from the data it already holds.
    const bool isSaved = data.As<Network::Packet_PvP_Teams>() || data.As<Network::Packet_GroupArenaTeams>();
    if ((sides || isSaved || data.As<Data_User>()) && _userData && _pvpData && _enemyData) UpdateInfo();
}

List<Ref<Data_Team_Characters>> ArenaReadyPanel::GetTeams(TeamType side) const {
    return side == TeamType::Ally ? ArenaTeams::OfPlayer(_pvpData) : ArenaTeams::OfEnemy(_enemyData, _pvp3vs3);
}

void ArenaReadySide::UpdateInfo() {
    const bool ally = UIType == TeamType::Ally;
    ArenaViews::ShowGradeIcon(RankGradeIcon, ally ? _pvpData->Grade : _enemyData->Grade);
    UserName->SetText(ally ? _userData->UserName : _enemyData->Name);
    GuildName->SetText(ally ? _userData->GuildName : _enemyData->GuildName);
    TeamPowerValue->SetText(ToTotalPowerText(ArenaTeams::SumPower(GetTeams(UIType)), ally));
}

void UIReadyPvPTeamInfo::UpdateInfo() {
    constexpr auto Ability = Type_OpenAbility_Awake::LeaderSkill;
    ArenaReadySide::UpdateInfo();
    // Needs at least one team on the side, as First() is taken without a check.
    const Ref<Data_Team_Characters> team = GetTeams(UIType).First();
    ArenaViews::ShowPortrait(Portrait, ArenaTeams::GetLeaderKey(team));
    ArenaViews::ShowTeam(TeamInfo, team);

    const auto leader = team->Leader();
    // Null in three cases: the team has no leader, the leader has not opened the ability yet, or
    // there is no skill.
    const Ref<Data_Skill> skill = leader && leader->IsEnableAbility(Ability) ? leader->LeaderSkill : nullptr;
    LeaderSkillEnable->SetActive(bool(skill));
    // Shown only when there is a leader whose skill is not available. A team without a leader
    // shows neither of the two objects.
    LeaderSkillDisable->SetActive(leader && !skill);
    LeaderSkillDisableText->SetText(
        Format(TextManager::GetText("ui_awken_limit_leaderskill"), GameUtil::GetAwakeFromEnableAbility(Ability)));
    if (!skill) return;
    LeaderSkillName->SetText(skill->Name());
    LeaderSkill->SetText(skill->Explication());
}

void UIReadyPvP3vs3TeamInfo::UpdateInfo() {
    ArenaReadySide::UpdateInfo();
    // The player's portrait is found by the ID of the profile hero, the opponent's by a resource
    // key. Neither depends on the teams, unlike the 1vs1 panel, which shows the team's leader.
    if (UIType == TeamType::Ally) ArenaViews::ShowPortraitOf(Portrait, _userData->ProfileHeroID);
    else ArenaViews::ShowPortrait(Portrait, _enemyData->ProfileResourceKey());
    ArenaViews::ShowTeams(TeamInfos, TeamPowers, GetTeams(UIType));
}

void UIReadyPvPFirstAttack::AwakeImpl() {
    ArenaReadyPanel::AwakeImpl();
    // Kept once, because UpdateInfo runs again with each change. Adding to the current size
    // instead would enlarge the text at each redraw.
    _oriFontSize = TeamPower->GetFontSize();
}

void UIReadyPvPFirstAttack::UpdateInfo() {
    // A tie goes to the player. With 500 against 500 allyFirst is true, so the ally's panel is
    // first and the enemy's is not; with 300 against 500 it is the other way round. Both panels
    // work out the same value, so they cannot both claim the first attack.
    const bool allyFirst =
        ArenaTeams::SumPower(GetTeams(TeamType::Ally)) >= ArenaTeams::SumPower(GetTeams(TeamType::Enemy));
    const bool first = allyFirst == (UIType == TeamType::Ally);
    AttackOrder[0]->SetActive(first);
    AttackOrder[1]->SetActive(!first);
    Portrait->SetAlpha(first ? 1 : SecondsOpacity);
    TeamPower->SetFontSize(_oriFontSize + (first ? AddFontSize : 0));
}

void UIReadyPvP3vs3::UpdateInfo() {
    const auto allies = GetTeams(TeamType::Ally);
    const auto enemies = GetTeams(TeamType::Enemy);
    // Compares match by match and not by the sums, and an equal power counts as offence. It stops
    // at the shortest of the three lists: with three allies and two enemies the third image keeps
    // its colour.
    for (int match = 0; allies.HasIndex(match) && enemies.HasIndex(match) && NumberBackImages.HasIndex(match); ++match)
        NumberBackImages[match]->SetColor(allies[match]->Power() < enemies[match]->Power() ? DeffenseColor
                                                                                           : OffenceColor);
}
