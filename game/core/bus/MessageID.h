#pragma once

/// What a message on the bus is about; messages.txt lists them all, with their payloads.
///
/// `Call_` asks a component to do something, `Event_` tells that something has happened, `Request_` hands a request to
/// a channel and `Response_` carries its answer.
enum class MessageID {
#include "MessageNames.inc"
};
