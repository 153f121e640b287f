#include "engine/sound/SoundClip.h"

#include "engine/sound/SoundDecoder.h"

Ref<SoundClip> SoundClip::Load(const String& path) {
    return Resources::Load<SoundClip>(
        path, {".ogg", ".wav"}, [](const std::filesystem::path& file) { return New<SoundClip>(ReadWholeFile(file)); });
}

SoundClip::SoundClip(std::string content) : _content(std::move(content)) {
    const Internal::SoundDecoder decoder(_content);
    _length = float(decoder.GetSampleCount()) / float(decoder.GetSampleRate());
}
