/*
 * Keeps the player-side picture of a guild, filled from the server's record, and answers questions
 * about its level and people. Each full update rebuilds both user lists with new objects, so a
 * user fetched earlier no longer follows the guild. The level is not stored but looked up from the
 * total experience on each call.
 */
#include "game/player/guild/Data_Guild.h"

#include "game/net/records/GuildRecords.h"
#include "game/player/guild/Data_GuildUser.h"
#include "game/tables/GuildTables.h"
#include "game/tables/Table_Manager.h"

namespace {

void Refill(const List<Ref<Data_GuildUser>>& users, const List<Ref<Network::GuildUser>>& infos) {
    users.Clear();
    // Missing records are dropped here, which lets FindUser read each entry without a check.
    for (const auto& info : infos)
        if (info) users.Add(New<Data_GuildUser>(info));
}

Ref<Data_GuildUser> FindUser(const List<Ref<Data_GuildUser>>& users, const String& userID) {
    return users.Find([&](const auto& user) { return user->UserID == userID; });
}

} // namespace

void Data_Guild::Set(const Ref<Network::GuildInfo>& info) {
    UserLevel = info->user_level;
    TotalExp = info->total_exp;
    GuildID = info->guild_id;
    OwnerID = info->owner_id;
    Name = info->name;
    Message = info->message;
    Notice = info->notice;
    IsPublic = info->is_public;
    Managers.Clear();
    Managers.AddRange(info->managers);
    Refill(Members, info->members);
    Refill(WaitingMembers, info->waiting_members);
}

void Data_Guild::SetTotalExp(int totalExp) {
    TotalExp = totalExp;
}

int Data_Guild::Level() const {
    // Finds the first row whose total is still above the guild's, so the rows must be in rising
    // order. With 100 for level 1 and 300 for level 2, 99 gives level 1 and 100 gives level 2;
    // from 300 on, no row matches and the last level is used.
    const auto current = Table_Manager::Instance()->GetDataList<Table_Guild_exp>().Find(
        [&](const auto& row) { return row->guild_total_exp > TotalExp; });
    return current ? current->level : MaxLevel();
}

int Data_Guild::MaxLevel() const {
    const auto last = Table_Manager::Instance()->GetLastData<Table_Guild_exp>();
    return last ? last->level : 0;
}

Ref<Data_GuildUser> Data_Guild::GetMemberData(const String& userID) const {
    return FindUser(Members, userID);
}

Ref<Data_GuildUser> Data_Guild::GetManagerData(const String& userID) const {
    // Managers holds only ids, so a manager who is not among the members gives none.
    return Managers.Contains(userID) ? GetMemberData(userID) : nullptr;
}

Ref<Data_GuildUser> Data_Guild::GetWaitingMemberData(const String& userID) const {
    return FindUser(WaitingMembers, userID);
}
