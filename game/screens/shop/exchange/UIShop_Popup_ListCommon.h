#pragma once

#include "game/screens/shop/exchange/ExchangeLists.h"

class Data_Guild;

/// The coin shop of an arena, the guild or an event. `Event_Shop_Popup_Set_Type` says which; the guild's then waits for
/// `Event_Shop_Popup_Set_Guild`.
class UIShop_Popup_ListCommon : public ExchangeList {
public:
    Ref<Label> TMP_Title;
    UIShopWindow_Trade_ListCommon_TradeType Type = UIShopWindow_Trade_ListCommon_TradeType::Arena;

    void SetListInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void SetType(UIShopWindow_Trade_ListCommon_TradeType type);

    Ref<Data_Guild> _guildData;
    int _curGuildLevel = 1;
};

/// One shape of a guild level's tab.
class UIShopWindow_Guild_Tap_Condition : public MessageListener {
public:
    enum class Type_Condition { On, Off, Disable };

    Ref<GameObject> On;
    Ref<GameObject> Off;
    Ref<GameObject> Disable; // lies over `Off`

    void SetCondition(Type_Condition condition);
};

/// The tab of the goods that need one guild level.
class UIShopWindow_Guild_Tap : public MessageListener {
public:
    class LevelTapInfo : public Object {
    public:
        int Level = 0;
        bool IsFirst = false;
        bool IsEnd = false; // never along with `IsFirst`
    };

    List<Ref<UIShopWindow_Guild_Tap_Condition>> Taps; // for the first tab, one in the middle, and the last
    List<Ref<Label>> TMPs_Level;
    Ref<Button> Button_Tap;

    /// The first tab starts as the chosen one.
    void SetTapInfo(const Ref<LevelTapInfo>& info, const Ref<Data_Guild>& guildData);

    /// Locks the tab while the guild is below its level.
    void SetGuildInfo(const Ref<Data_Guild>& guildData);
    void OnClickTab();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowChosen(bool chosen);

    Ref<LevelTapInfo> _info;
    Ref<Data_Guild> _guildData;
    Ref<UIShopWindow_Guild_Tap_Condition> _curTap;
    bool _isDiable = false;
};

/// Of the whole shop: makes the tabs of the guild's, and closes it for a player who is no longer a member.
class UIShopWindow_Trade_GuildTapCreate : public UIBase {
public:
    Template Tap;
    Ref<GameObject> ParentTap;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateTaps();
    void FollowGuild();

    bool _isCreated = false;
    List<Ref<UIShopWindow_Guild_Tap>> _listTap;
    Ref<Data_Guild> _guildData;
};
