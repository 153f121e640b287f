/*
 * Opens one OpenAL output, either the sound device or a loopback device that renders into memory.
 * `OpenDevice` and `Prepare` leave an open device alone, so whichever succeeds first decides where
 * sound goes until `Close`. All state is in `output`, whose `intoMemory` makes `MixFrame` work for
 * memory only and `SetSuspended` for a real device only.
 */
#include "engine/sound/Mixer.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/object/Log.h"
#include "engine/task/Time.h"

namespace {

struct {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    bool intoMemory = false;
    std::vector<StereoSample> lastFrame;
} output;

/// The system's sound libraries print a page of complaints while they look for a device that is not there.
class QuietConsole {
public:
    QuietConsole() {
        // The last argument keeps a log level that is already set in the environment.
        setenv("ALSOFT_LOGLEVEL", "0", false);
        const int nowhere = open("/dev/null", O_WRONLY);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    QuietConsole(const QuietConsole&) = delete;
    ~QuietConsole() {
        dup2(_console, STDERR_FILENO);
        close(_console);
    }

private:
    // This initializer runs before the constructor's body, so it copies the real error stream
    // before that is turned to /dev/null.
    int _console = dup(STDERR_FILENO);
};

// Opens the default device of the given kind and makes its context current. The attributes come as
// pairs without the closing 0, which is added here. After a failure `Close` clears what was half
// opened, so that another kind can still be tried.
bool Open(ALCdevice* (*openDevice)(const ALCchar*), std::vector<ALCint> attributes) {
    // Sounds that meet add up to more than a device can play. Where that takes floats, nothing would hold them back.
    attributes.insert(attributes.end(), {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0});
    const QuietConsole quiet;
    output.device = openDevice(nullptr);
    output.context = output.device ? alcCreateContext(output.device, attributes.data()) : nullptr;
    if (output.context && alcMakeContextCurrent(output.context)) return true;
    Mixer::Close();
    return false;
}

} // namespace

void Mixer::OpenDevice() {
    if (!output.device && !Open(alcOpenDevice, {})) Log::Info("There is no sound device; the game runs silently");
}

void Mixer::SetSuspended(bool suspended) {
    if (!output.device || output.intoMemory) return;
    if (suspended) alcDevicePauseSOFT(output.device);
    else alcDeviceResumeSOFT(output.device);
}

std::span<const StereoSample> Mixer::ViewLastFrame() {
    return output.lastFrame;
}

void Mixer::Prepare() {
    if (output.device) return;
    output.intoMemory =
        Open(alcLoopbackOpenDeviceSOFT, {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                         ALC_FLOAT_SOFT, ALC_FREQUENCY, SampleRate});
}

void Mixer::MixFrame() {
    if (!output.intoMemory) return;
    const double end = Time::GetNow(Clock::Real);
    const double start = end - Time::GetDelta(Clock::Real);
    // Both ends are rounded, not the length, so that errors do not add up where frames adjoin.
    // From time 0, frames of 0.016 seconds are 705.6 samples long and get 706, 705 and 706,
    // together 2117; rounding the length would give 2118.
    output.lastFrame.resize(std::llround(end * SampleRate) - std::llround(start * SampleRate));
    if (!output.lastFrame.empty())
        alcRenderSamplesSOFT(output.device, output.lastFrame.data(), output.lastFrame.size());
}

void Mixer::Close() {
    if (output.context) {
        // A context must not be current when it is destroyed, and the device can close only after
        // it.
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(output.context);
    }
    if (output.device) alcCloseDevice(output.device);
    output = {};
}
