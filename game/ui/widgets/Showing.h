#pragma once

#include "engine/object/List.h"

class GameObject;

// Any of the objects may be none.

/// Switches on the object at that place, if there is one, and the others off. One that was on is switched on anew.
void ShowOnly(const List<Ref<GameObject>>& objects, int index);

void SetAllActive(const List<Ref<GameObject>>& objects, bool active);
