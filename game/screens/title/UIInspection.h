#pragma once

#include "game/ui/base/UIBase.h"

class Button;
class Label;

/// Tells that the server is closed for maintenance. The only way on is to quit.
class UIInspection : public UIBase {
public:
    Ref<Label> Text_Contents;
    Ref<Label> TMP_SubTitle;
    Ref<Button> Button_HomePage;

    void OnClickHomePage();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
