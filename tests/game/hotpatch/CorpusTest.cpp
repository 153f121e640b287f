#include <gmock/gmock.h>

#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/object/Log.h"
#include "tests/support/PatchTrial.h"

// In a process of its own: these patches write to static fields and fail in finalisers as they please.
TEST(PatchCorpusDeathTest, WhatTheFuzzerHasKeptIsRefusedOrRunsWithoutHarm) {
    const auto tryAll = [] {
        Log::SetConsoleEnabled(false);
        const List<ZipEntry> corpus = Zip::Read(Files::ReadBytes(SOURCE_FOLDER "/tests/fuzz/corpus.zip"));
        const int accepted = corpus.FindAll([](const ZipEntry& entry) { return TryPatch(entry.bytes); }).Count();
        _exit(accepted > 0 && accepted < corpus.Count() ? 0 : 1);
    };
    EXPECT_EXIT(tryAll(), testing::ExitedWithCode(0), "");
}
