#pragma once

#include "game/core/bus/MessageListener.h"

class Image;
class RawImage;
class VideoPlayer;

/// Plays short films in front of everything, one at a time. One that fails ends like any other.
class CelFilm : public MessageListener {
public:
    enum class State { None, Ready, Play, End };

    Ref<Image> Back;
    Ref<RawImage> CelAnimationImage;

    /// Of a film in the read-only data folder, by its name without the ending.
    static String GetPath(const String& videoFile);

    void PlayStreamingClip(const String& videoFile);
    virtual void ErrorEventHandler(const Ref<VideoPlayer>& source, const String& message);

protected:
    void OnFrame() override;
    virtual void OnEnded() = 0;

    String _currentAniName;
    State _state = State::None;

private:
    void Begin();
    void Finish();

    Ref<VideoPlayer> _currentVideoPlayer; // made for the first film
};
