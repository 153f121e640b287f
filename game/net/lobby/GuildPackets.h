/*
 * Defines one class for each guild event, pairing a `GuildPacketID` with the event's path. A
 * caller makes the packet, puts any argument into the inherited `RequestObjects`, directly or
 * through a setter, and posts it. Packets that expect a guild or a list of guilds override
 * `SetResponseJsonText` to fill a `Response` made together with the packet; the others inherit the
 * version that ignores the text.
 */
#pragma once

#include "game/net/lobby/ChannelPacket.h"
#include "game/net/records/GuildRecords.h"

namespace Network {

// The path cannot be derived from these names: `LogIn` goes with "guild/signin", and `GuildSearch`
// with "guild/search/name", while "guild/search" belongs to `GuildSearchCondition`. A new member
// needs a class below that passes it on with its path.
enum class GuildPacketID {
    GuildInfo,
    LogIn,
    Create,
    Edit,
    Approve,
    Refuse,
    Kick,
    Promote,
    Depromote,
    GuildSearch,
    GuildSearchCondition,
    GuildSearchWaiting,
    Join,
    JoinCancel,
    Leave,
    Delete,
    Ownership,
    Chat,
};

/// Posted with `Request_Net_Guild`; comes back with `Response_Net_Guild`. Most have no answer of their own: what they
/// change is pushed to every member.
class GuildPacket_Base : public ChannelPacket {
public:
    // Base of the argument records. A packet does not keep such a record: the setters take its
    // values out at once, so changes made to it afterwards are not sent.
    class Request : public Object {};

    GuildPacketID PacketID;

protected:
    GuildPacket_Base(GuildPacketID id, const String& path);
};

/// Takes the guild's id.
class GuildPacket_GuildInfo : public GuildPacket_Base {
public:
    struct Response_GuildInfo : Object {
        Ref<GuildInfo> Guild = New<GuildInfo>(); // stays empty when there is no guild
    };

    GuildPacket_GuildInfo() : GuildPacket_Base(GuildPacketID::GuildInfo, "guild/info") {}
    void SetResponseJsonText(const String& jsonText) override;

    // Exists from the start, so a non-null `Response` does not show that an answer has come. The
    // reader writes through it and needs it to stay non-null.
    Ref<Response_GuildInfo> Response = New<Response_GuildInfo>();
};

// Shares the answer record and the reader of `GuildPacket_GuildInfo`, so an answer without a guild
// likewise leaves `Guild` empty.
class GuildPacket_LogIn : public GuildPacket_Base {
public:
    using Response_GuildInfo = GuildPacket_GuildInfo::Response_GuildInfo;

    GuildPacket_LogIn() : GuildPacket_Base(GuildPacketID::LogIn, "guild/signin") {}
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Response_GuildInfo> Response = New<Response_GuildInfo>();
};

class GuildPacket_Create : public GuildPacket_Base {
public:
    struct Request_Create : Request {
        String name;
        String message; // the introduction
        String notice;
        bool is_public = false;
        int user_level = 0; // needed to join
    };
    using Response_GuildInfo = GuildPacket_GuildInfo::Response_GuildInfo;

    GuildPacket_Create() : GuildPacket_Base(GuildPacketID::Create, "guild/create") {}
    void SetRequestObject_Create(const Ref<Request_Create>& request);
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Response_GuildInfo> Response = New<Response_GuildInfo>();
};

// Has no `Response`: the inherited method drops any text that follows the result code.
class GuildPacket_Edit : public GuildPacket_Base {
public:
    // No field can be marked as unchanged: `is_public` and `user_level` left alone stand for false
    // and 0. Fill in the current values along with the edited ones.
    struct Request_Edit : Request {
        bool is_public = false;
        int user_level = 0;
        String message;
        String notice;
    };

