/*
 * Keeps the program's one display: the output, while one is open, and the settings, which outlast
 * it until `Close`. Opening builds SDL's video, the window and the graphics processor in turn,
 * then applies full screen and fits the canvases. `DrawFrame` and `TakePicture` both hand the
 * batches of `Renderer::PaintFrame` to the `Gpu` in the size that `GetSize` gives.
 */
#include "engine/draw/Display.h"

#include <SDL.h>
#include <SDL_opengles2.h>

#include "engine/draw/Renderer.h"
#include "engine/object/Log.h"
#include "engine/ui/Canvas.h"

namespace {

constexpr int LongestSide = 8192;
constexpr const char* OffScreenDriver = "offscreen";

/// SDL's video, for as long as this lives.
class VideoSystem {
public:
    explicit VideoSystem(bool offScreen) {
        // With no event loop to hear of it, an interrupt has to end the program in the usual way.
        if (offScreen) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        // The override priority also beats a driver named in the environment.
        if (offScreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, OffScreenDriver, SDL_HINT_OVERRIDE);
        const int failure = SDL_InitSubSystem(SDL_INIT_VIDEO);
        // Both hints matter only during the start. They are taken back before the failure is
        // thrown, so that a window opened later does not inherit them.
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
        SDL_ResetHint(SDL_HINT_NO_SIGNAL_HANDLERS);
        if (failure) throw Error(SDL_GetError());
    }
    VideoSystem(const VideoSystem&) = delete;
    ~VideoSystem() { SDL_QuitSubSystem(SDL_INIT_VIDEO); }

    bool IsSeen() const {
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        return driver != OffScreenDriver && driver != "dummy";
    }
};

using Window = std::unique_ptr<SDL_Window, decltype([](SDL_Window* window) { SDL_DestroyWindow(window); })>;

Window CreateWindow(const String& title, Vector2 size) {
    // SDL reads these attributes when it creates the window, so they have to come first.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    Window window(SDL_CreateWindow(title.Str().c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                   SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
    if (!window) throw Error(SDL_GetError());
    return window;
}

struct Output {
    Output(bool offScreen, const String& title, Vector2 size)
        : video(offScreen), window(CreateWindow(title, size)), gpu(window.get(), video.IsSeen()) {
        // Without a window system SDL quietly takes a driver that shows nothing.
        if (!offScreen && !video.IsSeen()) throw Error("There is no screen to show a window on");
    }

    // The order counts: members are built from the top down and destroyed from the bottom up, so
    // the renderer goes before its window, and the window before the video system.
    VideoSystem video;
    Window window;
    Internal::Gpu gpu;
};

struct State {
    std::unique_ptr<Output> output;
    Vector2 size = {1280, 720}; // a window that is seen has its own
    int renderHeight = 0;
    bool fullScreen = false;
    bool drawing = false;
};

State& TheState() {
    // Never deleted, so it can still be used while other statics are destroyed at the program's
    // end.
    static auto* state = new State;
    return *state;
}

// An off-screen window counts as none here, so its size comes from the state alone.
SDL_Window* SeenWindow() {
    const Output* output = TheState().output.get();
    return output && output->video.IsSeen() ? output->window.get() : nullptr;
}

void Open(bool offScreen, const String& title) {
    State& state = TheState();
    // The old output has to go first. SDL counts the users of its video, and while one is left, a
    // new one gets the running driver instead of the one it asks for. If opening then fails, the
    // display stays closed.
    state.output = nullptr;
    try {
        state.output = std::make_unique<Output>(offScreen, title, state.size);
    } catch (const Error& error) {
        throw Error("The display cannot be opened: " + error.GetMessage());
    }
    state.drawing = !offScreen;
    // Full screen may have been chosen while nothing was open; this is where it takes effect.
    Display::SetFullScreen(state.fullScreen);
    Canvas::FitAll();
}

bool IsSide(int pixels) {
    return pixels >= 1 && pixels <= LongestSide;
}

} // namespace

