#pragma once

#include "engine/object/Any.h"
#include "game/core/bus/MessageID.h"

/// A message to be sent later: once a scene or a screen stands, or by the relay.
class Msg_DeliveryData : public Object {
public:
    Msg_DeliveryData(MessageID sendMessageID, const Any& sendMessageData = nullptr)
        : SendMessageID(sendMessageID), SendMessageData(sendMessageData) {}

    MessageID SendMessageID;
    Any SendMessageData;
};
