#pragma once

#include "engine/object/Any.h"

namespace Network {

/// What guild and lobby requests have in common: each is one event of the lobby channel, which is acknowledged.
class ChannelPacket : public Object {
public:
    String Path; // the event's name
    int ResponseCode = 0;
    List<Any> RequestObjects = nullptr; // the event's arguments

    /// For the requests whose one argument is a text.
    void SetRequestObject_String(const String& text);

    /// The text is what follows the code in the acknowledgement: nothing, or values with commas between them.
    virtual void SetResponseJsonText(const String& jsonText);
};

enum class LobbyPacketID { Notice, EmergencyMessage };

/// Posted with `Request_Net_Lobby`.
class LobbyPacket_Base : public ChannelPacket {
public:
    class Request : public Object {};

    LobbyPacketID PacketID = LobbyPacketID::Notice;
};

} // namespace Network
