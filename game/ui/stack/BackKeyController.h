#pragma once

#include "game/core/bus/MessageListener.h"

/// Gives the device's back key one meaning at a time: it closes what lies in front, and where nothing is open it
/// pauses the battle or asks whether to quit.
class BackKeyController : public MessageListener {
public:
    /// What a press does, without its short wait and whatever is locked.
    void PopBack();

    // The game stands still while either asks.
    void ShowExitPopup();
    void ShowExitPopupLogout();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    Task CheckPopBack();
    void Register(const String& name);
    void RaiseAboveDialogs(const String& name);

    /// Its place in the stack, or -1.
    int FindTopScreen() const;
    void Unregister(const String& name);
    void LeaveScene();

    void LeaveQuickResult();
    void GoBackWithoutEntry();
    void CloseTopEntry();
    void QuitOrCloseDialog();
    void PlayBackSound();

    void AskToQuit(const Callback<void()>& onYes);
    void EndQuitQuestion();

    List<String> _windowStack;   // what can be closed, the foremost last: screens by their object's name, and dialogs
    String _currentWindowUIName; // the template of the screen last shown
    bool _showExitPopup = false;
    bool _tutorial = false;
    bool _megaMenuShowed = false;
    Map<String, bool> _manualWindow; // the screens that answer the key themselves
    TaskHandle _backTask;
};
