/*
 * Asks the character widgets for figures by key and checks what then stands below them: skeletons,
 * still images, faces and spoken lines. A request made to a hidden widget waits until the widget
 * is activated, and one for missing content leaves the widget empty. Errors that a step should log
 * are announced with ExpectError before that step. Many tests stop game time first, since fades,
 * animations and speech have to run on while the game is paused.
 */
#include "engine/anim/Skeleton.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/screens/story/StoryManager.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonMoveImage.h"
#include "game/ui/figures/UICommonSDImage.h"
#include "game/ui/figures/UICommonSpeechNPC.h"
#include "tests/game/ui/widgets/Widgets.h"
#include "tests/support/LogWatch.h"

using enum MessageID;

namespace {

// These keys serve both as requests and as the expected names of the figures' objects.
constexpr char Rowan[] = "sd_ally_rowan_normal";
constexpr char Pip[] = "sd_ally_pip_normal";
constexpr char Moss[] = "sd_ally_moss_normal";

// Gives one skeleton even where several figures are shown, and null where there is none.
Ref<Skeleton> SkeletonIn(const Ref<Component>& widget) {
    return widget->GetComponentInChildren<Skeleton>();
}

// The body is the return value, while the face comes back through the reference and may be empty.
std::pair<Ref<Graphic>, Ref<Image>> BodyAndFace(const Ref<UICommonMoveImage>& speaker) {
    Ref<Image> face;
    const Ref<Graphic> body = speaker->GetTargetObject(face);
    return {body, face};
}

} // namespace

TEST(SDImage, FadesInWithItsTintAndMovesWhilePaused) {
    const auto widget = ShowWidget<UICommonSDImage>("SDImage");
    Time::SetScale(0);
    // Set before there is a figure, so the widget has to keep the colour for the one it loads
    // next.
    widget->SetColor({1, 0, 0, 0.5f});
    widget->SetSDCharacter(0, Rowan);
    const Ref<Skeleton> figure = SkeletonIn(widget);
    EXPECT_EQ(figure->GetAlpha(), 0);
    StepSeconds(0.2f);
    // Colour and tint are compared as a product, which is what gets drawn, however the widget
    // shares the values between them.
    EXPECT_EQ(figure->GetColor() * figure->Tint, (Color{1, 0, 0, 0.5f}));
    figure->SetAlpha(0); // as a screen's exit does
    // Resetting the colour must not bring back a figure that has been faded out, so the alpha
    // stays 0.
    widget->ResetColor();
    EXPECT_EQ(figure->GetAlpha(), 0);
    EXPECT_EQ(figure->GetCurrent()->GetName(), "Stand");
    // The animation has advanced by the 0.2 s stepped, although the time scale is 0.
    EXPECT_NEAR(figure->GetCurrent()->GetTime(), 0.2f, 0.04f);
    EXPECT_TRUE(widget->GetBone("UI_Body"));
}

TEST(SDImage, DoesNotStartAnewWhatItShowsAlready) {
    AllowMissingContent();
    const auto widget = ShowWidget<UICommonSDImage>("SDImage");
    widget->SetSDCharacter(0, Rowan, Pip, Moss);
    // The first key stands in the middle: the second goes before it and the third after it.
    EXPECT_EQ(ShownChildren(widget->Window), fmt::format("{} {} {}", Pip, Rowan, Moss));
    widget->SetAnimation("Win", false);
    const Ref<TrackEntry> win = SkeletonIn(widget)->GetCurrent();
    // Neither the figure asked for again, nor the same animation with another loop flag, nor an
    // unknown animation may disturb what plays.
    widget->SetSDCharacter(0, Rowan);
    widget->SetAnimation("Win", true);
    widget->SetAnimation("Cartwheel", true);
    EXPECT_EQ(win->GetName(), "Win");
    // Compares the track entry itself, because a restarted "Win" would have the same name.
    EXPECT_EQ(SkeletonIn(widget)->GetCurrent(), win);

    widget->RemoveSDCharacter();
    EXPECT_TRUE(widget->IsEmpty());
    // After a removal the same key counts as new and is loaded again.
    widget->SetSDCharacter(0, Rowan);
    widget->SetAnimation("Win", false);
    EXPECT_EQ(ShownChildren(widget->Window), Rowan);
    EXPECT_EQ(SkeletonIn(widget)->GetCurrent()->GetName(), "Win");

    // One missing figure empties the whole group, even though Pip exists.
    widget->SetSDCharacter(0, Pip, "sd_ally_nobody_normal");
    EXPECT_TRUE(widget->IsEmpty());
    EXPECT_FALSE(IsShown(widget->Window));
}

