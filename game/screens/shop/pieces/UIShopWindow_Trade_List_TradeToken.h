#pragma once

#include "engine/math/Color.h"
#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListHorizontal.h"

class Image;
class Label;
class Sprite;

// The ways to the popup in which spare copies of characters become tokens.

class UIShop_Button_TradeTokken : public PopupButton<UIShop_Button_TradeTokken, WindowUIName::ShopTokenTradePopup> {};

/// An entry for each grade's token.
class UIShopWindow_Trade_List_TradeToken : public UIListHorizontal {
protected:
    void AwakeImpl() override;
};

class UIShopWindow_Trade_List_Item_TradeToken : public UIListItemBase {
public:
    Ref<Image> Image_Background;
    Ref<Image> Image_Mark;
    // From the lowest grade.
    List<Color> Colors_Back;
    List<Ref<Sprite>> Sprites_Mark;
    Ref<Label> TMP_Name;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};
