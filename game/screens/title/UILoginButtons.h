#pragma once

// The parts of the login scene, which the way from the logo to the lobby does not pass.

#include "game/core/bus/MessageListener.h"

class Label;

/// Logs in as this device's guest. It hides itself in its first frame.
class UILoginGuestButton : public MessageListener {
public:
    Ref<Label> ButtonText;

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;

private:
    void OnClick();
};

/// Holds the window for a name, and asks for a made-up name when the player's is taken.
class UILoginNameInput : public MessageListener {
public:
    Ref<GameObject> Window;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// Asks for the name that has been typed.
class UILoginNameInputButton : public MessageListener {
public:
    Ref<Label> InputText;

protected:
    void AwakeImpl() override;

private:
    void OnClick();
};

/// Goes on to the lobby scene, at a click or when the login is through. It hides itself in its first frame.
class UILoginTouchToStartButton : public MessageListener {
protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void OnClick();
};
