#pragma once

#include "game/screens/events/EventScreen.h"
#include "tests/support/Frames.h"
#include "tests/support/ScreenStage.h"

/// Has the open events screen show the template "UIEventPanel_<name>", as if a new tab led there.
inline void ShowEventPage(const String& name) {
    static int lastIndex = 100; // beyond the real tabs
    const auto tab = New<UIEvent_List_Tap::EventInfo>();
    tab->Index = ++lastIndex;
    tab->Data_Event = New<Data_EventBase>();
    tab->Data_Event->PrefebName = "UIEventPanel_" + name;
    Send(MessageID::Event_Event_SetPanel, tab);
    StepFrames(3);
}
