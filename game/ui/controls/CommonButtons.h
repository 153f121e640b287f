#pragma once

#include "game/ui/controls/SendButton.h"

class UIString;

class UIButtonMenu : public PopupButton<UIButtonMenu, WindowUIName::Setting> {};
class UIButtonExit : public SendButton<UIButtonExit, MessageID::Call_UI_Pop> {};
class UICommonBack_Button : public SendButton<UICommonBack_Button, MessageID::Call_UI_Pop> {};

/// Tells the player that a feature is not available yet.
class UIButtonDevelopNotice : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// The back button of a window. A message can give its label another text key.
class UIWindowBackButton : public SendButton<UIWindowBackButton, MessageID::Call_UI_Pop> {
public:
    Ref<UIString> ButtonName;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickAudio() override;
};

/// Leaves the scene for the one before.
class UISceneBackButton : public SendButton<UISceneBackButton, MessageID::Call_Scene_Back> {
protected:
    void OnClickAudio() override;
};
