/*
 * Reads the server list and, when a server is configured, points each entry to it.
 */
#include "game/net/packets/ServerPackets.h"

#include "game/core/Settings.h"

namespace Network {

void Packet_ServerList::SetResponseJsonText(const String& jsonText) {
    // Has to run first, because the loop walks the list that this call puts into Response.
    Packet::SetResponseJsonText(jsonText);
    if (Settings::Server().IsEmpty()) return;
    for (const Ref<ServerData>& server : Response->servers)
        if (server) server->URL = server->LobbyURL = Settings::Server();
}

} // namespace Network
