#pragma once

#include "game/screens/shop/UIShopWindow.h"

class UIShopWindow_SpecialTrade_List;
class UIShopWindow_Trade_ListGradeCommon;

/// All exchanges in one window with tabs of its own. It opens on the random shop.
class UIShopWindow_Trade : public UIShopWindowBase {
public:
    enum class TradeTab { Token, Arena, Guild, Random, Trade };
    enum class GradeSort { N, R, SR, SSR, UR };

    List<Ref<GameObject>> ListTrade; // in the order of the tabs; any may be none

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowTab(int tab);

    ForcedSwitch _isForceChange;
    List<bool> _isListSet;
};

class UIShopWindow_Trade_Tab : public ShopTabButton {
public:
    UIShopWindow_Trade::TradeTab Tap = UIShopWindow_Trade::TradeTab::Token;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    UIShopWindow_Trade::TradeTab _curTap = UIShopWindow_Trade::TradeTab::Token;
    ForcedSwitch _isForceChange;
};

/// Chooses the grade whose tokens are traded.
class UIShopWindow_Trade_Sort : public ShopTabButton {
public:
    UIShopWindow_Trade::GradeSort Sort = UIShopWindow_Trade::GradeSort::N;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    UIShopWindow_Trade::GradeSort _curSort = UIShopWindow_Trade::GradeSort::N;
};

// These two build their list once; from then on it follows the player's data by itself.

/// The tab of the exchanges for tokens.
class UIShopWindow_Token : public UIShopWindowBase {
public:
    Ref<UIShopWindow_Trade_ListGradeCommon> List;

protected:
    void OnEnable() override;

private:
    bool _isInit = false;
};

/// The tab of the exchanges of items for items.
class UIShopWindow_SpecialTrade : public UIShopWindowBase {
public:
    Ref<UIShopWindow_SpecialTrade_List> List;

protected:
    void OnEnable() override;

private:
    bool _isInit = false;
};
