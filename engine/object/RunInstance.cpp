#include "engine/object/RunInstance.h"

#include <vector>

namespace {

std::vector<RefBase*> places;

} // namespace

void Internal::KeepForTheRun(RefBase& place) {
    places.push_back(&place);
}

void Internal::DropRunInstances() {
    while (!places.empty()) {
        RefBase* place = places.back();
        places.pop_back();
        *place = {};
    }
}
