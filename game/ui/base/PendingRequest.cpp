/*
 * Ties one packet to its two callbacks by listening for network answers only while the request is
 * open. Send stores everything and starts listening, and OnResponse stops listening, clears the
 * state and runs one callback.
 */
#include "game/ui/base/PendingRequest.h"

#include "game/core/bus/MessageManager.h"
#include "game/net/Packet_Base.h"

namespace {

constexpr MessageID Responses[] = {MessageID::Response_Net_Packet, MessageID::Response_Net_Error};

} // namespace

bool PendingRequest::Send(const Ref<Network::Packet_Base>& packet, const Callback<void()>& onAnswer,
                          const Callback<void()>& onError, Timing timing) {
    if (IsOpen()) return false;
    _packet = packet;
    _onAnswer = onAnswer;
    _onError = onError;
    // Listening starts before sending, because with Timing::AtOnce the message is delivered during
    // the call.
    for (const MessageID response : Responses)
        MessageManager::Instance()->AddListener(response, {this, &PendingRequest::OnResponse});
    SendTimed(timing, MessageID::Request_Net_Packet, packet);
    return true;
}

bool PendingRequest::IsOpen() const {
    return bool(_packet);
}

void PendingRequest::OnResponse(MessageID msgID, const Any&, const Any& data) {
    // Compares the packet object itself, so another packet of the same class does not match.
    if (!IsOpen() || data.AsObject() != _packet) return;
    for (const MessageID response : Responses)
        MessageManager::Instance()->RemoveListener(response, {this, &PendingRequest::OnResponse});

    // Closed first, so that the callback may send the next request.
    const Callback<void()> outcome = msgID == MessageID::Response_Net_Packet ? _onAnswer : _onError;
    _packet = nullptr;
    _onAnswer = _onError = nullptr;
    outcome();
}