TEST(SDImage, AHiddenOneLoadsTheLastRequestUnlessThatWasTakenBack) {
    const auto widget = ShowWidget<UICommonSDImage>("SDImage");
    for (const bool takenBack : {false, true}) {
        widget->GetGameObject()->SetActive(false);
        // While hidden the widget just keeps the request, and the second one replaces the first.
        // In the second round Pip is still there from the first, yet the widget must report itself
        // empty here.
        widget->SetSDCharacter(0, Rowan);
        widget->SetSDCharacter(0, Pip);
        EXPECT_TRUE(widget->IsEmpty());
        if (takenBack) widget->RemoveSDCharacter();
        widget->GetGameObject()->SetActive(true);
        EXPECT_EQ(ShownChildren(widget->Window), takenBack ? "" : Pip);
    }
}

TEST(IllustImage, PrefersTheMovingFormAndLogsWhatIsMissing) {
    AllowMissingContent();
    const auto widget = ShowWidget<UICommonIllustImage>("IllustImage");
    // The first flag mirrors the picture, hence the scale of -1. A skeleton exists for this key,
    // so the still image stays hidden.
    widget->SetIllustraion("rowan", true, false, false);
    EXPECT_EQ(widget->Illustration->GetLocalScale(), (Vector3{-1, 1, 0}));
    EXPECT_FALSE(IsShown(widget->ImageIllustration));
    ExpectError("Cartwheel");
    widget->SetAnimation("Cartwheel", false);
    // An unknown animation is logged and leaves the current one playing.
    EXPECT_EQ(SkeletonIn(widget)->GetCurrent()->GetName(), "Idle");

    // With the last flag set, the still images take over and the skeleton is removed.
    widget->SetIllustraion("rowan", false, false, true);
    EXPECT_FALSE(SkeletonIn(widget));
    EXPECT_NEAR(widget->ImageIllustrationEmotion->GetTransform()->GetWidth(), 720, 0.01f);

    ExpectError("Resource is Not Exist [Name : nobody]");
    widget->SetIllustraion("nobody", false, false, false);
    EXPECT_EQ(ShownChildren(widget->Illustration->GetGameObject()), "");
}

TEST(IllustImage, FadesBothStillPartsUntilAnAlphaIsSet) {
    const auto widget = ShowWidget<UICommonIllustImage>("IllustImage");
    widget->SetIllustraion("rowan", false, false, true);
    int calls = 0;
    const Callback<void()> count(nullptr, [&] { ++calls; });
    widget->SetAlphaByTween(0, 0.2f, Ease::Linear, count);
    StepSeconds(0.3f);
    // Both still parts have a tween of their own and each calls back, so one request counts 2.
    EXPECT_EQ(calls, 2);

    widget->SetAlphaByTween(1, 0.2f, Ease::Linear, count);
    // Ends both tweens without calling back: the count stays at 2 and the alpha stays at 0.25
    // after the time they would have needed.
    widget->SetAlpha(0.25f);
    StepSeconds(0.3f);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(widget->ImageIllustrationEmotion->GetAlpha(), 0.25f);
}

