/*
 * Finds clips by path and keeps their files' bytes undecoded. The constructor opens a decoder for
 * a moment, which refuses bad content at once and tells the length.
 */
#include "engine/sound/SoundClip.h"

#include "engine/sound/SoundDecoder.h"

namespace {

Ref<SoundClip> LoadFile(const String& path) {
    return Resources::Load<SoundClip>(
        path, {".ogg", ".wav"}, [](const std::filesystem::path& file) { return New<SoundClip>(ReadWholeFile(file)); });
}

} // namespace

Ref<SoundClip> SoundClip::Load(const String& path) {
    const auto link = Resources::FindFile(path, {".soundlink"});
    // A link goes before a sound file at the same path. What it names goes straight to `LoadFile`,
    // so a link to a link is not followed.
    return LoadFile(link ? String(ReadWholeFile(*link)) : path);
}

SoundClip::SoundClip(std::string content) : _content(std::move(content)) {
    const Internal::SoundDecoder decoder(_content);
    _length = float(decoder.GetSampleCount()) / float(decoder.GetSampleRate());
}
