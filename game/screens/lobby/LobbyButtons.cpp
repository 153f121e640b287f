/*
 * Small lobby controls that pass a click on to a popup, a screen or the lobby scene, or switch a
 * button when a message comes. They keep next to no state of their own; the chosen world goes
 * through UIStateInfoManager.
 */
#include "game/screens/lobby/LobbyButtons.h"

#include "engine/device/Device.h"
#include "game/core/LogManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/screens/lobby/LobbyScene.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

void UILobby_Button_AccountRankReward::OnClickImpl() {
    // The popup opens with a message that asks for the rank board to be pushed as well.
    OpenPopup(WindowUIName::UserInfo, {{Call_UI_Push_Popup, WindowUIName::RankBoard}});
}

void UILobby_Button_Board::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // The button is hidden on anything but a mobile device.
    GetGameObject()->SetActive(Device::IsMobile());
}

void UILobby_Button_Board::OnClickImpl() {
    // The scene is looked for among the parents; without one the click does nothing.
    if (const auto scene = GetComponentInParent<LobbyScene>()) scene->onClickGameNotice();
}

void UILobbyUIOnOff::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_Lobby_HideUIAndMove, Call_Lobby_ShowUIAndMove});
}

void UILobbyUIOnOff::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == Call_Lobby_HideUIAndMove) OnButton->SetActive(true);
    if (msgID == Call_Lobby_ShowUIAndMove) OnButton->SetActive(false);
}

void UILobbyWorldAreaButtons::OnClickArea(int worldID) {
    if (worldID == 0) return LogManager::LogError("WorldID : 0");
    // Stored before the screen opens, so that the choice is already there when it starts.
    UIStateInfoManager::SetInfo(UIStateInfoManager::Key::SelectedWorldID, worldID);
    OpenScreen(WindowUIName::World);
}

void UILobbyWorldAreaButtons::OnClickSearchCheck() {
    OpenPopup(WindowUIName::Stage_SearchCheck);
}

void UILobbyWorldStageLevelButtons::OnClickLevel(int level) {}

void UILobbyWorldStageLevelButtons::OnEnable() {
    _clicked = false;
}
