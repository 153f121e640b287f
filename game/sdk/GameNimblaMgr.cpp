#include "game/sdk/GameNimblaMgr.h"

#include "game/core/bus/MessageManager.h"
#include "game/core/scenes/SceneName.h"
#include "game/core/start/ClientConfig.h"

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
