#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Table_Shop;
class UICommonRewardSlot;

namespace Network {
class RewardInfo;
class VaultInfo;
} // namespace Network

/// The popup that lists what a product holds and sells it, or what an entry of the locker holds and collects it.
class UIShopDetail_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 88;
    static constexpr float SlotStart_Y = -30;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 52;
    static constexpr int ListLine = 1;

    Ref<GameObject> BuyButton; // holds `Button_Cancel` and `Button_Ok`
    Ref<GameObject> GetButton; // holds `Button_Get`
    Ref<Image> Image_Icon;
    Ref<Button> Button_Cancel;
    Ref<Button> Button_Ok;
    Ref<Button> Button_Get;
    Ref<Button> Button_Detail; // only clicks; may be none
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Cost;
    Ref<UICommonRewardSlot> Dia;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowProduct(const Ref<Table_Shop>& product);
    void ShowVault(const Ref<Network::VaultInfo>& vault);
    void ShowHeader();
    void ShowGoods(const List<Ref<Network::RewardInfo>>& goods, bool doubled);

    void Buy();
    void Collect();
    void Close();

    Ref<Table_Shop> _info; // none for an entry of the locker that the table does not know
    Ref<Network::VaultInfo> _vault;
    Ref<PendingRequest> _purchase = New<PendingRequest>();
    bool _isSold = false;
    bool _isInFront = false; // an item's popup may lie on it
    bool _closed = false;
};

class UIShopDetail_List_Item : public UIListItemBase {
public:
    static constexpr float EventPositionY = -10; // makes room for the mark

    class ProductionInfo : public Object {
    public:
        int ID = 0;
        int Type = 0; // an `ID_Currency`
        int Amount = 0;
        bool DoubleEvent = false;
    };

    Ref<UICommonRewardSlot> Slot;
    Ref<Label> TMP_Name;
    Ref<GameObject> DoubleEvent;
    Ref<Transform> ItemWindow;

    void UpdateInfo() override;
};

/// Leaves a popup that tells of a lack of diamonds, and the product below it, for the shelf of supplies.
class UIShop_Lack_Popup_Button : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
