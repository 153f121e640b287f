#include "engine/Engine.h"
#include "engine/object/Log.h"
#include "tools/packer/Packing.h"

int main(int count, char** words) {
    if (count != 4) {
        fmt::print(stderr, "usage: packer CONTENT_FOLDER PACKED_FOLDER PACKER_SOURCE_FOLDER\n");
        return 2;
    }
    Log::SetConsoleEnabled(false); // what the loaders log comes back as faults
    try {
        // The program changes with every edit of the game; what it writes changes only with its own sources.
        const Packer::Outcome outcome = Packer::Pack(words[1], words[2], Packer::StampOf(words[3]));
        Engine::Shutdown();
        for (const std::string& fault : outcome.faults) fmt::print(stderr, "{}\n", fault);
        return outcome.faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
