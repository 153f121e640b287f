/*
 * Pins the exact results of the static helpers in GameUtil: texts for numbers, clocks, grades,
 * stats and conditions, and small conversions of rates, colours, ids and checksums. Many tests are
 * tables whose rows sit on a border or hold damaged input, so they show a rule together with its
 * fallback. Tests of clocks and labels first set the shared clock or the shared texts, because the
 * helpers read those and not only their arguments.
 */
#include "game/core/GameUtil.h"

#include "engine/ui/Image.h"
#include "game/core/GameDefine.h"
#include "game/core/util/Crc.h"
#include "game/net/records/ServerSetting.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Texts.h"

using testing::ElementsAre, testing::StartsWith;

namespace {

void ExpectTexts(std::initializer_list<std::pair<String, const char*>> cases) {
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

} // namespace

// The helpers round differently. ToPercentString_Int and ToRate_CeilPercent take hundredths of a
// percent and round up: 1 gives 1%, -150 gives -1% and 1234 gives 13. ToPercentString_Float1 and
// RateToPercentString cut: 1239 gives 12.3% and 0.359 gives 35%.
TEST(GameUtil, WritesNumbersAndRates) {
    ExpectTexts({
        {GameUtil::ToGoldText(-1234567), "-1,234,567"},
        {GameUtil::ToPvPRatingText(1200), "1,200P"},
        {GameUtil::ToLevelText(1000), "Lv1000"},
        {GameUtil::ToSweepTicket(9999), "9,999"},
        {GameUtil::ToSweepTicket(10000), "9,999+"},
        {GameUtil::ToPercentString_Int(1), "1%"},
        {GameUtil::ToPercentString_Int(-150), "-1%"},
        {GameUtil::ToPercentString_Float1(1239), "12.3%"},
        {GameUtil::ToPercentString_Float2(1230), "12.30%"},
        {GameUtil::RateToPercentString(0.359f), "35%"},
    });
    EXPECT_EQ(GameUtil::ConvertRate(999, 2500), 249);
    EXPECT_EQ(GameUtil::ToRate_CeilPercent(1234), 13);
    EXPECT_EQ(GameUtil::FloatToInt_F2(0.12345f), 12);
    EXPECT_EQ(GameUtil::FloatToInt_F2(0.12999f), 13);
}

TEST(GameUtil, WritesClocks) {
    // Type 3 shows bare seconds below a minute and then agrees with type 2: 3725 is 1 h 2 min 5 s,
    // so 01:02:05, 01:02 and 01:02. Time below zero counts as zero, and hours run on past a day.
    const std::tuple<int, const char*, const char*, const char*> cases[] = {
        {-7, "00:00:00", "00:00", "00:00"},        {7, "00:00:07", "00:00", "07"},
        {60, "00:01:00", "00:01", "00:01"},        {3725, "01:02:05", "01:02", "01:02"},
        {360000, "100:00:00", "100:00", "100:00"},
    };
    for (const auto& [seconds, first, second, third] : cases)
        ExpectTexts({{GameUtil::ToTimeString_Type1(seconds), first},
                     {GameUtil::ToTimeString_Type2(seconds), second},
                     {GameUtil::ToTimeString_Type3(seconds), third}});
}

TEST(GameUtil, TheServersClockRunsOnFromItsOwnWallTime) {
    // The device stands at 00:30 UTC with an offset of two hours. The offset at the end of the
    // server's date is enough: +05:00 after mere words gives 05:30, and 05:40 ten minutes later.
    // Without a usable offset, or with nothing before it, the device's own gives 02:40.
    const std::pair<const char*, const char*> tenMinutesLater[] = {
        {"2024-05-01T09:30:00+09:00", "2024-05-01 09:40:00"},
        {"some day +05:00", "2024-05-01 05:40:00"},
        {"", "2024-05-01 02:40:00"},
        {"+05:00", "2024-05-01 02:40:00"},
        {"some: day +5", "2024-05-01 02:40:00"},
        {"some day +x:00", "2024-05-01 02:40:00"},
    };
    for (const auto& [serverDate, expected] : tenMinutesLater) {
        WallClock::Set(DateTime::FromParts(2024, 5, 1, 0, 30), TimeSpan::FromHours(2));
        GameDefine::Instance()->ServerSetting->server_date = serverDate;
        // Must follow the clock and the setting, since both go into the server's time.
        GameUtil::UpdateServerTime();
        WallClock::Advance(TimeSpan::FromMinutes(10));
        EXPECT_EQ(GameUtil::GetServerTime().ToString(), expected) << serverDate;
    }
}

TEST(GameUtil, WithoutAnAnswerTheServersClockIsTheDevices) {
    WallClock::Set(DateTime::FromParts(2024, 5, 1), TimeSpan::FromHours(2));
    EXPECT_EQ(GameUtil::GetServerTime(), DateTime::Now());
}

TEST(GameUtil, ReadsTheTimeInAnId) {
    // The first eight hex digits are Unix seconds and the rest is ignored: 5f5e1000 is 1600000000.
    // Too few digits or a wrong one give 0.
    EXPECT_EQ(GameUtil::UnixTimeToDateTime("5f5e1000abcdef").ToString(), "2020-09-13 12:26:40");
    for (const char* id : {"", "5f5e", "5f5e10zz"})
        EXPECT_EQ(GameUtil::UnixTimeToDateTime(id).ToUnixSeconds(), 0) << id;
}

TEST(GameUtil, CutsAndPicksTexts) {
    EXPECT_THAT(GameUtil::SplitByKey("##", "ab##cd##ef"), ElementsAre("ab", "##cd##", "ef"));
    // A leading mark yields an empty first piece, and the third mark, which has no partner, stays
    // in the plain text.
    EXPECT_THAT(GameUtil::SplitByKey("##", "##x## y##z"), ElementsAre("", "##x##", " y##z"));
    EXPECT_THAT(GameUtil::SplitByKey("", "ab"), ElementsAre("ab"));
    EXPECT_THAT(GameUtil::SplitByKey("##", nullptr), ElementsAre());

    std::set<String> picked;
    for (int draw = 0; draw < 50; ++draw) picked.insert(GameUtil::GetRandomText("a#b#"));
    EXPECT_THAT(picked, ElementsAre("", "a", "b"));

    // The alpha argument wins over the last two digits.
    EXPECT_EQ(GameUtil::HexCodeToColor("#ff00FF80", 0.25f), (Color{1, 0, 1, 0.25f}));
    for (const char* damaged : {"", "#12", "#GG0000"}) EXPECT_EQ(GameUtil::HexCodeToColor(damaged, 1), Color::White);
}

TEST(GameUtil, FadesInAndKeepsObjectsAcrossScenes) {
    const auto parent = GameObject::Create("Parent");
    const auto image = GameObject::Create("Child", parent)->AddComponent<Image>();
    GameUtil::DoFadeInOut(image, 0.5f);
    EXPECT_EQ(image->GetAlpha(), 0);
    StepSeconds(0.6f);
    EXPECT_EQ(image->GetAlpha(), 1);

    GameUtil::MakeDontDestroyOnLoadNoWarn(nullptr);
    GameUtil::MakeDontDestroyOnLoadNoWarn(image);
    EXPECT_EQ(image->GetGameObject()->GetLifetime(), Lifetime::AcrossLoads);
    EXPECT_EQ(image->GetGameObject()->GetParent(), parent);
}

TEST(GameUtil, GivesThePublishedChecksums) {
    // The 16-bit sum is written in decimal, 19255 being 0x4B37, the 32-bit one in hex without
    // leading zeros. With no bytes the 16-bit sum stays at its start value, 0xFFFF.
    ExpectTexts({
        {GameUtil::Crc16(ToBytes("123456789")), "19255"},
        {GameUtil::Crc32(ToBytes("123456789")), "cbf43926"},
        {GameUtil::Crc16({}), "65535"},
        {GameUtil::Crc32({}), "0"},
    });
    const auto crc = New<Crc32>();
    EXPECT_EQ(crc->Get(List<Any>{49, 255}), crc->Get(Bytes{49, 255}));
    for (const Any& wrong : {Any(256), Any(-1), Any("x")}) EXPECT_THROW(crc->Get(List<Any>{wrong}), ArgumentError);
}

TEST(GameUtil, AllowsMoreCharactersInGuildNamesAndStillMoreInMessages) {
    // The flags are for player name, guild name and message. A lone jamo fails only as a player
    // name; a blank or full-width punctuation passes only in a message.
    const std::tuple<const char*, bool, bool, bool> cases[] = {
        {"", true, true, true},       {"aZ9Ａｚ９등灯あー", true, true, true},
        {"aㄱ", false, true, true},   {"a b", false, false, true},
        {"a！", false, false, true},  {"aé", false, false, false},
        {"a😀", false, false, false},
    };
    for (const auto& [text, playerName, guildName, message] : cases) {
        EXPECT_EQ(GameUtil::CheckingEnableText(text), playerName) << text;
        EXPECT_EQ(GameUtil::CheckingEnableChatText(text, true), guildName) << text;
        EXPECT_EQ(GameUtil::CheckingEnableChatText(text, false), message) << text;
    }
    // One permitted character is enough here, the a; in the next line neither é nor the blank is
    // permitted in a guild name.
    EXPECT_TRUE(GameUtil::CheckRegex("é a"));
    EXPECT_FALSE(GameUtil::CheckRegexChat("é ", true));
}

TEST(GameUtil, WritesStats) {
    using enum Type_Attribution;
    SetTexts("state_info_critical_dodge\tDodge +{0}\nui_blance\tLuck");
    // The type of the third argument picks the overload: true asks for the value alone, a number
    // is a change written behind it in colour. With a base of 0 the change stands alone and
    // uncoloured.
    ExpectTexts({
        {GameUtil::GetStatName(Luck), "Luck"},
        {GameUtil::GetStatName(SkillLevel), ""},
        {GameUtil::GetFormationStatText(Resist, 1239), "Dodge +12.3%"},
        {GameUtil::GetFormationStatText(Add_Gold, 1239), ""},
        {GameUtil::ToStatValueString(HP, 1500, true), "1,500"},
        {GameUtil::ToStatValueString(Add_Exp, 1234, true), "12.34%"},
        {GameUtil::ToStatValueString(StatEnd, 5, 5), ""},
        {GameUtil::ToStatValueString(Attack, 1500, -20), "1,500 <color=#E86071>(-20)</color>"},
        {GameUtil::ToStatValueString(Critical, 1234, 200), "13% <color=#E86071>(+2%)</color>"},
        {GameUtil::ToStatValueString(Attack, 0, 20), "20"},
        {GameUtil::ToStatValueString(Attack, 0, 0), ""},
        {GameUtil::GetEncantColorAppliedName(0, "ui_blance"), "<color=#FF9955>Luck</color>"},
        {GameUtil::GetEncantColorAppliedName(2, "ui_blance"), "Luck"},
    });
}

TEST(GameUtil, NamesGradesAtTheirBorders) {
    SetTexts("ui_pvp_grade_1\tT1\nui_pvp_grade_2\tT2\nui_pvp_grade_8\tT8\n"
             "ui_speed_grade1\tS1\nui_speed_grade2\tS2\nui_speed_grade5\tS5\nui_speed_grade6\tS6");
    // A tier has five steps, V down to I, so 4 ends T1 and 5 begins T2. 37 / 5 is 7, the eighth
    // tier, which shows no step.
    ExpectTexts({
        {GameUtil::PvPGradeToText(-2), "T1-"},
        {GameUtil::PvPGradeToText(4), "T1-I"},
        {GameUtil::PvPGradeToText(5), "T2-V"},
        {GameUtil::PvPGradeToText(37), "T8"},
        {GameUtil::ToSpeedText(19999), "S1"},
        {GameUtil::ToSpeedText(20000), "S2"},
        {GameUtil::ToSpeedText(39999), "S5"},
        {GameUtil::ToSpeedText(40000), "S6"},
    });
    String letters;
    for (int awaken = -1; awaken <= 14; ++awaken) letters += GameUtil::ToAwakenText(awaken);
    EXPECT_EQ(letters, "NNNCCRRRUUUSSSLN");
}

TEST(GameUtil, EveryLabelHasItsTextInTheDemo) {
    for (const auto language : {TextManager::Language::CN, TextManager::Language::EN, TextManager::Language::KO}) {
        TextManager::ChangeLanguage(language, false);
        for (const auto stat : GameUtil::GetListOfEnum<Type_Attribution>())
            EXPECT_FALSE(GameUtil::GetStatName(stat).IsNone());
        for (const auto skill : GameUtil::GetListOfEnum<Type_Skill>())
            EXPECT_FALSE(GameUtil::GetSkillTypeName(skill).IsEmpty());
        for (const int degree : {1, 2, 3}) EXPECT_FALSE(GameUtil::GetStageDifficulty(degree).IsEmpty());
        EXPECT_THAT(GameUtil::GetFormationStatText(Type_Attribution::Luck, 500).Str(),
                    StartsWith(GameUtil::GetStatName(Type_Attribution::Luck).Str()));
    }
}

TEST(GameUtil, KnowsConditionsByNumberAndName) {
    EXPECT_EQ(GameUtil::ToConditionGroup(Type_Condition(55)), Type_ConditionGroup::Clear);
    EXPECT_EQ(GameUtil::ToConditionGroup(Type_Condition(71)), Type_ConditionGroup::Stat);
    for (const int number : {-1, 0, 70, 72})
        EXPECT_EQ(GameUtil::ToConditionGroup(Type_Condition(number)), Type_ConditionGroup::None);
    ExpectTexts({
        {GameUtil::CoditionToKorean(Type_Condition::stun), "스턴"},
        {GameUtil::CoditionToKorean(Type_Condition(44)), "electric"},
        {GameUtil::CoditionToKorean(Type_Condition(200)), "200"},
    });

    ExpectError("StringToConditionType [Stun]:");
    // 65 is the number of pvp_dot, yet its digits are refused. This method throws, while
    // StringToConditionType logs an error and gives none; it also minds case, so Stun is not stun.
    EXPECT_THROW(GameUtil::ToConditionType("65"), FormatError);
    EXPECT_EQ(GameUtil::StringToConditionType("pvp_dot"), Type_Condition(65));
    EXPECT_EQ(GameUtil::StringToConditionType("Stun"), Type_Condition::none);
}

TEST(GameUtil, PlacesBattleSlots) {
    const Vector3 place = GameUtil::GetCharacterLocalPosition(1, 6);
    EXPECT_FLOAT_EQ(place.x, -0.49f);
    EXPECT_FLOAT_EQ(place.y, 0.89f);
    EXPECT_EQ(place.z, place.y);
}
