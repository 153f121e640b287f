/*
 * Drives tweens and delayed calls through simulated frames of a sixtieth of a second, then checks
 * where the target stands and in which order callbacks ran. The fixture holds one object and its
 * transform, and its linear slides of local x let positions be worked out by hand from the time
 * passed. Callbacks write to the Probe journal, which is emptied as it is read, so an expectation
 * covers what was noted since the previous one.
 */
#include <gmock/gmock.h>

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

namespace {

class Tweens : public testing::Test {
protected:
    // The callback has no target, and the entry is captured by value because it runs long after
    // the argument is gone.
    Callback<void()> Noting(std::string entry) const {
        return {nullptr, [entry] { Probe::Note(entry); }};
    }

    Tween Slide(float x, float seconds) const { return Tween::MoveLocalX(place, x, seconds).WithEase(Ease::Linear); }
    float X() const { return place->GetLocalPosition().x; }

    Ref<GameObject> object = GameObject::Create("Card");
    Ref<Transform> place = object->GetTransform();
};

} // namespace

// An unknown number such as 999 falls back to the default curve. At a quarter of the time that
// curve gives 1 - 0.75² = 0.4375, and OutBack gives 1 - 2.7 · 0.75³ + 1.7 · 0.75² = 0.8172. The
// end value is compared exactly, because the last step has to land on the target whatever the
// curve.
TEST_F(Tweens, EaseAsTheirNumberSays) {
    const std::pair<Ease, float> atAQuarter[] = {{Ease::Default, 43.75f}, {Ease(1), 25},
                                                 {Ease(999), 43.75f},     {Ease::InOutQuad, 12.5f},
                                                 {Ease::InQuart, 0.391f}, {Ease::OutQuart, 68.36f},
                                                 {Ease::OutSine, 38.27f}, {Ease::InCubic, 1.563f},
                                                 {Ease::OutBack, 81.72f}, {Ease::Jump, 0}};
    for (const auto& [ease, expected] : atAQuarter) {
        place->SetLocalPosition({});
        Tween::MoveLocalX(place, 100, 1).WithEase(ease);
        StepSeconds(0.25f);
        EXPECT_NEAR(X(), expected, 0.01) << int(ease);
        StepSeconds(0.75f);
        EXPECT_EQ(X(), 100) << int(ease);
    }
}

TEST_F(Tweens, ReadTheirStartWhenTheDelayIsOver) {
    const Tween tween = Slide(100, 1).WithDelay(0.5f).OnStart(Noting("start")).OnComplete(Noting("complete"));
    // The delay of 0.5 s is 30 frames, so after 29 the tween counts as playing but has read no
    // start value. Moving the target now therefore still changes where it starts from.
    StepFrames(29);
    place->SetLocalPosition({60, 7, 0});
    EXPECT_TRUE(tween.IsPlaying());
    EXPECT_EQ(tween.GetElapsed(), 0);
    EXPECT_EQ(Probe::TakeJournal(), "");

    StepFrames(31);
    // Half of the way from 60 to 100. Reading the start when the tween was made would give 50
    // instead.
    EXPECT_NEAR(X(), 80, 0.01);
    EXPECT_NEAR(tween.GetElapsed(), 0.5, 1e-4);
    EXPECT_EQ(Probe::TakeJournal(), "start");

    StepFrames(30);
    // The y set from outside is still 7, since a move along x leaves the other axes alone.
    EXPECT_EQ(place->GetLocalPosition(), (Vector3{100, 7, 0}));
    EXPECT_EQ(Probe::TakeJournal(), "complete");
    EXPECT_FALSE(tween.IsPlaying());
}

TEST_F(Tweens, FollowTheirClock) {
    Time::SetScale(0);
    Slide(100, 1);
    Tween::MoveLocalY(place, 100, 1).WithClock(Clock::Real);
    After(object, 1, Clock::Game, [] { Probe::Note("game"); });
    After(object, 1, Clock::Real, [] { Probe::Note("real"); });
    StepSeconds(1);
    EXPECT_EQ(place->GetLocalPosition(), (Vector3{0, 100, 0}));
    EXPECT_EQ(Probe::TakeJournal(), "real");

    // At double scale, half a real second is the full game second that the waiting slide and call
    // need.
    Time::SetScale(2);
    StepSeconds(0.5f);
    EXPECT_EQ(X(), 100);
    EXPECT_EQ(Probe::TakeJournal(), "game");
}

