/*
 * Chooses, by the end of its name, the routine that converts a content file or folder. The table
 * of endings is searched from the top, so a longer ending has to stand above a shorter one that it
 * ends with, as ".film.svg" above ".svg". The last entry has an empty ending and fits any name,
 * which is why the search in FindConverter can use its result without checking for the end.
 */
#include "tools/packer/Converters.h"

#include "game/core/Encrypt.h"
#include "tools/packer/Figures.h"
#include "tools/packer/Films.h"
#include "tools/packer/Graphs.h"
#include "tools/packer/Pictures.h"
#include "tools/packer/Synth.h"
#include "tools/packer/Tables.h"
#include "tools/packer/Templates.h"
#include "tools/packer/Texts.h"

namespace Packer {

namespace {

void Copy(Job& job) {
    job.Write("", job.Read(job.GetSource()));
}

void ConvertContentList(Job& job) {
    job.Write(".json", Encrypt::AESEncrypt256(job.Read(job.GetSource())));
}

// Writes nothing. Without its entry in the table, a ".parts.svg" file would fall through to ".svg"
// and become a sprite.
void Skip(Job&) {}

/// The first that fits is taken.
constexpr Converter Converters[] = {
    {".template.json", ConvertTemplate, true},
    {".scene.json", ConvertScene, true},
    {".atlas", ConvertAtlasFolder},
    {".atlas.svg", ConvertAtlasDrawing},
    {".sprites.svg", ConvertSpriteLayers},
    {".figure.svg", ConvertFigure, true},
    {".film.svg", ConvertFilm},
    {".parts.svg", Skip},
    {".svg", ConvertSprite},
    {".score.json", ConvertScore},
    {".contentlist.json", ConvertContentList, true},
    {".lua", ConvertScript},
    {"", Copy},
};

constexpr Converter FolderConverters[] = {
    {"tables", ConvertTables, true},
    {"texts", ConvertTexts},
};

} // namespace

std::span<const Converter> GetFolderConverters() {
    return FolderConverters;
}

const Converter& FindConverter(std::string_view source) {
    // Folders are compared by their whole name, so "tables" matches here while a path inside that
    // folder goes on to the endings.
    for (const Converter& converter : FolderConverters)
        if (source == converter.ending) return converter;
    return *std::ranges::find_if(Converters, [&](const Converter& one) { return source.ends_with(one.ending); });
}

} // namespace Packer
