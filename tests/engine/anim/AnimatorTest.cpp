#include "engine/anim/Animator.h"

#include "engine/Engine.h"
#include "engine/ui/Image.h"
#include "tests/engine/anim/fixtures/Stagehand.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/Probe.h"
#include "tests/support/TempFolder.h"

namespace {

constexpr const char* Slides = R"({
    "Show": { "objects": { "Icon": { "Transform.LocalPosition.x": [[0, 100], [1, 160]] } } },
    "Hide": { "trigger": "End", "next": "Wait", "objects": { "Icon": { "Transform.LocalPosition.x": [[0.5, 0]] } } },
    "Wait": { "loop": true, "objects": { "Icon": { "Transform.LocalPosition.x": [[0, 10], [1, 20]] } } },
})";

class Animators : public testing::Test {
protected:
    Ref<ClipSet> Load(std::string_view clips) {
        resources.Write("Dialog.clips.json", clips);
        return ClipSet::Load("Dialog");
    }

    void Wake(std::string_view clips) {
        animator->Clips = Load(clips);
        GameObject::Wake({window});
    }

    float X() const { return icon->GetTransform()->GetLocalPosition().x; }

    TempResources resources;
    Ref<GameObject> window = GameObject::CreateDormant("Window");
    Ref<Animator> animator = window->AddComponent<Animator>();
    Ref<Image> icon = GameObject::Create("Icon", window)->AddComponent<Image>();
};

} // namespace

TEST_F(Animators, DriveFieldsPropertiesAndSingleNumbersOfThem) {
    Bitmap(2, 2).SavePng(resources.GetPath() / "Star.png");
    icon->GetTransform()->SetLocalPosition({1, 2, 3});
    Wake(R"({ "Show": { "ease": "InQuad", "objects": {
        ".": { "Transform.LocalScale": [[0, 0], [1, 2, "Linear"]], "Transform.Size": [[0, [0, 8]], [1, [40, 0]]] },
        "Icon": {
            "Transform.LocalPosition.y": [[0.25, 10], [0.75, 50]],
            "Graphic.Color": [[0, "#FF0000"], [1, "#0000FF00", "Linear"]],
            "Image.FillAmount": [[0.75, 0.125], [1, 1]],
            "Image.Fill": [[0, "FromLeft"], [0.6, "Clockwise"]],
            "Image.Sprite": [[0, null], [0.4, "Star"]],
            "Active": [[0, true], [0.9, false]],
        },
    } } })");
    StepSeconds(0.5f);
    EXPECT_NEAR(window->GetTransform()->GetLocalScale().y, 1, 1e-4);
    EXPECT_NEAR(window->GetTransform()->GetWidth(), 10, 1e-3);
    EXPECT_LT((icon->GetTransform()->GetLocalPosition() - Vector3{1, 20, 3}).Length(), 1e-3);
    EXPECT_THAT(icon->GetColor(), IsColor({0.5f, 0, 0.5f, 0.5f}));
    EXPECT_EQ(icon->FillAmount, 0.125f);
    EXPECT_EQ(icon->Fill, ImageFill::FromLeft);
    EXPECT_EQ(icon->Sprite, Sprite::Load("Star"));

    StepSeconds(0.5f);
    EXPECT_EQ(window->GetTransform()->GetLocalScale(), (Vector3{2, 2, 2}));
    EXPECT_EQ(icon->Fill, ImageFill::Clockwise);
    EXPECT_FALSE(icon->GetGameObject()->IsActive());

    animator->Restart();
    StepFrames();
    EXPECT_FALSE(icon->Sprite);
    EXPECT_TRUE(icon->GetGameObject()->IsActive());
}

TEST_F(Animators, TellTheirTimeFromZeroToBeyondTheEnd) {
    Wake(Slides);
    EXPECT_EQ(animator->GetState(), "Show");
    EXPECT_EQ(animator->GetLength(), 1);
    StepSeconds(1.5f);
    EXPECT_NEAR(animator->GetNormalizedTime(), 1.5, 1e-4);
    EXPECT_EQ(X(), 160);

    icon->GetTransform()->SetLocalPosition({});
    StepFrames();
    EXPECT_EQ(X(), 0) << "a clip that is over leaves its values to others";

    animator->Restart();
    EXPECT_EQ(animator->GetNormalizedTime(), 0);
    animator->Speed = 2;
    animator->Clock = Clock::Real;
    Time::SetScale(0);
    StepSeconds(0.25f);
    EXPECT_NEAR(X(), 130, 0.01);
}

TEST_F(Animators, GoFromStateToStateByTriggerAndAtTheEnd) {
    Wake(Slides);
    animator->SetTrigger("End");
    EXPECT_EQ(animator->GetState(), "Hide");
    StepSeconds(0.5f);
    EXPECT_EQ(animator->GetState(), "Wait");
    EXPECT_TRUE(animator->IsLooping());
    EXPECT_EQ(X(), 10);
    StepSeconds(2.5f);
    EXPECT_NEAR(X(), 15, 0.01);
}

