/*
 * Tests reading and writing ZIP archives in memory and unpacking them into a folder. The fixture
 * writes an archive to temp.bin and unpacks it into content beside it, so a listing of content
 * shows unpacked files only. Unpack gives false when it left an entry out, and throws when the
 * archive is damaged or the disk is full.
 */
#include "engine/files/Zip.h"

#include <gmock/gmock.h>

#include "engine/files/Cipher.h"
#include "engine/files/Files.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

using testing::ElementsAre;

namespace {

/// Made by another program: z.txt, stored as it is; the folder root/; root/한.lua, 500 times "ab", deflated.
std::string ForeignArchive() {
    // AsText only views the decoded bytes, which are gone after this statement, hence the copy
    // into a string.
    return std::string(AsText(Base64::Decode(
        "UEsDBBQAAAAAAAAAIQAL+UNWBgAAAAYAAAAFAAAAei50eHRzdG9yZWRQSwMEFAAAAAAAAAAhAAAAAAAAAAAAAAAAAAUAAAByb290L1BLAwQU"
        "AAAICAAAACEASMXHVwwAAADoAwAADAAAAHJvb3Qv7ZWcLmx1YUtMShyFo3AUDnMIAFBLAQIUAxQAAAAAAAAAIQAL+UNWBgAAAAYAAAAFAAAA"
        "AAAAAAAAAACAAQAAAAB6LnR4dFBLAQIUAxQAAAAAAAAAIQAAAAAAAAAAAAAAAAAFAAAAAAAAAAAAAACAASkAAAByb290L1BLAQIUAxQAAAgI"
        "AAAAIQBIxcdXDAAAAOgDAAAMAAAAAAAAAAAAAACAAUwAAAByb290L+2VnC5sdWFQSwUGAAAAAAMAAwCgAAAAggAAAAAA")));
}

class Unpacking : public testing::Test {
protected:
    bool Unpack(std::string_view archive) {
        return Zip::Unpack(temp.Write("temp.bin", archive).string(), folder, Zip::MostInMemory);
    }
    String Inside(const String& name) const { return Files::Join(folder, name); }

    TempFolder temp;
    // Must stay below temp, whose path it needs when it is initialised.
    String folder = (temp.GetPath() / "content").string();
};

} // namespace

TEST(Zip, GivesTheFilesInTheArchivesOrder) {
    const List<ZipEntry> entries = Zip::Read(ToBytes(ForeignArchive()));
    // The folder root/ is an entry of the archive but is not given.
    ASSERT_EQ(entries.Count(), 2);
    EXPECT_EQ(entries[0].name, "z.txt");
    EXPECT_EQ(AsText(entries[0].bytes), "stored");
    EXPECT_EQ(entries[1].name, "root/한.lua");
    EXPECT_THAT(std::string(AsText(entries[1].bytes)), testing::MatchesRegex("(ab){500}"));
}

TEST(Zip, WritesWhatItReadsAndNoTimeOfDay) {
    const Bytes noise = SecureRandomBytes(200'000);
    const Bytes archive = Zip::Write({{"b/noise", noise}, {"a/empty", {}}});
    const List<ZipEntry> entries = Zip::Read(archive);
    ASSERT_EQ(entries.Count(), 2);
    // EXPECT_TRUE keeps a failure from printing 200,000 bytes.
    EXPECT_TRUE(AsText(entries[0].bytes) == AsText(noise));
    EXPECT_TRUE(entries[1].bytes.IsEmpty());
    // Time 0 and date 0x0021, the first of January 1980, stand in for the clock.
    EXPECT_THAT(archive.View().subspan(10, 4), ElementsAre(0, 0, 0x21, 0)); // the first entry's time and date

    EXPECT_THROW(Zip::Write({{"a", {}}, {"a", {}}}), ArgumentError);
}

TEST_F(Unpacking, ReplacesFilesAndLeavesOutNamesThatLeadOutside) {
    Files::WriteText(Inside("z.txt"), "an older version");
    EXPECT_TRUE(Unpack(ForeignArchive()));
    EXPECT_EQ(Files::ReadText(Inside("z.txt")), "stored");
    EXPECT_EQ(Files::GetLength(Inside("root/한.lua")), 1000);

    const String outside = (temp.GetPath() / "outside").string();
    // Seen from content, these names all lead to the same file, so one check of it serves for
    // each.
    for (const String& name : List<String>{"../outside", "root/../../outside", "..\\outside", outside}) {
        ExpectError(name + " leads out of the folder");
        EXPECT_FALSE(Unpack(AsText(Zip::Write({{name, ToBytes("evil")}, {"good", ToBytes("x")}}))));
        EXPECT_FALSE(Files::Exists(outside));
        // The good entry is unpacked despite the bad one; deleting it makes the next round prove
        // this anew.
        EXPECT_TRUE(Files::Delete(Inside("good")));
    }
}

TEST_F(Unpacking, DamageAndAFullDiskAreFailuresThatKeepTheOldFile) {
    Files::WriteText(Inside("z.txt"), "old");
    const std::string whole = ForeignArchive();
    // The first "stored" is the content of z.txt, so one changed letter breaks its checksum and
    // leaves the structure whole. The cut of 30 bytes below takes the 22-byte end record and some
    // of the directory.
    const std::string changed = std::string(whole).replace(whole.find("stored"), 1, "S");
    for (const std::string& archive :
         {std::string(), std::string("<html>Not found</html>"), whole.substr(0, whole.size() - 30), changed}) {
        EXPECT_THROW(Zip::Read(ToBytes(archive)), FormatError);
        EXPECT_THROW(Unpack(archive), FormatError);
    }
    EXPECT_THROW(std::ignore = Zip::Unpack(Inside("missing"), folder, 1), FileError);

    const Bytes large = Zip::Write({{"z.txt", Bytes::Filled(100'000)}});
    {
        // Unpack writes temp.bin within this scope too, so the 100,000 bytes must pack to less
        // than 10,000 for the failure to come from unpacking.
        const FullDisk disk(10'000);
        EXPECT_THROW(Unpack(AsText(large)), FileError);
    }
    EXPECT_EQ(Files::ReadText(Inside("z.txt")), "old");
    EXPECT_THAT(Files::ListFiles(folder), ElementsAre(Inside("z.txt")));
}
