#pragma once

#include "engine/object/Ref.h"
#include "game/core/GameTypes.h"

class Table_Contents_open_info;

// A content whose condition is met still has to be opened once: by a tap on its lock, or by the first navigation to it.

/// The id of a content's row. The entrance of the dungeons has none of its own.
int GetContentRowID(Type_Contents content);

bool HasBeenOpened(const Ref<Table_Contents_open_info>& content);

/// Plays the presentation, at the content's place if the row names one, and notes the content as opened.
void OpenContent(const Ref<Table_Contents_open_info>& content);
