#pragma once

#include "game/ui/base/UIBase.h"

class Animator;
class Button;
class Image;
class Label;
class Table_Shop;
class UICommonRewardSlot;

/// Presents a product that has been paid for. When it goes, the locker and the counts of purchases are fetched anew.
class UIShop_Result_List : public UIBase {
public:
    Ref<Label> TMP_Name;
    List<Ref<Image>> Image_Goods;
    Ref<Transform> Parent; // with a `UIShop_Result_List_Item` for each of a product's eight slots
    Ref<GameObject> Slot;  // not used
    Ref<GameObject> LockerButton;
    Ref<Button> Button_Locker;
    Ref<Button> Button_Exit;
    Ref<GameObject> Buttons; // shown once the animator has played
    Ref<::Animator> Animator;

    void SetGoodsInfo(const Ref<Table_Shop>& shopInfo);

    /// The opening clip calls it.
    void ShowItems();
    void OnClickLocker();
    void OnClickExit();

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    bool _isFirst = false; // bought outside the shop
    bool _isDoubled = false;
    bool _animationPlay = true;
    Ref<Table_Shop> _shopInfo;
};

class UIShop_Result_List_Item : public MessageListener {
public:
    Ref<UICommonRewardSlot> Slot;
    Ref<Image> Image_SubDays; // marks what is delivered every day

    void Set(int type, int id, int count, int index);
};
