/*
 * Reads a voice row's clip by a field name known only at run time.
 */
#include "game/tables/StoryTables.h"

#include "engine/types/Members.h"

String Table_Story_Voice::GetText(const String& fieldName) const {
    const FieldInfo* field = GetType().FindField(fieldName);
    return field ? field->Get(this).As<String>() : nullptr;
}
