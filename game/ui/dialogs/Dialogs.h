#pragma once

#include "game/core/messages/Msg_Popup.h"
#include "game/ui/base/Timing.h"

namespace Network {
class RewardInfo;
}

// The everyday requests to the popup controller. They take finished texts, not keys; for a title or button texts of
// one's own, send a `Msg_Popup`.

/// `onClosed` is called however the dialog is closed.
void ShowOKDialog(const String& text, const Callback<void()>& onClosed = nullptr, Timing timing = Timing::NextFrame);

/// The back key counts as no.
void ShowYesNoDialog(const String& text, const Callback<void()>& onYes, const Callback<void()>& onNo = nullptr,
                     Timing timing = Timing::NextFrame);

/// With the code in a line of its own.
void ShowErrorDialog(const String& text, int code, const Callback<void()>& onClosed = nullptr,
                     Timing timing = Timing::NextFrame);

void ShowToast(const String& text, Timing timing = Timing::NextFrame);

/// The rewards of an answer. Those of the same kind and id are added up, unless they are to stand separately.
void ShowRewards(const List<Ref<Network::RewardInfo>>& rewards, bool separately = false,
                 Timing timing = Timing::NextFrame);