TEST(IllustImage, BringsAFollowedBoneToItsOrigin) {
    const auto widget = ShowWidget<UICommonIllustImage>("IllustImage");
    widget->SetIllustraion("rowan", false, true, false);
    // Shifts the skeleton until its UI_Top bone lies on the parent's origin. The check for less
    // than -10 proves that it really moved, and the next one that it moved to the right place.
    widget->AwayFromFollwerTop();
    EXPECT_LT(SkeletonIn(widget)->GetTransform()->GetLocalPosition().y, -10);
    EXPECT_LT(widget->Illustration->ToLocal(SkeletonIn(widget)->FindBone("UI_Top")->GetWorldPosition()).XY().Length(),
              0.1f);

    widget->SetIllustraion("pip", false, false, false);
    // Asked for without the following flag, this figure stays where it is.
    widget->AwayFromFollwerTop();
    EXPECT_EQ(SkeletonIn(widget)->GetTransform()->GetLocalPosition(), Vector3());
}

TEST(MoveImage, ChangesTheFaceAndKeepsItForAWrongKey) {
    AllowMissingContent();
    const auto speaker = ShowWidget<UICommonMoveImage>("MoveImage");
    speaker->SetIllustration("rowan", true, "joy");
    // The same character is already shown, so this call changes neither the mirroring nor the
    // face.
    speaker->SetIllustration("rowan", false, "sad");
    const auto [body, face] = BodyAndFace(speaker);
    EXPECT_EQ(face->Sprite, ResourceLoad::GetCharacterEmotionImage("rowan", "joy"));
    EXPECT_LT(face->GetTransform()->GetWorldScale().x, 0);
    // A face given along with the illustration is not noted as the emotion key; SetEmotion does
    // that.
    EXPECT_EQ(speaker->EmotionKey(), "");

    ExpectError("!! Wrong Emotion Key !! ResourceKey : rowan / EmotionKey :smug");
    // Asked key, face shown, key noted. The order matters: "smug" is unknown, so the face keeps
    // the "sad" of the step before while the noted key is cleared. "none" takes the face away.
    const std::tuple<const char*, const char*, const char*> steps[] = {
        {"sad", "sad", "sad"}, {"smug", "sad", ""}, {"joy", "joy", "joy"}, {"none", "", ""}};
    for (const auto& [asked, shown, noted] : steps) {
        speaker->SetEmotion(asked);
        EXPECT_EQ(face->Sprite, ResourceLoad::GetCharacterEmotionImage("rowan", shown)) << asked;
        EXPECT_EQ(speaker->EmotionKey(), noted) << asked;
    }

    Time::SetScale(0);
    StepSeconds(0.2f);
    face->SetAlpha(0.3f);
    speaker->SetColorActive(false);
    // Greying sets the alpha to 1 as well, so the 0.3 from before is lost.
    EXPECT_EQ(face->GetColor(), (Color{0.5f, 0.5f, 0.5f, 1}));

    speaker->SetIllustration("nobody", false, "");
    EXPECT_EQ(speaker->ImageKey(), "");
    // All three must be false. EmptyCheck gives false here although nothing is shown.
    EXPECT_FALSE(speaker->EmptyCheck() || IsShown(speaker->Window) || BodyAndFace(speaker).second);
}

