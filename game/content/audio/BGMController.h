#pragma once

#include "game/core/bus/MessageListener.h"

/// Makes the music follow the screen that is open in the lobby scene.
class BGMController : public MessageListener {
public:
    /// Looks up the track that the player has chosen for the lobby.
    void SetBGM();

protected:
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void PlayMusicOf(const String& screen);

    String _currentBackgroundBaseBGM = "";
};