// What a callback starts waits for the next round, so callbacks that start each other cannot hold
// up a frame. Delayed calls run before tweens, which puts "call" first although it was made last.
// In the second round the call's tween is the older one, so x goes to 6 and then to 7.
TEST_F(Tweens, WithoutLengthEndInTheNextRoundEvenWhilePaused) {
    Time::SetScale(0);
    Slide(5, 0).OnComplete(object, [&] {
        Probe::Note("tween");
        Slide(7, 0).OnComplete(Noting("its tween"));
    });
    After(object, 0, Clock::Game, [&] {
        Probe::Note("call");
        Slide(6, 0).OnComplete(Noting("call's tween"));
    });
    EXPECT_EQ(X(), 0);

    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "call tween");
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "call's tween its tween");
    EXPECT_EQ(X(), 7);
}

// Sixty units in a second make one unit a frame. The first LateFrame sees 0, because the tween was
// made within that frame; after that, tweens have moved by the time LateFrame runs.
TEST_F(Tweens, RunBetweenTheFrameHooksAndCountNoTimeFromBeforeTheyWereMade) {
    const auto probe = object->AddComponent<Probe>();
    probe->during["FirstFrame"] = [&] { Slide(60, 1); };
    probe->during["LateFrame"] = [&] { Probe::Note(fmt::format("{:.0f}", X())); };
    // Drops what adding the probe has noted so far.
    Probe::TakeJournal();
    StepFrames(3);
    EXPECT_EQ(Probe::TakeJournal(), "0 1 2");
}

TEST_F(Tweens, LiveWithTheirTargetNotWithItsActivity) {
    object->SetActive(false);
    Slide(100, 0.1f).OnComplete(Noting("hidden"));
    After(object, 0.1f, Clock::Game, [] { Probe::Note("call"); });
    const Tween late = Slide(0, 1).OnComplete(Noting("late"));
    After(object, 1, Clock::Game, Noting("late call"));
    // Destroying the object at 0.5 s takes along the tween and the call that were due at 1 s, and
    // neither gets to run its callback.
    After(object, 0.5f, Clock::Game, &GameObject::Destroy);
    StepSeconds(0.5f);
    EXPECT_FALSE(late.IsPlaying());

    late.Complete();
    Slide(0, 0).OnComplete(Noting("too late"));
    // A typed but empty reference counts as a target that is gone, so the call is dropped. A
    // literal nullptr means a call without a target, which does run, as the test of failing
    // callbacks relies on.
    After(Ref<GameObject>(), 0, Clock::Game, [] { Probe::Note("nobody's"); });
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "call hidden");
}

TEST_F(Tweens, CanBePausedStoppedAndCompleted) {
    const Tween first = Slide(100, 1).OnComplete(Noting("first"));
    StepSeconds(0.25f);
    // Paused time does not count: 0.25 s before and 0.25 s after make x 50. Completing after the
    // stop neither moves it to 100 nor notes "first".
    first.Pause();
    StepSeconds(1);
    EXPECT_FALSE(first.IsPlaying());
    first.Resume();
    StepSeconds(0.25f);
    first.Stop();
    first.Complete();
    StepSeconds(1);
    EXPECT_NEAR(X(), 50, 0.01);

    const Tween second = Slide(9, 1).WithDelay(1).OnStart(Noting("start")).OnComplete(Noting("second"));
    // Completing from within its own update must not start a second completion, or this would
    // recurse and note "second" twice.
    second.OnUpdate(object, [&] { second.Complete(); });
    // Completing during the delay still runs the start callback first and then jumps to the end
    // value.
    second.Complete();
    EXPECT_EQ(X(), 9);
    second.Complete();
    StepSeconds(3);
    EXPECT_EQ(Probe::TakeJournal(), "start second");
}

TEST_F(Tweens, LetGoOfWhatTheirCallbacksHoldWhenStopped) {
    Ref<Asset> held = New<Asset>();
    const Weak<Asset> watched = held;
    // The reference is moved into the callback, which is then its sole owner, so the weak
    // reference shows when the callback is let go. That has to happen within Stop, not in a later
    // frame.
    const Tween call = After(place, 1, Clock::Real, [held = std::move(held)] {});
    EXPECT_TRUE(watched);
    call.Stop();
    EXPECT_FALSE(watched);
}

