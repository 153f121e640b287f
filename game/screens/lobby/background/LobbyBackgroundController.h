#pragma once

#include "game/core/bus/MessageListener.h"

class Data_User;

/// Keeps the background that the player has chosen behind the title, the lobby and the screens that let it show.
class LobbyBackgroundController : public MessageListener {
public:
    // The one background that is earned by owning two characters.
    static constexpr int LockBackgroundIndex = 4;
    static constexpr int LockBackground_CheckID_1 = 70;
    static constexpr int LockBackground_CheckID_2 = 71;

    static inline const String LobbyBackgroundDefaultName = "LobbyBackground_01";

    void CreateBackground(bool show);

    /// In the place of the present one.
    void SetBackground(bool show);

    bool IsLockBackground(int checkIndex) const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void OnLoggedIn();
    void OnScreenShow(const String& screen);
    Task ShowBackground(Ref<GameObject> back);

    Ref<GameObject> _currentBackground;
    Ref<Data_User> _userData;
};
