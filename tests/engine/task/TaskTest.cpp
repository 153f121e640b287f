/*
 * Starts coroutines on a component or on Tasks directly, steps frames by hand and compares the
 * journal that the tasks write into. A started task runs at once up to its first real wait, so
 * some entries are there before any frame is stepped. Taking the journal empties it, so each check
 * covers just what was noted since the last one.
 */
#include <gmock/gmock.h>

#include "engine/scene/Scenes.h"
#include "tests/support/Frames.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Probe.h"

namespace {

Task NoteAfter(Wait wait, String entry) {
    co_await wait;
    Probe::Note(entry);
}

// Waits for another task and notes the error that it ended with instead of passing it on, so the
// journal tells a failed task from one that ended or was stopped.
Task NoteAfter(TaskHandle other, String entry) {
    try {
        co_await other;
        Probe::Note(entry);
    } catch (const Error& error) {
        Probe::Note(entry + " caught " + error.GetMessage());
    }
}

Task FailNextFrame() {
    co_await NextFrame();
    throw Error("broken");
}

class Runner : public Component {
public:
    // The length matters: text kept outside the object would be gone if a task read it after the
    // runner had been freed.
    String name = "a name too long to stand inside the string";

    Task HideItself() {
        // This stops the tasks of the component, including the one now running, which still gets
        // as far as its next co_await. So "hidden" is noted and "never" is not.
        GetGameObject()->SetActive(false);
        Probe::Note("hidden");
        co_await NextFrame();
        Probe::Note("never");
    }

    Task NoteNameLater() {
        co_await Seconds(1);
        Probe::Note(name);
    }
};

class Tasking : public testing::Test {
protected:
    Ref<Runner> runner = GameObject::Create("Runner")->AddComponent<Runner>();
};

std::string JournalOfFrames(int count) {
    StepFrames(count);
    return Probe::TakeJournal();
}

} // namespace

TEST_F(Tasking, NoWaitEndsInTheFrameInWhichItBegan) {
    const auto probe = Probe::Create("P");
    // The tasks start in the middle of a frame. Only the wait for the end of the frame is over
    // within the same step; zero seconds take until the next frame, just as NextFrame does.
    probe->during["FirstFrame"] = [&] {
        runner->Start(NoteAfter(EndOfFrame(), "end"));
        runner->Start(NoteAfter(Seconds(0), "zero"));
        runner->Start(NoteAfter(NextFrame(), "next"));
    };
    // Throws away what creating the probe may have noted.
    Probe::TakeJournal();
    EXPECT_EQ(JournalOfFrames(1), "end");
    EXPECT_EQ(JournalOfFrames(1), "zero next");
}

TEST_F(Tasking, DueTasksResumeInTheOrderOfTheirStartWithPartsInTheirPlace) {
    struct Steps {
        static Task Late() {
            co_await NextFrame();
            co_await NoteAfter(NextFrame(), "part");
            Probe::Note("first");
        }
    };
    // Both tasks are due in the second frame. Late comes first because it was started first,
    // although the wait of its part began only one frame ago.
    runner->Start(Steps::Late());
    Tasks::Run(NoteAfter(Seconds(2 * FrameSeconds), "second"));
    EXPECT_EQ(JournalOfFrames(1), "");
    EXPECT_EQ(JournalOfFrames(1), "part first second");
}

TEST_F(Tasking, GameSecondsFollowTheScaleAndRealOnesDoNot) {
    runner->Start(NoteAfter(Seconds(0.5f), "game"));
    runner->Start(NoteAfter(RealSeconds(0.5f), "real"));
    // With game time at a standstill only the real half second passes, in 30 frames. At double
    // speed the game's half second then takes 15.
    Time::SetScale(0);
    EXPECT_EQ(JournalOfFrames(29), "");
    EXPECT_EQ(JournalOfFrames(1), "real");
    Time::SetScale(2);
    EXPECT_EQ(JournalOfFrames(14), "");
    EXPECT_EQ(JournalOfFrames(1), "game");
}

TEST_F(Tasking, AStoppedTaskHasEndedForThoseWhoWaitAndTakesItsPartAlong) {
    // The inner task is part of the outer one and ends with it, so neither of their entries
    // appears. The waiter goes on without an error, and an empty handle is no wait at all.
    const TaskHandle stopped = runner->Start(NoteAfter(NoteAfter(NextFrame(), "part"), "stopped"));
    runner->Start(NoteAfter(stopped, "waiter"));
    runner->Start(NoteAfter(TaskHandle(), "nothing to wait for"));
    stopped.Stop();
    EXPECT_EQ(Probe::TakeJournal(), "nothing to wait for");
    EXPECT_EQ(JournalOfFrames(3), "waiter");
}

