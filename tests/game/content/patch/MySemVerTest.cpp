/*
 * Checks how version texts are parsed and ordered, and how conditions on a version are evaluated.
 * Both tests run through tables, and a text that cannot be read yields an empty result or false.
 */
#include "game/content/patch/MySemVer.h"

#include <gtest/gtest.h>

TEST(SemVersion, OrdersByNumbersThenPrereleaseThenBuild) {
    // Missing numbers count as zero, and numeric prerelease parts compare as numbers, 2 before 10,
    // and rank below words. A build suffix ranks below the same version without one, so "1-beta+7"
    // precedes "1-beta". In "1.0.0+a-b" the hyphen belongs to the build.
    const char* const ascending[] = {
        "0.9.10", "1-alpha",   "1.0-alpha.2", "1.0.0-alpha.10", "1.0.0-alpha.x", "1-beta+7",
        "1-beta", "1.0.0+a-b", "1",           "1.0.2",          "1.0.10",        "1.2"};
    for (int left = 0; left < std::ssize(ascending); ++left)
        for (int right = 0; right < std::ssize(ascending); ++right)
            EXPECT_EQ(SemVersion::Compare(MySemVer::Parse(ascending[left]), MySemVer::Parse(ascending[right])),
                      (left > right) - (left < right))
                << ascending[left] << " against " << ascending[right];

    for (const char* text : {"", " 1", "1 ", "v1", "1.", "1.0.5.0", "1-", "1+a+b", "1.-2", "1-a_b", "99999999999"})
        EXPECT_FALSE(MySemVer::Parse(text)) << text;
}

TEST(VersionCondition, HoldsOnlyWhenItIsWellFormedAndTrue) {
    // Here v is 1.0.5. "and" binds tighter than "or", so the brackets turn true into false. A
    // malformed condition is false as a whole, even behind a "!", and very deep nesting must end
    // in false too.
    const std::pair<std::string, bool> conditions[] = {
        {"eq(v, '1.0.5')", true},
        {"eq(v, '1.0')", false},
        {"nq(v,'1.0.5')", false},
        {"le(v, '1.0.5') && ge(v, '1.0.5')", true},
        {"lt(v, '1.0.5') || eq(v, '1.0.8')", false},
        {"gt(v, '1') or gt(v, '2') and gt(v, '3')", true},
        {"(gt(v, '1') or gt(v, '2')) and gt(v, '3')", false},
        {"not lt(v, '1') && !(!true)", true},
        {"gt(v, 'abc')", true},
        {"lt(v, 'abc')", false},
        {"eq(v, '1.0.5.0')", false},
        {"lt('9', '1')", true}, // the first is no version, and so below all
        {"eq('1.0.5', v)", false},
        {"max(v, '1')", false},
        {"GT(v, '1')", false},
        {"", false},
        {"'1.0'", false},
        {"1", false},
        {"!gt(v)", false},
        {"!gt(w, '9')", false},
        {"gt(v, '1') true", false},
        {"gt(v, '1", false},
        {"!'text'", false},
        {std::string(100'000, '(') + "true", false},
    };
    for (const auto& [condition, holds] : conditions)
        EXPECT_EQ(MySemVer::TestConditionStr("1.0.5", condition), holds) << condition.substr(0, 80);
    EXPECT_FALSE(MySemVer::TestConditionStr("one", "true"));
}
