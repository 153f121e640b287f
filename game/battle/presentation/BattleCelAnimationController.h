#pragma once

#include "game/battle/presentation/CelFilm.h"

/// Plays the film before an awaken skill.
class BattleCelAnimationController : public CelFilm {
public:
    void ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message) override;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnded() override;
};

/// Points a video player at a file, without starting it.
class CellAnimationController : public MessageListener {
public:
    Ref<::VideoPlayer> VideoPlayer;

    /// `fileName` follows the read-only data folder as it stands, so it brings its own "/" and ending.
    void Play(const String& fileName);
};
