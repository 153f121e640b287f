/*
 * Builds the settings record with the object, so readers find one before any answer.
 */
#include "game/core/GameDefine.h"

#include "engine/object/RunInstance.h"
#include "game/net/records/ServerSetting.h"

GameDefine::GameDefine() : ServerSetting(New<Network::ServerSetting>()) {}

Ref<GameDefine> GameDefine::Instance() {
    return RunInstance<GameDefine>();
}
