#include "tools/packer/Converters.h"

#include "tools/packer/Pictures.h"
#include "tools/packer/Synth.h"
#include "tools/packer/Templates.h"

namespace Packer {

namespace {

void Copy(Job& job) {
    job.Write("", job.Read(job.GetSource()));
}

void Skip(Job&) {}

/// The first that fits is taken.
constexpr Converter Converters[] = {
    {".template.json", ConvertTemplate, true},
    {".scene.json", ConvertScene, true},
    {".atlas", ConvertAtlasFolder},
    {".atlas.svg", ConvertAtlasDrawing},
    {".parts.svg", Skip},
    {".svg", ConvertSprite},
    {".score.json", ConvertScore},
    {"", Copy},
};

} // namespace

const Converter& FindConverter(std::string_view name) {
    return *std::ranges::find_if(Converters, [&](const Converter& one) { return name.ends_with(one.ending); });
}

} // namespace Packer
