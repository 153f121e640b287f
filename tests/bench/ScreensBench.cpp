#include "engine/draw/Renderer.h"
#include "engine/object/Log.h"
#include "tests/bench/Figures.h"
#include "tests/bench/LargePlayer.h"
#include "tests/support/ScreenSamples.h"
#include "tests/support/ScreenStage.h"

namespace {

/// The slowest frame from the request until the screen has come in, with all that comes before the graphics card.
double OpenAndClose(const String& screen) {
    OpenPopup(screen);
    double slowest = 0;
    for (int frame = 0; frame < 30; ++frame) {
        const double start = CpuMilliseconds();
        StepFrames();
        benchmark::DoNotOptimize(Renderer::PaintFrame());
        slowest = std::max(slowest, CpuMilliseconds() - start);
    }
    CloseScreen();
    Send(MessageID::Call_Popup_HideAllPopup);
    StepSeconds(1);
    return slowest;
}

/// Each screen for the large player, when it opens a second time. The label names the slowest.
void ReopenedScreens(benchmark::State& state) {
    std::pair<double, std::string> slowest;
    for (auto _ : state) {
        for (const std::string& screen : ScreenNames()) {
            const LargePlayer player;
            const ScreenStage stage(MakePlayer(player.answers));
            OpenAndClose(screen);
            const double spent = OpenAndClose(screen);
            if (spent > 2 * FrameSeconds * 1000) Log::Info("{} takes {:.0f} ms", screen, spent);
            slowest = std::max(slowest, {spent, screen});
        }
    }
    state.counters = {{"SlowestReopeningMs", slowest.first}};
    state.SetLabel(slowest.second);
}
BENCHMARK(ReopenedScreens)->Iterations(1)->Repetitions(1)->Unit(benchmark::kSecond);

const Figure reopening = Figure::AtMost("SlowestReopeningMs", 3 * FrameSeconds * 1000);

} // namespace
