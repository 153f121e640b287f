#pragma once

#include "game/ui/base/Timing.h"
#include "game/ui/stack/WindowUIName.h"

// Asking the window stack for a screen:
//
//     OpenPopup(WindowUIName::ItemInfo, {{MessageID::Call_ItemInfo_Info, info}});

/// An argument of a screen. It is sent once the screen has been made and has the player's data, before it is shown.
struct ScreenMessage {
    MessageID id = MessageID::None;
    Any data;
};

/// A window, which hides the screen below.
void OpenScreen(const String& name, const List<ScreenMessage>& messages = {}, Timing timing = Timing::NextFrame);

/// Leaves the screen below in view.
void OpenPopup(const String& name, const List<ScreenMessage>& messages = {}, Timing timing = Timing::NextFrame);

/// A window in place of all open screens.
void SetScreen(const String& name, const List<ScreenMessage>& messages = {}, Timing timing = Timing::NextFrame);

// The same behind the scene's curtain, which the new screen opens with `Call_ChangeAction_Hide`. Whoever asks may be
// gone by then. Of two such requests at once only one is carried out.
void OpenBehindCurtain(const String& name, const List<ScreenMessage>& messages);
void SetBehindCurtain(const String& name, const List<ScreenMessage>& messages);

/// Closes the screen that is now on top, window or popup. Asked for twice at once, it leaves the one below alone.
void CloseScreen(Timing timing = Timing::NextFrame);
