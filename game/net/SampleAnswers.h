#pragma once

#include "engine/object/String.h"
#include "game/net/PacketID.h"

/// What stands in for the server while the transport's network mode is off: a small player, from `Packet_Login` on.
class SampleAnswers {
public:
    /// The answer's JSON; none for a packet that has no sample.
    static String Find(Network::PacketID id);
};
