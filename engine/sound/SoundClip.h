#pragma once

#include "engine/files/Resources.h"

/// A piece of music, an effect or a voice, from an .ogg or .wav file with one or two channels.
/// It stays as the file has it, and is decoded bit by bit while it plays.
class SoundClip final : public Asset {
public:
    /// A .soundlink file holds the path of a sound file, and gives that very clip.
    static Ref<SoundClip> Load(const String& path);

    /// From the bytes of a file. Throws `FormatError` when they are no sound.
    explicit SoundClip(std::string content);

    /// In seconds, at pitch 1.
    float GetLength() const { return _length; }

    std::string_view ViewContent() const { return _content; }

private:
    std::string _content;
    float _length;
};
