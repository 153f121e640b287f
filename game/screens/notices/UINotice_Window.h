#pragma once

#include "game/ui/controls/UIButtonBase.h"

/// The server's notices, on one tab for events and one for all others.
class UINotice_Window : public UIBase {
public:
    List<Ref<GameObject>> Windows; // the events first

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ChangeTab(int tab);

    int _curTab = std::numeric_limits<int>::max();
};

class UINotice_ButtonTab : public UIButtonBase {
public:
    int Index = 0;
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

/// Opens the game's community page in the device's browser.
class UINotice_Button_Facebook : public UIButtonBase {
protected:
    void OnClickImpl() override;
};

/// Leads to the publisher's bulletins. Those are the scene's affair, which a screen's template cannot name.
class UINotice_Button_Bulletins : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
