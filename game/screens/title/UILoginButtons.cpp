/*
 * Turns the clicks of the login scene into server requests and scene changes. The guest and the
 * name button each fill a packet and post it as Request_Net_Packet, and the name window listens
 * for the error that may come back. Event_Login_SyncEnd closes that window and also sends the
 * start button on to the lobby, so no click is needed once the login is through.
 */
#include "game/screens/title/UILoginButtons.h"

#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/scenes/SceneName.h"
#include "game/net/ErrorCode.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/UserController.h"

using namespace Network;

void UILoginGuestButton::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetComponent<Button>()->Clicked.Add(this, &UILoginGuestButton::OnClick);
}

void UILoginGuestButton::OnFirstFrame() {
    GetGameObject()->SetActive(false);
}

void UILoginGuestButton::OnClick() {
    const auto packet = New<Packet_Guest>();
    packet->Request->account_id = Device::GetUniqueId();
    SendMessage(MessageID::Request_Net_Packet, packet);
}

void UILoginNameInput::AwakeImpl() {
    MessageListener::AwakeImpl();
    Window->SetActive(false);
}

void UILoginNameInput::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Response_Net_Error, MessageID::Event_Login_SyncEnd});
}

void UILoginNameInput::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Login_SyncEnd) return Window->SetActive(false);

    // The error message may concern another request, such as a failed Packet_Guest. The cast then
    // gives null and the message is ignored.
    const auto refused = data.As<Packet_Name>();
    // The window stays open, since nothing but Event_Login_SyncEnd closes it here. Other error
    // codes change nothing in this class.
    if (refused && refused->ResponseCode == ErrorCode::kNameAlreadyTaken) UserController::Instance()->ChangeTempName();
}

void UILoginNameInputButton::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetComponent<Button>()->Clicked.Add(this, &UILoginNameInputButton::OnClick);
}

void UILoginNameInputButton::OnClick() {
    // A name that is too short is dropped before any packet is made. One of exactly
    // UserNameMinLength characters passes.
    if (InputText->GetText().Length() < GameDefine::UserNameMinLength) return;
    const auto packet = New<Packet_Name>();
    packet->Request->name = InputText->GetText();
    SendMessage(MessageID::Request_Net_Packet, packet);
}

void UILoginTouchToStartButton::AwakeImpl() {
    MessageListener::AwakeImpl();
    GetComponent<Button>()->Clicked.Add(this, &UILoginTouchToStartButton::OnClick);
}

void UILoginTouchToStartButton::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_Login_SyncEnd);
}

void UILoginTouchToStartButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Login_SyncEnd) SendMessage(MessageID::Call_Scene_Load, SceneName::LobbyScene);
}

void UILoginTouchToStartButton::OnFirstFrame() {
    GetGameObject()->SetActive(false);
}

void UILoginTouchToStartButton::OnClick() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    SendMessage(MessageID::Call_Scene_Load, SceneName::LobbyScene);
}
