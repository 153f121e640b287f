/*
 * Shows one page of the option screen and marks its button. Clicks and the opening choice are sent
 * as Event_Option_ChangedTap, and the handler alone calls ChangeTap, so page, button and
 * _currentTap change together.
 */
#include "game/screens/options/UIOptionTab.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/net/NetworkController.h"

void UIOptionTab::AwakeImpl() {
    MessageListener::AwakeImpl();
    ShowWindow(Tap::General);
    Version->SetText(NetworkController::GetVersionText());
}

void UIOptionTab::OnFirstFrame() {
    // Clears pages and marks first. _currentTap is still None, so the message for General counts
    // as a change and is not skipped.
    ShowWindow(Tap::None);
    MarkButton(Tap::None);
    SendMessage(MessageID::Event_Option_ChangedTap, Tap::General);
}

void UIOptionTab::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_Option_ChangedTap);
}

void UIOptionTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != MessageID::Event_Option_ChangedTap) return;
    if (const std::optional<Tap> tap = data.As<Tap>()) ChangeTap(*tap);
}

void UIOptionTab::OnClickTap(int index) {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button_tab);
    SendMessage(MessageID::Event_Option_ChangedTap, index);
}

void UIOptionTab::ChangeTap(Tap tap) {
    // Notes the new tab and compares the former one in one step; choosing the open tab again does
    // nothing.
    if (std::exchange(_currentTap, tap) == tap) return;
    ShowWindow(tap);
    MarkButton(tap);
}

void UIOptionTab::ShowWindow(Tap tap) {
    // Entry 0 belongs to General, which is 1. None matches no entry and hides them all.
    for (int index = 0; index < TapWindowList.Count(); ++index) TapWindowList[index]->SetActive(Tap(index + 1) == tap);
}

void UIOptionTab::MarkButton(Tap tap) {
    for (int index = 0; index < TapButtonImage.Count(); ++index) {
        const Tap own = Tap(index + 1);
        // The alarm button uses sprites 2 and 3, the others 0 and 1: a chosen Alarm gets 3, a
        // plain Account gets 0.
        const int plain = own == Tap::Alarm ? 2 : 0;
        TapButtonImage[index]->Sprite = TapButtonSprite[own == tap ? plain + 1 : plain];
    }
}

void UIOption_Button_Tab::OnClickImpl() {
    SendMessage(MessageID::Event_Option_ChangedTap, Index);
}
