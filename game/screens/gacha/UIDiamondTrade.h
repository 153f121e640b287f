#pragma once

#include "game/core/messages/GoodsMessages.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"

class Label;
class UICommonRewardSlot;

/// What the exchange popup is opened for: it exchanges the paid diamonds, does what needed them, and closes.
class UIDiamondTrade_Base : public MessageListener {
public:
    void Set(const Ref<Msg_DiamondTradeInfo>& info, int needPDimond, const Ref<Data_User>& userData);
    virtual String GetNoticeText() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    virtual void SetImpl();

    /// The request for which the diamonds are meant.
    virtual Ref<Network::Packet_Base> MakeAction() const = 0;
    String FormatNotice(const String& key) const;

    Ref<Msg_DiamondTradeInfo> _info;

private:
    void Exchange();
    void Act();

    int _needPDimond = 0;
    Ref<Data_User> _userData;
    bool _exchanged = false;
    Ref<PendingRequest> _request = New<PendingRequest>();
};

class UIDiamondTrade_Gacha : public UIDiamondTrade_Base {
public:
    String GetNoticeText() const override;

protected:
    Ref<Network::Packet_Base> MakeAction() const override;
};

/// The slot is the one under `UnlockProductionSlotIndex` in the store of the screens' state.
class UIDiamondTrade_ProductionSlot : public UIDiamondTrade_Base {
public:
    String GetNoticeText() const override;

protected:
    Ref<Network::Packet_Base> MakeAction() const override;
};

/// Offers to make up a lack of diamonds from the paid ones.
class UIDiamondTrade : public UIBase {
public:
    using Type_Trade = Msg_DiamondTradeInfo::Type_Trade;

    Ref<UICommonRewardSlot> FromItem;
    Ref<UICommonRewardSlot> ToItem;
    Ref<Label> FromItemName;
    Ref<Label> ToItemName;
    Ref<Label> Notice;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Attach(Type_Trade type);
    void Show(const Ref<Msg_DiamondTradeInfo>& info);

    Ref<UIDiamondTrade_Base> _currentTrade;
};

class UIDiamondTrade_Button_Ok : public SendButton<UIDiamondTrade_Button_Ok, MessageID::Event_DiamondTrade_Ok> {};
class UIDiamondTrade_Button_No : public SendButton<UIDiamondTrade_Button_No, MessageID::Event_DiamondTrade_No> {};
