/*
 * Converts guild requests into event arguments and acknowledgement text into guild records.
 * Requests with a record become either one JSON text or a list of plain values, while answers are
 * filled into the `Response` that the packet already owns.
 */
#include "game/net/lobby/GuildPackets.h"

#include "engine/types/Json.h"

namespace Network {

namespace {

Any FirstValueOf(const String& jsonText) {
    return jsonText.IsEmpty() ? Any() : Json::ParseFirst(jsonText);
}

void ReadGuild(const String& jsonText, GuildPacket_GuildInfo::Response_GuildInfo& answer) {
    // The untyped value goes back to JSON so that it can be read again as a `GuildInfo`. Without a
    // value the record keeps the guild it had, which is an empty one at first.
    if (const Any guild = FirstValueOf(jsonText)) answer.Guild = Json::Read<GuildInfo>(Json::Write(guild));
}

void ReadGuilds(const String& jsonText, GuildPacket_GuildSearch::Response_SearchName& answer) {
    const auto guilds = FirstValueOf(jsonText).As<List<Any>>();
    // The entries are checked before the first is added, so one that is not an object rejects the
    // whole list rather than leaving half of it.
    if (guilds.Exists([](const Any& guild) { return !guild.Is<Map<String, Any>>(); })) return;
    for (const Any& guild : guilds) answer.Guilds.Add(Json::Read<SearchGuildInfo>(Json::Write(guild)));
}

} // namespace

GuildPacket_Base::GuildPacket_Base(GuildPacketID id, const String& path) : PacketID(id) {
    Path = path;
}

void GuildPacket_GuildInfo::SetResponseJsonText(const String& jsonText) {
    ReadGuild(jsonText, *Response);
}

void GuildPacket_LogIn::SetResponseJsonText(const String& jsonText) {
    ReadGuild(jsonText, *Response);
}

void GuildPacket_Create::SetRequestObject_Create(const Ref<Request_Create>& request) {
    SetRequestObject_String(Json::Write(request));
}

void GuildPacket_Create::SetResponseJsonText(const String& jsonText) {
    ReadGuild(jsonText, *Response);
}

void GuildPacket_Edit::SetRequestObjedt_Edit(const Ref<Request_Edit>& request) {
    SetRequestObject_String(Json::Write(request));
}

void GuildPacket_GuildSearch::SetResponseJsonText(const String& jsonText) {
    ReadGuilds(jsonText, *Response);
}

void GuildPacket_GuildSearchCondition::SetReuqsetObject_SearchCondition(const Ref<Request_SearchCondition>& request) {
    // These are two separate arguments told apart by position, so their order matters; creating
    // and editing send one JSON text instead.
    RequestObjects = {request->isPublic, request->userLevel};
}

void GuildPacket_GuildSearchCondition::SetResponseJsonText(const String& jsonText) {
    ReadGuilds(jsonText, *Response);
}

void GuildPacket_GuildSearchWaiting::SetResponseJsonText(const String& jsonText) {
    ReadGuilds(jsonText, *Response);
}

} // namespace Network
