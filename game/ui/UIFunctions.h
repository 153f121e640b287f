/*
 * Static methods pass their arguments on unchanged to the free functions of the same names. They
 * keep no state; messages left out become an empty list, and callbacks left out become none.
 */
#pragma once

#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

/// The functions of OpenScreen.h and Dialogs.h for patches and scripts, which reach only what belongs to a class.
class UIFunctions {
public:
    // The leading `::` is needed here and in the methods below: inside the class the bare name
    // finds the method itself, which would then call itself without end.
    static void OpenScreen(const String& name, const List<ScreenMessage>& messages = {}) {
        ::OpenScreen(name, messages);
    }
    static void OpenPopup(const String& name, const List<ScreenMessage>& messages = {}) { ::OpenPopup(name, messages); }
    static void SetScreen(const String& name, const List<ScreenMessage>& messages = {}) { ::SetScreen(name, messages); }
    static void CloseScreen() { ::CloseScreen(); }

    static void ShowOKDialog(const String& text, const Callback<void()>& onClosed = nullptr) {
        ::ShowOKDialog(text, onClosed);
    }
    static void ShowYesNoDialog(const String& text, const Callback<void()>& onYes,
                                const Callback<void()>& onNo = nullptr) {
        ::ShowYesNoDialog(text, onYes, onNo);
    }
    static void ShowToast(const String& text) { ::ShowToast(text); }
    static void ShowRewards(const List<Ref<Network::RewardInfo>>& rewards) { ::ShowRewards(rewards); }
};
