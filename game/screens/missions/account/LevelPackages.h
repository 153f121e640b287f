#pragma once

#include "game/ui/base/UIBase.h"

// The shop's packages that open the premium rewards of the account's levels.

class Button;
class Image;
class Label;
class Table_Shop;

class UIAccountReward_GoodsInfo : public MessageListener {
public:
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Explain;
    Ref<Label> TMP_Cost;
    Ref<Image> Image_Icon;
    Ref<Button> Button_Buy;

    void SetGoodsInfo(const Ref<Table_Shop>& row);
    void OnClickBuy();

private:
    Ref<Table_Shop> _info;
};

/// Offers those that the player does not have, one at a time.
class UIAccountReward_GoodsList : public UIBase {
public:
    Ref<UIAccountReward_GoodsInfo> GoodsInfo;
    Ref<GameObject> AllBuy; // shown when none is left
    Ref<GameObject> Pre;
    Ref<GameObject> Next;
    Ref<Button> Button_Pre;
    Ref<Button> Button_Next;

    void SetUserInfo(const Ref<Data_User>& userData);
    void SetGoodsList();
    void OnClickNext();
    void OnClickPre();

protected:
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void Turn(int steps);

    List<Ref<Table_Shop>> _goodsList;
    int _curIndex = 0;
};
