#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/player/rewards/Type_ContentNotice.h"
#include "game/ui/badges/NoticeFlags.h"
#include "game/ui/badges/Type_ContentWarningNotice.h"

class Data_Guild;
class Data_User;
class Table_Shop;
enum class Type_ShopPlace;

namespace Network {
class LustrelPassContentInfo;
}

/// Works out after every change of the player's data where something waits, and tells the badges. It always hands out
/// the same two records.
class ContentNoticeController : public MessageListener {
public:
    class ContentNoticeInfo : public NoticeFlags<Type_ContentNotice> {};
    class ContentNoticeWarningInfo : public NoticeFlags<Type_ContentWarningNotice> {};

    // The last account level of each premium package.
    static constexpr int AccountPackegeLimit1 = 30;
    static constexpr int AccountPackegeLimit2 = 70;
    static constexpr int AccountPackegeLimit3 = 100;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void IndexShopGoods();
    void UpdateAll();
    void Broadcast();

    // In ContentNoticeController_Notices.cpp.
    void UpdateNoticeInfo();
    void UpdateSearchNotices();
    void UpdateArenaNotices();
    void UpdateStoryNotices();
    void UpdateWaitingMembers();
    void UpdateShopNotices();
    void UpdateEventNotices();
    void UpdateEventGoalUser(int goalDay, const List<int>& goal_ids);

    // In ContentNoticeController_Warnings.cpp.
    void UpdateWarningNoticeInfo();

    Ref<Data_User> _userData; // the first that was delivered
    Ref<Data_Guild> _guildData;
    Ref<ContentNoticeInfo> _noticeInfo = New<ContentNoticeInfo>();
    Ref<ContentNoticeWarningInfo> _noticeWarningInfo = New<ContentNoticeWarningInfo>();
    Map<Type_ShopPlace, List<Ref<Table_Shop>>> _shopInfo;         // empty until the title is shown
    Ref<Network::LustrelPassContentInfo> _lustrelPassContentInfo; // none until the pass has been fetched
};
