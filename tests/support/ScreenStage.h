#pragma once

#include "game/core/bus/MessageManager.h"
#include "game/ui/stack/OpenScreen.h"
#include "tests/support/Bus.h"
#include "tests/support/Screens.h"

class Data_User;

/// A scene to open screens in, with the services of the interface: input lock, dialogs, back key, curtains, and the
/// wait for the server. Nobody answers requests.
///
///     ScreenStage stage(user);
///     const auto mail = stage.Open(WindowUIName::Mail)->GetComponent<UIMailWindow>();
class ScreenStage {
public:
    /// Hands `user` to every new screen. Without one that is left to whoever else is on the bus.
    explicit ScreenStage(const Ref<Data_User>& user = nullptr);
    ScreenStage(const ScreenStage&) = delete;
    ~ScreenStage();

    // Each settles, and gives the screen that was opened last.
    Ref<GameObject> Open(const String& name, const List<ScreenMessage>& messages = {});
    Ref<GameObject> OpenAsPopup(const String& name, const List<ScreenMessage>& messages = {});

    /// Presses the device's back key, and settles.
    void PressBack();

    /// Steps until what has been asked for is through and the input is free; a second at the least. Fails the test
    /// when the input stays locked.
    void Settle();

    /// The screens that exist, oldest first, wherever they have moved.
    List<Ref<GameObject>> GetScreens() const;

    /// The dialogs that are on the screen, the topmost last.
    List<Ref<GameObject>> GetDialogs() const;

    const Ref<GameObject> services;
    const Ref<GameObject> scene;

private:
    MessageManager::MessageDelegate _userService;
};

/// Sends at once.
inline void Send(MessageID msgID, const Any& data = nullptr) {
    MessageManager::SendMessageImmediate(msgID, data);
}
