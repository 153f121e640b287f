#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// One line of a character's list of skill sounds.
class Data_SkillSound : public Object {
public:
    static constexpr int CellCount = 11;

    String CharKey;
    int Type = 0; // the skill or action that it belongs to
    int AudioType = 0;
    int Random = 0;           // of the sounds that share a number other than 0, one is picked
    int AudiotypeOverlap = 0; // 1: sounds of its kind may overlap
    int FileOverlap = 0;      // 1: the file may overlap itself
    int PlayEvent = 0;
    int PlayDelay = 0; // milliseconds
    int Volume = 0;    // thousandths
    int Pitch = 0;     // thousandths
    String Resource;

    /// Throws `FormatError` for too few cells. A cell that is no number counts as 0.
    explicit Data_SkillSound(const List<String>& cells);

    /// Cuts off the file's ending.
    void UpdateResourceName();
};
