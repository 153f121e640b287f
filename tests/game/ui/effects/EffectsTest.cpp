/*
 * Steps time and checks the effects that fade, animate and fit UI objects, mostly by comparing the
 * alphas of a small tree. MakeTree puts the component under test on the root, and Alphas reads the
 * graphics below it in a fixed order. Where callbacks matter, they write to the Probe journal,
 * whose order shows which calls ended and when. The last test changes the native display size and
 * compares objects that were there before with a canvas made after.
 */
#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ui/effects/UIAlpha.h"
#include "game/ui/effects/UIAnimation_ShowHide.h"
#include "game/ui/effects/UIFadeBase.h"
#include "game/ui/resolution/UIResolution.h"
#include "game/ui/stack/UIDirection_Base.h"
#include "tests/support/Probe.h"
#include "tests/support/Screens.h"
#include "tests/support/Templates.h"

using testing::ElementsAre;

namespace {

/// A root with these keys over a half transparent image, a label below that, and a hidden image.
Ref<GameObject> MakeTree(const std::string& keys) {
    // The keys become members of the root's JSON. The three graphics start at alpha 0.5, 1 and 1
    // in the order Half, Words, Hidden, which is the order of the expected values in the tests.
    return Instantiate(TemplateFrom("{" + keys + R"(,
        "+Half": { "Image": { "Alpha": 0.5 }, "UIAlpha": {}, "+Words": { "RichLabel": {}, "UIAlpha": {} } },
        "+Hidden": { "Image": {}, "UIAlpha": {}, "active": false },
    })"));
}

std::vector<float> Alphas(const Ref<GameObject>& root, float afterSeconds = 0) {
    // Time moves before the reading, so the seconds of successive calls add up.
    StepSeconds(afterSeconds);
    std::vector<float> alphas;
    // Inactive objects are included so that Hidden keeps its third place and a wrong change to it
    // is noticed.
    for (const auto& graphic : root->GetComponentsInChildren<Graphic>(Search::IncludeInactive))
        alphas.push_back(graphic->GetAlpha());
    return alphas;
}

// The pointer is captured, not the text, so the entry must outlive the callback; string literals
// do.
Callback<void()> Noting(const char* entry) {
    return {nullptr, [entry] { Probe::Note(entry); }};
}

} // namespace

TEST(UIFadeBase, FadesWhatIsActiveBackToItsOwnAlpha) {
    const Ref<GameObject> root = MakeTree(R"("UIFadeBase": {})");
    const auto fader = root->GetComponent<UIFadeBase>();
    // A wait of 0.2 s and then a fade of 0.2 s: at 0.15 s nothing has changed, and at 0.45 s it is
    // over.
    fader->OnFadeOut(0.2f, 0.2f);
    EXPECT_THAT(Alphas(root, 0.15f), ElementsAre(0.5f, 1, 1));
    EXPECT_THAT(Alphas(root, 0.3f), ElementsAre(0, 0, 1));

    fader->OnFadeOut(1, 0);
    // Replaces the fade-out of one second begun just before. The reading at 1.1 s, past that
    // fade's end, shows that it does not run on underneath.
    fader->OnFadeIn(0.2f, 0);
    EXPECT_THAT(Alphas(root, 1.1f), ElementsAre(0.5f, 1, 1));
    // Makes 1 the alpha to return to, so the next fade-in takes Half to 1 instead of 0.5.
    fader->ToOneOriAlphaComponent();
    fader->OnFadeIn(0.2f, 0);
    EXPECT_THAT(Alphas(root, 0.3f), ElementsAre(1, 1, 1));
    fader->OnFadeIn(0.2f, 0);
    // Has to stop the fade-in just begun as well as clear the alpha, or that fade would bring the
    // graphics back.
    fader->OnFadeOutImedi();
    EXPECT_THAT(Alphas(root, 0.3f), ElementsAre(0, 0, 1));
}

TEST(UIAlphaControl, NeverGoesBeyondTheFirstAlphaAndShowsOnlyWhatIsHidden) {
    const Ref<GameObject> root = MakeTree(R"("UIAlphaControl": {})");
    const auto control = root->GetComponent<UIAlphaControl>();
    // 0.8 is above Half's first alpha, so Half stays at 0.5 while Words takes 0.8. The Show that
    // follows finds the control visible and changes nothing. After a Hide, Show returns to the
    // first alphas, so Words reaches 1 and not 0.8.
    control->SetAlpha(0.8f);
    control->Show(0.1f);
    EXPECT_THAT(Alphas(root, 0.2f), ElementsAre(0.5f, 0.8f, 1));
    control->Hide(0.1f);
    EXPECT_THAT(Alphas(root, 0.2f), ElementsAre(0, 0, 1));
    control->Show(0.1f);
    EXPECT_THAT(Alphas(root, 0.2f), ElementsAre(0.5f, 1, 1));
    control->SetAlpha(0);
    EXPECT_FALSE(control->IsSlotShow());
}

TEST(UIDirection_Base, PlaysEachWayOnceUnlessForced) {
    const Ref<GameObject> root = MakeTree(R"("Sample.SlowDirection": { "Ignores": [] })");
    const auto direction = root->GetComponent<UIDirection_Base>();
    // A new direction counts as hidden, so this plays nothing and calls back at once.
    direction->Hide(Noting("hidden-already"));
    root->SetActive(false);
    direction->Show(Noting("shown"), false);
    // Already counted as shown although the first Show is still playing, so this callback comes at
    // once and lands in the journal ahead of "shown". The forced call plays again regardless.
    direction->Show(Noting("shown-already"), false);
    direction->Show(Noting("forced"), true);
    StepSeconds(0.4f);
    EXPECT_EQ(Probe::TakeJournal(), "hidden-already shown-already shown forced");
}

