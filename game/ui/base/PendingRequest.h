#pragma once

#include "engine/object/Callback.h"
#include "game/ui/base/Timing.h"

namespace Network {
class Packet_Base;
}

/// A request of one's own to the game server: one at a time, and open until its answer or its error has come. Answers
/// to the same kind of packet from elsewhere are not taken for it.
///
///     Ref<PendingRequest> _claim = New<PendingRequest>();
///
///     const auto packet = New<Packet_GiftReceive>(id);
///     _claim->Send(packet, Callback(this, [packet] { ShowRewards(packet->Response->rewards); }));
class PendingRequest : public Object {
public:
    /// Does nothing, and gives false, while the last request is open. The player's data is current in `onAnswer`.
    bool Send(const Ref<Network::Packet_Base>& packet, const Callback<void()>& onAnswer,
              const Callback<void()>& onError = nullptr, Timing timing = Timing::NextFrame);

    bool IsOpen() const;

private:
    void OnResponse(MessageID msgID, const Any& sender, const Any& data);

    Ref<Network::Packet_Base> _packet;
    Callback<void()> _onAnswer;
    Callback<void()> _onError;
};