TEST_F(Animators, StartAnewWhenSwitchedOnAndHoldStillWhileOff) {
    Wake(Slides);
    animator->Play("Wait");
    StepSeconds(1.5f);
    animator->SetEnabled(false);
    StepSeconds(0.25f);
    EXPECT_NEAR(X(), 15, 0.01);

    window->SetActive(false);
    EXPECT_EQ(animator->GetNormalizedTime(), 0);
    animator->SetEnabled(true);
    window->SetActive(true);
    EXPECT_EQ(animator->GetState(), "Show");

    window->SetActive(false);
    animator->Play("Hide");
    StepSeconds(1);
    window->SetActive(true);
    EXPECT_EQ(animator->GetState(), "Hide");

    window->SetActive(false);
    animator->DefaultState = "Wait";
    window->SetActive(true);
    EXPECT_EQ(animator->GetState(), "Wait");
}

TEST_F(Animators, ShowTheirFirstPoseBeforeDrawingHoweverLateTheyStart) {
    Wake(Slides);
    animator->SetEnabled(false);
    StepFrames();
    EXPECT_EQ(X(), 0) << "one that is switched off at once never touches anything";

    for (const char* hook : {"Frame", "LateFrame", "LateFrame"}) {
        const auto starter = Probe::Create("Starter");
        animator->SetEnabled(false);
        icon->GetTransform()->SetLocalPosition({});
        starter->during[hook] = [&] { animator->SetEnabled(true); };
        StepFrames();
        EXPECT_EQ(X(), 100) << hook;
        starter->SetEnabled(false);
    }
}

TEST_F(Animators, CallEveryMethodOfEveryPlayEvenInOneLongFrame) {
    window->AddComponent<Sample::Stagehand>();
    Wake(R"({ "Spin": { "loop": true, "length": 0.04,
        "events": [[0, "Say", "Up"], [0.01, "Count", 3], [0.03, "Pull", "Down"], [0.04, "Bow"]] } })");
    Engine::Step(0.095f);
    EXPECT_EQ(Probe::TakeJournal(), "Up 3 Down Up 3 Down Up 3");
    animator->SetEnabled(false);
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "bow bow");
}

TEST_F(Animators, FindMethodsAboveAndSurviveWhatTheyDo) {
    const auto screen = GameObject::Create("Screen");
    screen->AddComponent<Sample::Stagehand>();
    Wake(R"({ "Show": { "events": [[0, "Fail"], [0, "Juggle"], [0, "Say", "on"], [0, "Hide"], [0, "Say", "off"]] } })");
    window->SetParent(screen);
    ExpectError("the rope broke");
    ExpectError({"Screen/Window", "Dialog", "Juggle"});
    StepFrames(2);
    EXPECT_EQ(Probe::TakeJournal(), "on");
}

TEST_F(Animators, EndAMissingClipAfterAQuarterSecond) {
    AllowMissingContent();
    GameObject::Wake({window});
    StepSeconds(0.25f);
    EXPECT_GE(animator->GetNormalizedTime(), 1);

    animator->Clips = Load(Slides);
    animator->Play("show");
    StepFrames(14);
    EXPECT_LT(animator->GetNormalizedTime(), 1);
    StepFrames();
    EXPECT_GE(animator->GetNormalizedTime(), 1);
    EXPECT_EQ(animator->GetState(), "show");
}

TEST_F(Animators, ReportAMissingPartOnceAndPlayTheRest) {
    ExpectError({"Window", "Dialog", "Image on Gone"});
    Wake(R"({ "Show": { "objects": {
        "Gone": { "Image.Alpha": [[0, 0]] }, "Icon": { "Image.Alpha": [[0, 1], [0.1, 0]] } } } })");
    StepFrames();
    animator->Restart();
    StepSeconds(0.1f);
    EXPECT_EQ(icon->GetAlpha(), 0);
}

TEST_F(Animators, AFaultyFileIsReportedWithItsPlace) {
    const auto keys = [](std::string_view member) { return fmt::format(R"("objects": {{".": {{{}}}}})", member); };
    const std::pair<std::string, const char*> cases[] = {
        {R"("loop": })", "line 1"},
        {R"("lenght": 1)", "Show.lenght"},
        {R"("next": "Rest")", "Show.next: there is no such state"},
        {R"("length": 1, "events": [[2, "Say"]])", "Show.length: 1 s comes before 2 s"},
        {keys(R"("Imag.Alpha": [[0, 1]])"), "Imag.Alpha: there is no such component"},
        {keys(R"("Image.Opacity": [[0, 1]])"), "no such field"},
        {keys(R"("Image.Color.x": [[0, 1]])"), "no such number"},
        {keys(R"("Image.Color": [[0, "red"]])"), "Image.Color[0][1]: a colour"},
        {keys(R"("Image.Alpha": [])"), "too short"},
        {keys(R"("Image.Alpha": [[1, 0], [0.5, 1]])"), "Image.Alpha[1][0]"},
        {keys(R"("Image.Alpha": [[1e99, 0]])"), "a number is expected"},
        {keys(R"("Image.Alpha": [[0, 0, "Wobble"]])"), "Wobble"},
        {keys(R"("Image.Sprite": [[0, "Nowhere"]])"), "Nowhere"},
    };
    for (const auto& [state, reason] : cases) {
        ExpectError({"Dialog.clips.json", reason});
        EXPECT_FALSE(Load(fmt::format(R"({{"Show": {{{}}}}})", state))) << state;
    }
}