TEST_F(Tasking, AnErrorGoesToThoseWhoWaitOrElseToTheLog) {
    // The same failure three times: awaited as a part, awaited through the handle of a task of its
    // own, and awaited by nobody. Only the last one reaches the log.
    runner->Start(NoteAfter(FailNextFrame(), "outer"));
    runner->Start(NoteAfter(runner->Start(FailNextFrame()), "waiter"));
    runner->Start(FailNextFrame());
    runner->Start(NoteAfter(NextFrame(), "others go on"));
    ExpectError("broken");
    EXPECT_EQ(JournalOfFrames(1), "outer caught broken waiter caught broken others go on");
}

TEST_F(Tasking, SwitchingOffStopsTasksButLetsTheRunningOneReachItsWait) {
    runner->Start(NoteAfter(NextFrame(), "never"));
    runner->Start(NoteAfter(runner->HideItself(), "never"));
    ExpectError({"Runner", "not active"});
    EXPECT_FALSE(runner->Start(NoteAfter(NextFrame(), "never")).IsRunning());
    // Switching the object on again does not bring stopped tasks back.
    runner->GetGameObject()->SetActive(true);
    EXPECT_EQ(JournalOfFrames(2), "hidden");
}

TEST_F(Tasking, ADisabledComponentKeepsItsTasksAndADestroyedOneDoesNot) {
    runner->Start(NoteAfter(NextFrame(), "disabled"));
    runner->Start(NoteAfter(Seconds(0.1f), "never"));
    runner->SetEnabled(false);
    // The task due in the next frame still runs after this call, while the one due after 0.1
    // seconds, six frames, no longer does.
    runner->Destroy();
    EXPECT_EQ(JournalOfFrames(20), "disabled");
}

TEST_F(Tasking, AMethodsTaskOnAnotherHostKeepsItsObjectPastTheScene) {
    // Copied now, because the runner can no longer be reached once its scene is unloaded, as the
    // last line of the test shows.
    const String name = runner->name;
    // Run on Tasks and not on the runner, so the unloading does not stop it; a second later it
    // still reads the runner's member.
    Tasks::Run(runner->NoteNameLater());
    Scenes::Unload(Scenes::GetActive()->GetName());
    EXPECT_EQ(JournalOfFrames(60), name.Str());
    EXPECT_THROW(runner->name = "", NullReference);
}

TEST_F(Tasking, AnOperationIsAskedEachFrame) {
    struct Download : Operation {
        bool done = false;
        bool IsDone() const override { return done; }

        // Takes the reference by value, so the coroutine holds its own for as long as it waits.
        static Task Await(Ref<Download> download) {
            co_await download;
            Probe::Note("arrived");
        }
    };
    const auto download = New<Download>();
    runner->Start(Download::Await(download));
    EXPECT_EQ(JournalOfFrames(3), "");
    download->done = true;
    EXPECT_EQ(JournalOfFrames(1), "arrived");
    // An operation that is already done costs no frame: the entry is there right after Start.
    runner->Start(Download::Await(download));
    EXPECT_EQ(Probe::TakeJournal(), "arrived");
}

TEST_F(Tasking, AnOperationThatThrowsFailsItsTaskAndNotTheFrame) {
    struct Broken : Operation {
        // In frame 0, when the wait begins, this still answers no; the error comes with a later
        // question and so from within the frame's own step.
        bool IsDone() const override { return Time::GetFrame() > 0 ? throw Error("lost") : false; }

        static Task Await() { co_await New<Broken>(); }
    };
    runner->Start(NoteAfter(Broken::Await(), "waiter"));
    runner->Start(NoteAfter(NextFrame(), "others go on"));
    EXPECT_EQ(JournalOfFrames(1), "waiter caught lost others go on");
}

TEST_F(Tasking, SillyNumbersAndEndlessRecursionHangNothing) {
    struct Endless {
        // Each call awaits a deeper one before any wait for a frame, so without a bound the very
        // first Start would not return.
        static Task Descend(int depth) {
            if (depth >= 0) co_await Descend(depth + 1);
        }
    };
    runner->Start(NoteAfter(Endless::Descend(0), "top"));
    EXPECT_EQ(Probe::TakeJournal(), "top caught tasks start each other without end");

    // A wait that is not a number and an infinite time scale must both let the task go on in the
    // next frame.
    runner->Start(NoteAfter(Seconds(NAN), "no number"));
    Time::SetScale(INFINITY);
    EXPECT_EQ(JournalOfFrames(1), "no number");
}
