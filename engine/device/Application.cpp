/*
 * Takes the program from its command line to its exit code. Run starts the engine, opens window
 * and sound, and stays in Loop until the quit flag is set, then ends in order. Focus and pause
 * events reach RunState through TakeEvents, and IsResting reads them there to decide whether Loop
 * steps another frame or waits in Rest. Reset puts the state and the flag back to their defaults.
 */
#include "engine/device/Application.h"

#include <csignal>
#include <thread>

#include "engine/Engine.h"
#include "engine/device/EventPump.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/files/DraftFile.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "engine/net/Http.h"
#include "engine/object/Log.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Mixer.h"
#include "engine/types/Types.h"

using Kind = InputEvent::Kind;
using Stopwatch = std::chrono::steady_clock;

namespace {

constexpr float SecondsForLastRequests = 0.3f;

struct RunState {
    // None until Start copies the options or SetSetting makes a map.
    Map<String, String> settings = nullptr;
    int targetFrameRate = 60;
    bool runningInBackground = true;
    bool focused = true;
    bool paused = false;
};

RunState& State() {
    static auto* state = new RunState;
    return *state;
}

// Atomic because a signal handler sets it, at whatever point the program is interrupted.
std::atomic<bool> quitting = false;

void HandleStopSignals(void (*handler)(int)) {
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, handler);
}

/// A second signal ends the program in the usual way, in case the first finds it stuck.
void QuitOnSignal(int) {
    HandleStopSignals(SIG_DFL);
    Application::Quit();
}

// Steps no frames, so focus and pause stay as they are here; the wait ends when IsResting sees an
// event in the queue that could change them, or a quit.
void Rest() {
    Mixer::SetSuspended(true);
    while (Application::IsResting() && !Application::IsQuitting())
        if (EventPump::WaitForEvents()) Display::DrawFrame(); // the window may have been uncovered or resized
    Mixer::SetSuspended(false);
}

void Loop() {
    Stopwatch::time_point lastFrame = Stopwatch::now();
    Stopwatch::time_point nextFrame = lastFrame;
    while (!Application::IsQuitting()) {
        // Returns at once when the frame is already due. At 60 frames a second, a frame due at 100
        // ms that wakes at 102 is followed by one due at about 116.7, not 118.7; if the work lasts
        // until 130, the next is due at 130.
        std::this_thread::sleep_until(nextFrame);
        EventPump::PostEvents();
        if (Application::IsResting()) {
            Rest();
            continue;
        }

        const Stopwatch::time_point now = Stopwatch::now();
        // The exchange yields the previous frame's time while storing this one's, so the step gets
        // the seconds between the two.
        Engine::Step(std::chrono::duration<float>(now - std::exchange(lastFrame, now)).count());
        EventPump::ServeRequests();

        // Counted from when the frame was due, so that oversleeping does not add up; a late frame is not caught up.
        if (const int rate = Application::GetTargetFrameRate(); rate > 0)
            nextFrame = std::max(nextFrame + Stopwatch::duration(std::chrono::seconds(1)) / rate, Stopwatch::now());
    }
}

void RunStartHooks(std::string_view name) {
    for (const TypeInfo* type : Types::GetAll())
        for (const MethodInfo& method : type->GetDeclaredMethods())
            if (method.IsStatic() && method.GetName() == name) Guarded([&] { method.Invoke(nullptr); });
}

// The name is taken by value because the coroutine may outlive the caller's string while it waits
// for the scene.
Task LoadFirstScene(String name) {
    RunStartHooks("BeforeFirstScene");
    co_await Scenes::Start(name);
    RunStartHooks("AfterFirstScene");
}

void SetFocused(bool focused) {
    // The new value is stored before the hooks run, so they see it in HasFocus, and an event that
    // changes nothing is not reported.
    if (std::exchange(State().focused, focused) != focused) Hooks::ReportFocus(focused);
}

void SetPaused(bool paused) {
    if (std::exchange(State().paused, paused) != paused) Hooks::ReportPause(paused);
}

} // namespace

