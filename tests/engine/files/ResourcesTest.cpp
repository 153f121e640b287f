/*
 * Tests how assets are found, made and kept, with Note as a minimal kind of asset: its loader
 * returns an object or throws. Resources supplies the name and the logging, and holds loaded
 * objects for a while.
 */
#include "engine/files/Resources.h"

#include <gmock/gmock.h>

#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/TempFolder.h"

namespace {

class Note : public Asset {
public:
    static Ref<Note> Load(const String& path) {
        return Resources::Load<Note>(path, {".note"}, [](const std::filesystem::path& file) {
            if (ReadWholeFile(file).empty()) throw FormatError("the note is blank");
            return New<Note>();
        });
    }
};

} // namespace

TEST(Resources, AreFoundByPathAndKindInsideTheFolderOnly) {
    const TempResources folder;
    // Without its extension this is a full path that, like ../Outside, leads to a real file, so
    // only the folder's limit can refuse it.
    const std::string outside = folder.Write("Outside.note", "x").replace_extension();
    for (const char* file : {"in/Notes/B.note", "in/Notes/Old/A.note", "in/Notes/C.txt"}) folder.Write(file, "x");
    Resources::SetFolder(folder.GetPath() / "in");

    EXPECT_EQ(Note::Load("Notes/Old/A")->GetName(), "A");
    // Notes/C exists only as .txt, and notes/b differs from Notes/B in case.
    for (const String& path : List<String>{nullptr, "", "Notes/C", "notes/b", "../Outside", outside})
        EXPECT_FALSE(Note::Load(path)) << path;
    EXPECT_THAT(Resources::FindAll("Notes", {".note"}), testing::ElementsAre("Notes/B", "Notes/Old/A"));
    EXPECT_TRUE(Resources::FindAll("Missing", {".note"}).IsEmpty());
}

TEST(Resources, ADamagedFileIsLoggedByNameAndGivesNone) {
    const TempResources folder;
    folder.Write("Notes/Blank.note", "");
    ExpectError("Notes/Blank.note: the note is blank");
    EXPECT_FALSE(Note::Load("Notes/Blank"));
}

TEST(Resources, ReleasingKeepsWhatIsStillHeld) {
    const TempResources folder;
    folder.Write("Held.note", "x");
    folder.Write("Dropped.note", "x");
    const Ref<Note> held = Note::Load("Held");
    // A weak reference does not keep the note alive, so Resources must be what does.
    const Weak<Note> dropped = Note::Load("Dropped");
    EXPECT_TRUE(dropped);

    const int objects = CountObjects();
    Resources::ReleaseUnused();
    EXPECT_EQ(CountObjects(), objects) << "what was asked for just now may be wanted again";
    // After 31 seconds without use the dropped note goes, while the held one must remain the same
    // object and not be loaded twice.
    StepSeconds(31);
    Resources::ReleaseUnused();
    EXPECT_FALSE(dropped);
    EXPECT_EQ(Note::Load("Held"), held);
}
