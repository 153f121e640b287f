/*
 * Turns taps on the rune screens into messages. The SendButton classes here hold no state and only
 * tie a button type to a message ID; what happens next is decided by the listeners, the window for
 * studies and the page info for turning pages. The tab button carries an affiliation as its
 * choice, and the reward button keeps an affiliation and a page of its own.
 */
#pragma once

#include "game/tables/Type_Affiliation.h"
#include "game/ui/controls/ChoiceButton.h"
#include "game/ui/controls/SendButton.h"

class UIWorkshopAffiliation_Button_NextButton
    : public SendButton<UIWorkshopAffiliation_Button_NextButton, MessageID::Event_Workshop_Affiliation_Click_NextPage> {
};
class UIWorkshopAffiliation_Button_PrevButton
    : public SendButton<UIWorkshopAffiliation_Button_PrevButton, MessageID::Event_Workshop_Affiliation_Click_PrevPage> {
};
class UIWorkshopAffiliation_Button_Study
    : public SendButton<UIWorkshopAffiliation_Button_Study, MessageID::Event_Workshop_Affiliation_Click_Study> {};
class UIWorkshopAffiliation_Button_AutoStudy
    : public SendButton<UIWorkshopAffiliation_Button_AutoStudy, MessageID::Event_Workshop_Affiliation_Click_AutoStudy> {
};
// The window drops its rune on this message, so a tap on study does nothing until a rune is chosen
// again.
class UIWorkshopAffiliation_Button_CloseSelectionInfo
    : public SendButton<UIWorkshopAffiliation_Button_CloseSelectionInfo,
                        MessageID::Event_Workshop_Affiliation_Click_CloseSelectionInfo> {};

class UIWorkshopAffiliationTapButton : public ChoiceButton {
public:
    Type_Affiliation Affiliation = Type_Affiliation::None;
    Ref<GameObject> Selection;

    UIWorkshopAffiliationTapButton() : ChoiceButton(MessageID::Event_Workshop_Affiliation_Click_Tap) {}

protected:
    void AwakeImpl() override;
    void ShowChosen(bool chosen) override;
    // The listeners of the tap message unpack its data as a Type_Affiliation.
    Any GetChoice() const override;
};

/// Claims the reward of a page that is complete, and shows it beforehand. It goes once that is taken.
class UIWorkshopAffiliation_Button_PageReward : public UIButtonBase {
public:
    Ref<GameObject> Disable;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void Preview();

    Type_Affiliation _currentAffilation = Type_Affiliation::None;
    int _currentPage = 0;
};
