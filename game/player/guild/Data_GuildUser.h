#pragma once

#include "engine/object/Ref.h"
#include "engine/text/DateTime.h"

namespace Network {
class GuildUser;
}

/// A member of a guild, or somebody who has asked to be one.
class Data_GuildUser : public Object {
public:
    String UserID;
    String Name;
    int Level = 0;
    int ProfileZovurariID = 0;
    int AttackPower = 0;
    int GuildExp = 0; // given to the guild
    String Update_At;

    Data_GuildUser() = default;
    explicit Data_GuildUser(const Ref<Network::GuildUser>& user);

    void Set(const Ref<Network::GuildUser>& user);
    void SetGuildExp(int exp);

    /// When the player was last active, in the device's zone; now if the server's text is no date.
    DateTime LastTime() const;
};
