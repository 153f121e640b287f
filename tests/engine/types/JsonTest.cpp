/*
 * Reads and writes the sample records as JSON and compares exact texts, since field order, number
 * form and escapes are part of the contract. Reading goes from text to typed record or to untyped
 * Any values, and failures surface as FormatError with a line or a field path.
 */
#include "engine/types/Json.h"

#include <gmock/gmock.h>

#include "tests/engine/types/fixtures/Records.h"

using namespace Sample;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(Json, ARecordComesBackAsItWasWritten) {
    // The serial is 2 to the power of 53 plus 1, which a double cannot hold, so a reader that went
    // through double would change it. The text also has a null inside a list, integer map keys and
    // a float that must come back as 0.1.
    const std::string text =
        R"({"code":0,"gold":0,"serial":9007199254740993,"heroes":[{"name":"Ira","rarity":5,"level":null,)"
        R"("stats":{"attack":3,"speed":0.1}},null],"titles":{"7":"b","2":""},"flags":[true,false],"ratio":2.0,)"
        R"("extra":{"z":[1,2.5,"x"],"a":null},"default":true})";
    const Ref<Roster> roster = Json::Read<Roster>(text);
    EXPECT_EQ(roster->serial, 9007199254740993);
    EXPECT_EQ(roster->heroes[0]->stats.speed, 0.1f);
    EXPECT_EQ(Json::Write(roster), text);
}

TEST(Json, NoValueStaysApartFromZeroAndEmpty) {
    // A missing field and an explicit null both leave code at -1 and the others without a value,
    // whereas an empty list or a 0 counts as a value.
    for (const char* text : {R"({"unknown":{"gold":1}})", R"({"code":null,"gold":null,"heroes":null})"}) {
        const Ref<Roster> roster = Json::Read<Roster>(text);
        EXPECT_EQ(roster->code, -1);
        EXPECT_EQ(roster->gold, std::nullopt);
        EXPECT_FALSE(roster->heroes);
    }
    const Ref<Roster> roster = Json::Read<Roster>(R"({"heroes":[],"gold":0})");
    EXPECT_EQ(roster->gold, 0);
    EXPECT_TRUE(roster->heroes);
    EXPECT_FALSE(Json::Read<Roster>("null"));
}

TEST(Json, PrivateFieldsAreNeitherReadNorWritten) {
    // The name is absent from the output because it has no value and omitNone is set; the stats
    // appear with their defaults although the input lacks them.
    EXPECT_EQ(
        Json::Write(Json::Read<Hero>(R"({"_secret":"x","rarity":"Unique"})"), {.enumsAsNames = true, .omitNone = true}),
        R"({"rarity":"Unique","stats":{"attack":10,"speed":1.0}})");
}

TEST(Json, TextsAreEscapedAsTheServerExpects) {
    const String text = "\"\\/\b\t\n\f\r\x01<>\x7f\u00e9\ud55c\U0001F600";
    // Of the angle brackets only the opening one is escaped, the slash stays plain, and a
    // character above U+FFFF becomes two escapes.
    EXPECT_EQ(Json::Write(text), R"("\"\\/\b\t\n\f\r\u0001\u003C>\u007F\u00E9\uD55C\uD83D\uDE00")");
    EXPECT_EQ(Json::Parse(Json::Write(text)), text);
}

TEST(Json, HalfAnEmojiCostsItselfAndNothingElse) {
    // Each unpaired surrogate turns into one U+FFFD. In the last case the first half stands alone,
    // the next two form the emoji, and the doubled backslash makes the rest ordinary text.
    const std::pair<const char*, const char*> cases[] = {
        {R"("\ud83d")", "\uFFFD"},
        {R"("a\uDE00b")", "a\uFFFDb"},
        {R"("\ud83d\n, long enough for the reader's other road")", "\uFFFD\n, long enough for the reader's other road"},
        {R"("\ud83d\ud83d\ude00\\ud83d")", "\uFFFD\U0001F600\\ud83d"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Json::Parse(text), String(expected)) << text;

    EXPECT_EQ(Json::Read<Hero>(R"({"rarity":3,"name":"\ud83d"})")->name, "\uFFFD");
    // Replacing the half must not hide a later syntax error or shift its line.
    EXPECT_THAT([] { Json::Parse("[\"\\ud83d\",\n tru"); }, ThrowsMessage<FormatError>(HasSubstr("line 2")));
}

TEST(Json, UntypedNumbersKeepTheirKind) {
    // A whole number takes the smallest kind that holds it, so 2147483648 becomes int64_t, and a
    // decimal point makes a double even for 1.0.
    const auto items = Json::Parse("[2147483647, 2147483648, 1.0]").As<List<Any>>();
    EXPECT_TRUE(items[0].Is<int>());
    EXPECT_TRUE(items[1].Is<int64_t>());
    EXPECT_TRUE(items[2].Is<double>());
    // ParseFirst stops after the first complete value and ignores what follows.
    EXPECT_EQ(Json::Write(Json::ParseFirst(R"({"a":1},17)")), R"({"a":1})");
}

TEST(Json, WhatDoesNotFitIsRefusedWithItsPlace) {
    const std::pair<std::string, const char*> cases[] = {
        {"{\n  \"code\": tru }", "line 2"},
        {R"({"code":1)", "line 1"},
        {R"({"code":1} 2)", "line 1"},
        {"", "line 1"},
        {std::string(5000, '['), "line 1"},
        {"[]", "an array where Roster is expected"},
        {R"({"code":"1"})", "code: a text where Int32 is expected"},
        {R"({"code":1.5})", "code: a fraction"},
        {R"({"code":2147483648})", "code: 2147483648 does not fit Int32"},
        {R"({"heroes":[{},{"stats":{"attack":true}}]})", "heroes[1].stats.attack: a flag"},
        {R"({"heroes":[{"rarity":"Epic"}]})", "heroes[0].rarity: \"Epic\" is no member of Rarity"},
        {R"({"titles":{"x":""}})", "titles.x: the key is no Int32"},
    };
    // The expected text is only a part of the message. Syntax errors name a line; values that do
    // not fit name the path through fields, list indexes and map keys.
    for (const auto& [text, place] : cases)
        EXPECT_THAT([&] { Json::Read<Roster>(text); }, ThrowsMessage<FormatError>(HasSubstr(place))) << text;
}

TEST(Json, ARecordThatHoldsItselfIsAnErrorNotACrash) {
    const auto roster = New<Roster>();
    roster->extra = roster;
    EXPECT_THROW(Json::Write(roster), ArgumentError);
    // Breaks the cycle, so that the roster no longer holds itself through extra.
    roster->extra = nullptr;
}
