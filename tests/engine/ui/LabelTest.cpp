/*
 * Measures labels and takes pictures of them to check wrapping, alignment, overflow, colours,
 * shadows, fonts and the reuse of rasterised glyphs. Add puts a label on the shared canvas, and
 * Shoot, Ink and Pixels turn the frame into a picture, the bounds of what is drawn, or raw pixels
 * to compare. Whatever else is still enabled on the canvas appears in these pictures too, so some
 * tests disable or empty a helper label before comparing.
 */
#include <gmock/gmock.h>

#include "engine/draw/Display.h"
#include "engine/draw/Renderer.h"
#include "engine/object/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RichLabel.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Pictures.h"
#include "tests/support/TempFolder.h"

using Internal::GlyphAtlas;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr Color Red{1, 0, 0};
constexpr Color Green{0, 1, 0};
constexpr Color Blue{0, 0, 1};

class Labels : public testing::Test {
protected:
    Labels() { canvas->AddComponent<Canvas>(); }

    template <class Kind = Label>
    Ref<Kind> Add(const String& text, Vector2 size = {}, Vector2 position = {}) {
        const Ref<Kind> label = GameObject::Create("Caption", canvas)->AddComponent<Kind>();
        label->SetText(text);
        label->GetTransform()->SetSize(size);
        label->GetTransform()->SetAnchoredPosition(position);
        return label;
    }

    static Picture Shoot() {
        return TakePicture(std::string("Labels.") + testing::UnitTest::GetInstance()->current_test_info()->name());
    }

    /// The rectangle around all that is drawn.
    static Rect Ink() { return Shoot().BoundsOf(Not(IsColor(Color::Black, 0.2f))); }

    // Demands some white, so that two blank pictures cannot pass as equal. The pixels are copied
    // out because the picture ends with this call.
    static std::vector<uint32_t> Pixels() {
        const Picture picture = Shoot();
        EXPECT_GT(picture.Count(IsColor(Color::White)), 0);
        return {picture.GetBitmap().View().begin(), picture.GetBitmap().View().end()};
    }

    TempResources resources;
    Ref<GameObject> canvas = GameObject::Create("Canvas");
};

} // namespace

TEST_F(Labels, AreMeasuredWithoutADisplay) {
    const auto label = Add("勇者的冒险");
    label->SetFontSize(20);
    // Five characters of 20 make 100. A line is 1.25 times the font size, here 25, and a width of
    // 50 holds two characters, which makes three lines.
    EXPECT_EQ(label->MeasureWidth(), 100);
    EXPECT_EQ(label->MeasureHeight(100), 25);
    EXPECT_EQ(label->MeasureHeight(50), 75);
    label->SetLineSpacing(2);
    // Spacing stretches the steps between lines but not the first line: 25 + 2 * 50 = 125.
    EXPECT_EQ(label->MeasureHeight(50), 125);
    label->SetWrapping(false);
    EXPECT_EQ(label->MeasureHeight(50), 25);

    label->SetText(nullptr);
    EXPECT_EQ(label->GetText(), "");
    EXPECT_EQ(label->MeasureWidth(), 0);
    EXPECT_FALSE(Display::IsOpen());
}

TEST_F(Labels, OnlyRichOnesReadTags) {
    const String text = "剑<size=48>剑</size>\n剑";
    const auto rich = Add<RichLabel>(text);
    EXPECT_EQ(rich->MeasureWidth(), 24 + 48);
    // The tallest text in a line sets its height: 48 * 1.25 = 60, then 24 * 1.25 = 30 for the
    // second line.
    EXPECT_EQ(rich->MeasureHeight(500), 60 + 30);
    EXPECT_GT(Add(text)->MeasureWidth(), 200);
}

TEST_F(Labels, KoreanBreaksAtSpacesUnlessAWordIsTooLong) {
    const auto label = Add("용사의 모험을 떠나요");
    // Each of the three words gets its own line, as two do not fit into 120. The next text has no
    // space to break at, so it must break inside the word.
    EXPECT_EQ(label->MeasureHeight(120), 3 * 30);
    label->SetText("가나다라마바사아");
    EXPECT_EQ(label->MeasureHeight(120), 2 * 30);
}

TEST_F(Labels, AlignOnBothAxes) {
    const auto label = Add("国\n国国", {400, 200});
    EXPECT_LT(Ink().Center().Length(), 2);

    label->SetAlignment(TextAlignment::Left);
    label->SetVerticalAlignment(VerticalTextAlignment::Top);
    EXPECT_NEAR(Ink().x, -198, 2);
    // The glyph stays a little below the top edge at 100, because a line is higher than its
    // characters.
    EXPECT_NEAR(Ink().Max().y, 95, 2);

    label->SetAlignment(TextAlignment::Right);
    label->SetVerticalAlignment(VerticalTextAlignment::Bottom);
    EXPECT_NEAR(Ink().Max().x, 198, 2);
    EXPECT_NEAR(Ink().y, -95, 2);
}

