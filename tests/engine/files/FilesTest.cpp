/*
 * Tests writing, moving, listing and deleting files, joining paths and loading text assets.
 * Writable builds paths in the writable folder, and a failure is expected as a FileError whose
 * message holds the path and the cause.
 */
#include "engine/files/Files.h"

#include <gmock/gmock.h>

#include "engine/files/Folders.h"
#include "engine/files/TextAsset.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TempFolder.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

String Writable(const String& name) {
    return Files::Join(Folders::GetWritable(), name);
}

} // namespace

TEST(Files, AreWrittenReadMovedAndDeletedWithEitherSlash) {
    Files::WriteText(Folders::GetWritable() + "\\logs\\old\\b.log", "a longer first text");
    // The same file, named with the other slash; the text is shorter, so a rest of the old one
    // would show.
    Files::WriteText(Writable("logs/old/b.log"), "one");
    Files::AppendText(Writable("logs/old/b.log"), " two");
    EXPECT_EQ(Files::ReadText(Writable("logs/old/b.log")), "one two");

    Files::WriteBytes(Writable("logs/a.bin"), {0, 255, 0});
    Files::WriteText(Writable("logs/b.log"), "in the way");
    // The target already exists and is replaced; its length is then that of "one two", 7.
    Files::Move(Writable("logs/old/b.log"), Writable("logs/b.log"));
    EXPECT_THAT(Files::ListFiles(Writable("logs")), ElementsAre(Writable("logs/a.bin"), Writable("logs/b.log")));
    EXPECT_THAT(Files::ReadBytes(Writable("logs/a.bin")), ElementsAre(0, 255, 0));
    EXPECT_EQ(Files::GetLength(Writable("logs/b.log")), 7);
    EXPECT_FALSE(Files::Exists(Writable("logs/old")));

    EXPECT_TRUE(Files::Delete(Writable("logs/b.log")));
    EXPECT_FALSE(Files::Delete(Writable("logs/b.log")));
    // The folder still holds a.bin and goes with its contents; a second call gives false instead
    // of throwing.
    EXPECT_TRUE(Files::DeleteFolder(Writable("logs")));
    EXPECT_FALSE(Files::DeleteFolder(Writable("logs")));
}

TEST(Files, AFailureNamesPathAndReason) {
    Files::WriteText(Writable("folder/file"), "x");
    // The system would end a name at its zero byte and write a file called cut, so such a name
    // must be refused. On Linux, /dev/full can be opened but fails each write for lack of room.
    // Below folder/file no folder can be made, since a file stands there.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[] { Files::ReadText(Writable("missing")); }, "missing cannot be read: No such file"},
        {[] { Files::ReadBytes(Writable("folder")); }, "folder cannot be read: Is a directory"},
        {[] { Files::GetLength(Writable("missing")); }, "missing cannot be measured: No such file"},
        {[] { Files::WriteText(Writable("folder"), "x"); }, "folder cannot be written"},
        {[] { Files::WriteText(nullptr, "x"); }, "cannot be written"},
        {[] { Files::WriteText(Writable(std::string("cut\0.png", 8)), "x"); }, "cut"},
        {[] { Files::WriteText(Writable("folder/file/below"), "x"); }, "folder/file cannot be made"},
        {[] { Files::AppendText("/dev/full", "x"); }, "/dev/full cannot be written: No space left"},
        {[] { Files::Delete(Writable("folder")); }, "folder cannot be deleted: Is a directory"},
        {[] { Files::Move(Writable("missing"), Writable("other")); }, "missing cannot be moved to"},
        {[] { Files::ListFiles(Writable("missing")); }, "missing cannot be listed: No such file"},
    };
    for (const auto& [action, message] : cases) EXPECT_THAT(action, ThrowsMessage<FileError>(HasSubstr(message)));
}

TEST(Files, AWriteThatRunsOutOfRoomLeavesTheOldFileAndNothingElse) {
    Files::WriteText(Writable("save"), "old");
    {
        const FullDisk disk(1000);
        // One byte more than there is room for. Emptying the old file before writing would lose
        // its text here.
        EXPECT_THROW(Files::WriteText(Writable("save"), std::string(1001, 'x')), FileError);
    }
    EXPECT_EQ(Files::ReadText(Writable("save")), "old");
    EXPECT_THAT(Files::ListFiles(Folders::GetWritable()), ElementsAre(Writable("save")));
}

TEST(Files, JoinInsideRefusesWhatLeadsOut) {
    EXPECT_EQ(Files::Join("/", "/a"), "/a");
    EXPECT_EQ(Files::Join("/data", ""), "/data");
    EXPECT_EQ(Files::JoinInside("/data/", "lua\\1..2.zip"), "/data/lua/1..2.zip");
    // Only a whole part of two dots counts, so 1..2.zip passed above; a/.. is refused although it
    // ends at the folder itself.
    for (const char* name : {"..", "../a", "a/../../b", "a\\..\\..\\b", "a/..", "/etc/passwd", "\\a"})
        EXPECT_TRUE(Files::JoinInside("/data", name).IsNone()) << name;
}

TEST(TextAsset, GivesCleanTextAndExactBytes) {
    const TempResources folder;
    folder.Write("Data/List.bytes", "\xEF\xBB\xBF"
                                    "é\xFF");
    EXPECT_EQ(TextAsset::Load("Data/List")->GetText(), "é\uFFFD");
    // Three bytes of byte order mark, two of é and the FF. The text drops the mark and shows
    // U+FFFD for the FF.
    EXPECT_EQ(TextAsset::Load("Data/List")->GetBytes().Count(), 6);
}

TEST(TextAsset, AFolderGivesEachTextOnceUnderItsName) {
    const TempResources folder;
    // Each file holds its own path, which reveals the source: a.txt wins over a.json, c.png is no
    // text, and b.v2.csv loses only its last extension.
    for (const char* file : {"Fx/b.v2.csv", "Fx/a.json", "Fx/a.txt", "Fx/c.png", "d.txt"}) folder.Write(file, file);
    List<String> found;
    for (const auto& asset : TextAsset::LoadAll("Fx")) found.Add(asset->GetName() + "=" + asset->GetText());
    EXPECT_THAT(found, ElementsAre("a=Fx/a.txt", "b.v2=Fx/b.v2.csv"));
}
