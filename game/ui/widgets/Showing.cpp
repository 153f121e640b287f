/*
 * Switches whole lists of objects on and off, passing over empty references; an index outside the
 * list leaves them all off.
 */
#include "game/ui/widgets/Showing.h"

#include "engine/scene/GameObject.h"

void ShowOnly(const List<Ref<GameObject>>& objects, int index) {
    SetAllActive(objects, false);
    if (objects.HasIndex(index) && objects[index]) objects[index]->SetActive(true);
}

void SetAllActive(const List<Ref<GameObject>>& objects, bool active) {
    for (const Ref<GameObject>& object : objects)
        if (object) object->SetActive(active);
}
