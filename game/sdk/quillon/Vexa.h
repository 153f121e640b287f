#pragma once

#include "engine/scene/Component.h"
#include "engine/text/DateTime.h"

namespace Quillon {

/// The publisher's performance library "vexa", which is called directly and not over the bridge. Where the library or
/// one of its functions is missing, a call does nothing and the graphic level is 0.
class VexaCXXBridge {
public:
    static void LogSceneStart(const String& name);
    static void LogSceneLoaded();
    static void LogSceneEnd();
    static void LogFrameEnd();
    static void LogCPUUsage();
    static void LogMemoryUsage();
    static void LogFullLink(uint32_t totalTime, uint32_t serverTime);
    static void LogGlobalInfo(const String& key, const String& value);
    static void LogGlobalInfo(const String& key, int value);
    static void LogSceneInfo(const String& key, const String& value);
    static void LogSceneInfo(const String& key, int value);
    static int RequestGraphicLevel();
};

class VexaGlobalInfo {
public:
    static void Init();
};

class VexaGraphicLevel {
public:
    static int RequestGraphicLevel();
};

/// Takes a sample when it is checked after its time. Delay and period are in milliseconds.
class VexaTimer : public Object {
public:
    VexaTimer(uint32_t delay, int period);

    void Check();

protected:
    virtual void Update() = 0;

private:
    DateTime nextUpdate;
    TimeSpan period;
};

class VexaCPUUsageTimer : public VexaTimer {
public:
    using VexaTimer::VexaTimer;

protected:
    void Update() override;
};

class VexaMemoryUsageTimer : public VexaTimer {
public:
    using VexaTimer::VexaTimer;

protected:
    void Update() override;
};

/// Measures one scene at a time. Between two of them, what it is told is dropped.
class VexaMonitor : public Component {
public:
    void LogSceneStart(const String& sceneName);
    void LogSceneLoaded();
    void LogSceneEnd();
    void LogFullLink(uint32_t totalTime, uint32_t serverTime);
    void LogSceneInfo(const String& key, const String& value);
    void LogSceneInfo(const String& key, int value);

private:
    Task ReportFrames();

    TaskHandle _frameEnds;
    List<Ref<VexaTimer>> timers;
};

/// One that is not enabled never calls the library.
class BaseVexaSDK : public Object {
public:
    explicit BaseVexaSDK(bool enable);

    int GraphicLevel() const;
    void LogSceneStart(const String& sceneName);
    void LogSceneLoaded();
    void LogSceneEnd();
    void LogFullLink(uint32_t totalTime, uint32_t serverTime);
    void LogGlobalInfo(const String& key, const String& value);
    void LogGlobalInfo(const String& key, int value);
    void LogSceneInfo(const String& key, const String& value);
    void LogSceneInfo(const String& key, int value);

private:
    bool enable;
    Ref<VexaMonitor> monitor;
};

} // namespace Quillon
