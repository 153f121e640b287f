#pragma once

#include "game/ui/base/UIBase.h"

class Label;

/// The bar with what the player holds: gold, both kinds of diamonds, and the hearts, whose place an arena's tickets
/// take while that arena is open. It stays empty until a screen has been shown.
class UIUserCurrency : public UIBase {
public:
    enum class Type { Normal, PvP, PvP3vs3 };

    static constexpr char ActivePointColor[] = "#E7759E"; // of a full count of hearts

    Ref<GameObject> GoldWindow;
    Ref<GameObject> DiamondWindow;
    Ref<GameObject> PDiamondWindow;
    Ref<GameObject> ActivePointWindow;
    Ref<GameObject> PvPTicketWindow;
    Ref<GameObject> PvP3vs3TicketWindow;
    Ref<Label> Gold;
    Ref<Label> Diamond;
    Ref<Label> PDiamond;
    Ref<Label> ActivePoint;
    Ref<Label> PvPTicket;
    Ref<Label> PvP3vs3Ticket;
    Ref<Label> ActivePointTime; // until the next heart
    Ref<GameObject> OnlyDev;    // may be none

    void UpdateUI();
    void SetActivePoint(int currentHeart, int max, int remainingTime);
    void SetGold(int gold);
    void SetDiamond(int cash);
    void SetPDiamond(int pcash);
    void SetPvPTicket(int ticket);
    void SetPvP3vs3Ticket(int ticket);
    /// On the developers' server, opens their page.
    void OnClick();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void FollowTrade(const Any& offer);
    void ShowHearts();

    float _second = 0; // since the hearts were last shown
    Type _type = Type::Normal;
};
