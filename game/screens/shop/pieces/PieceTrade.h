#pragma once

#include "engine/math/Color.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListVertical.h"

class Data_Character_Zovurari;
class Image;
class Label;
class Sprite;
class Toggle;

// The popup in which spare copies of characters become tokens. Its two lists hold the very same records.

/// The copies that the player has.
class UIShopTrade_List_HasPiece : public UIListVertical {
public:
    static constexpr float SlotStart_X = 58.2f;
    static constexpr float SlotStart_Y = -58.3f;
    static constexpr float SlotSpace_X = 118.8f;
    static constexpr float SlotSpace_Y = 118.7f;
    static constexpr int ListLine = 3;

    // As the device keeps a check box.
    static constexpr int ToggleNotSet = 0;
    static constexpr int ToggleOff = 1;
    static constexpr int ToggleOn = 2;

    class PieceInfo : public Object {
    public:
        Ref<Data_Character_Zovurari> CharData;
        int ID = 0;
        int OriAmount = 0;
        int CurAmount = 0; // not set aside

        int SetAside() const;
    };

    List<Ref<Toggle>> Toggle_Grade; // whether "add all" takes R, SR and SSR
    Ref<Button> Button_AllAdd;
    Ref<GameObject> AllAddDIm;

    void SetListInfo();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    void LoadToggle(int index);
    void UpdateAllAddButton();
    void AddAll();
    void ReleaseAll();

    List<Ref<PieceInfo>> _listPiece;
};

/// The copies that are set aside, and the trade.
class UIShopTrade_List_AddPiece : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 58.2f;
    static constexpr float SlotStart_Y = -52.6f;
    static constexpr float SlotSpace_X = 105.4f;
    static constexpr float SlotSpace_Y = 0;
    static constexpr int ListLine = 1;

    Ref<GameObject> InfoText; // while there are none
    Ref<GameObject> OnButton; // holds `Button_Trade`
    Ref<GameObject> OffButton;
    Ref<Label> TMP_AddAmount;
    Ref<Button> Button_AllRelease;
    Ref<GameObject> DimAllRelease;
    Ref<Button> Button_Trade;

    // Not used.
    Ref<Label> TMP_TokenName;
    List<Ref<Sprite>> Sprits_Mark;
    List<Ref<Sprite>> Sprits_Frame;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// Takes the record in, or out when none of its copies are set aside.
    void Place(const Ref<UIShopTrade_List_HasPiece::PieceInfo>& piece);
    void Clear();
    void Refresh();
    int CountTokens() const;
    void ReleaseAll();
    void Trade();

    List<Ref<UIShopTrade_List_HasPiece::PieceInfo>> _listPiece; // in the order in which they came
    Ref<PendingRequest> _trade = New<PendingRequest>();
};

/// A tap sets one copy aside.
class UIShopTrade_List_ItemHasPiece : public UIListItemBase {
public:
    Ref<Image> Image_GradeMark;
    Ref<Image> Image_Frame;
    Ref<Image> Image_Portrait;
    Ref<Label> TMP_Amount;
    Color Color_AmountZero;
    // From R on; N has neither.
    List<Ref<Sprite>> Sprites_Mark;
    List<Ref<Sprite>> Sprites_Frame;
    Ref<GameObject> Selected;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// A tap gives one copy back.
class UIShopTrade_List_ItemAddPiece : public UIListItemBase {
public:
    Ref<Image> Image_Frame;
    Ref<Image> Image_Portrait;
    Ref<Label> TMP_Amount;
    List<Ref<Sprite>> Sprites_Frame; // from R on

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

/// Announces "add all" without any records, which only redraws the row.
class UIShopTrade_Button_AllAdd : public UIButtonBase {
public:
    Ref<GameObject> Dim;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};
