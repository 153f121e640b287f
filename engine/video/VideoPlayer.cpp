#include "engine/video/VideoPlayer.h"

#include "engine/task/Time.h"

namespace {

std::string FileOf(const std::string& url) {
    constexpr std::string_view Scheme = "file://";
    return url.starts_with(Scheme) ? url.substr(Scheme.size()) : url;
}

} // namespace

void VideoPlayer::Prepare() {
    Internal::FilmReader::LoadLibraries();
}

void VideoPlayer::Play() {
    Stop();
    _texture->ChangeBitmap() = Bitmap(1, 1);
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
        Stop();
        Failed(fmt::format("The film \"{}\" cannot be played: {}", Url, error.GetMessage()));
    }
}

void VideoPlayer::OnDisable() {
    Stop();
}

void VideoPlayer::Advance() {
    _seconds += Time::GetDelta(Clock::Real) * std::max(0.0f, Speed);
    if (std::exchange(_starting, false)) {
        _reader = std::make_unique<Internal::FilmReader>(FileOf(Url));
        _seconds = 0;
    }
    if (_reader && !_reader->ReadAt(_seconds, [this]() -> Bitmap& { return _texture->ChangeBitmap(); })) Stop();
}
