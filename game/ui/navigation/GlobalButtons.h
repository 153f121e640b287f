#pragma once

// The buttons that many screens carry in their header.

#include "game/ui/controls/SendButton.h"

/// Does nothing while its own screen is the one last shown.
class UICommonGlobal_ScreenButton : public UIButtonBase {
protected:
    UICommonGlobal_ScreenButton(MessageID request, const String& windowName);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    MessageID _request;
    String _windowName;
    bool _enable = true;
};

class UICommonGlobal_Button_Achievement : public UICommonGlobal_ScreenButton {
public:
    UICommonGlobal_Button_Achievement();
};

class UICommonGlobal_Button_Mail : public UICommonGlobal_ScreenButton {
public:
    UICommonGlobal_Button_Mail();
};

/// Opens the mega menu, except while the lobby is being decorated.
class UICommonGlobal_Button_Menu : public UIButtonBase {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    bool _enable = true;
};

class UICommonGlobal_Button_MonthyReward
    : public PopupButton<UICommonGlobal_Button_MonthyReward, WindowUIName::MonthReward> {};
class UICommonGlobal_Button_Option : public PopupButton<UICommonGlobal_Button_Option, WindowUIName::Setting> {};
