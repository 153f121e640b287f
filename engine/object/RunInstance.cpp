/*
 * Holds links by address and sets them to none from the last registered to the first.
 */
#include "engine/object/RunInstance.h"

#include <vector>

namespace {

std::vector<RefBase*> places;

} // namespace

void DropAtEndOfRun(RefBase& link) {
    places.push_back(&link);
}

void Internal::DropRunInstances() {
    while (!places.empty()) {
        RefBase* place = places.back();
        // Taken off before the link is cleared, because an ending instance may register another.
        places.pop_back();
        *place = {};
    }
}
