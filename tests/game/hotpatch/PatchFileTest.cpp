#include "game/hotpatch/Errors.h"
#include "game/hotpatch/file/SimpleSerializer.h"
#include "tests/game/hotpatch/Outcome.h"
#include "tests/support/PatchWriter.h"
#include "tests/support/TempFolder.h"

using namespace std::string_literals;
using Sutrane::Core::PatchTranslator;
using Sutrane::Core::SimpleSerializer;
using Sutrane::Core::Shared::PatchFile;

namespace {

std::string Int(int number) {
    return {reinterpret_cast<const char*>(&number), sizeof number};
}

std::string Text(const std::string& text) {
    return char(text.size()) + text;
}

/// A stream written out by hand, whose root has the id 1 and whose library has the id 2.
Bytes Stream(const std::string& records) {
    return ToBytes("\0"s + Int(1) + Int(-1) + Int(1) + Int(0) + "\x0C" + Int(2) + Text(SimpleSerializer::Library) +
                   records + "\x0B");
}

std::string FieldRecord(const std::string& className, const std::string& values) {
    return "\x05" + Int(1) + Text(className) + Int(2) + Text("ExternalTypeId") + Text("FieldName") + "\0\x01\x08"s +
           Int(2) + values;
}

const std::string FieldClass = "Sutrane.Core.Shared.PatchFile+ExternalFieldInfo";

} // namespace

TEST(PatchFile, ReadsAStreamThatOurOwnWriterDidNotMake) {
    const Bytes stream = Stream(FieldRecord(FieldClass, Int(7) + "\x09" + Int(3)) + "\x06" + Int(3) + Text("热度"));
    const auto field = SimpleSerializer::DeserializeFromBytes(stream).To<PatchFile::ExternalFieldInfo>();
    EXPECT_EQ(field->ExternalTypeId, 7);
    EXPECT_EQ(field->FieldName, "热度");
    EXPECT_THROW(PatchTranslator::LoadPatchFromByte(stream), InvalidCast);
}

TEST(PatchFile, KeepsLongListsAndTextsAndWhatIsNone) {
    const Patch patch("");
    patch.file->StringConstants = List<String>::Filled(600, "word");
    patch.file->StringConstants.AddRange({nullptr, "", std::string(20000, 'x')});
    const Ref<PatchFile> read = PatchTranslator::LoadPatchFromByte(patch.ToBytes());
    EXPECT_THAT(read->StringConstants, testing::ElementsAreArray(patch.file->StringConstants));
    EXPECT_EQ(read->Magic, 0x49E85D573Du);
}

TEST(PatchFile, RefusesWhatIsNoGraphOfAPatch) {
    std::string nested;
    for (int id = 1; id < 100'000; ++id) nested += "\x10" + Int(id) + Int(1);
    const std::pair<Bytes, std::string> cases[] = {
        {Bytes(), "cut short"},
        {ToBytes(std::string(AsText(Patch("").ToBytes())) + "x"), "bytes follow its end"},
        {Stream(FieldRecord("Smithy.Forge", Int(7) + "\x0A")), "Smithy.Forge is no record of a patch"},
        {Stream(FieldRecord("Sutrane.Core.Shared.PatchFile", Int(7) + "\x0A")), "lacks Magic"},
        {Stream(FieldRecord(FieldClass, Int(7) + "\x08\x08" + Int(5))), "in the place of a String"},
        {Stream(FieldRecord(FieldClass, Int(7) + "\x09" + Int(9))), "no object has the id 9"},
        {Stream("\x10" + Int(1) + Int(INT_MAX) + "\x0E" + Int(INT_MAX)), "far more than it holds"},
        {Stream("\x10" + Int(1) + Int(-1)), "negative"},
        {Stream("\x10" + Int(1) + Int(1) + "\x09" + Int(1)), "too deep"},
        {Stream(nested), "too deeply"},
    };
    for (const auto& [bytes, complaint] : cases)
        EXPECT_THAT([&] { PatchManager::Load(bytes); },
                    testing::ThrowsMessage<FormatError>(testing::HasSubstr(complaint)));

    const Bytes whole = Patch("Ldstr \"a\"; Ret 1").ToBytes();
    for (int length = 0; length < whole.Count(); length += 7)
        EXPECT_THROW(PatchManager::Load(ToBytes(AsText(whole).substr(0, length))), FormatError) << length;
}

TEST(PatchFile, ASmallFileCannotAskForAHugePatchByNamingOneBodyAgainAndAgain) {
    const Patch patch("Nop; Ret 0");
    const Ref<PatchFile::MethodBodyInfo> body = patch.file->MethodBodies[0];
    for (int copy = 0; copy < 3000; ++copy) {
        body->Instructions.Insert(1, body->Instructions[1]);
        patch.file->MethodBodies.Add(body);
    }
    EXPECT_THROW(PatchManager::Load(patch.ToBytes()), FormatError);
}

TEST(PatchFile, LoadsFromAPath) {
    const TempFolder folder;
    const Bytes bytes = Patch(".replace Smithy.Forge::Twice(Int32); Ldc_I4 3; Ret 1").ToBytes();
    PatchManager::Load(String(folder.Write("mend", AsText(bytes)).string()));
    EXPECT_EQ(Smithy::Forge::Twice(1), 3);
    EXPECT_THAT([] { PatchManager::Load(String("/no/patch")); },
                testing::ThrowsMessage<Sutrane::Core::FileNotFound>("Deserialize File not exist: /no/patch"));
}