void Display::OpenWindow(const String& title) {
    // What desktops call the program: in their bars, and where they say who keeps the screen awake.
    setenv("SDL_VIDEO_X11_WMCLASS", title.Str().c_str(), false);
    SDL_SetHint(SDL_HINT_APP_NAME, title.Str().c_str());
    Open(false, title);
}

void Display::OpenOffScreen() {
    Open(true, "");
}

void Display::Close() {
    TheState() = {};
    Canvas::FitAll();
}

bool Display::IsOpen() {
    return TheState().output != nullptr;
}

Vector2 Display::GetSize() {
    const Vector2 native = GetNativeSize();
    const float lines = TheState().renderHeight;
    if (lines == 0) return native;
    // A window of 1920 x 1080 drawn in 720 lines is 1920 * 720 / 1080 = 1280 wide. A very narrow
    // one still gets one pixel.
    return {std::clamp<float>(std::floor(native.x * lines / native.y), 1, LongestSide), lines};
}

Vector2 Display::GetNativeSize() {
    if (!SeenWindow()) return TheState().size;
    SDL_Point size;
    SDL_GetWindowSizeInPixels(SeenWindow(), &size.x, &size.y);
    // At least 1, because `GetSize` divides by the height.
    return {std::max<float>(size.x, 1), std::max<float>(size.y, 1)};
}

void Display::SetNativeSize(int width, int height) {
    if (!IsSide(width) || !IsSide(height)) return Log::Error("A screen cannot be {} x {} pixels", width, height);
    // Kept for a seen window too, as the next one opens in this size.
    TheState().size = {float(width), float(height)};
    if (SeenWindow()) SDL_SetWindowSize(SeenWindow(), width, height);
    Canvas::FitAll();
}

void Display::SetRenderHeight(int lines) {
    if (lines != 0 && !IsSide(lines)) return Log::Error("A frame cannot be drawn in {} lines", lines);
    TheState().renderHeight = lines;
    Canvas::FitAll();
}

bool Display::IsFullScreen() {
    return TheState().fullScreen;
}

void Display::SetFullScreen(bool fullScreen) {
    TheState().fullScreen = fullScreen;
    if (SeenWindow()) SDL_SetWindowFullscreen(SeenWindow(), fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

Vector2 Display::WindowToScreen(Vector2 windowPoint) {
    // Events count in the window's units, which can be coarser than its pixels, so the native size
    // would be wrong here. In a window of 1280 x 720 with a frame of 1920 x 1080, the point (640,
    // 180) becomes (960, 810).
    SDL_Point window = {int(TheState().size.x), int(TheState().size.y)};
    if (SeenWindow()) SDL_GetWindowSize(SeenWindow(), &window.x, &window.y);
    const Vector2 size = GetSize();
    return {windowPoint.x * size.x / window.x, (window.y - windowPoint.y) * size.y / window.y};
}

GraphicsFacts Display::GetGraphicsFacts() {
    if (!IsOpen()) return {"", "", ""};
    // SDL loads the graphics library itself, so the function is asked of SDL and need not be
    // linked.
    const auto getString = reinterpret_cast<decltype(&glGetString)>(SDL_GL_GetProcAddress("glGetString"));
    const auto fact = [&](GLenum name) { return reinterpret_cast<const char*>(getString(name)); };
    return {fact(GL_RENDERER), fact(GL_VENDOR), fact(GL_VERSION)};
}

bool Display::IsDrawing() {
    return TheState().drawing;
}

void Display::SetDrawing(bool drawing) {
    TheState().drawing = drawing;
}

void Display::DrawFrame() {
    if (!IsOpen() || !IsDrawing()) return;
    Guarded([] { TheState().output->gpu.Show(Renderer::PaintFrame(), GetWidth(), GetHeight()); });
}

Bitmap Display::TakePicture() {
    // What is opened here stays open for later pictures.
    if (!IsOpen()) OpenOffScreen();
    return TheState().output->gpu.Capture(Renderer::PaintFrame(), GetWidth(), GetHeight());
}

void Display::DrawInto(Texture& target, std::span<const Internal::Batch> batches) {
    // Needs an open display; `OffScreen` asks `IsOpen` before it calls.
    TheState().output->gpu.DrawInto(target, batches);
}
