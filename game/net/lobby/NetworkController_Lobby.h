#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Guild;
class Data_User;
class SocketIO;

namespace Network {
class ChannelPacket;
class GuildPacket_Base;
} // namespace Network

/// The lobby channel: one Socket.IO connection that carries the guild's requests and the server's pushes.
///
/// One guild request and one lobby request can be open at a time; another of the kind is dropped meanwhile. An open
/// one keeps the player from acting until it ends in a message with its packet, or is overdue. Then it only stays open,
/// since a late answer still counts.
class NetworkController_Lobby : public MessageListener {
public:
    static String Server_Live();
    static String Server_Beta();
    static String Server_Alpha();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// True also while a lost connection is being made anew.
    bool HasConnection() const;
    void AskForToken();
    void Connect(const String& token);
    void ListenToPushes();

    void Send(const Ref<Network::ChannelPacket>& packet);
    void LetPlayerGoOn(const Ref<Network::ChannelPacket>& overdue);
    void Drop(const Ref<Network::ChannelPacket>& packet, const Ref<Network::ChannelPacket>& open);
    void OnCallback(const Ref<Network::ChannelPacket>& packet, const String& payload);

    /// Fills in the packet's code and answer, and gives the acknowledgement's values. Throws if it cannot be read.
    List<Any> ReadAcknowledgement(const Ref<Network::ChannelPacket>& packet, const String& payload);
    void ReportSuccess(const Ref<Network::GuildPacket_Base>& packet, const List<Any>& values);
    void ReportRefusal(const Ref<Network::ChannelPacket>& packet);

    // The pushes, each with the arguments of its event.
    void OnGuildInfo(const List<Any>& arguments);
    void OnGoldUpdate(const List<Any>& arguments);
    void OnCashUpdate(const List<Any>& arguments);
    void OnPCashUpdate(const List<Any>& arguments);
    void OnItems(const List<Any>& arguments);
    void OnGroupArenaRating(const List<Any>& arguments);
    void OnVaults(const List<Any>& arguments);
    void OnGuildHistories(const List<Any>& arguments);
    void OnGuildHistory(const List<Any>& arguments);
    void OnGuildRestrict(const List<Any>& arguments);
    void OnGuildTotalExp(const List<Any>& arguments);
    void OnEmergencyMessage(const List<Any>& arguments);
    void OnNoticeMessage(const List<Any>& arguments);
    void OnSetting(const List<Any>& arguments);
    void OnKickoff(const List<Any>& arguments);

    Ref<Data_User> _userData;
    Ref<Data_Guild> _guildData; // refilled in place, so that every screen sees the same guild
    Ref<SocketIO> _lobbySocket;
    Ref<Network::ChannelPacket> _currentPaket;
    Ref<Network::ChannelPacket> _currentGuildPaket;
    bool _isRequestConnect = false;
    String _lobbySocketIOServerUri;
};
