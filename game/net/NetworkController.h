#pragma once

#include "game/core/bus/MessageListener.h"

class HttpRequest;

namespace Network {
class Packet_Base;
}

/// Talks HTTP to the game server. Packets posted with `Request_Net_Packet` leave one at a time, in order, and come back
/// as `Response_Net_UserDataUpdate` and then `Response_Net_Packet`, or as `Response_Net_Error`.
class NetworkController : public MessageListener {
public:
    struct RequestBody_ {
        String encrypted;
    };

    struct ResponseBody_ {
        int status = -1;
        String encrypted;
    };

    static constexpr int ServerType_Live = 0;
    static constexpr int ServerType_Beta = 1;
    static constexpr int ServerType_Alpha = 10;

    /// Off, `Packet_Login` and those that follow it are answered from samples, and all others not at all.
    bool NetworkMode = true;

    static String Server_Live();
    static String Server_Beta();
    static String Server_Alpha();

    /// The one that belongs to `GameDefine::ServerType`.
    static String ChooseAddress(const String& live, const String& beta, const String& alpha);

    /// As screens show the game's version: with a letter behind it on the beta and alpha servers.
    static String GetVersionText();

    static String UserID();
    static String Credential();

    /// Forgets who is logged in, so that the next start logs in afresh.
    static void SoftResetUserId();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    static constexpr int _kRetryCount = 5;

    void AskForSetting();
    void ChooseServerType(const String& customData);
    void SetServer(const String& address);

    void SendNextPacket();
    void ForgetPackets();
    Task Serve(Ref<Network::Packet_Base> packet);
    Task HttpRequest(Ref<Network::Packet_Base> packet);
    Task LocalRequest(Ref<Network::Packet_Base> packet);
    Ref<::HttpRequest> MakeRequest(const String& url, const Ref<Network::Packet_Base>& packet) const;

    /// Gives the result code, and fills the packet's answer or the text of a maintenance.
    int ReadAnswer(const Ref<::HttpRequest>& answer, const Ref<Network::Packet_Base>& packet, Out<String> message);
    String Decipher(const String& encrypted) const;
    String ReadMaintenanceMessage(const String& encrypted) const;

    void ResponseCallback(int status, const Ref<Network::Packet_Base>& packet, const String& message);
    void ReportSuccess(const Ref<Network::Packet_Base>& packet);
    void ReportMaintenance(const String& message);
    void ShowMaintenance() const;
    void ReportLack(MessageID dialog, const Ref<Network::Packet_Base>& packet);
    void ReportError(int code, const Ref<Network::Packet_Base>& packet);
    void ReportLostConnection();

    Bytes _encryptionIV = Bytes::Filled(16);
    String _currentPlayStageToken = "";
    String _sereverAPIURL = "";
    bool _init = true; // off while the setting that chooses the server type is awaited
    bool _errorPopupEnable = true;
    bool _serverMaintenance = false;
    String _maintenanceText;
    bool _connectionLost = false;
    bool _enable = true;
    Ref<Network::Packet_Base> _currentPacket;
    List<Ref<Network::Packet_Base>> _packetQueue;
    TaskHandle _serving;
};
