/*
 * Derives two login gates from the server's settings: announced maintenance spares a developer's
 * device, and a client version equal to latest_version still passes.
 */
#include "game/net/records/ServerSetting.h"

#include "engine/text/Strings.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"

namespace Network {

bool ServerSetting::IsClosed() const {
    return !service_maintenance.IsEmpty() && SaveManager::GetInt(SaveManager::Key::Developer) == 0;
}

bool ServerSetting::NeedsNewerClient() const {
    return Strings::ParseInt(GameDefine::Server_Version) < latest_version;
}

} // namespace Network
