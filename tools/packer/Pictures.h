#pragma once

// Drawings become what engine/draw/Sprite.h reads.

#include "tools/packer/Job.h"

namespace Packer {

/// Writes Name.png and Name.sprite.json.
void ConvertSprite(Job& job);

/// Writes the same two files for each group of a drawing, beside it and under the group's id.
void ConvertSpriteLayers(Job& job);

// These write Name.png and Name.atlas.json.
void ConvertAtlasFolder(Job& job);
void ConvertAtlasDrawing(Job& job);

} // namespace Packer
