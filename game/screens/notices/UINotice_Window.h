#pragma once

#include "game/ui/controls/ChoiceButton.h"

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
};

class UINotice_ButtonTab : public OnOffTab {
public:
    int Index = 0;

    UINotice_ButtonTab() : OnOffTab(MessageID::Event_Notice_TabChange) {}

protected:
    Any GetChoice() const override { return Index; }
};

/// Opens the game's community page in the device's browser.
class UINotice_Button_Facebook : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