TEST_F(Labels, StayInsideTheirRectangleUnlessTheyRunOver) {
    const Rect room = {-100, -32, 200, 64};
    const auto label = Add("", room.Size());
    for (const char* text : {"The quick brown fox jumps over the lazy dog, and then over it once more for luck",
                             "对敌方全体造成攻击力百分之三百的伤害，并且使其眩晕两个回合",
                             "적 전체에게 공격력의 300% 만큼 피해를 주고 2턴 동안 기절시킵니다"}) {
        for (const bool wrapping : {true, false}) {
            label->SetText(text);
            label->SetWrapping(wrapping);
            for (const auto overflow : {TextOverflow::RunOver, TextOverflow::Ellipsis, TextOverflow::Shrink}) {
                label->SetOverflow(overflow);
                const Rect ink = Ink();
                // The intersection equals the ink only if nothing is drawn outside the room.
                // Running over must really leave it, or the text would be too short to prove
                // anything for the other modes.
                EXPECT_EQ(room.Intersect(ink) == ink, overflow != TextOverflow::RunOver) << text;
                // Guards against passing by drawing next to nothing.
                EXPECT_GT(ink.width, 150) << text;
            }
        }
    }
}

TEST_F(Labels, ShrinkAsLittleAsTheyMustAndAreCutOnlyAtTheLeastSize) {
    // Disables its label after the shot, so that the reference does not show up in later pictures.
    const auto drawnAs = [&](const String& text, float size) {
        const auto label = Add(text);
        label->SetFontSize(size);
        const auto pixels = Pixels();
        label->SetEnabled(false);
        return pixels;
    };
    // Five characters in a width of 88 allow 88 / 5 = 17.6, so 17 is the largest whole size. If 20
    // is the least, they need 100 and the text is cut to three characters and an ellipsis.
    const auto shrunk = drawnAs("勇者的冒险", 17);
    const auto cut = drawnAs("勇者的…", 20);

    const auto label = Add("勇者的冒险", {88, 30});
    label->SetOverflow(TextOverflow::Shrink);
    EXPECT_TRUE(Pixels() == shrunk);
    label->SetLeastFontSize(20);
    EXPECT_TRUE(Pixels() == cut);

    // There would be room for a second line, but not for the word on one.
    label->SetLeastFontSize(10);
    label->SetText("Awakening");
    label->GetTransform()->SetHeight(100);
    EXPECT_LT(Ink().height, 24);
}

