/*
 * Shows and hides the panel of shortcuts on request. Panel and buttons are tied by messages alone:
 * a button sends either the hide message or a navigation request, and holds no reference to the
 * panel.
 */
#include "game/ui/navigation/UIMegaMenu.h"
#include "game/player/analytics/GameAnalyticsManager.h"

using enum MessageID;

void UIMegaMenu::AwakeImpl() {
    UIBase::AwakeImpl();
    // Starts hidden, however the scene was saved, until Call_MegaMenu_Show arrives.
    Window->SetActive(false);
}

void UIMegaMenu::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Call_MegaMenu_Show, Call_MegaMenu_Hide});
}

void UIMegaMenu::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Call_MegaMenu_Hide) Window->SetActive(false);
    if (msgID != Call_MegaMenu_Show) return;
    GameAnalyticsManager::Instance()->DesignEvent_UI("UIMegaMenu");
    SendMessage(Call_ContentNotice_Update);
    Window->SetActive(true);
}

void UIMegaMenu_Button::OnClickImpl() {
    if (Type == ButtonType::Close) return SendMessage(Call_MegaMenu_Hide);
    SendMessageImmediate(Call_Navigation_Goto, Navigation);
    if (Navigation == Type_Navigation::Lobby) SendMessage(Call_Corvane_Event, "homepage");
}
