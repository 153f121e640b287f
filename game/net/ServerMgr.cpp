/*
 * Keeps the choice from the server list as an index and looks up the chosen entry's fields on
 * request. Selecting and reading each go through one helper that is told the field by a member
 * pointer, and both work on the `packet` and `index` of the object that `Instance` returns.
 */
#include "game/net/ServerMgr.h"

#include "engine/object/RunInstance.h"

namespace {

using ServerData = Network::Packet_ServerList::ServerData;

List<Ref<ServerData>> Servers() {
    // Null stands for a missing packet as well as for a packet without an answer.
    const auto packet = ServerMgr::Instance()->packet;
    return packet && packet->Response ? packet->Response->servers : nullptr;
}

void Select(String ServerData::* field, const String& value) {
    if (!ServerMgr::Instance()->packet) return;
    ServerMgr::Instance()->index =
        Servers().FindIndex([&](const Ref<ServerData>& server) { return (*server).*field == value; });
}

String OfChosen(String ServerData::* field, const String& fallback) {
    const int index = ServerMgr::Instance()->index;
    // The index is checked against the list at each read, so the starting -1 gives the fallback.
    return Servers().HasIndex(index) ? (*Servers()[index]).*field : fallback;
}

} // namespace

Ref<ServerMgr> ServerMgr::Instance() {
    return RunInstance<ServerMgr>();
}

void ServerMgr::OnSelectGameName(const String& name) {
    Select(&ServerData::Name, name);
}

void ServerMgr::OnSelectGameUrl(const String& url) {
    Select(&ServerData::URL, url);
}

String ServerMgr::GetServerName() {
    return OfChosen(&ServerData::Name, "");
}

String ServerMgr::GetGameUrl() {
    return OfChosen(&ServerData::URL, "");
}

String ServerMgr::GetLobbyUrl() {
    return OfChosen(&ServerData::LobbyURL, "");
}

String ServerMgr::GetServerId() {
    return OfChosen(&ServerData::ServerId, "10001");
}

String ServerMgr::GetZoneId() {
    return OfChosen(&ServerData::ZoneId, "101");
}
