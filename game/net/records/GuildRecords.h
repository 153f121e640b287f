#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

namespace Network {

/// A member or an applicant.
class GuildUser : public Object {
public:
    String user_id;
    String name;
    int level = 0;
    int profile_hero_id = 0;
    int attack_power = 0;
    int guild_exp = 0;
    String updated_at; // time of the last activity
};

class GuildInfo : public Object {
public:
    int user_level = 0; // needed to join
    String guild_id;
    String owner_id;
    int total_exp = 0;
    String name;
    String message; // the introduction
    String notice;
    List<String> managers = nullptr; // user ids of the sub-masters
    bool is_public = false;
    List<Ref<GuildUser>> members;
    List<Ref<GuildUser>> waiting_members;
};

/// One line of a search.
class SearchGuildInfo : public Object {
public:
    int user_level = 0;
    String guild_id;
    Ref<GuildUser> owner;
    String name;
    String message;
    bool is_public = false;
    int member_count = 0;
    int total_exp = 0;
    bool waiting = false; // the player has applied here
};

class GuildHistoryInfo : public Object {
public:
    struct Source_user : Object {
        String user_id = "";
        int profile_hero_id = 0;
        String name = "";
    };

    struct Target_user : Object {
        String user_id = "";
        int profile_hero_id = 0;
        String name = "";
    };

    String _id = ""; // the first eight hexadecimal digits are its time, in seconds since 1970 UTC
    Ref<Source_user> source_user = New<Source_user>();
    Ref<Target_user> target_user = New<Target_user>();
    String action = "";  // join, approve, leave, kick, promote, depromote, ownership, level, donation or chat
    String message = ""; // the new level, the suffix of the donation's text key, or the chat line
};

/// Reserved: no answer carries it.
class GuildHistory : public Object {
public:
    String _id;
    String user_name;
    String target_name;
    String action;
};

} // namespace Network
