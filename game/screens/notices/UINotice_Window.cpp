/*
 * Requests the notices when it awakes and shows one entry of Windows at a time. A tab change
 * travels as a message, so the tab buttons and the opening of the window take the same path into
 * ChangeTab.
 */
#include "game/screens/notices/UINotice_Window.h"

#include "engine/device/Device.h"
#include "game/core/Settings.h"
#include "game/net/packets/MailPackets.h"

using enum MessageID;

void UINotice_Window::AwakeImpl() {
    UIBase::AwakeImpl();
    SendMessage(Request_Net_Packet, New<Network::Packet_Notices>());
    SendMessage(Event_Notice_TabChange, 0);
}

void UINotice_Window::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Notice_TabChange);
}

void UINotice_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Data that holds no int selects tab 0, the events.
    if (msgID == Event_Notice_TabChange) ChangeTab(data.As<int>().value_or(0));
}

void UINotice_Window::ChangeTab(int tab) {
    for (int index = 0; index < Windows.Count(); ++index) Windows[index]->SetActive(index == tab);
    SendMessage(tab == 0 ? Event_Notice_Event_Tab : Event_Notice_Normal_Tab, 0);
}

void UINotice_Button_Facebook::OnClickImpl() {
    Device::OpenAddress(Settings::CommunityPage());
}
