/*
 * Untemplated helpers for lists: they throw the index error and pair a block with its deleter.
 */
#include "engine/object/List.h"

#include "engine/object/Error.h"

void Internal::ThrowIndexOutOfRange(int index, int count) {
    throw IndexOutOfRange(fmt::format("index {} is outside a list of {}", index, count));
}

std::shared_ptr<void> Internal::ShareBlock(void* block, void (*drop)(void*)) {
    return {block, drop};
}
