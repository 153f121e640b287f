/*
 * Copies the server's record of one guild user into plain fields, keeping the time of the last
 * activity as text.
 */
#include "game/player/guild/Data_GuildUser.h"

#include "game/net/records/GuildRecords.h"

Data_GuildUser::Data_GuildUser(const Ref<Network::GuildUser>& user) {
    Set(user);
}

void Data_GuildUser::Set(const Ref<Network::GuildUser>& user) {
    UserID = user->user_id;
    Name = user->name;
    Level = user->level;
    ProfileZovurariID = user->profile_hero_id;
    AttackPower = user->attack_power;
    GuildExp = user->guild_exp;
    Update_At = user->updated_at;
}

void Data_GuildUser::SetGuildExp(int exp) {
    GuildExp = exp;
}

DateTime Data_GuildUser::LastTime() const {
    // The text is parsed on each call, so the fallback moves on with the clock.
    return DateTime::ParseToLocal(Update_At).value_or(DateTime::Now());
}
