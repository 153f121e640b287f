/*
 * Gives the arena screens one way to read and show teams, whether an arena is fought with one team
 * or several. GetStanding picks the player's data, and OfPlayer and OfEnemy turn either side into
 * a plain list of teams. The view helpers take such lists and fill icons, portraits and team rows
 * from them, clearing what has no data.
 */
#include "game/battle/arena/ArenaPart.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Enemy.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

Ref<Data_PvPStanding> ArenaTeams::GetStanding(const Ref<Data_User>& user, bool pvp3vs3) {
    if (!user) return nullptr;
    if (pvp3vs3) return user->PvP3vs3Data;
    return user->PvPData;
}

List<Ref<Data_Team_Characters>> ArenaTeams::OfPlayer(const Ref<Data_PvPStanding>& standing) {
    // The type of the standing decides which arena is meant, so no flag is passed along.
    if (const auto group = standing.As<Data_PvP3vs3>()) return {group->AttackTeams.begin(), group->AttackTeams.end()};
    const auto single = standing.As<Data_PvP>();
    List<Ref<Data_Team_Characters>> teams;
    // A missing attack team is replaced by a new one made with 0, so the list has one entry and
    // callers may take index 0.
    teams.Add(single && single->AttackTeam ? single->AttackTeam : New<Data_Team_Zovurari>(0));
    return teams;
}

List<Ref<Data_Team_Characters>> ArenaTeams::OfEnemy(const Ref<Data_PvPEnemy>& enemy, bool pvp3vs3) {
    List<Ref<Data_Team_Characters>> teams;
    for (int index = 0; index < (pvp3vs3 ? GameDefine::PvP3vs3_TeamCount : 1); ++index) {
        // An opponent with one team listed still yields three in the group arena, the last two
        // built from a default BattleTeamInfo. Callers can therefore index by match number.
        const auto team = enemy->Teams.HasIndex(index) ? enemy->Teams[index] : New<Data_PvPEnemy::BattleTeamInfo>();
        teams.Add(New<Data_Team_Enemy>(team->LeaderID, team->Zovuraris, team->Power));
    }
    return teams;
}

int ArenaTeams::SumPower(const List<Ref<Data_Team_Characters>>& teams) {
    int power = 0;
    for (const auto& team : teams)
        if (team) power += team->Power();
    return power;
}

String ArenaTeams::GetLeaderKey(const Ref<Data_Team_Characters>& team) {
    const auto leader = team->Leader();
    return leader ? leader->ResourceKey() : "";
}

void ArenaViews::ShowGradeIcon(const Ref<Image>& icon, int grade) {
    // Icons are named by tier, not by the raw grade.
    const int tier = GameUtil::PvPGradeToNumber(grade);
    const String name = GameUtil::GetContentIconName(Type_ContentResources::PvPGrade, tier);
    ShowSprite(icon, name.IsEmpty() ? nullptr : ResourceLoad::GetIcon(name));
}

void ArenaViews::ShowPortrait(const Ref<Image>& portrait, const String& resourceKey) {
    ShowSprite(portrait, ResourceLoad::GetCharacterPotraitImage(resourceKey));
}

void ArenaViews::ShowPortraitOf(const Ref<Image>& portrait, int characterID) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(characterID);
    // An ID without a table row ends up as an empty resource key.
    ShowPortrait(portrait, row ? row->image_key : "");
}

void ArenaViews::ShowTeam(const Ref<UICommonTeamInfo>& row, const Ref<Data_Team_Characters>& team) {
    const auto members = team ? team->Zovuraris() : nullptr;
    // Runs over the slots of the row, not the members, so that a reused row keeps nobody from the
    // team before. With two members and five slots, slots 2 to 4 are blanked.
    for (int slot = 0; slot < row->InfoSlots.Count(); ++slot) {
        const auto member = members.HasIndex(slot) ? members[slot] : nullptr;
        if (!member) row->SetBlank(slot);
        else
            row->Set(slot, member->Level, int(member->Grade()), member->Awaken, member->Rebirth, member->ResourceKey(),
                     member == team->Leader());
    }
}

void ArenaViews::ShowTeams(const List<Ref<UICommonTeamInfo>>& rows, const List<Ref<Label>>& powers,
                           const List<Ref<Data_Team_Characters>>& teams) {
    for (int index = 0; index < rows.Count(); ++index) {
        // Rows beyond the last team get none, which blanks them and shows a power of 0. There may
        // be fewer power labels than rows.
        const auto team = teams.HasIndex(index) ? teams[index] : nullptr;
        ShowTeam(rows[index], team);
        if (powers.HasIndex(index)) powers[index]->SetText(GameUtil::ToPowerText(team ? team->Power() : 0));
    }
}