// A tween belongs to exactly the object it was given: stopping those of the transform spares the
// one of its game object, and nullptr matches none. Delayed calls survive even StopAll.
TEST_F(Tweens, AreStoppedByTargetOrAllAtOnceButDelayedCallsGoOn) {
    const Tween ofTransform = Slide(100, 1).OnComplete(Noting("transform"));
    const Tween ofObject = Tween::Float(0, 1, 1, {object, [](float) {}}).OnComplete(Noting("object"));
    After(place, 1, Clock::Real, [] { Probe::Note("call"); });
    Tween::StopAllOf(nullptr);
    Tween::StopAllOf(place);
    EXPECT_FALSE(ofTransform.IsPlaying());
    EXPECT_TRUE(ofObject.IsPlaying());

    Tween::StopAll();
    StepSeconds(1);
    EXPECT_EQ(Probe::TakeJournal(), "call");
}

TEST_F(Tweens, OfOneGraphicRunSideBySideAndTheLaterWritesLast) {
    const auto image = object->AddComponent<Image>();
    Tween::Tint(image, Color::Black, 1).WithEase(Ease::Linear);
    // Made after the tint, so its alpha is written over the tint's in each frame. Once the fade
    // has ended at 0.5 s, the tint alone writes alpha and brings it back to that of black.
    Tween::Fade(image, 0, 0.5f);
    Tween::Fill(image, 0.25f, 0.5f);
    Tween::StopAllOf(object);
    StepSeconds(0.5f);
    EXPECT_NEAR(image->GetColor().r, 0.5, 1e-4);
    EXPECT_EQ(image->GetAlpha(), 0);
    EXPECT_EQ(image->FillAmount, 0.25f);
    StepSeconds(0.5f);
    EXPECT_EQ(image->GetColor(), Color::Black);
}

// There and back count as two repeats: at 1.25 s the slide is a quarter into the way back, at 75,
// and it ends at 0 after 2 s. Without a count it goes on endlessly and does not complete.
TEST_F(Tweens, Repeat) {
    Slide(100, 1).WithRepeat(Repeat::BackAndForth, 2).OnComplete(Noting("back"));
    StepSeconds(1.25f);
    EXPECT_NEAR(X(), 75, 0.01);
    StepSeconds(0.75f);
    EXPECT_EQ(X(), 0);

    Slide(100, 1).WithRepeat(Repeat::FromStart).OnComplete(Noting("endless"));
    StepSeconds(7.25f);
    EXPECT_NEAR(X(), 25, 0.01);
    EXPECT_EQ(Probe::TakeJournal(), "back");
}

TEST_F(Tweens, InASequenceEachStartsWhereTheLastEnded) {
    // 0.51 s is no whole number of frames, so the rest of the frame in which the first member ends
    // must pass on to the second. That one then moves from 1.0 s on and stands at 75 at 1.25 s;
    // losing the rest would give about 75.67.
    const Tween all = Tween::Sequence({Slide(100, 0.51f), Slide(0, 1).WithDelay(0.49f).OnComplete(Noting("member"))});
    all.OnComplete(Noting("sequence"));
    StepSeconds(1.25f);
    EXPECT_NEAR(X(), 75, 0.01);
    all.Pause();
    StepSeconds(1);
    all.Resume();
    StepSeconds(0.75f);
    EXPECT_EQ(Probe::TakeJournal(), "member sequence");

    // Completing a sequence runs through its members in order, so x ends at the last one's target.
    Tween::Sequence({Slide(1, 1), Slide(2, 1)}).OnComplete(Noting("skipped")).Complete();
    EXPECT_EQ(X(), 2);
    EXPECT_EQ(Probe::TakeJournal(), "skipped");
}

