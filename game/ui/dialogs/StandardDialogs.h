#pragma once

#include "game/ui/dialogs/PopupDialogBase.h"

class Label;
class UICommonRewardSlot;

/// A notice with one button, or a question with two.
class PopupDialog_Normal : public PopupDialogBase {
public:
    Ref<GameObject> TitleWindow;
    Ref<Label> Title;
    Ref<Label> OkText;
    Ref<Label> YesText;
    Ref<Label> NoText;
    Ref<Label> Text;
    Ref<GameObject> OKMode;
    Ref<GameObject> YesNoMode;
    Ref<Button> OKButton;
    Ref<Button> YesButton;
    Ref<Button> NoButton;
    Ref<Button> CloseButton; // of a notice only, where it confirms

    /// Buttons without a text get the usual ones.
    void Show(const String& title, const String& text, const String& yesText, const String& noText, bool okMode,
              const PopupResult& callBack);

protected:
    void AwakeImpl() override;
};

class PopupDialog_Error : public PopupDialogBase {
public:
    Ref<GameObject> TitleWindow;
    Ref<Label> Title;
    Ref<Label> OkText;
    Ref<Label> Text;
    Ref<Label> ErrorCode;
    Ref<Button> OKButton;
    Ref<Button> CloseButton;

    void Show(const String& title, const String& text, const String& errorCode, const String& yesText,
              const PopupResult& callBack);

protected:
    void AwakeImpl() override;
};

/// What the two questions about a price share.
class PopupPriceDialogBase : public PopupDialogBase {
public:
    Ref<Label> Title;
    Ref<Label> Text;
    Ref<Label> Value;
    Ref<Label> YesText;
    Ref<Label> NoText;
    Ref<Button> YesButton;
    Ref<Button> NoButton;

protected:
    void AwakeImpl() override;

    /// The price also takes the place of "{0}" in the text.
    void ShowPrice(const String& title, const String& text, const String& yesText, const String& noText, int value,
                   const PopupResult& callBack);
};

/// Asks whether to pay a price in a currency.
class PopupDialog_Charge : public PopupPriceDialogBase {
public:
    Ref<UICommonRewardSlot> ItemInfo;

    void Show(const String& title, const String& text, const String& yesText, const String& noText, int currencyID,
              int value, const PopupResult& callBack);
};

/// Asks whether to spend a currency or an item on having something at once.
class PopupDialog_ImmediatelyComplete : public PopupPriceDialogBase {
public:
    Ref<UICommonRewardSlot> ItemSlot;

    void Show(const String& title, const String& text, const String& yesText, const String& noText, int currencyType,
              int itemID, int value, const PopupResult& callBack);
};
