#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class Animator;
class Button;
class Label;
class Table_Gacha_basic;
class Table_Gacha_custom_group;
class UICommonCharacterSlot;
class UICommonRewardSlot;
class UIProgressBarBase;

namespace Network {
class GachaInfo;
}

/// One banner of the gacha: its picture, what its draws cost, and its buttons.
class UIGacha_Item : public UIBase {
public:
    Ref<GameObject> Controls; // all but the picture; they go as soon as the banner begins to
    Ref<GameObject> Single;
    Ref<GameObject> Multy;
    Ref<Button> Button_Single;
    Ref<Button> Button_Multy;
    Ref<Label> TMP_Single;
    Ref<Label> TMP_Multy;
    Ref<Label> TMP_SingleCost;
    Ref<Label> TMP_MultyCost;
    Ref<UICommonRewardSlot> SingleCostItemSlot;
    Ref<UICommonRewardSlot> MultyCostItemSlot;
    Ref<GameObject> DisCount;
    Ref<Label> TMP_DiscountCost;
    Ref<Label> TMP_DiscoutLeftTime; // always empty
    Ref<Label> TMP_EnableDate;
    Ref<Transform> Image_Banner; // holds the picture, "UIBundle/<gacha_image>"
    Ref<GameObject> Free;        // always hidden

    // The day's free draw, which a video pays for.
    Ref<Button> Button_Ad;
    Ref<GameObject> AdOff; // covers the button once it is used
    Ref<Label> TMP_AdTime;

    Ref<GameObject> Percentage;
    Ref<Button> Button_Percentage;
    Ref<GameObject> Help;
    Ref<Button> Button_Help;

    // A custom gacha, before and after the player has chosen a group.
    Ref<GameObject> CustomSelection;
    Ref<Button> Button_CustomSelection;
    Ref<GameObject> CustomReselection;
    Ref<Button> Button_CustomReselection;
    Ref<GameObject> CustomCharacterInfo;
    Ref<UICommonCharacterSlot> CustomSelectionCharacter;
    Ref<Label> CustomSelectionCharacterName;
    Ref<UIProgressBarBase> CustomProgressBar;
    Ref<Label> CustomProgressValue;

    Ref<Label> TMP_SSRGachaLeftCount; // the draws until the top grade is certain

    /// `netInfo` may be none.
    void SetItemInfo(const Ref<Table_Gacha_basic>& gachainfo, const Ref<Data_User>& user,
                     const Ref<Network::GachaInfo>& netInfo);
    void SetCustomGacha(const Ref<Table_Gacha_custom_group>& groupTable, const Ref<Network::GachaInfo>& netInfo);
    void ResetCustomGacha();

    /// In percent, off ten draws.
    void SetDiscountRate(int discountRate);
    int Get10GachPrice() const;

    /// Where the template has put it.
    float OriPosX() const;

    // Each calls back when the picture's clip is through. Hiding ends with the banner switched off.
    void Show(bool next, const Callback<void()>& callback);
    void Hide(bool next, const Callback<void()>& callback);

    void OnClickSingle();
    void OnClickMulty();
    void OnclickAd();
    void OnClickPercentage();
    void OnClickCustomSelection();
    void OnClickCustomReselection();
    void OnClickHelp();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void ShowPicture();
    void ShowPrices();
    void ShowDraws(const Ref<Network::GachaInfo>& netInfo);
    void ShowDrawsLeft(const Ref<Network::GachaInfo>& netInfo);
    void ShowFreeDraw();
    void CountDownToFreeDraw();
    void ShowTimeToFreeDraw();
    void Animate(bool show, const String& clip, const Callback<void()>& callback);
    void EndAnimation();

    bool HasFreeDraw() const;
    bool HasTicketsForTen() const;

    /// Tells the player if not.
    bool CanPay(int price);
    void NoteDraw(bool byVideo);
    void PlayClick();

    Ref<Table_Gacha_basic> _info;
    Ref<Table_Gacha_custom_group> _customInfo;
    float _curPosX = 0;
    String _curBannerName = "";
    Ref<Animator> _gachaPageAnimation;
    bool _animationPlay = false;
    bool _show = false;
    Callback<void()> _animationCallBack;
    bool _isAddDisable = false; // the free draw is used, or under way
    int _adLeftTime = 0;        // seconds
    float _deltaTime = 0;
    int _discountRate = 0;
    Ref<PendingRequest> _reset = New<PendingRequest>();
};
