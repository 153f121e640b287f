#pragma once

#include "game/ui/controls/SendButton.h"

class Data_Guild;
class Label;
class UIGuild_ListHistory;
class UIGuild_ListMission;
class UIGuild_PublicMission;
class UIProgressBarBase;

/// The hall of the player's own guild, from which all that a member does is reached.
class UIGuild_JoinedWIndow : public UIBase {
public:
    Ref<Label> GuildName;
    Ref<Label> GuildNotice;
    Ref<Label> GuildLevel;
    Ref<Label> GuildExp;
    Ref<UIProgressBarBase> ExpProgress;
    Ref<Button> ButtonGuildInfo;
    Ref<UIGuild_ListMission> MissionList;
    Ref<UIGuild_PublicMission> PublicMission;
    Ref<UIGuild_ListHistory> HistoryList;

    /// Also opens the shop, if that was asked for before the guild was known.
    void SetGuildData(const Ref<Data_Guild>& guild);
    void SetGuildInfo(const Ref<Data_Guild>& guild);
    void SetUserInfo(const Ref<Data_User>& userData);
    void OnClickGuildInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnDonated(int contribution);
    void OnTotalExp(int totalExp);
    void OpenInfo();
    void OpenShop();

    Ref<Data_Guild> _dataGuild;
    bool _shopIsDue = false;
};

class UIGuild_Button_Donation : public PopupButton<UIGuild_Button_Donation, WindowUIName::GuildDonation> {};
class UIGuild_Button_GuildShop : public SendButton<UIGuild_Button_GuildShop, MessageID::Call_Guild_Shop> {};
class UIGuild_Button_Request : public SendButton<UIGuild_Button_Request, MessageID::Call_Guild_Request, 0> {};

/// Shows the kinds of rewards for dropping in; how much of each depends on how many do.
class UIGuild_Button_AttendanceRewardInfo : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// Shows the reward for all the day's missions.
class UIGuild_Button_PersonalRewardInfo : public UIButtonBase {
public:
    static constexpr int Gold = 5000;
    static constexpr int Heart = 30;
    static constexpr int Potion = 1001;
    static constexpr int PotionCount = 1;

protected:
    void OnClickImpl() override;
};
