#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/dialogs/Dialogs.h"

/// The claiming of a reward: one request at a time, and one dialog with the `rewards` of its answer, even if the entry
/// that was tapped has been replaced by then. Other screens that live on beneath show nothing, and after a refusal the
/// next tap asks again.
///
///     Ref<RewardClaim> _claim = New<RewardClaim>();
///
///     _claim->Send(New<Network::Packet_StageMission>(id));
class RewardClaim : public Object {
public:
    /// Does nothing while the last claim is open. The player's data is current in `onGranted`.
    template <class Packet>
    void Send(const Ref<Packet>& packet, const Callback<void()>& onGranted = nullptr) {
        _request->Send(packet, {this, [self = RefBase(this), packet, onGranted] {
                                    ShowRewards(packet->Response->rewards, false, Timing::AtOnce);
                                    onGranted();
                                }});
    }

private:
    Ref<PendingRequest> _request = New<PendingRequest>();
};
