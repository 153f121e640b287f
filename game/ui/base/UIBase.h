#pragma once

#include "game/core/bus/MessageListener.h"

class Data_User;

/// The base of every screen, panel and widget that needs the player's data or a set-up at its first show.
class UIBase : public MessageListener {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Once, when a screen is next shown: the own one, or any if this part was made later.
    virtual void Init();

    /// Once, when the data is next handed out. That is when a screen has been made, before it gets its messages; a part
    /// made later, such as a list's slot, waits for the next screen.
    virtual void SetUserData(const Ref<Data_User>& userData);

    /// After every change, also while hidden.
    virtual void UpdateUserData(const Ref<Data_User>& userData);

    Ref<Data_User> _userData;

private:
    bool _init = false;
    bool _setUserData = false;
};

/// Marks the root of a window.
class UIWindowBase : public MessageListener {};

/// Marks the root of a canvas.
class UICanvas : public Component {};
