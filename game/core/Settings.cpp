#include "game/core/Settings.h"

#include "engine/device/Application.h"
