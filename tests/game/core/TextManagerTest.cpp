/*
 * Covers the way of a text from a table line to the screen. A table gives a key, a value and an
 * optional note; GetText looks the key up, fills in the argument after "%", and turns marks such
 * as #C, #S and #O and references between "@@" into tags and text. Error texts and GetText_EN
 * return their values unexpanded. The later tests change the language, which swaps the tables and
 * may announce itself on the bus, and copy the tables to the writable folder after the download.
 */
#include "game/core/TextManager.h"

#include "engine/files/Folders.h"
#include "engine/text/Font.h"
#include "engine/text/Strings.h"
#include "tests/support/Bus.h"
#include "tests/support/Frames.h"
#include "tests/support/FullDisk.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Texts.h"

using Language = TextManager::Language;
using testing::ElementsAre;
using testing::EndsWith;

namespace {

/// The text of a key "k" with this value, among a few others.
String Expanded(const String& value, const String& request = "k") {
    // "back" points to "k" again, so a value that refers to "back" makes a circle. The other keys
    // give references something to find.
    SetTexts("k\t" + value + "\nrim\t#O[x]\nred\t#CC00000[r]\nleft\tLeft {0}\nback\t(@@k@@)\n");
    return TextManager::GetText(request);
}

} // namespace

TEST(TextManager, ReadsTablesLineByLine) {
    // The third column is ignored, the first of two equal keys counts, a line without a tab gives
    // no entry, and the last line needs no line break.
    SetTexts("a\tone\\ntwo\tnote\r\n\nlonely\r\nempty\t\na\tagain\nlast\tend");
    EXPECT_EQ(TextManager::GetText("a"), "one\ntwo");
    EXPECT_EQ(TextManager::GetText("last"), "end");
    EXPECT_EQ(TextManager::GetText("empty"), "");
    // A missing key gives none, which differs from the empty text of a key without a value. Upper
    // and lower case count.
    for (const char* missing : {"lonely", "", "A", "unknown%5"})
        EXPECT_TRUE(TextManager::GetText(missing).IsNone()) << missing;
}

TEST(TextManager, ExpandsMarksAndReferences) {
    // Each mark, from left to right, takes the first "]" behind it. In the nested case the colour
    // therefore closes at the inner bracket and the tags cross. A reference to an unknown key
    // vanishes, while one without its closing "@@" stays as it is.
    const std::pair<const char*, const char*> cases[] = {
        {"#CFF0000[热] and #S040[big]", "<color=#FF0000>热</color> and <size=040>big</size>"},
        {"A @@rim@@ B", "A <material=Font_ko Material_Outline_ingame_Black>x</material> B"},
        {"@@left%3@@, @@unknown@@@@left%3@@", "Left 3, Left 3"},
        {"#CFF0000[a #S040[b] c]", "<color=#FF0000>a <size=040>b</color> c</size>"},
        // A finished tag whose colour begins with C is no mark.
        {"#CC00000[[a]]", "<color=#C00000>[a</color>]"},
        {"@@red@@ #S020[s]", "<color=#C00000>r</color> <size=020>s</size>"},
        // What has no partner, or leads back to itself, stays.
        {"#CFF0000[open", "#CFF0000[open"},
        {"#1 #Shop #C", "#1 #Shop #C"},
        {"a @@rim", "a @@rim"},
        {"self @@k%1@@", "self @@k%1@@"},
        {"round @@back@@", "round (@@k@@)"},
    };
    for (const auto& [value, expected] : cases) EXPECT_EQ(Expanded(value), expected);
}

TEST(TextManager, FillsInTheArgumentOnlyWhenThereIsOne) {
    // Only the part up to the second "%" is the argument, so 6 is dropped. With an argument,
    // doubled braces become single ones: "{{{0}}}" gives "{5}".
    EXPECT_EQ(Expanded("{{{0}}} #S040[{0}]", "k%5%6"), "{5} <size=040>5</size>");
    EXPECT_EQ(Expanded("{{{0}}}", "k"), "{{{0}}}");
    // An empty argument counts as none.
    EXPECT_EQ(Expanded("{0}", "k%"), "{0}");
}

