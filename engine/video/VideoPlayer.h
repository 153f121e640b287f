#pragma once

#include "engine/draw/Texture.h"
#include "engine/scene/GameObject.h"
#include "engine/video/FilmReader.h"

/// Plays the pictures of an MP4 file once, into a texture that a `RawImage` can show. It plays no sound.
class VideoPlayer : public Component {
public:
    /// A path, or an address that begins with "file://".
    String Url;

    /// It runs on the real clock, times this; pictures that are late are skipped.
    float Speed = 1;

    /// With the reason, in a frame after `Play`. The film has stopped by then.
    Event<void(const String&)> Failed;

    /// The first film of a run takes a good while to start, unless this has been called where nobody minds: it reads
    /// the first picture of any film in the folder, and keeps the memory for the next. What fails is left to the film.
    static void Prepare(const String& folder);

    /// From the beginning. Switching the object off stops it.
    void Play();
    void Stop();

    /// From the first picture, which comes a frame after `Play`, until the end.
    bool IsPlaying() const { return _reader != nullptr; }

    /// Always the same one: clear at first, and with the last picture from the end until the player is destroyed.
    Ref<Texture> GetTexture() const { return _texture; }

protected:
    void OnFrame() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    void Advance();
    void ClearPicture();

    Ref<Texture> _texture = New<Texture>(Bitmap(1, 1));
    std::unique_ptr<Internal::FilmReader> _reader;
    bool _starting = false;
    double _seconds = 0;
};
