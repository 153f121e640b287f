/*
 * Builds a player from stored server answers and hands it to the screens by message. AwakeImpl
 * fills the data, OnFirstFrame announces it and opens a screen, and OnMessage announces it again
 * whenever a screen reports that it is shown.
 */
#include "game/devtools/Test_UITest.h"

#include "engine/device/Application.h"
#include "engine/files/TextAsset.h"
#include "game/core/TextManager.h"
#include "game/net/packets/AccountPackets.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

namespace {

// Makes a packet as if the server had replied, by parsing a text resource into its response.
template <class Packet>
Ref<Packet> AnsweredWith(const String& resource) {
    const auto packet = New<Packet>();
    packet->SetResponseJsonText(TextAsset::Load(resource)->GetText());
    return packet;
}

} // namespace

void Test_UITest::AwakeImpl() {
    MessageListener::AwakeImpl();
    Table_Manager::Instance()->Init();
    // The tables are initialised before the user, and both tables and texts before the answers are
    // filled in.
    _testUserData = New<Data_User>();
    _testUserData->Init();
    TextManager::Instance()->Init();

    _testUserData->SetLoginData(AnsweredWith<Network::Packet_Login>("DevTools/LoginAnswer"));
    _testUserData->SetZovurariInfos(AnsweredWith<Network::Packet_Heroes>("DevTools/HeroesAnswer")->Response->heroes,
                                    true);
}

void Test_UITest::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_UI_Showed);
}

void Test_UITest::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A screen opened later missed the first announcement, so the same data is sent again.
    if (msgID == MessageID::Event_UI_Showed) SendMessage(MessageID::Event_Info_UserData, _testUserData);
}

void Test_UITest::OnFirstFrame() {
    SendMessage(MessageID::Event_Info_UserData, _testUserData);
    OpenScreen(Application::GetSetting("screen", WindowUIName::UITest));
}
