/*
 * Looks up each key or address by name with `Application::GetSetting` and falls back to a built-in
 * value. `Server` has no fallback, and the other addresses test it to decide whether one server
 * stands in for them. The order of precedence differs: for game and lobby servers "server" beats
 * their own setting, while for content and the publisher's pages their own setting beats "server".
 */
#include "game/core/Settings.h"

#include "engine/device/Application.h"
#include "engine/files/Folders.h"
#include "engine/text/Strings.h"

String Settings::DataKey() {
    return Application::GetSetting("data-key", "wh7mxee4u0q7vp0p6ar8wk9wjtz5w60j");
}

String Settings::LogKey() {
    return Application::GetSetting("log-key", "9odp651xvjm1ec4cs95tmxkbqxm2eb7h");
}

String Settings::Server() {
    return Application::GetSetting("server");
}

// Once "server" is given, neither `type` nor a setting such as "game-server-live" is looked at.
String Settings::GameServer(const String& type) {
    return Server().IsEmpty() ? Application::GetSetting("game-server-" + type, "http://127.0.0.1:7307") : Server();
}

String Settings::LobbyServer(const String& type) {
    return Server().IsEmpty() ? Application::GetSetting("lobby-server-" + type, "http://127.0.0.1:7331") : Server();
}

String Settings::BodyKey() {
    return Application::GetSetting("body-key", "c9e6ebec152982b8235a74b951717576");
}

String Settings::PatchHosts(const String& configured) {
    return Server().IsNone() ? configured : Strings::Replace(Server(), "http://", "");
}

String Settings::PatchScheme() {
    return Application::GetSetting("patch-scheme", "http");
}

String Settings::ContentRoot() {
    const String local = "file://" + Folders::GetWorking() + "/AssetBundles/Local/";
    return Application::GetSetting("content", Server().IsNone() ? local : Server() + "/content/");
}

String Settings::CustomerService() {
    return Application::GetSetting("customer-service",
                                   Server().IsNone() ? "https://127.0.0.1" : Server() + "/publisher");
}

String Settings::ActivityService() {
    return Application::GetSetting("activity-service",
                                   Server().IsNone() ? "https://127.0.0.1" : Server() + "/publisher");
}

// Follows "server" through `GameServer`, unless "community-page" itself is given.
String Settings::CommunityPage() {
    return Application::GetSetting("community-page", GameServer("live") + "/content/notices/community.html");
}

String Settings::StoreReviewPage() {
    return Application::GetSetting("store-review", "https://store.example/lustrel-sorvel/review");
}

String Settings::StoreDetailsPage() {
    return Application::GetSetting("store-details", "https://store.example/details?id=");
}
