#include "engine/device/Memory.h"

#include <malloc.h>

#include <memory>
#include <vector>

void Memory::Reserve(int megabytes) {
    constexpr int Megabyte = 1 << 20;
    constexpr int BlockSize = 2 * Megabyte; // holds a page of glyphs, or a film's picture as its decoder keeps it
    constexpr int PageSize = 4096;

    // Or large blocks would come straight from the system, and what is freed below would go back to it.
    mallopt(M_MMAP_THRESHOLD, 4 * BlockSize);
    mallopt(M_TRIM_THRESHOLD, 2 * megabytes * Megabyte);

    std::vector<std::unique_ptr<volatile char[]>> blocks(megabytes * Megabyte / BlockSize);
    for (auto& block : blocks) {
        block.reset(new volatile char[BlockSize]);
        for (int at = 0; at < BlockSize; at += PageSize) block[at] = 0;
    }
}