int Application::Run(const List<String>& words) {
    // Answered before anything is started, so help needs neither a resource folder nor a window.
    if (words.Contains("--help")) {
        fmt::print("{}", LaunchOptions::GetHelp());
        return EXIT_SUCCESS;
    }
    try {
        Start(LaunchOptions::Parse(words));
        Display::OpenWindow(GetName());
        EventPump::Prepare();
        Mixer::OpenDevice();
    } catch (const std::exception& error) {
        Log::Error("{}", error.what());
        // Reached from a failure at any step above, so the engine may be only partly started here.
        Engine::Shutdown();
        return EXIT_FAILURE;
    }
    // Until here a signal ends the program at once; from here on the first one only asks Loop to
    // stop, so that End still runs.
    HandleStopSignals(QuitOnSignal);
    Loop();
    End();
    HandleStopSignals(SIG_DFL);
    return EXIT_SUCCESS;
}

void Application::Start(const LaunchOptions& options) {
    // Checked before any state is changed; Run turns the error into a log line and a failing exit
    // code.
    if (!std::filesystem::is_directory(options.resourceFolder.Str()))
        throw Error(fmt::format("There is no resource folder {}", options.resourceFolder));
    // A copy, so that SetSetting does not write into the caller's options.
    State().settings = options.settings.Copy();
    Device::SetPlatform(options.platform);
    Folders::SetReadOnly(options.readOnlyFolder);
    Folders::SetUser(options.userFolder);
    DraftFile::DeleteAbandoned(options.userFolder);
    Resources::SetFolder(options.resourceFolder.Str());
    Display::SetNativeSize(options.windowWidth, options.windowHeight);
    Tasks::Run(LoadFirstScene(options.firstScene));
}

void Application::End() {
    // The hooks come first, so that requests they send still fall within the time given to
    // Http::Drain, and they run before the engine is shut down.
    Hooks::ReportQuit();
    Http::Drain(SecondsForLastRequests);
    Engine::Shutdown();
}

void Application::Quit() {
    // Only sets the flag, as a signal handler calls this too; the frame in progress is finished
    // first.
    quitting = true;
}

bool Application::IsQuitting() {
    return quitting;
}

String Application::GetSetting(const String& name, const String& fallback) {
    return State().settings.Get(name, fallback);
}

void Application::SetSetting(const String& name, const String& value) {
    if (!State().settings) State().settings = {};
    State().settings.Set(name, value);
}

int Application::GetTargetFrameRate() {
    return State().targetFrameRate;
}

void Application::SetTargetFrameRate(int rate) {
    State().targetFrameRate = rate;
}

bool Application::IsRunningInBackground() {
    return State().runningInBackground;
}

void Application::SetRunningInBackground(bool running) {
    State().runningInBackground = running;
}

bool Application::HasFocus() {
    return State().focused;
}

bool Application::IsResting() {
    if (IsRunningInBackground() || (HasFocus() && !State().paused)) return false;
    // Focus and pause change only when TakeEvents handles the events, which needs a frame. Without
    // this line, a FocusGained waiting in the queue would never be handled and the program would
    // rest on.
    return std::ranges::none_of(std::array{Kind::FocusGained, Kind::Resumed, Kind::Quit}, Input::IsWaiting);
}

String Application::GetName() {
    return APPLICATION_NAME;
}

String Application::GetVersion() {
    return APPLICATION_VERSION;
}

String Application::GetIdentifier() {
    return APPLICATION_IDENTIFIER;
}

String Application::GetBuildId() {
    const std::filesystem::path program = "/proc/self/exe";
    // Write time and size of the running executable in hexadecimal, so a rebuilt program gets
    // another id; 1048576 bytes give the ending -100000.
    return fmt::format("{:x}-{:x}", uint64_t(last_write_time(program).time_since_epoch().count()), file_size(program));
}

bool Application::IsDebugBuild() {
#ifdef NDEBUG
    return false;
#else
    return true;
#endif
}

void Application::TakeEvents() {
    // Events are applied one by one in their order, so a loss and a gain of focus in the same
    // batch are both reported.
    for (const InputEvent& event : Input::ViewEvents()) {
        if (event.kind == Kind::FocusLost || event.kind == Kind::FocusGained)
            SetFocused(event.kind == Kind::FocusGained);
        if (event.kind == Kind::Paused || event.kind == Kind::Resumed) SetPaused(event.kind == Kind::Paused);
        if (event.kind == Kind::Quit) Quit();
    }
}

void Application::Reset() {
    // No hooks are called for focus or pause here, and the settings are none again.
    State() = {};
    quitting = false;
}