TEST(TextManager, ExpandsOnlySoManyMarksAndOnlySoFarIn) {
    const auto repeated = [](int count, const char* piece) {
        return Strings::Join(List<String>::Filled(count, piece), "");
    };
    // The first 101 marks are expanded and the 102nd stays, which ends the work on a text that
    // keeps producing marks.
    EXPECT_THAT(Expanded(repeated(102, "#S010[x]")).Str(), EndsWith("<size=010>x</size>#S010[x]"));
    // A mark may have 9999 characters before it but not 10000. The lamp sign takes three bytes in
    // UTF-8, so this also shows that characters are counted and not bytes.
    EXPECT_THAT(Expanded(repeated(9999, "灯") + "#S010[x]").Str(), EndsWith("</size>"));
    EXPECT_THAT(Expanded(repeated(10000, "灯") + "#S010[x]").Str(), EndsWith("灯#S010[x]"));
}

TEST(TextManager, CutsOutMarkedPieces) {
    SetTexts("k\t@a@ b @1@");
    String whole;
    // The list begins with the text before the first marked piece, here empty. The pieces keep
    // their "@" signs, and nothing is added behind the last one.
    EXPECT_THAT(TextManager::GetTextKey2Split("k", whole), ElementsAre("", "@a@", " b ", "@1@"));
    EXPECT_EQ(whole, "@a@ b @1@");
    EXPECT_THAT(TextManager::GetTextKey2Split("unknown", whole), ElementsAre());
}

TEST(TextManager, ErrorTextsFallBackByFileNotByCode) {
    const TempResources resources;
    resources.Write("Data/TableData/String_ErrorCode_CN.txt", "-1\t坏了\n2\t#O[二]");
    resources.Write("Data/TableData/String_ErrorCode_EN.txt", "-1\tBroken");
    resources.Write("Data/TableData/String_EN.txt", "k\t#O[x]");
    EXPECT_EQ(TextManager::GetErrorText(2), "#O[二]");
    EXPECT_EQ(TextManager::GetText_EN("k"), "#O[x]");
    EXPECT_EQ(TextManager::GetText_EN("unknown"), "");

    TextManager::ChangeLanguage(Language::EN, false);
    EXPECT_EQ(TextManager::GetErrorText(-1), "Broken");
    // The English file exists but lacks code 2, so there is no text. Japanese has no file at all
    // and falls back to the Chinese one.
    EXPECT_TRUE(TextManager::GetErrorText(2).IsNone());
    TextManager::ChangeLanguage(Language::JA, false);
    EXPECT_EQ(TextManager::GetErrorText(-1), "坏了");
}

TEST(TextManager, AChangeOfLanguageSwapsTextsAndFontAndIsAnnouncedOnce) {
    const BusLog bus = {MessageID::Event_TextManager_ChangedLanguage};
    const auto fallback = [] { return Font::GetFallbacks().First()->GetName(); };
    // Chinese is the current language already, so nothing is announced despite the true.
    TextManager::ChangeLanguage(Language::CN, true);
    TextManager::ChangeLanguage(Language::KO, true);
    EXPECT_EQ(TextManager::GetText("ui_attack"), "공격력");
    EXPECT_EQ(fallback(), "Font_ko");

    TextManager::ChangeLanguage(Language::EN, false);
    // None changes nothing and is not announced either. The change to English just before took
    // effect silently because of its false, which leaves one message for the whole test.
    TextManager::ChangeLanguage(Language::None, true);
    EXPECT_EQ(TextManager::GetText("ui_attack"), "Attack");
    EXPECT_EQ(fallback(), "Font_ko");
    StepFrames();
    // The message was posted and arrives only now, still carrying KO although the language has
    // moved on to English.
    EXPECT_THAT(bus.Payloads(MessageID::Event_TextManager_ChangedLanguage), ElementsAre(Any(Language::KO)));
}

TEST(TextManager, AfterTheDownloadTablesAreCopiedButAFullDiskLosesNoText) {
    const String copy = Files::Join(Folders::GetWritable(), "String_CN.txt");
    {
        const FullDisk disk(10);
        // Each of the three tables reports its own failed copy.
        for (const char* table : {"/String_EN", "/String_CN", "/String_ErrorCode_CN"}) ExpectError(table);
        TextManager::Instance()->Init_AssetBundle();
    }
    // The texts come from the tables all the same, and no half-written copy stays behind that a
    // later start could read.
    EXPECT_EQ(TextManager::GetText("ui_attack"), "攻击力");
    EXPECT_FALSE(Files::Exists(copy));

    TextManager::Instance()->Init_AssetBundle();
    EXPECT_THAT(Files::ReadText(copy).Str(), testing::HasSubstr("ui_attack\t攻击力"));
}
