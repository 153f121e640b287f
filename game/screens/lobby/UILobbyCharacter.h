#pragma once

#include "game/core/bus/MessageListener.h"

class UICommonIllustImage;
class UILobby_SpeechBalloon;

/// The character who stands in the lobby, where and as large as the player has put it.
class UILobbyCharacter : public MessageListener {
public:
    Ref<UILobby_SpeechBalloon> SpeechBalloon;
    Ref<UICommonIllustImage> CharacterImage;
    Ref<Transform> CharacterRoot;
    Ref<Transform> SpeechCharacterPos; // on the character
    Ref<Transform> SpeechRoot;         // follows it, without the character's scale and tilt
    // What the lobby's panels leave free for the balloon, and what those of its customisation do.
    Ref<Transform> LobbyRoom;
    Ref<Transform> ChangeRoom;

    /// With `force` the character greets the player even if one has done so in this run.
    void ChangeCharacter(int id, bool force);

    /// Reads "(1.5, -2.0, 0.0)", also without the brackets.
    static std::optional<Vector3> StringToVector3(const String& text);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnLateFrame() override;

private:
    void PlaceAsSaved();
    void KeepBalloonInRoom();
    void OnScreenShown(const String& screen);
    Task FadeIn();

    Ref<Transform> _room;
    TaskHandle _fadeIn;
};