TEST(MoveImage, AHiddenOneComesUpInItsPlaceAsItWasAskedFor) {
    const auto speaker = MakeWidget<UICommonMoveImage>(
        R"({ "+Left": { "template": "UI/Widgets/MoveImage", "position": [-300, 20], "active": false } })");
    // The speaker is inactive, so key, mirroring and emotion all have to be kept until it is
    // activated.
    speaker->SetIllustration("keeper", true, "angry");
    EXPECT_FALSE(speaker->SpriteExist());
    speaker->GetGameObject()->SetActive(true);

    const auto [body, face] = BodyAndFace(speaker);
    EXPECT_EQ(face->Sprite, ResourceLoad::GetEmotionNPCCharacterImage("keeper", "angry"));
    EXPECT_EQ(body->GetTransform()->GetLocalScale().x, -1);
    EXPECT_EQ(body->GetTransform()->GetLocalPosition(), (Vector3{0, -60, 0}));
    EXPECT_EQ(face->GetTransform()->GetSize(), (Vector2{900, 900}));
    speaker->ModifyStoryPosition(StoryManager::Instance()->GetStory_Position("pip"));
    // Story positions do not add up: the last one is applied to the body's own place, moving (0,
    // -60, 0) by (1, 1, 1).
    speaker->ModifyStoryPosition(StoryManager::Instance()->GetStory_Position("keeper"));
    EXPECT_EQ(body->GetTransform()->GetLocalPosition(), (Vector3{1, -59, 1}));

    speaker->GetTransform()->SetLocalPosition({});
    // A new illustration puts the speaker back at its place from the template, undoing the move
    // made just before.
    speaker->SetIllustration("pip", false, "");
    EXPECT_EQ(speaker->GetTransform()->GetLocalPosition(), (Vector3{-300, 20, 0}));
}

TEST(MoveImage, ASkeletonStartsWithTheAnimationThatWaits) {
    const auto speaker = ShowWidget<UICommonMoveImage>("MoveImage");
    for (const bool removed : {false, true}) {
        // There is no skeleton yet, so the animation waits for the next one loaded. RemoveTarget
        // drops the waiting animation too, and the skeleton then starts with "Stand".
        speaker->SetAnimation("Win", false);
        if (removed) speaker->RemoveTarget();
        speaker->LoadSpineCharacter(Rowan);
        EXPECT_EQ(SkeletonIn(speaker)->GetCurrent()->GetName(), removed ? "Stand" : "Win");
        speaker->RemoveTarget();
    }
}

TEST(SpeechNPC, SaysAnotherLineAfterTheLastTouch) {
    // Must exist before the host, which speaks a first line as soon as it is shown. That line is
    // why the count is round + 1.
    const BusLog bus{Call_Audio_Voice_LastOne, Call_Audio_Stop_Voice_LastOne};
    const auto host = ShowWidget<UICommonSpeechNPC>("SpeechNPC");
    Time::SetScale(0);
    for (int round = 1; round <= 10; ++round) {
        const String before = host->SpeechLabel->GetText();
        // Each touch starts the wait again: 0.45 s after the first touch the line is still the old
        // one, and it has changed by 0.4 s after the last.
        for (int touch = 0; touch < 3; ++touch) {
            Tap("Button_NPC");
            StepSeconds(0.15f);
        }
        EXPECT_EQ(host->SpeechLabel->GetText(), before);
        StepSeconds(0.25f);
        EXPECT_NE(host->SpeechLabel->GetText(), before);
        // Stops the test if no voice was sent, because the next lines read the last one.
        ASSERT_EQ(bus.Count(Call_Audio_Voice_LastOne), round + 1);
        const std::string voice = bus.Last(Call_Audio_Voice_LastOne).ToString();
        EXPECT_THAT(voice, testing::StartsWith("voice_keeper_ui_base_"));
        // The voice's last character is the number of the line, which ties the sound to the text.
        // This works for numbers of one digit.
        EXPECT_EQ(host->SpeechLabel->GetText(), TextManager::GetText(fmt::format("ui_keeper_line{}", voice.back())));
    }
    // The message names another screen, and the voice is stopped all the same.
    Send(Event_UI_Hide, "UIHelp");
    EXPECT_EQ(bus.Count(Call_Audio_Stop_Voice_LastOne), 1);
}

TEST(SpeechNPC, RepeatsItsOnlyLine) {
    const auto host = MakeWidget<UICommonSpeechNPC>(
        R"({ "template": "UI/Widgets/SpeechNPC", "lines": 1, "UICommonSpeechNPC": { "AutoInit": false } })");
    EXPECT_EQ(host->SpeechLabel->GetText(), "");
    host->SetNPCAction();
    StepSeconds(0.4f);
    EXPECT_EQ(host->SpeechLabel->GetText(), TextManager::GetText("ui_keeper_line1"));
}
