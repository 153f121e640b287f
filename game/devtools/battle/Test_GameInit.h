#pragma once

#include "game/core/bus/MessageListener.h"

class UserController;

/// The short start-up of the battle test's scene. It also gives the shortcuts their commands.
class Test_GameInit : public Component {
protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void AddShortcuts();
    Task LoadData();
};

/// Stands in for the screens around a battle: logs in without a title, lets an arena begin without its versus screen,
/// and begins the test anew where a battle would return to the lobby.
class Test_Controller : public MessageListener {
public:
    Ref<::UserController> UserController;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    void BeginArena();
};
