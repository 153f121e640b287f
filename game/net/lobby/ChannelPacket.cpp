/*
 * Places a text argument in an event and, unless overridden, ignores the acknowledgement's text.
 */
#include "game/net/lobby/ChannelPacket.h"

namespace Network {

void ChannelPacket::SetRequestObject_String(const String& text) {
    // The list starts null; one that has entries keeps them except for the first.
    if (RequestObjects.IsEmpty()) RequestObjects = List<Any>::Filled(1);
    RequestObjects[0] = text;
}

void ChannelPacket::SetResponseJsonText(const String& jsonText) {}

} // namespace Network
