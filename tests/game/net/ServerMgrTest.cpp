/*
 * Checks how a server is chosen from the loaded list by name or address, and what the getters
 * return when nothing matches. ServerMgr is a single shared instance, so a list or choice stays in
 * force until the next one replaces it.
 */
#include "game/net/ServerMgr.h"

#include "engine/device/Application.h"
#include "engine/files/TextAsset.h"

namespace {

void LoadList(const String& json) {
    ServerMgr::Instance()->packet = New<Network::Packet_ServerList>();
    ServerMgr::Instance()->packet->SetResponseJsonText(json);
}

std::string Chosen() {
    return fmt::format("{}|{}|{}|{}|{}", ServerMgr::GetServerName(), ServerMgr::GetGameUrl(), ServerMgr::GetLobbyUrl(),
                       ServerMgr::GetServerId(), ServerMgr::GetZoneId());
}

} // namespace

TEST(ServerMgr, ChoosesTheFirstExactMatchOrNone) {
    ServerMgr::OnSelectGameName("East");
    EXPECT_EQ(Chosen(), "|||10001|101");

    LoadList(R"({"servers": [null,
        {"Name": "East", "URL": "http://a", "LobbyURL": "http://b", "ServerId": "1", "ZoneId": "2"},
        {"Name": "East", "URL": "http://c", "LobbyURL": "http://d", "ServerId": "3", "ZoneId": "4"}]})");
    ServerMgr::OnSelectGameName("East");
    EXPECT_EQ(Chosen(), "East|http://a|http://b|1|2");
    // The second East can be reached only by its address, since a search by name stops at the
    // first.
    ServerMgr::OnSelectGameUrl("http://c");
    EXPECT_EQ(Chosen(), "East|http://c|http://d|3|4");
    // A failed search clears the earlier choice instead of keeping it.
    ServerMgr::OnSelectGameName("east");
    EXPECT_EQ(Chosen(), "|||10001|101");
}

TEST(ServerMgr, OneSettingLeadsTheDemoListToAnotherServer) {
    Application::SetSetting("server", "http://127.0.0.1:4242");
    LoadList(TextAsset::Load("Data/serverlist")->GetText());
    ServerMgr::OnSelectGameName("Lantern");
    EXPECT_EQ(Chosen(), "Lantern|http://127.0.0.1:4242|http://127.0.0.1:4242|10001|101");
}
