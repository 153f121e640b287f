/*
 * Shows a film by asking its reader in each frame for the picture at the time played so far. Play
 * only sets a flag; the next Advance opens the file, so errors of opening and decoding arrive in
 * OnFrame. One spare bitmap goes round between the players, to reuse its memory.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/object/RunInstance.h"
#include "engine/task/Time.h"

namespace {

/// New memory for a picture takes longer than decoding one, so the last that is no longer shown is kept.
struct SparePicture : Object {
    Bitmap bitmap;
};

Bitmap& Spare() {
    return RunInstance<SparePicture>()->bitmap;
}

std::string FileOf(const std::string& url) {
    constexpr std::string_view Scheme = "file://";
    return url.starts_with(Scheme) ? url.substr(Scheme.size()) : url;
}

} // namespace

void VideoPlayer::Prepare(const String& folder) {
    if (Spare().GetWidth() > 0) return;
    try {
        const String film =
            Files::ListFiles(folder).Find([](const String& file) { return file.Str().ends_with(".mp4"); });
        if (!film.IsNone()) Internal::FilmReader(film).ReadAt(0, Spare);
    } catch (const Error&) {}
}

void VideoPlayer::Play() {
    Stop();
    ClearPicture();
    _starting = true;
}

void VideoPlayer::Stop() {
    _starting = false;
    _reader.reset();
}

void VideoPlayer::OnFrame() {
    try {
        Advance();
    } catch (const Error& error) {
        // Comes first, so that a handler can call Play again.
        Stop();
        Failed(fmt::format("The film \"{}\" cannot be played: {}", Url, error.GetMessage()));
    }
}

void VideoPlayer::OnDisable() {
    Stop();
}

void VideoPlayer::OnDestroy() {
    ClearPicture();
}

void VideoPlayer::ClearPicture() {
    // A texture one pixel wide holds just the blank placeholder.
    if (_texture->GetWidth() > 1) Spare() = std::exchange(_texture->ChangeBitmap(), Bitmap(1, 1));
}

void VideoPlayer::Advance() {
    // A negative speed counts as 0, as the reader cannot go back.
    _seconds += Time::GetDelta(Clock::Real) * std::max(0.0f, Speed);
    if (std::exchange(_starting, false)) {
        _reader = std::make_unique<Internal::FilmReader>(FileOf(Url));
        _seconds = 0;
        // Decoded into the spare memory, which the texture then takes over, leaving the spare
        // empty.
        _reader->ReadAt(0, Spare);
        _texture->ChangeBitmap() = std::exchange(Spare(), {});
    }
    if (_reader && !_reader->ReadAt(_seconds, [this]() -> Bitmap& { return _texture->ChangeBitmap(); })) Stop();
}