TEST_F(Labels, TheirColourIsWhatTagsAndEffectsOverrideAndTheirAlphaFadesAll) {
    resources.Write("TextStyles/Blue rim.textstyle.json", R"({"OutlineColor": "#0000FF", "OutlineWidth": 4})");
    const auto label = Add<RichLabel>("■ <color=#00FF00>■</color> <material=Blue rim>■");
    label->SetFontSize(100);
    label->SetColor(Red);
    Picture picture = Shoot();
    EXPECT_LT(picture.BoundsOf(IsColor(Red)).x, picture.BoundsOf(IsColor(Green)).x);
    EXPECT_GT(picture.BoundsOf(IsColor(Blue)).x, picture.BoundsOf(IsColor(Green)).Max().x);
    // The rim adds 4 units above and 4 below, hence 8 more than the red fill inside it.
    EXPECT_NEAR(picture.BoundsOf(IsColor(Blue)).height, picture.BoundsOf(IsColor(Red)).height + 8, 1);

    label->SetAlpha(0.5f);
    picture = Shoot();
    for (const Color half : {Color{0.5f, 0, 0}, Color{0, 0.5f, 0}, Color{0, 0, 0.5f}})
        EXPECT_GT(picture.Count(IsColor(half)), 300);
}

TEST_F(Labels, DarkenWithTheControlThatTheyStandOn) {
    const auto button = Add<RichLabel>("■<color=#00FF00>■")->GetGameObject()->AddComponent<Button>();
    // The tint multiplies both the label's own white and the green from the tag.
    button->DisabledTint = {0.5f, 0.5f, 0.5f};
    button->Interactable = false;
    const Picture picture = Shoot();
    EXPECT_GT(picture.Count(IsColor({0.5f, 0.5f, 0.5f})), 100);
    EXPECT_GT(picture.Count(IsColor({0, 0.5f, 0})), 100);
}

TEST_F(Labels, CastAShadow) {
    const auto label = Add("■");
    const Rect plain = Ink();
    label->SetShadowColor(Blue);
    label->SetShadowOffset({3, -5});
    // Upward is positive, so the shadow extends the ink by 3 to the right and 5 downward; its left
    // and upper edges stay.
    EXPECT_EQ(Ink(), (Rect{plain.x, plain.y - 5, plain.width + 3, plain.height + 5}));
}

TEST_F(Labels, AreAsSharpUnderAScaleAsAtThatFontSize) {
    const auto label = Add("Victory 胜利 승리");
    label->SetFontSize(72);
    const int solid = Shoot().Count(IsColor(Color::White));
    ASSERT_GT(solid, 1000);

    label->SetFontSize(24);
    // Grows from scale 1 to 3, and 24 * 3 matches the 72 above. Painting each step gives the label
    // smaller glyphs to hold on to; enlarging those would blur edges and lose fully white pixels.
    for (int frame = 0; frame <= 10; ++frame) {
        label->GetTransform()->SetLocalScale(Vector3{1, 1, 1} * (1 + frame / 5.0f));
        Renderer::PaintFrame();
        StepFrames();
    }
    EXPECT_NEAR(Shoot().Count(IsColor(Color::White)), solid, solid / 50);
}

TEST_F(Labels, AreNotRasterisedWhileIdleNorForEachFrameOfATween) {
    // The counter runs on across labels, so only differences from this value mean anything.
    const int before = GlyphAtlas::CountRasterised();
    const auto label = Add("剑");
    StepFrames(3);
    label->MeasureWidth();
    EXPECT_EQ(GlyphAtlas::CountRasterised(), before);

    for (int frame = 1; frame <= 100; ++frame) {
        label->SetColor({1, frame / 100.0f, 0, frame / 100.0f});
        label->GetTransform()->SetAnchoredPosition({frame * 0.37f, 0});
        label->GetTransform()->SetLocalScale(Vector3{1, 1, 1} * (frame / 50.0f));
        Renderer::PaintFrame();
        StepFrames();
    }
    // Some new glyphs are needed as the scale grows to 2, but far fewer than one for each of the
    // 100 frames.
    EXPECT_THAT(GlyphAtlas::CountRasterised() - before, AllOf(testing::Gt(1), testing::Lt(10)));
}

TEST_F(Labels, KeepTheirGlyphsWhenTheAtlasStartsOver) {
    Add("Steady 稳定");
    const auto steady = Pixels();
    const auto churn = Add("");
    churn->SetFontSize(250);
    // Two hundred different characters at size 250 crowd the atlas, while the steady label is
    // painted along in each frame and must come out unchanged.
    for (char16_t character = u'一'; character < u'一' + 200; ++character) {
        churn->SetText(ToUtf8(std::u16string(1, character)));
        Renderer::PaintFrame();
    }
    churn->SetText("");
    EXPECT_TRUE(Pixels() == steady);
}

TEST_F(Labels, FollowTheirFontAndTheFallbackFonts) {
    resources.Write("Serif.font.json", R"({"Family": "Noto Serif", "Bold": true})");
    resources.Write("Japanese.font.json", R"({"Family": "Noto Sans CJK JP"})");
    const auto label = Add("直骨 Hero");
    const auto chinese = Pixels();
    // A null entry in the list is tolerated, and the label already on screen has to take up the
    // change.
    Font::SetFallbacks({nullptr, Font::Load("Japanese")});
    EXPECT_FALSE(Pixels() == chinese);
    Font::SetFallbacks({});
    EXPECT_TRUE(Pixels() == chinese);

    const float sansWidth = label->MeasureWidth();
    label->SetFont(Font::Load("Serif"));
    // Null leaves the font as it was: the width checked next is still that of the bold serif.
    label->SetFont(nullptr);
    EXPECT_GT(label->MeasureWidth(), sansWidth);
}

TEST_F(Labels, LogWhatIsMissingOnceAndShowTheRest) {
    std::vector<std::string> warnings;
    const Log::Listener listener(canvas, [&](const LogLine& line) {
        if (line.level == LogLevel::Warning) warnings.push_back(line.text);
    });
    Log::AddListener(listener);
    resources.Write("Odd.font.json", R"({"Family": "No Such Sans"})");
    resources.Write("Broken.font.json", R"({"Famliy": "Noto Sans"})");
    ExpectError({"Odd.font.json", "No Such Sans"});
    ExpectError({"Broken.font.json", "Famliy"});
    ExpectError({"Canvas/Caption", "TextStyles/Gone"});
    EXPECT_FALSE(Font::Load("Broken"));

    const auto label = Add<RichLabel>("");
    label->SetFont(Font::Load("Odd"));
    // The second round appends a byte that is not valid UTF-8. The new text contains the missing
    // character again, yet a single warning is expected in the end.
    for (const char* end : {"", "\xFF"}) {
        // Joined as std::string because a plain literal would end at the zero character, which is
        // meant to be part of the text.
        label->SetText(std::string("<material=Gone>A\U0010FFFD") + '\0' + "\U0010FFFDZ" + end);
        EXPECT_GT(Ink().width, 50);
    }
    // The listener refers to the local vector and must be gone before that is.
    Log::RemoveListener(listener);
    EXPECT_THAT(warnings, ElementsAre(AllOf(HasSubstr("Canvas/Caption"), HasSubstr("U+10FFFD"))));
}
