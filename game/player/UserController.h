#pragma once

#include "engine/text/DateTime.h"
#include "game/core/bus/MessageListener.h"
#include "game/tables/Type_Achievement.h"

#include <optional>

class Data_User;

namespace Network {
class AccountInfo;
class GuildPacket_Base;
class HeroInfo;
class ItemInfo;
class Packet_Base;
class Packet_Login;
class ServerSetting;
class SubscriptionInfo;
class UserInfo;
class UserInfoRewardRelated;
} // namespace Network

/// Owns the player's data: logs in, and applies each of the server's answers before the screens hear of it. A frame
/// after an answer it posts `Event_InfoUpdate_UserData`.
class UserController : public MessageListener {
public:
    Ref<Data_User> UserData;
    Ref<Network::UserInfo> UserInfo; // the last answer to a login

    UserController();
    static Ref<UserController> Instance();

    // The first two obtain an account, and go on to the third. That ends with `Event_Login_SyncEnd`.
    void NimblaLogin();
    void GuestLogin();
    void NetLogin();

    /// Counts today among the days with a login, unless that has been done.
    void CheckDays();
    /// Asks for a name like "Test0042".
    void ChangeTempName();

    /// Applies the balances of an answer. A number without a value and an empty list change nothing.
    void SetReward(const Ref<Network::UserInfoRewardRelated>& userInfoReward);
    void SetReward(std::optional<int> gold, std::optional<int> cash, std::optional<int> pcash,
                   std::optional<int> pvpTicket, std::optional<int> pvp3vs3Ticket, std::optional<int> heart,
                   std::optional<int> heart_next_regen_seconds, const List<Ref<Network::HeroInfo>>& updated_heroes,
                   const List<Ref<Network::ItemInfo>>& items, const List<int>& enchantIDs,
                   const List<Ref<Network::SubscriptionInfo>>& subscriptions, std::optional<int> guildCoin,
                   std::optional<int> arena_coin, std::optional<int> grouparena_coin, const List<int>& wallpaperIDs);

    /// Counts along with the server, which sends its counts only when asked. Most types count one, whatever `value` is;
    /// for the others it is an amount, the new total, or with `StageClearCheck` the id of the stage won.
    void UpdateLocalAchievement(Type_Achievement achievementType, int value);

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFocus(bool focusStatus) override;

private:
    void ApplyAnswer(const Ref<Network::Packet_Base>& packet);

    // One for each file of answers/. Each leaves alone what is not its own.
    void OnMessage_Guild(MessageID msgID, const Any& sender, const Any& data);
    void OnPacket_Workshop(const Ref<Network::Packet_Base>& packet);
    void OnPacket_ZovurariManagement(const Ref<Network::Packet_Base>& packet);
    void OnPacket_PvP(const Ref<Network::Packet_Base>& packet);
    void OnPacket_PvP3vs3(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Achievement(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Shop(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Gacha(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Event(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Account(const Ref<Network::Packet_Base>& packet);
    void OnPacket_Stage(const Ref<Network::Packet_Base>& packet);
    void OnGuildAnswer(const Ref<Network::GuildPacket_Base>& request);

    // These three give false when the answer has stopped the player.
    bool ApplyLoginAnswer(const Ref<Network::Packet_Base>& packet);
    bool JudgeSetting(const Ref<Network::ServerSetting>& setting);
    bool AcceptAccount(const Ref<Network::AccountInfo>& account, bool needsCredential);
    void StoreAccount(const Ref<Network::AccountInfo>& account);
    void OnLogin(const Ref<Network::Packet_Login>& packet);
    void CountLoginDay();
    void ContinueLogin(const Ref<Network::Packet_Base>& answered);

    void RefreshOnResume(bool isNewDay);
    void FollowServersDay();
    void ResetSession();
    void LogOutWithoutQuitting();

    DateTime _serversDay;        // on which the missions were counted and the calendars read
    bool _loginProgress = false; // between the login's answer and the last of the data that follows it
    bool _login = false;
    bool _init = false; // the logo is over: from now on a setting is judged
};
