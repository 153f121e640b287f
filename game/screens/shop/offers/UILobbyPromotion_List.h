#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Table_Repeat_goods;

namespace Network {
class SubscriptionInfo;
}

/// The packages that deliver every day: those with a delivery that waits, those in the locker, those that have
/// delivered today, and those that the shop sells. While it is open, the entries keep their places.
class UILobbyPromotion_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 348.4f;
    static constexpr float SlotStart_Y = -75;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 142;
    static constexpr int ListLine = 1;

    class SubscriptionInfo : public Object {
    public:
        Ref<Table_Repeat_goods> GoodsInfo;
        Ref<Network::SubscriptionInfo> SubsInfo; // none unless it runs
        bool IsUnAcquiredLocker = false;
    };

    void InitList();

    /// Without `reset` the list stays where it is scrolled to.
    void CreateSlots(const List<Ref<SubscriptionInfo>>& infoList, bool reset);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void AddRunning(bool hasReward);
    void AddFromLocker();
    void AddFromShop();
    /// Nothing for an id without a row.
    void Add(int goodsID, const Ref<Network::SubscriptionInfo>& subscription, bool isInLocker);

    List<Ref<SubscriptionInfo>> _listSubsInfo;
};

/// A tap on one that runs asks for today's delivery.
class UILobbyPromotion_List_Item : public UIListItemBase {
public:
    Ref<Image> Image_Icon;
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Explain;
    Ref<Label> TMP_LeftTime;

    // One of these is shown.
    Ref<GameObject> Reward;
    Ref<GameObject> Locker;
    Ref<GameObject> Shop;
    Ref<GameObject> Complete;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    Ref<PendingRequest> _claim = New<PendingRequest>();
};
