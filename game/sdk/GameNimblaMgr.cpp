#include "game/sdk/GameNimblaMgr.h"

#include "game/core/bus/MessageManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/start/ClientConfig.h"
#include "game/net/packets/UserPackets.h"

Task GameNimblaMgr::CRStartupPass1() {
    co_await NextFrame();
}

Task GameNimblaMgr::CRStartupPass2() {
    co_await NextFrame();
}

Task GameNimblaMgr::CRStartupPass3() {
    co_await NextFrame();
    MessageManager::SendMessage(MessageID::Call_Scene_Load, SceneName::LogoScene);
}

Task GameNimblaMgr::CRStartupPass4() {
    co_await NextFrame();
}

Task GameNimblaMgr::GetWenJuan(List<Ref<GameNimblaSurveyInfoWrap>> list, bool autoOpen) {
    list.Clear();
    co_return;
}

String GameNimblaMgr::GetSdkLang() {
    return ClientConfig::Instance()->Lang;
}

void GameNimblaMgr::Tips(const String& tip) {
    MessageManager::SendMessageImmediate(MessageID::Call_Popup_ShowToast, tip);
}

void GameNimblaMgr::SendSDKTutorialFlow(int tutorial_id, int action, int duration) {
    const auto packet = New<Network::Packet_NimblaTutorialFlow>();
    packet->Request->tutorial_id = tutorial_id;
    packet->Request->action = action;
    packet->Request->duration = duration;
    MessageManager::SendMessage(MessageID::Request_Net_Packet, packet);
}

void GameNimblaMgr::SendSDKStoryFlow(int, int, int64_t, int64_t) {}
