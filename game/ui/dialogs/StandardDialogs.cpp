/*
 * Fills the general notice, question, error and price dialogs. Each keeps the caller's callback,
 * writes its labels, and ends in the base class's Show; the buttons are tied to confirming or
 * declining once, in AwakeImpl. The two price dialogs differ only in what they put in their slot,
 * and leave the rest to ShowPrice.
 */
#include "game/ui/dialogs/StandardDialogs.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

namespace {

// Takes a text key as the default, not a finished text, so the lookup happens only when the caller
// gave no text.
String TextOr(const String& text, const String& defaultKey) {
    return text.IsEmpty() ? TextManager::GetText(defaultKey) : text;
}

} // namespace

void PopupDialog_Normal::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    // All three confirm, so closing a notice gives the same result as its OK button. Only NoButton
    // declines.
    ConfirmWith({OKButton, YesButton, CloseButton});
    DeclineWith(NoButton);
}

void PopupDialog_Normal::Show(const String& title, const String& text, const String& yesText, const String& noText,
                              bool okMode, const PopupResult& callBack) {
    _callBack = callBack;
    // The title's window is hidden when there is no title, so no empty frame is left above the
    // text.
    TitleWindow->SetActive(!title.IsEmpty());
    Title->SetText(title);
    Text->SetText(text);
    OKMode->SetActive(okMode);
    YesNoMode->SetActive(!okMode);
    if (CloseButton) CloseButton->GetGameObject()->SetActive(okMode);
    (okMode ? OkText : YesText)->SetText(TextOr(yesText, String_OK));
    if (!okMode) NoText->SetText(TextOr(noText, String_Cancel));
    PopupDialogBase::Show();
}

void PopupDialog_Error::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({OKButton, CloseButton});
}

void PopupDialog_Error::Show(const String& title, const String& text, const String& errorCode, const String& yesText,
                             const PopupResult& callBack) {
    _callBack = callBack;
    TitleWindow->SetActive(!title.IsEmpty());
    Title->SetText(title);
    Text->SetText(text);
    ErrorCode->SetText(errorCode);
    OkText->SetText(TextOr(yesText, String_OK));
    if (CloseButton) CloseButton->GetGameObject()->SetActive(true);
    PopupDialogBase::Show();
}

void PopupPriceDialogBase::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    ConfirmWith({YesButton});
    DeclineWith(NoButton);
}

void PopupPriceDialogBase::ShowPrice(const String& title, const String& text, const String& yesText,
                                     const String& noText, int value, const PopupResult& callBack) {
    _callBack = callBack;
    Title->SetText(title);
    // The text is a format pattern here, unlike in PopupDialog_Normal, so literal braces in it
    // would be read as placeholders.
    Text->SetText(Format(text, value));
    // These labels are set as given: an empty text stays empty, with no default put in.
    YesText->SetText(yesText);
    NoText->SetText(noText);
    Value->SetText(FormatValue(value));
    PopupDialogBase::Show();
}

void PopupDialog_Charge::Show(const String& title, const String& text, const String& yesText, const String& noText,
                              int currencyID, int value, const PopupResult& callBack) {
    // The slot is filled before ShowPrice, which also shows the dialog. It gets the currency
    // alone, with zero for item and count, and the price goes into the Value label.
    ItemInfo->Set(currencyID, 0, 0);
    ShowPrice(title, text, yesText, noText, value, callBack);
}

void PopupDialog_ImmediatelyComplete::Show(const String& title, const String& text, const String& yesText,
                                           const String& noText, int currencyType, int itemID, int value,
                                           const PopupResult& callBack) {
    ItemSlot->Set(currencyType, itemID, 0);
    ShowPrice(title, text, yesText, noText, value, callBack);
}
