/*
 * Passes scene, frame and usage events to the native Vexa library, whose functions are looked up
 * by name at run time. BaseVexaSDK is the entry: when enabled it sends the graphics facts and
 * creates a VexaMonitor, and when disabled its calls do nothing. The monitor sends scene data only
 * between LogSceneStart and LogSceneEnd, with its running frame task as the sign that a scene is
 * open. That task also drives the usage timers.
 */
#include "game/sdk/quillon/Vexa.h"

#include <dlfcn.h>

#include "engine/draw/Display.h"
#include "engine/scene/GameObject.h"

namespace Quillon {

namespace {

/// One function of the library, or of the program itself where that is linked in.
template <class Result, class... Parameters>
class Entry {
public:
    explicit Entry(const char* name) {
        // This static exists once per signature, not once per program. If the library cannot be
        // opened, the name is looked up among the symbols already loaded.
        static void* const library = dlopen("libvexa.so", RTLD_LAZY);
        _function = reinterpret_cast<Result (*)(Parameters...)>(dlsym(library ? library : RTLD_DEFAULT, name));
    }

    // A function that was not found is skipped and gives a zero value, so callers need no check of
    // their own.
    Result operator()(Parameters... arguments) const { return _function ? _function(arguments...) : Result(); }

private:
    Result (*_function)(Parameters...);
};

void LogInfo(const String& key, const String& value, bool global) {
    // Being static, the entry is looked up on the first call only, and a failed lookup is kept for
    // the rest of the run. The flag reaches the library as 1 or 0.
    static const Entry<void, const char*, const char*, int32_t> entry("Vexa_CXX_LogSceneInfoStr");
    entry(key.Str().c_str(), value.Str().c_str(), global);
}

void LogInfo(const String& key, int value, bool global) {
    static const Entry<void, const char*, int32_t, int32_t> entry("Vexa_CXX_LogSceneInfoInt");
    entry(key.Str().c_str(), value, global);
}

} // namespace

void VexaCXXBridge::LogSceneStart(const String& name) {
    static const Entry<void, const char*> entry("Vexa_CXX_LogSceneStart");
    entry(name.Str().c_str());
}

void VexaCXXBridge::LogSceneLoaded() {
    static const Entry<void> entry("Vexa_CXX_LogSceneLoaded");
    entry();
}

void VexaCXXBridge::LogSceneEnd() {
    static const Entry<void> entry("Vexa_CXX_LogSceneEnd");
    entry();
}

void VexaCXXBridge::LogFrameEnd() {
    static const Entry<void> entry("Vexa_CXX_LogFrameEnd");
    entry();
}

void VexaCXXBridge::LogCPUUsage() {
    static const Entry<void> entry("Vexa_CXX_LogCPUUsage");
    entry();
}

void VexaCXXBridge::LogMemoryUsage() {
    static const Entry<void> entry("Vexa_CXX_LogMemoryUsage");
    entry();
}

void VexaCXXBridge::LogFullLink(uint32_t totalTime, uint32_t serverTime) {
    static const Entry<void, uint32_t, uint32_t> entry("Vexa_CXX_LogFullLink");
    entry(totalTime, serverTime);
}

int VexaCXXBridge::RequestGraphicLevel() {
    // Gives 0 when the function is missing, which is also what BaseVexaSDK::GraphicLevel gives
    // when disabled.
    static const Entry<int32_t> entry("Vexa_CXX_RequestGraphicLevel");
    return entry();
}

void VexaCXXBridge::LogGlobalInfo(const String& key, const String& value) {
    LogInfo(key, value, true);
}

void VexaCXXBridge::LogGlobalInfo(const String& key, int value) {
    LogInfo(key, value, true);
}

void VexaCXXBridge::LogSceneInfo(const String& key, const String& value) {
    LogInfo(key, value, false);
}

void VexaCXXBridge::LogSceneInfo(const String& key, int value) {
    LogInfo(key, value, false);
}

void VexaGlobalInfo::Init() {
    const GraphicsFacts facts = Display::GetGraphicsFacts();
    VexaCXXBridge::LogGlobalInfo("gpu_model", facts.Name);
    VexaCXXBridge::LogGlobalInfo("gpu_vendor", facts.Vendor);
    VexaCXXBridge::LogGlobalInfo("gl_version", facts.Version);
}

int VexaGraphicLevel::RequestGraphicLevel() {
    return VexaCXXBridge::RequestGraphicLevel();
}

VexaTimer::VexaTimer(uint32_t delay, int period)
    : nextUpdate(DateTime::Now() + TimeSpan::FromMilliseconds(delay)), period(TimeSpan::FromMilliseconds(period)) {}

// The next time is counted from now, not from the time that was due. With a period of 1000 ms, a
// check at 1016 sets the next to 2016, and a long stall leads to one update, not a burst.
void VexaTimer::Check() {
    const DateTime now = DateTime::Now();
    if (now.Ticks <= nextUpdate.Ticks) return;
    Update();
    nextUpdate = now + period;
}

void VexaCPUUsageTimer::Update() {
    VexaCXXBridge::LogCPUUsage();
}

void VexaMemoryUsageTimer::Update() {
    VexaCXXBridge::LogMemoryUsage();
}

void VexaMonitor::LogSceneStart(const String& sceneName) {
    // Closes a scene still open, so timers and frame tasks never pile up.
    LogSceneEnd();
    VexaCXXBridge::LogSceneStart(sceneName);
    timers.Add(New<VexaCPUUsageTimer>(1000, 1000));
    // Both timers first fire after about one second; memory is then reported every eight seconds,
    // CPU every second.
    timers.Add(New<VexaMemoryUsageTimer>(1000, 8000));
    _frameEnds = Start(ReportFrames());
}

void VexaMonitor::LogSceneLoaded() {
    // Outside a scene the event is dropped, not kept for later. The other scene calls below do the
    // same.
    if (_frameEnds.IsRunning()) VexaCXXBridge::LogSceneLoaded();
}

void VexaMonitor::LogSceneEnd() {
    // Makes a second call harmless, and lets LogSceneStart call this without checking.
    if (!_frameEnds.IsRunning()) return;
    // The task walks `timers`, so it is stopped before the list is cleared.
    _frameEnds.Stop();
    timers.Clear();
    VexaCXXBridge::LogSceneEnd();
}

void VexaMonitor::LogFullLink(uint32_t totalTime, uint32_t serverTime) {
    if (_frameEnds.IsRunning()) VexaCXXBridge::LogFullLink(totalTime, serverTime);
}

void VexaMonitor::LogSceneInfo(const String& key, const String& value) {
    if (_frameEnds.IsRunning()) VexaCXXBridge::LogSceneInfo(key, value);
}

void VexaMonitor::LogSceneInfo(const String& key, int value) {
    if (_frameEnds.IsRunning()) VexaCXXBridge::LogSceneInfo(key, value);
}

// Has no end of its own; LogSceneEnd stops it. Timers are checked once a frame, so they can be
// late by up to a frame.
Task VexaMonitor::ReportFrames() {
    while (true) {
        co_await EndOfFrame();
        VexaCXXBridge::LogFrameEnd();
        for (const Ref<VexaTimer>& timer : timers) timer->Check();
    }
}

BaseVexaSDK::BaseVexaSDK(bool enable) : enable(enable) {
    // Returning here leaves `monitor` empty, which is what the scene methods below test.
    if (!enable) return;
    VexaGlobalInfo::Init();
    VexaGraphicLevel::RequestGraphicLevel();
    const Ref<GameObject> object = GameObject::Create("VexaMonitor");
    object->SetLifetime(Lifetime::WholeRun);
    monitor = object->AddComponent<VexaMonitor>();
}

int BaseVexaSDK::GraphicLevel() const {
    return enable ? VexaGraphicLevel::RequestGraphicLevel() : 0;
}

void BaseVexaSDK::LogSceneStart(const String& sceneName) {
    if (monitor) monitor->LogSceneStart(sceneName);
}

void BaseVexaSDK::LogSceneLoaded() {
    if (monitor) monitor->LogSceneLoaded();
}

void BaseVexaSDK::LogSceneEnd() {
    if (monitor) monitor->LogSceneEnd();
}

void BaseVexaSDK::LogFullLink(uint32_t totalTime, uint32_t serverTime) {
    if (monitor) monitor->LogFullLink(totalTime, serverTime);
}

// Tests `enable` and not `monitor`, since global facts may be sent with no scene open.
void BaseVexaSDK::LogGlobalInfo(const String& key, const String& value) {
    if (enable) VexaCXXBridge::LogGlobalInfo(key, value);
}

void BaseVexaSDK::LogGlobalInfo(const String& key, int value) {
    if (enable) VexaCXXBridge::LogGlobalInfo(key, value);
}

void BaseVexaSDK::LogSceneInfo(const String& key, const String& value) {
    if (monitor) monitor->LogSceneInfo(key, value);
}

void BaseVexaSDK::LogSceneInfo(const String& key, int value) {
    if (monitor) monitor->LogSceneInfo(key, value);
}

} // namespace Quillon
