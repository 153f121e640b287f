/*
 * Sends the requests behind header buttons, and holds them back while their window makes them
 * pointless. The buttons follow the window events through the message bus and keep the result in
 * `_enable`, which the click handler consults. Screen buttons react to windows of any name, while
 * the menu button reacts to one.
 */
#include "game/ui/navigation/GlobalButtons.h"

using enum MessageID;

UICommonGlobal_ScreenButton::UICommonGlobal_ScreenButton(MessageID request, const String& windowName)
    : _request(request), _windowName(windowName) {}

void UICommonGlobal_ScreenButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_UI_Showed, Event_UI_Hidden});
}

void UICommonGlobal_ScreenButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // Another window shown on top sets this back to true, so the button works again even before
    // its own screen is hidden.
    if (msgID == Event_UI_Showed) _enable = data.As<String>() != _windowName;
    // The name is not looked at: whichever window was hidden, the button is enabled.
    if (msgID == Event_UI_Hidden) _enable = true;
}

void UICommonGlobal_ScreenButton::OnClickImpl() {
    if (_enable) SendMessage(_request, _windowName);
}

UICommonGlobal_Button_Achievement::UICommonGlobal_Button_Achievement()
    : UICommonGlobal_ScreenButton(Call_UI_Push, WindowUIName::Achievement) {}

UICommonGlobal_Button_Mail::UICommonGlobal_Button_Mail()
    : UICommonGlobal_ScreenButton(Call_UI_Push_Popup, WindowUIName::Mail) {}

void UICommonGlobal_Button_Menu::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener({Event_UI_Show, Event_UI_Hide});
}

void UICommonGlobal_Button_Menu::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    // Other windows must leave the flag alone, or a popup closing over `LobbyChange` would enable
    // the menu too early.
    if ((msgID == Event_UI_Show || msgID == Event_UI_Hide) && data.As<String>() == WindowUIName::LobbyChange)
        _enable = msgID == Event_UI_Hide;
}

void UICommonGlobal_Button_Menu::OnClickImpl() {
    if (_enable) SendMessage(Call_MegaMenu_Show);
}