// A group completes when its remaining members have, here after 0.5 s although the destroyed
// icon's tween would have taken 9. An empty group completes in the first round.
TEST_F(Tweens, AGroupOutlivesAMemberButNotAllOfThem) {
    const auto icon = GameObject::Create("Icon");
    Tween::Together({Slide(10, 0.5f), Tween::ScaleX(icon->GetTransform(), 2, 9)}).OnComplete(Noting("rest"));
    Tween::Together({}).OnComplete(Noting("empty"));
    icon->Destroy();
    StepSeconds(0.5f);
    EXPECT_EQ(Probe::TakeJournal(), "empty rest");

    const Tween trip = Tween::Sequence({Slide(20, 0.1f), Slide(0, 1)}).OnComplete(Noting("trip"));
    const Tween member = Tween::Width(place, 50, 1);
    // Stopping a group stops the members it has taken in.
    Tween::Together({member}).Stop();
    EXPECT_FALSE(member.IsPlaying());
    StepSeconds(0.5f);
    // Finds the sequence through its members' target, and the whole trip ends without its
    // callback.
    Tween::StopAllOf(place);
    EXPECT_FALSE(trip.IsPlaying());
    StepSeconds(2);
    EXPECT_EQ(Probe::TakeJournal(), "");
}

// From 20 to -20 is 40 degrees backwards, so three quarters of it is -10, read back as 350. The
// way back crosses zero too: 340 + 30 = 370, which is 10.
TEST_F(Tweens, RotateTheShortestWay) {
    place->SetLocalRotation({0, 0, 20});
    Tween::Rotate(place, {0, 0, -20}, 1).WithEase(Ease::Linear);
    StepSeconds(0.75f);
    EXPECT_NEAR(place->GetLocalRotation().z, 350, 0.01);
    StepSeconds(0.25f);
    Tween::Rotate(place, {0, 0, 20}, 1).WithEase(Ease::Linear);
    StepSeconds(0.75f);
    EXPECT_NEAR(place->GetLocalRotation().z, 10, 0.01);
}

TEST_F(Tweens, TravelACurveAtAnEvenPace) {
    const Vector3 top = {2, 3, 0}, end = {10, 0, -1};
    Tween::MoveAlong(place, {{}, top, end}, 1).WithEase(Ease::Linear);
    std::vector<float> strides, fromTop;
    for (int frame = 0; frame < 60; ++frame) {
        const Vector3 before = place->GetPosition();
        StepFrames();
        strides.push_back((place->GetPosition() - before).Length());
        fromTop.push_back((place->GetPosition() - top).Length());
    }
    // An even pace means that the longest step of a frame exceeds the shortest by less than 5 %,
    // although the two legs differ in length. The curve is over 12 units long, about 0.2 a frame,
    // so some frame comes within about half of that of the middle point.
    EXPECT_LT(std::ranges::max(strides), std::ranges::min(strides) * 1.05f);
    EXPECT_LT(std::ranges::min(fromTop), 0.12f);
    EXPECT_EQ(place->GetPosition(), end);
}

TEST_F(Tweens, ShakeWithinTheirStrengthAndComeToRest) {
    const Vector3 rest = {5, 6, 7};
    for (const bool fadesOut : {true, false}) {
        place->SetLocalPosition(rest);
        std::vector<float> reaches;
        // The callback holds a reference to a local of this loop, so the shake has to end within
        // the iteration.
        Tween::Shake(place, 8, 1, 10, 90, fadesOut).OnUpdate(object, [&] {
            reaches.push_back((place->GetLocalPosition() - rest).Length());
        });
        StepSeconds(1);
        EXPECT_NEAR(std::ranges::max(reaches), 8, 0.01);
        // The 54th update is at 0.9 s, where a fading shake has sunk below 1 and a steady one has
        // not.
        EXPECT_EQ(reaches.at(53) < 1, fadesOut);
        EXPECT_EQ(place->GetLocalPosition(), rest);
    }
}

// A float has 24 bits of precision and steps by 128 at this size, so counting in floats would miss
// the final 1.
TEST_F(Tweens, CountToLargeNumbersExactly) {
    int shown = 0;
    Tween::Int(1, 2'000'000'001, 0.1f, {object, [&](int value) { shown = value; }});
    StepSeconds(0.1f);
    EXPECT_EQ(shown, 2'000'000'001);
}

// The call throws in the same round in which the tween is due, and the tween must complete all the
// same. An infinite length is reported and treated as one that ends at once.
TEST_F(Tweens, SurviveAFailingCallbackAndASillyLength) {
    ExpectError("broken");
    ExpectError({"inf", "seconds"});
    After(nullptr, 0, Clock::Game, [] { throw Error("broken"); });
    Slide(3, INFINITY).OnComplete(Noting("done"));
    StepFrames();
    EXPECT_EQ(Probe::TakeJournal(), "done");
}
