#include "game/sdk/GameNoticePanel.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/LogManager.h"

void GameNoticePanel::AwakeImpl() {
    MessageListener::AwakeImpl();
    Hide();
}

void GameNoticePanel::ShowWithHtml(int scene, const String& html) {
    LogManager::Log(Format("ShowWithHtml: scene:{0}, html:{1}", scene, html));
    root->GetGameObject()->SetActive(true);
    text->SetText(html);
}

void GameNoticePanel::Hide() {
    root->GetGameObject()->SetActive(false);
}

void GameNoticePanel::OnClickFullBG() {
    Hide();
}
