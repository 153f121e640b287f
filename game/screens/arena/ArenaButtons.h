#pragma once

// The buttons of the arenas' screens.

#include "game/battle/arena/ArenaPart.h"
#include "game/ui/controls/SendButton.h"

/// Asks for other opponents. The day's first times are free.
class UIPvP_Button_ReflashButton : public ArenaPart<UIButtonBase> {
public:
    static constexpr float Delay = 2; // real seconds, until it can be pressed again

    Ref<GameObject> Free;
    Ref<GameObject> Gold;
    Ref<GameObject> Disable;
    Ref<Label> GoldValue;

    void UpdateInfo();

protected:
    void AwakeImpl() override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnClickImpl() override;

private:
    int _cost = 0;
};

class UIPvP_Button_History : public ArenaPart<UIButtonBase> {
protected:
    void OnClickImpl() override;
};

class UIPvP_Button_Ranking : public ArenaPart<UIButtonBase> {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

class UIPvP_Button_PvPShop : public ArenaPart<UIButtonBase> {
protected:
    void OnClickImpl() override;
};

class UIPvP_Button_TeamSetting : public ArenaPart<UIButtonBase> {
public:
    /// The team screen, on that arena's teams. That of the group arena is told `enemy`, unless it is none.
    static void OpenTeams(const Ref<Data_User>& user, bool pvp3vs3, const Any& enemy = nullptr);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

class UIPvP_Button_WeeklyRewardInfo
    : public PopupButton<UIPvP_Button_WeeklyRewardInfo, WindowUIName::PvP_WeeklyReward> {};

/// Does nothing: a grade's reward comes by itself.
class UIPvP_Button_GradeReward : public UIButtonBase {};

class UIPvP3vs3_Button_ReflashButton : public GroupTwin<UIPvP_Button_ReflashButton> {};
class UIPvP3vs3_Button_History : public GroupTwin<UIPvP_Button_History> {};
class UIPvP3vs3_Button_Ranking : public GroupTwin<UIPvP_Button_Ranking> {};
class UIPvP3vs3_Button_Shop : public GroupTwin<UIPvP_Button_PvPShop> {};
class UIPvP3vs3_Button_TeamSetting : public GroupTwin<UIPvP_Button_TeamSetting> {};
class UIPvP3vs3_Button_WeeklyRewardInfo
    : public PopupButton<UIPvP3vs3_Button_WeeklyRewardInfo, WindowUIName::PvP3vs3_WeeklyReward> {};
