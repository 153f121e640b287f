#pragma once

#include "game/core/Type_Navigation.h"
#include "game/ui/controls/UIButtonBase.h"

/// The panel of shortcuts. It stands in its scene, outside the window stack.
class UIMegaMenu : public UIBase {
public:
    Ref<GameObject> Window;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIMegaMenu_Button : public UIButtonBase {
public:
    enum class ButtonType { Close, Navigation };

    ButtonType Type = ButtonType::Close;
    Type_Navigation Navigation = Type_Navigation::Shop;

protected:
    void OnClickImpl() override;
};
