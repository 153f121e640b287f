/*
 * Fixes the order in which the engine's parts run within a frame and are taken down at the end. A
 * step first updates time, loads, input and network, then runs hooks, tasks and animation, and
 * draws last. The order is the contract: hooks see this frame's input, and what they change is
 * laid out before it is drawn.
 */
#include "engine/Engine.h"

#include "engine/anim/Animations.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/scene/Hooks.h"
#include "engine/scene/Scenes.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/SoundSource.h"
#include "engine/text/DateTime.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/types/Replacements.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"

void Engine::Step(float realSeconds) {
    Time::BeginFrame(realSeconds);
    Log::DeliverWaitingLines();
    Canvas::FitAll();
    Scenes::FinishLoads();
    Input::BeginFrame();
    Pointer::Update();
    Application::TakeEvents();

    Http::Update();
    WebSocket::UpdateAll();

    Hooks::RunFirstFrames();
    Hooks::RunSteps();
    Hooks::RunFrames();
    Tasks::ResumeDue();
    Animations::Advance();

    // Frame hooks, tasks and cues may have switched objects on, and those need their first frame
    // before their late one.
    Hooks::RunFirstFrames();
    Hooks::RunLateFrames();
    Scenes::FinishDestruction();
    // Comes after the late hooks, which can still start clips that Advance has missed.
    Animations::ShowFirstPoses();

    // Late hooks and destruction can make objects active too, and nothing is drawn before its first frame.
    Hooks::RunFirstFrames();
    SoundSource::AdvanceAll();
    Layout::Update();
    Display::DrawFrame();

    // Runs after drawing, so what these tasks change shows in the next frame.
    Tasks::ResumeAtEndOfFrame();
    Preferences::SaveChanges();
}

void Engine::Shutdown() {
    // Objects go first, while the services that their teardown may use are still up.
    Scenes::Clear(Lifetime::WholeRun);
    Scenes::ForgetLoads();
    Tasks::StopAll();
    Animations::Reset();
    Replacements::RemoveAll(ReplacementLayer::Script);
    Replacements::RemoveAll(ReplacementLayer::Patch);
    Internal::DropRunInstances();
    SoundSource::StopAll();
    Mixer::Close();
    Pointer::Reset();
    Input::Reset();
    Display::Close();
    Http::AbortAll();
    WebSocket::AbortAll();
    Preferences::Close();
    Application::Reset();
    Device::Reset();
    Hooks::Reset();
    Time::Reset();
    WallClock::Reset();
    Font::SetFallbacks(nullptr);
    Internal::GlyphAtlas::Clear();
}
