/*
 * Tests that preferences survive a restart, are saved at the right time and cope with a damaged
 * file or a full disk. Engine::Shutdown plays the end of a run: it saves and forgets what is in
 * memory, so the next read comes from the file.
 */
#include "engine/files/Preferences.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "tests/support/Frames.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

namespace {

String File() {
    return Files::Join(Folders::GetUser(), "preferences.json");
}

} // namespace

TEST(Preferences, KeepTextsAndIntsApartAndOutlastTheRun) {
    // The length is given because the text would otherwise stop at its zero byte.
    const String text = std::string("7#9 \"한\"\n😀\0!", 16);
    Preferences::SetString("Text", text);
    Preferences::SetString("None", nullptr);
    Preferences::SetString("Int", "12");
    // A key holds one value of one kind: the int replaces the text, and GetString then gives the
    // empty text.
    Preferences::SetInt("Int", INT_MIN);
    Preferences::SetInt("Deleted", 1);
    Preferences::Delete("Deleted");

    // The first round reads from memory, the second from the file.
    for (int run = 0; run < 2; ++run) {
        EXPECT_EQ(Preferences::GetString("Text"), text);
        EXPECT_EQ(Preferences::GetString("None", "fallback"), "");
        EXPECT_EQ(Preferences::GetInt("Int"), INT_MIN);
        EXPECT_EQ(Preferences::GetInt("Text", -1), -1);
        EXPECT_EQ(Preferences::GetString("Int"), "");
        EXPECT_FALSE(Preferences::Has("Deleted"));
        Engine::Shutdown();
    }

    Preferences::DeleteAll();
    Engine::Shutdown();
    EXPECT_FALSE(Preferences::Has("Text"));
}

TEST(Preferences, ReachTheDiskWithTheirFrameAndOnlyWhenChanged) {
    using std::filesystem::perms;
    Preferences::SetInt("Seen", 1);
    StepFrames();
    EXPECT_EQ(Files::ReadText(File()), R"({"Seen":1})");
    EXPECT_EQ(std::filesystem::status(File().Str()).permissions(), perms::owner_read | perms::owner_write);

    // With the file gone, a needless save would bring it back; an equal value or an unknown key is
    // no change.
    Files::Delete(File());
    Preferences::SetInt("Seen", 1);
    Preferences::Delete("Unknown");
    StepFrames();
    EXPECT_FALSE(Files::Exists(File()));
}

TEST(Preferences, WhatTheLastHooksSetIsSaved) {
    // The hook runs during Shutdown, so the save has to come after the objects are destroyed.
    Probe::Create("Screen")->during["Destroy"] = [] { Preferences::SetInt("Index", 4); };
    Engine::Shutdown();
    EXPECT_EQ(Preferences::GetInt("Index"), 4);
}

TEST(Preferences, ADamagedFileIsSetAside) {
    for (const char* content : {R"({"Seen":1,"Cut)", "", "[1]"}) {
        Files::WriteText(File(), content);
        ExpectError("preferences.json are set aside");
        EXPECT_FALSE(Preferences::Has("Seen"));
        Preferences::SetInt("Seen", 2);
        // Without this the next round would not read its own damaged file.
        Engine::Shutdown();
        EXPECT_EQ(Files::ReadText(File() + ".damaged"), content);
        EXPECT_EQ(Files::ReadText(File()), R"({"Seen":2})");
    }
}

TEST(Preferences, AFailedSaveIsLoggedOnceAndMadeUpForAtTheEnd) {
    Preferences::SetString("Credential", "abcdef");
    {
        // Four bytes are too few for the file. Three frames pass with one message expected, and
        // the room is back before Shutdown saves again.
        const FullDisk disk(4);
        ExpectError("The preferences are not saved");
        StepFrames(3);
    }
    Engine::Shutdown();
    EXPECT_EQ(Preferences::GetString("Credential"), "abcdef");
}
