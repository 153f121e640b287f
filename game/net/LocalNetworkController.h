#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class Data_User;

namespace Network {
class HeroInfo;
class Packet_HeroConsumable;
} // namespace Network

/// Answers a `Request_LocalNet_Packet` on the device, by the server's rules, and changes the player's data at once.
/// That is for level-up potions, which are shown tap by tap and sent to the server together. If the server
/// refuses them, the character and the potions are put back.
class LocalNetworkController : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// The answer has no `hero` for a character that the player does not know.
    void FeedPotions(const Ref<Network::Packet_HeroConsumable>& packet);
    void TakeBack();

    Ref<Data_User> _userData;
    // By their ids, as the server last knew them.
    Map<int, Ref<Network::HeroInfo>> _heroesBefore;
    Map<int, int> _potionsBefore;
};
