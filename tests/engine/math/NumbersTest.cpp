/*
 * Checks conversions, division, random ranges and colour parsing at the inputs where plain C++
 * arithmetic has no defined result or a lenient reader would accept too much.
 */
#include "engine/math/Numbers.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/math/Color.h"
#include "engine/math/Random.h"

namespace {

constexpr int Most = std::numeric_limits<int>::max();
constexpr int Least = std::numeric_limits<int>::min();

} // namespace

TEST(Numbers, EveryInputHasADefinedResult) {
    // 2147483648 is one more than Most, so it is clamped, while NAN has no nearest whole number
    // and gives 0.
    const std::pair<float, int> cuts[] = {{-1.9f, -1}, {2147483648.0f, Most}, {-INFINITY, Least}, {NAN, 0}};
    for (const auto& [value, whole] : cuts) EXPECT_EQ(ToInt(value), whole) << value;
    EXPECT_EQ(RoundToInt(2.5f), 2);
    EXPECT_EQ(RoundToInt(3.5f), 4);

    // Volatile keeps the compiler from working out the divisions itself. Least / -1 would be one
    // more than Most.
    const volatile int zero = 0, minusOne = -1;
    EXPECT_EQ(Divide(7, zero), 0);
    EXPECT_EQ(Divide(Least, minusOne), Least);
}

TEST(Random, RangesLeaveOutTheirLimitAndASeedRepeats) {
    std::set<int> drawn;
    for (int i = 0; i < 200; ++i) drawn.insert(Random::Range(-1, 2));
    EXPECT_THAT(drawn, testing::ElementsAre(-1, 0, 1));
    EXPECT_EQ(Random::Range(4, 4), 4);

    Random::Seed(9);
    const int first = Random::Range(Least, Most);
    Random::Seed(9);
    EXPECT_EQ(Random::Range(Least, Most), first);
}

TEST(Color, IsReadFromSixOrEightDigitsOnly) {
    // Hexadecimal 33 is 51, and 51 / 255 is 0.2.
    EXPECT_EQ(Color::Parse("#FF0033"), (Color{1, 0, 0.2f, 1}));
    EXPECT_EQ(Color::Parse("#00ff0000"), (Color{0, 1, 0, 0}));
    for (const char* text : {"", "FF0033", "#FFF", "#FF00GG", "#-F0033"}) EXPECT_EQ(Color::Parse(text), std::nullopt);
}
