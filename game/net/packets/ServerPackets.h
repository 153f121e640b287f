#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ServerSetting.h"

namespace Network {

class Packet_Setting : public Packet<Packet_Setting> {
public:
    Packet_Setting() : Packet(PacketID::Setting, "GET", "/setting") {}
    Ref<ServerSetting> Response;
};

/// Never sent: it is filled from the file "Data/serverlist".
class Packet_ServerList : public Packet<Packet_ServerList> {
public:
    struct ServerData : Object {
        String Name;
        String URL;      // without "/api"
        String LobbyURL; // without "/lobby/"
        String ServerId;
        String ZoneId;
    };
    struct Encrypted : Object {
        List<Ref<ServerData>> servers;
    };

    /// With the setting "server", every entry leads to that address.
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Encrypted> Response;
};

/// Asks for the token that opens the lobby channel.
class Packet_GuildToken : public Packet<Packet_GuildToken> {
public:
    struct Encrypted : Object {
        String lobby_server_token = "";
    };

    Packet_GuildToken() : Packet(PacketID::GuildToken, "POST", "/guild/token") {}
    Ref<Encrypted> Response;
};

} // namespace Network
