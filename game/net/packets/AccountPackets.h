/*
 * Describes the requests that sign a player in and out, each as a packet with its ID, HTTP method
 * and path. The caller fills the Request, which exists from the start, and the Response stays null
 * until an answer is set. The account packets share AccountInfo as their answer, while the login
 * itself brings the UserInfo.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/AccountInfo.h"
#include "game/net/records/UserInfo.h"

namespace Network {

class Packet_Guest : public Packet<Packet_Guest> {
public:
    struct Request_Guest : Packet_Base::Request {
        String account_id = "";
    };

    Packet_Guest() : Packet(PacketID::Guest, "POST", "/accounts/guest") {}
    // Overridden to log a refusal once the answer has been read.
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Request_Guest> Request = New<Request_Guest>();
    Ref<AccountInfo> Response;
};

// Unlike the other two account packets, it has no override, so a refusal is not logged here.
class Packet_AccountCorvane : public Packet<Packet_AccountCorvane> {
public:
    struct Request_AccountCorvane : Packet_Base::Request {
        String sessionid = "";
        String token = "";
    };

    Packet_AccountCorvane() : Packet(PacketID::AccountCorvane, "POST", "/accounts/corvane") {}

    Ref<Request_AccountCorvane> Request = New<Request_AccountCorvane>();
    Ref<AccountInfo> Response;
};

class Packet_AccountNimbla : public Packet<Packet_AccountNimbla> {
public:
    struct Request_AccountNimbla : Packet_Base::Request {
        String sessionid = "";
        String token = "";
    };

    Packet_AccountNimbla() : Packet(PacketID::AccountNimbla, "POST", "/accounts/accountlogin") {}
    void SetResponseJsonText(const String& jsonText) override;

    Ref<Request_AccountNimbla> Request = New<Request_AccountNimbla>();
    Ref<AccountInfo> Response;
};

class Packet_Login : public Packet<Packet_Login> {
public:
    struct Request_Login : Packet_Base::Request {
        String platform = "";
        String os = "";
        String device = "";
    };

    Packet_Login() : Packet(PacketID::Login, "POST", "/user/login") {}

    Ref<Request_Login> Request = New<Request_Login>();
    Ref<UserInfo> Response;
};

class Packet_UserLogout : public Packet<Packet_UserLogout> {
public:
    // Has no fields because nothing is read from the answer to a logout.
    struct Encrypted : Object {};

    Packet_UserLogout() : Packet(PacketID::UserLogout, "POST", "/user/logout") {}
    bool QuitsGame = true; // when it is answered
    Ref<Encrypted> Response;
};

} // namespace Network
