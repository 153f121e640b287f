/*
 * Builds the packets by reflection, so a newly declared class that derives directly from
 * Packet_Base turns up in the tests that loop over them without being listed.
 */
#pragma once

#include "engine/types/Types.h"
#include "game/net/packets/ServerPackets.h"

/// One packet of every class that is sent. Those with an argument get 7.
inline List<Ref<Network::Packet_Base>> MakeAllPackets() {
    using namespace Network;
    List<Ref<Packet_Base>> packets;
    for (const TypeInfo* type : Types::GetAll()) {
        // Only the direct base is compared, so grandchildren of Packet_Base are skipped.
        if (type->GetBase() != &TypeOf<Packet_Base>() || *type == TypeOf<Packet_ServerList>()) continue;
        std::vector<Any> arguments;
        for (const ParameterInfo& parameter : type->GetConstructors().front().GetParameters())
            arguments.push_back(parameter.type->IsNumber() ? Any(7) : Any("7"));
        packets.Add(type->Create(arguments).As<Packet_Base>());
    }
    return packets;
}
