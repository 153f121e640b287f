#include "engine/anim/Particles.h"

#include "engine/math/Random.h"
#include "tests/support/Screens.h"
#include "tests/support/Templates.h"

namespace {

constexpr Color Red = {1, 0, 0};

Ref<Particles> Place(std::string_view fields) {
    const std::string source =
        fmt::format(R"({{ "Canvas": {{}}, "+Sparks": {{ "Particles": {{ "Colors": ["#FF0000"], {} }} }} }})", fields);
    return Instantiate(TemplateFrom(source))->GetComponentInChildren<Particles>();
}

Rect WhereTheyAre() {
    return TakePicture("particles").BoundsOf(IsColor(Red));
}

} // namespace

TEST(Particles, ComeInRoundsAndEndWithTheLastOne) {
    const auto sparks = Place(R"("Delay": 0.5, "Burst": 5, "Rate": 10, "Duration": 1, "Life": 2)");
    StepSeconds(0.4f);
    EXPECT_EQ(sparks->GetCount(), 0);
    StepSeconds(0.65f);
    EXPECT_EQ(sparks->GetCount(), 10);
    StepSeconds(1);
    EXPECT_EQ(sparks->GetCount(), 15);
    StepSeconds(1.5f);
    EXPECT_FALSE(sparks->IsPlaying());

    sparks->Loops = true;
    sparks->GetGameObject()->SetActive(false);
    sparks->GetGameObject()->SetActive(true);
    StepSeconds(10.05f);
    EXPECT_EQ(sparks->GetCount(), 30);
}

TEST(Particles, FlyFallAndMayStayBehind) {
    const auto sparks =
        Place(R"("Burst": 1, "Life": 9, "Size": 20, "Direction": 0, "Spread": 0, "Speed": 200, "Gravity": [0, -100])");
    StepSeconds(1);
    EXPECT_EQ(WhereTheyAre(), (Rect{190, -60, 20, 20}));

    sparks->GetTransform()->SetLocalPosition({0, 100});
    EXPECT_EQ(WhereTheyAre().y, 40);
    sparks->LeavesTrail = true;
    EXPECT_EQ(WhereTheyAre().y, -60);
}

TEST(Particles, LeaveTheGamesChanceAloneAndAreBounded) {
    const int expected = Random::Range(0, 1000000);
    Random::Seed(1);
    const auto sparks = Place(R"("Rate": 1e9, "Loops": true, "Duration": 0, "Speed": [0, 100])");
    StepFrames(5);
    EXPECT_EQ(sparks->GetCount(), Particles::MostAlive);
    EXPECT_EQ(Random::Range(0, 1000000), expected);
}
