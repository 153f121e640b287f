#pragma once

#include "game/ui/base/Timing.h"
#include "game/ui/controls/UIButtonBase.h"
#include "game/ui/stack/WindowUIName.h"

// Buttons that do nothing but send one message, each a class of one line. `Self` gives every such class a method of
// its own, so that a patch hits it alone.

/// `class UIButtonExit : public SendButton<UIButtonExit, MessageID::Call_UI_Pop> {};`
///
/// The payload is a number, a flag, an enum member, or a name such as `WindowUIName::Mail`.
template <class Self, MessageID Message, auto Payload = nullptr, Timing When = Timing::NextFrame>
class SendButton : public UIButtonBase {
protected:
    void OnClickImpl() override { SendTimed(When, Message, Payload, this); }
};

/// `class UIButtonBag : public ScreenButton<UIButtonBag, WindowUIName::Bag> {};`
template <class Self, const char* Name>
using ScreenButton = SendButton<Self, MessageID::Call_UI_Push, Name>;

template <class Self, const char* Name>
using PopupButton = SendButton<Self, MessageID::Call_UI_Push_Popup, Name>;
