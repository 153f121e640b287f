#pragma once

#include <gmock/gmock.h>

#include "engine/types/Types.h"
#include "game/hotpatch/GameLog.h"
#include "tests/game/hotpatch/fixtures/Forge.h"
#include "tests/support/Patch.h"

/// "Int32 5" for a result, "none", or "FormatError: message" for an error.
inline std::string OutcomeOf(auto action) {
    try {
        const Any result = action();
        return result ? fmt::format("{} {}", result.GetType()->GetName(), result.ToString()) : "none";
    } catch (const Error& error) {
        return fmt::format("{}: {}", Types::FindNearest(typeid(error))->GetName(), error.GetMessage());
    }
}

/// The text of a patch and the outcome of its first body, in which one "*" may stand for anything.
struct PatchCase {
    std::string source;
    std::string outcome;
};

/// Each body is given a new forge. It returns what it leaves on the stack, unless it returns by itself.
inline void ExpectOutcomes(const std::vector<PatchCase>& cases) {
    for (const auto& [source, expected] : cases) {
        const bool returns = source.find("Ret") != source.npos;
        const std::string outcome =
            OutcomeOf([&] { return Patch(source + (returns ? "" : "; Ret 1")).Run("Main", {New<Smithy::Forge>()}); });
        const size_t star = expected.find('*');
        if (star == expected.npos) {
            EXPECT_EQ(outcome, expected) << source;
        } else {
            EXPECT_THAT(outcome, testing::StartsWith(expected.substr(0, star))) << source;
            EXPECT_THAT(outcome, testing::EndsWith(expected.substr(star + 1))) << source;
        }
    }
}

/// Gathers the runtime's lines while it exists.
struct PatchLog {
    PatchLog() {
        Sutrane::Core::GameLog::LogFunction = {nullptr, [this](const Any& line) { lines.push_back(line.ToString()); }};
    }
    ~PatchLog() { Sutrane::Core::GameLog::LogFunction = nullptr; }

    std::vector<std::string> lines;
};
