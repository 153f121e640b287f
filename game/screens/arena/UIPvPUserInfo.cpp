/*
 * Fills the labels that tell who a player is in an arena. ShowPlayer writes what both panels
 * share, and each Set adds the power in its own label. OnCreate clears or hides some of the parts
 * so that the scene's placeholder contents don't show before the first Set.
 */
#include "game/screens/arena/UIPvPUserInfo.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"

void ArenaPlayerLabels::ShowPlayer(const String& name, const String& guildname, int level, int grade, int rating) {
    Name->SetText(name);
    if (GuildName) GuildName->SetText(guildname);
    // An empty guild name hides the group, and so does a missing label.
    if (GuildNameGroup) GuildNameGroup->SetActive(GuildName && !guildname.IsEmpty());
    ArenaViews::ShowGradeIcon(RankGradeIcon, grade);
    Level->SetText(std::to_string(level));
    Rank->SetText(GameUtil::PvPGradeToText(grade));
    if (Rating) Rating->SetText(GameUtil::ToPvPRatingText(rating));
}

void UIPvPUserInfo::OnCreate() {
    for (const Ref<Label>& text : TeamPowerTexts) text->SetText("");
    for (const Ref<GameObject>& row : TeamPowers) row->SetActive(false);
}

void UIPvPUserInfo::Set(const String& name, const String& guildname, int level, int power, int grade, int rating) {
    ShowPlayer(name, guildname, level, grade, rating);
    TotalPowers->SetText(GameUtil::ToPowerText(power));
}

// The total is the sum of the three: powers of 100, 200 and 300 show 600 above the rows. This is
// what reveals the rows that OnCreate hid; the shorter Set leaves them as they are.
void UIPvPUserInfo::Set(const String& name, const String& guildname, int level, int power1, int power2, int power3,
                        int grade, int rating) {
    Set(name, guildname, level, power1 + power2 + power3, grade, rating);
    for (const Ref<GameObject>& row : TeamPowers) row->SetActive(true);
    const List<int> powers = {power1, power2, power3};
    // Stops at the shorter list, so a panel with fewer labels is filled as far as it goes. Teams
    // are numbered from 1.
    for (int team = 0; powers.HasIndex(team) && TeamPowerTexts.HasIndex(team); ++team)
        TeamPowerTexts[team]->SetText(Format(TextManager::GetText("ui_team_number"), team + 1) + " : " +
                                      GameUtil::ToPowerText(powers[team]));
}

void UIPvP3vs3UserInfo::OnCreate() {
    if (GuildNameGroup) GuildNameGroup->SetActive(false);
    // Some of these labels may be none, hence the check.
    for (const Ref<Label>& label : {Level, Power, Rank, Rating})
        if (label) label->SetText("");
}

void UIPvP3vs3UserInfo::Set(const String& name, const String& guildname, int level, int power, int grade, int rating) {
    ShowPlayer(name, guildname, level, grade, rating);
    Power->SetText(GameUtil::ToPowerText(power));
}
