#pragma once

#include "game/core/bus/MessageListener.h"

class Data_User;

namespace Network {
class Packet_HeroConsumable;
}

/// Answers a `Request_LocalNet_Packet` on the device, by the server's rules, and changes the player's data at once.
/// That is for level-up potions, which are shown tap by tap and sent to the server together.
class LocalNetworkController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// The answer has no `hero` for a character that the player does not know.
    void FeedPotions(const Ref<Network::Packet_HeroConsumable>& packet);

    Ref<Data_User> _userData;
};