TEST(UIDirection_Base, FadesAllButTheIgnoredObjectsOwnGraphics) {
    // Ignoring Half spares its own graphic but not its child Words. The null entry has to be
    // tolerated.
    const Ref<GameObject> root = MakeTree(R"("UIDirection_Base": { "Ignores": [null, "Half"] })");
    const auto direction = root->GetComponent<UIDirection_Base>();
    direction->DoFadeOutAll(0.1f, 0);
    EXPECT_THAT(Alphas(root, 0.2f), ElementsAre(0.5f, 0, 1));
    direction->Start(direction->DoFadeInAll(0.1f, 0));
    // Starting the fade-in sets its graphics to 0 straight away, the inactive Hidden included.
    EXPECT_THAT(Alphas(root), ElementsAre(0.5f, 0, 0));
    // Destroyed in the middle of the fade, which has to carry on with the graphics that are left.
    root->FindDescendant("Words")->Destroy();
    EXPECT_THAT(Alphas(root, 0.2f), ElementsAre(0.5f, 1));
}

TEST(UIAnimation_ShowHide, CallsOnlyTheLastCallerWhoMayStartTheNext) {
    const auto animation = ShowTemplate("UI/SubUI/UIPopDialog")->GetComponent<UIAnimation_ShowHide>();
    // Superseded by the Show in the same frame, so its callback is never called.
    animation->Hide(Noting("dropped"));
    animation->Show(Callback(nullptr, [&] {
        Probe::Note("shown");
        // Starts the next animation from inside the callback of the last one, so the component
        // must have finished with its own state before it calls back.
        animation->Hide(Noting("hidden"));
    }));
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "shown hidden");
}

TEST(SmallAnimators, TwinkleAndSpinOnGameTime) {
    const Ref<GameObject> star =
        Instantiate(TemplateFrom(R"({ "Image": {}, "RandomFadeInOut": { "Min": 0.2, "Max": 0.6 }, "Rotate": {} })"));
    std::set<float> alphas;
    // Three readings 1.02 s apart must all differ and stay within 0.4 ± 0.2, that is between Min
    // and Max.
    for (int second = 0; second < 3; ++second) alphas.insert(Alphas(star, 1.02f)[0]);
    EXPECT_THAT(alphas, testing::SizeIs(3));
    EXPECT_THAT(alphas, testing::Each(testing::FloatNear(0.4f, 0.2f)));

    Time::SetScale(0);
    StepSeconds(1);
    // 3 × 1.02 s gives 3.06 s, and 306 degrees over that is 100 a second. The second at time scale
    // 0 adds nothing.
    EXPECT_NEAR(star->GetTransform()->GetRotation().y, 306, 5);
}

TEST(UIResolution, FitsCanvasBackgroundAndCameraToTheScreen) {
    // The reference is 1280 x 720. A wider screen enlarges the background and shrinks the camera:
    // 2400 / 1080 is 1.25 times 16:9, and 3.6 / 1.25 = 2.88. A narrower one raises the reference
    // height instead: 1280 × 1536 / 2048 = 960, and 960 / 720 = 1.3333 scales the background. The
    // last row checks that everything returns to its start.
    const std::tuple<int, int, float, float, float> cases[] = {{1920, 1080, 720, 1, 3.6f},
                                                               {2400, 1080, 720, 1.25f, 2.88f},
                                                               {2340, 1080, 720, 1.21875f, 2.9538f},
                                                               {2048, 1536, 960, 1.3333f, 3.6f},
                                                               {1280, 720, 720, 1, 3.6f}};
    const Template canvas = TemplateFrom(R"({ "Canvas": {}, "UIResolutionCanvas": {} })");
    const auto lastingCanvas = Instantiate<Canvas>(canvas);
    const Ref<GameObject> lasting = Instantiate(TemplateFrom(R"({
        "Camera": {}, "UIResolutionCamera": {},
        "+Wide": { "Image": { "Sprite": "UI/Bubble" }, "UIResolutionBackground": {} },
        "+Square": { "Image": { "Sprite": "UI/Plate" }, "UIResolutionBackground": {} },
    })"));
    for (const auto& [width, height, referenceHeight, scale, cameraSize] : cases) {
        Display::SetNativeSize(width, height);
        // A canvas made after the change must fit from the start, while the lasting one must
        // follow the change.
        const auto newCanvas = Instantiate<Canvas>(canvas);
        StepFrames();
        EXPECT_EQ(newCanvas->GetReferenceSize(), (Vector2{1280, referenceHeight}));
        EXPECT_EQ(lastingCanvas->GetReferenceSize(), (Vector2{1280, referenceHeight}));
        EXPECT_NEAR(lasting->GetChild(0)->GetTransform()->GetLocalScale().x, scale, 1e-4);
        EXPECT_NEAR(lasting->GetComponent<Camera>()->Size, cameraSize, 1e-4);
    }
    // The wide sprite fills the height of 720 and keeps its ratio of 400 to 108, so it reaches
    // beyond 1280 at the sides.
    EXPECT_NEAR(lasting->GetChild(0)->GetTransform()->GetWidth(), 720 * 400 / 108.0f, 0.01f);
    EXPECT_EQ(lasting->GetChild(1)->GetTransform()->GetSize(), (Vector2{1280, 720}));
}
