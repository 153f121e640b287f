#include "engine/video/VideoPlayer.h"

#include "engine/files/Files.h"
#include "tests/support/Screens.h"
#include "tests/support/TempContent.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr Color Red = {1, 0, 0}, Blue = {0, 0, 1};

/// In its one second a red square crosses a blue ground.
constexpr auto Crossing = R"(<svg width="100" height="32" data-seconds="1">
    <g id="ground"><rect width="100" height="32" fill="#00f"/></g>
    <g id="square" data-move="0 0 0; 0.5 68 0 InQuad"><rect width="32" height="32" fill="#f00"/></g>
</svg>)";

class Films : public testing::Test {
protected:
    Films() {
        content.Write("data/Crossing.film.svg", Crossing);
        EXPECT_THAT(content.Pack().faults, testing::IsEmpty());
        player->Url = content.GetPacked("data/Crossing.mp4").string();
        player->Failed.Add(nullptr, [this](const String& reason) { failures.push_back(reason); });
    }

    Color ColorAt(int x) const { return player->GetTexture()->GetBitmap().GetPixel(x, 16); }

    const TempContent content;
    const Ref<VideoPlayer> player = GameObject::Create("Film")->AddComponent<VideoPlayer>();
    std::vector<std::string> failures;
};

} // namespace

TEST_F(Films, PlayOnceOnTheRealClockAtTheirSpeed) {
    Time::SetScale(0);
    for (const int speed : {1, 4}) {
        player->Speed = float(speed);
        player->Play();
        EXPECT_FALSE(player->IsPlaying());
        StepFrames();
        EXPECT_THAT(ColorAt(16), IsColor(Red, 0.1f));
        EXPECT_THAT(ColorAt(84), IsColor(Blue, 0.1f));

        StepFrames(56 / speed);
        EXPECT_TRUE(player->IsPlaying());
        StepFrames(8 / speed);
        EXPECT_FALSE(player->IsPlaying());
        EXPECT_THAT(ColorAt(16), IsColor(Blue, 0.1f));
        EXPECT_THAT(ColorAt(84), IsColor(Red, 0.1f));
    }
    EXPECT_THAT(failures, testing::IsEmpty());
}

TEST_F(Films, ThatCannotBePlayedAreReportedOnce) {
    const std::string whole = Files::ReadText(player->Url);
    Files::WriteText(player->Url, whole.substr(0, whole.size() / 2));
    for (const String& url : {player->Url, player->Url + ".gone", String("http://127.0.0.1/film.mp4")}) {
        failures.clear();
        player->Url = url;
        player->Play();
        StepFrames(3);
        EXPECT_FALSE(player->IsPlaying());
        EXPECT_THAT(failures, ElementsAre(HasSubstr(url)));
    }
}
