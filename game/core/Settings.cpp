#include "game/core/Settings.h"

#include "engine/device/Application.h"

String Settings::DataKey() {
    return Application::GetSetting("data-key", "wh7mxee4u0q7vp0p6ar8wk9wjtz5w60j");
}

String Settings::LogKey() {
    return Application::GetSetting("log-key", "9odp651xvjm1ec4cs95tmxkbqxm2eb7h");
}
