#pragma once

#include "game/ui/base/UIBase.h"
#include "game/ui/navigation/ScreenTabs.h"

class Label;
class UICommonRewardSlot;

/// How much the player has of what a shop takes. It follows the shop, and the exchange that was opened last.
class UIShop_CommonToken : public UIBase {
public:
    Ref<UICommonRewardSlot> Slot;
    Ref<Label> TMP_Count;
    UIShopWindow_Trade_ListCommon_TradeType Type = UIShopWindow_Trade_ListCommon_TradeType::Arena;

    void SetTokenInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};

/// The player's tokens of all grades, and coins.
class UIShop_Tokens : public UIBase {
public:
    List<Ref<Label>> TMPs_TokenAmount; // from the lowest grade
    // Either may be none.
    Ref<Label> TMP_TokenArena;
    Ref<Label> TMP_TokenGuild;

    void SetTokenAmount();

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;
};