    GuildPacket_Edit() : GuildPacket_Base(GuildPacketID::Edit, "guild/edit") {}
    void SetRequestObjedt_Edit(const Ref<Request_Edit>& request);
};

/// Takes the name to look for.
class GuildPacket_GuildSearch : public GuildPacket_Base {
public:
    struct Response_SearchName : Object {
        List<Ref<SearchGuildInfo>> Guilds;
    };

    GuildPacket_GuildSearch() : GuildPacket_Base(GuildPacketID::GuildSearch, "guild/search/name") {}
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Response_SearchName> Response = New<Response_SearchName>();
};

class GuildPacket_GuildSearchCondition : public GuildPacket_Base {
public:
    struct Request_SearchCondition : Request {
        bool isPublic = false;
        int userLevel = 0;
    };
    using Response_SearchName = GuildPacket_GuildSearch::Response_SearchName;

    GuildPacket_GuildSearchCondition() : GuildPacket_Base(GuildPacketID::GuildSearchCondition, "guild/search") {}
    void SetReuqsetObject_SearchCondition(const Ref<Request_SearchCondition>& request);
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Response_SearchName> Response = New<Response_SearchName>();
};

/// The guilds at which the player has applied.
class GuildPacket_GuildSearchWaiting : public GuildPacket_Base {
public:
    using Response_SearchWaiting = GuildPacket_GuildSearch::Response_SearchName;

    GuildPacket_GuildSearchWaiting() : GuildPacket_Base(GuildPacketID::GuildSearchWaiting, "guild/search/waiting") {}
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Response_SearchWaiting> Response = New<Response_SearchWaiting>();
};

// These two take the guild's id.

class GuildPacket_Join : public GuildPacket_Base {
public:
    GuildPacket_Join() : GuildPacket_Base(GuildPacketID::Join, "guild/join") {}
};

class GuildPacket_JoinCancel : public GuildPacket_Base {
public:
    GuildPacket_JoinCancel() : GuildPacket_Base(GuildPacketID::JoinCancel, "guild/join/cancel") {}
};

// These six take the user id of the applicant or member.

class GuildPacket_Approve : public GuildPacket_Base {
public:
    GuildPacket_Approve() : GuildPacket_Base(GuildPacketID::Approve, "guild/approve") {}
};

class GuildPacket_Refuse : public GuildPacket_Base {
public:
    GuildPacket_Refuse() : GuildPacket_Base(GuildPacketID::Refuse, "guild/refuse") {}
};

class GuildPacket_Kick : public GuildPacket_Base {
public:
    GuildPacket_Kick() : GuildPacket_Base(GuildPacketID::Kick, "guild/kick") {}
};

class GuildPacket_Promote : public GuildPacket_Base {
public:
    GuildPacket_Promote() : GuildPacket_Base(GuildPacketID::Promote, "guild/promote") {}
};

class GuildPacket_Depromote : public GuildPacket_Base {
public:
    GuildPacket_Depromote() : GuildPacket_Base(GuildPacketID::Depromote, "guild/depromote") {}
};

class GuildPacket_Ownership : public GuildPacket_Base {
public:
    GuildPacket_Ownership() : GuildPacket_Base(GuildPacketID::Ownership, "guild/ownership") {}
};

/// Takes the line.
class GuildPacket_Chat : public GuildPacket_Base {
public:
    // A line set with `SetRequestObject_String` replaces the one before it, since that method
    // writes index 0.
    GuildPacket_Chat() : GuildPacket_Base(GuildPacketID::Chat, "guild/chat") {}
};

// The constructor sets no arguments, so `RequestObjects` stays null unless the caller fills it.
class GuildPacket_Leave : public GuildPacket_Base {
public:
    GuildPacket_Leave() : GuildPacket_Base(GuildPacketID::Leave, "guild/leave") {}
};

class GuildPacket_Delete : public GuildPacket_Base {
public:
    GuildPacket_Delete() : GuildPacket_Base(GuildPacketID::Delete, "guild/delete") {}
};

} // namespace Network
