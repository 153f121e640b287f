/*
 * Checks a new profile greeting and sends it to the server. Show keeps the old greeting for
 * comparison, and OnClickReplace runs the text through FindFault before anything is sent. Only a
 * text without fault goes on to the base class's OnClickYes, which closes the dialog and answers.
 */
#include "game/ui/dialogs/PopupDialog_GreetingChange.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/text/SlangChecker.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"

namespace {

// Inclusive: 80 is accepted, 81 is refused.
constexpr int MaxLength = 80;

} // namespace

void PopupDialog_GreetingChange::AwakeImpl() {
    PopupDialogBase::AwakeImpl();
    // Not wired through ConfirmWith, which would close the dialog and answer yes before the text
    // had been checked.
    YesButton->Clicked.Add(this, &PopupDialog_GreetingChange::OnClickReplace);
    DeclineWith(NoButton);
}

void PopupDialog_GreetingChange::Show(const String& title, const String& notice, const String& yesText,
                                      const String& noText, const String& greeting, const PopupResult& callBack) {
    _callBack = callBack;
    _oriGreeting = greeting;
    Notice->SetText(notice);
    YesText->SetText(yesText);
    NoText->SetText(noText);
    Input->SetText(greeting);
    PopupDialogBase::Show();
}

void PopupDialog_GreetingChange::OnClickReplace() {
    // The packet goes out before OnClickYes does its own test, so without this a second click
    // during the hide animation would send it again.
    if (IsClosing()) return;
    const String greeting = Input->GetText();
    if (const String fault = FindFault(greeting); !fault.IsNone()) {
        // The click's sound otherwise comes from OnClickYes, which isn't reached here. The dialog
        // stays open for another try.
        SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
        return ShowToast(TextManager::GetText(fault), Timing::AtOnce);
    }
    using Analytics = GameAnalyticsManager;
    Analytics::Instance()->DesignEvent(Analytics::Event1::AccountPop, Analytics::Event2::Greeting, "");
    const auto packet = New<Network::Packet_ProfileMessage>();
    packet->Request->profile_message = greeting;
    SendMessage(MessageID::Request_Net_Packet, packet);
    // Answers without waiting for the server's reply.
    OnClickYes();
}

// The first fault wins, so an unchanged greeting is reported as such even if it would fail a later
// test as well.
String PopupDialog_GreetingChange::FindFault(const String& greeting) const {
    if (greeting.Str() == _oriGreeting.Str()) return "ui_change_greeting_error_1";
    if (greeting.Length() > MaxLength) return "ui_change_greeting_error_2";
    if (New<SlangChecker>(greeting)->CheckSlang()) return "ui_contain_slang";
    if (!GameUtil::CheckingEnableChatText(greeting, false)) return "ui_change_name_error2";
    return nullptr;
}
