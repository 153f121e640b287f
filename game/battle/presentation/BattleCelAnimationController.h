#pragma once

#include "game/core/bus/MessageListener.h"

class Image;
class RawImage;
class VideoPlayer;

/// Plays the film before an awaken skill, one at a time. A film that fails ends like any other.
class BattleCelAnimationController : public MessageListener {
public:
    enum class State { None, Ready, Play, End };

    Ref<Image> Back;
    Ref<RawImage> CelAnimationImage;

    /// By its name in the read-only data folder, without the ending.
    void PlayStreamingClip(const String& videoFile);
    void ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void Begin();
    void Finish();

    Ref<VideoPlayer> _videoPlayer;
    String _currentAniName;
    State _state = State::None;
};

/// Points a video player at a file, without starting it.
class CellAnimationController : public MessageListener {
public:
    Ref<::VideoPlayer> VideoPlayer;

    /// `fileName` follows the read-only data folder as it stands, so it brings its own "/" and ending.
    void Play(const String& fileName);
};
