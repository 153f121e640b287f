#pragma once

#include "engine/device/LaunchOptions.h"

/// The run of the program: its start, its loop, its focus and its end.
class Application {
public:
    /// A whole run in a window, from the words behind the program's name. Gives the exit code.
    static int Run(const List<String>& words);

    // `Run` is made of these, a window and a sound device. With them alone the same game runs on frames stepped by
    // hand.

    /// The first scene comes alive in the first frame. Throws an `Error` when there is no resource folder.
    static void Start(const LaunchOptions& options);

    /// Calls every `OnQuit`, gives the requests made there 0.3 s to leave, and destroys everything. Not within a frame.
    static void End();

    /// From anywhere, a signal handler too. The frame is finished first.
    static void Quit();
    static bool IsQuitting();

    /// What `--set name=value` has given.
    static String GetSetting(const String& name, const String& fallback = nullptr);
    static void SetSetting(const String& name, const String& value);

    /// Frames a second, 60 at first; with 0 or less only the screen sets the pace.
    static int GetTargetFrameRate();
    static void SetTargetFrameRate(int rate);

    /// Off, neither frames nor sounds run while the focus is lost or the application is paused. On at first.
    static bool IsRunningInBackground();
    static void SetRunningInBackground(bool running);

    /// The focus counts as held until its loss is reported.
    static bool HasFocus();

    /// Whether the loop leaves out the next frame.
    static bool IsResting();

    static String GetName();
    static String GetVersion();
    static String GetIdentifier();

    /// Changes with every build.
    static String GetBuildId();
    static bool IsDebugBuild();

    /// The frame's step that acts on focus, pause and quit among the device's events.
    static void TakeEvents();
    static void Reset();
};
