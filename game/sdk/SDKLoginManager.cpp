/*
 * Ends the player's session in two separate steps: the first drops the lobby connection and sends
 * the logout packet, and the second, called from outside once the server has confirmed, quits the
 * application.
 */
#include "game/sdk/SDKLoginManager.h"

#include "game/core/GameUtil.h"
#include "game/core/LogManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/AccountPackets.h"

namespace Quillon::SDKManagement {

void SDKLoginManager::GameWrapCallSDKLogout() {
    OnGameWrapCallSDKLogout();
}

void SDKLoginManager::OnGameWrapUserLogoutFinish() {
    LogManager::Log("SDKLoginManager.OnGameWrapUserLogoutFinish");
    GameUtil::ApplicationQuit();
}

void SDKLoginManager::OnGameWrapCallSDKLogout() {
    MessageManager::SendMessageImmediate(MessageID::Call_Net_Disconnect_Lobby);
    MessageManager::SendMessageImmediate(MessageID::Request_Net_Packet, New<Network::Packet_UserLogout>());
}

} // namespace Quillon::SDKManagement
