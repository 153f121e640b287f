/*
 * Turns one row of text cells into typed fields purely by position: a key, nine numbers, then the
 * resource name.
 */
#include "game/player/skills/Data_SkillSound.h"

#include "engine/object/Error.h"
#include "engine/text/Strings.h"

Data_SkillSound::Data_SkillSound(const List<String>& cells) {
    if (cells.Count() < CellCount)
        throw FormatError(fmt::format("a skill sound has {} cells, not {}", CellCount, cells.Count()));
    int cell = 0;
    CharKey = cells[cell++];
    // The order of this list is the order of the columns. Swapping two entries would swap their
    // values without any error.
    for (int* number :
         {&Type, &AudioType, &Random, &AudiotypeOverlap, &FileOverlap, &PlayEvent, &PlayDelay, &Volume, &Pitch})
        *number = Strings::ParseInt(cells[cell++]).value_or(0);
    Resource = cells[cell];
}

void Data_SkillSound::UpdateResourceName() {
    // The cut is at the first dot, so "hit.v2.wav" becomes "hit".
    Resource = Strings::Split(Resource, ".").First();
}
