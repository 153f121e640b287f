#pragma once

#include "engine/object/Ref.h"

namespace Quillon::SDKManagement {

/// The player's session with the publisher's account.
class SDKLoginManager : public Object {
public:
    /// Logs the player out. Off a phone there is no account, only the game's own servers.
    static void GameWrapCallSDKLogout();
    /// The game server has confirmed it: the game ends.
    static void OnGameWrapUserLogoutFinish();

private:
    static void OnGameWrapCallSDKLogout();
};

} // namespace Quillon::SDKManagement
