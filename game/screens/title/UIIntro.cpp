/*
 * Leads the title from the settings request to the end of the login. The answer to the request
 * shows the touch prompt, a touch swaps it for the loading sign, and then either a refusal swaps
 * them back or the sync end hides both. Whether the loading sign is active also serves as the
 * state "login under way", which OnRefusal relies on.
 */
#include "game/screens/title/UIIntro.h"

#include "engine/anim/Tween.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/LogManager.h"
#include "game/net/packets/ServerPackets.h"
#include "game/player/TutorialDataManager.h"
#include "game/sdk/nimbla/AccountService.h"

namespace {

constexpr float SecondsUntilMusic = 1;

} // namespace

void UIIntro::AwakeImpl() {
    MessageListener::AwakeImpl();
    Version->SetText("v" + Application::GetVersion());
    for (const Ref<GameObject>& part : {Loading, TouchToStart, TutorialTest}) part->SetActive(false);

    // OnRefusal does nothing until the touch has turned on Loading, so the call is put off with a
    // delay of 0 instead of being made on the spot.
    const auto onPublisherLogin = [this](const Ref<Nimbla::Result>& result, const Ref<Nimbla::AccountInfo>&) {
        // A login that is switched off is refused before the title has heard of the touch.
        if (!result->IsSuccess()) After(this, 0, Clock::Real, &UIIntro::OnRefusal);
    };
    // Elsewhere no publisher event is registered, and a refusal arrives just as
    // Response_Net_Error.
    if (Device::IsMobile()) Nimbla::Account::Service()->AddLoginEvent({this, onPublisherLogin});
}

void UIIntro::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Response_Net_Packet, MessageID::Response_Net_Error,
                 MessageID::Event_Intro_OnClick_TouchToStart, MessageID::Event_Login_SyncEnd});
}

void UIIntro::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case MessageID::Response_Net_Packet: return OnServerAnswer(data);
    case MessageID::Response_Net_Error: return OnRefusal();
    case MessageID::Event_Intro_OnClick_TouchToStart: TouchToStart->SetActive(false); return Loading->SetActive(true);
    case MessageID::Event_Login_SyncEnd: return OnLoggedIn();
    default: return;
    }
}

void UIIntro::OnFirstFrame() {
    SendMessageDelay(MessageID::Call_Audio_PlayBGM_Intro, Audio::Intro, SecondsUntilMusic);
    SendMessage(MessageID::Call_TouchFx_Enable);
    // The answer comes back as Response_Net_Packet and leads to OnServerAnswer.
    SendMessage(MessageID::Request_Net_Packet, New<Network::Packet_Setting>());
}

void UIIntro::OnFocus(bool focused) {
    LogManager::Log(Format("UIIntro.OnFocus: {0}", focused));
}

void UIIntro::OnClickTutorial(int index) {
    SendMessage(MessageID::Call_InputEvent_Lock);
    // The reset is only noted here and carried out in OnLoggedIn; any other index sets the test
    // mode at once. Both then go on as if the player had touched the title.
    if (index == ResetTutorialIndex) _resetTutorial = true;
    else TutorialDataManager::Instance()->SetTestMode(index);
    SendMessage(MessageID::Event_Intro_OnClick_TouchToStart);
}

// Maintenance and a client that is too old are for the player's controller to tell of.
void UIIntro::OnServerAnswer(const Any& packet) {
    const auto setting = packet.As<Network::Packet_Setting>();
    if (!setting || _loggedIn) return; // a return to the game asks for the settings, also while the title closes
    // The closed state is read from GameDefine, the demand for a newer client from the packet
    // itself. Either one keeps the prompt hidden.
    if (!GameDefine::Instance()->ServerSetting->IsClosed() && !setting->Response->NeedsNewerClient())
        TouchToStart->SetActive(true);
}

// A refusal, by the server or the publisher, ends the login, and nothing would start it again.
void UIIntro::OnRefusal() {
    // Errors outside a login, such as a failed settings request before the touch, end here and
    // leave the prompt as it is.
    if (!Loading->IsActive()) return;
    Loading->SetActive(false);
    TouchToStart->SetActive(true);
    // The same message that ends the title's opening, so listeners get ready for a touch once
    // more.
    SendMessage(MessageID::Event_Intro_TouchToStart_Ready);
}

void UIIntro::OnLoggedIn() {
    // From here on OnServerAnswer ignores settings, which would otherwise bring the prompt back.
    _loggedIn = true;
    Loading->SetActive(false);
    TouchToStart->SetActive(false);
    SendMessage(MessageID::Call_Option_Save);
    if (_resetTutorial) TutorialDataManager::Instance()->Reset();
}

void UIIntro_Dev::AwakeImpl() {
    MessageListener::AwakeImpl();
    AccountChangeButton->Clicked.Add(this, &UIIntro_Dev::OnClickChangeAccount);
}

void UIIntro_Dev::OnClickChangeAccount() {}
