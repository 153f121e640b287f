#pragma once

#include <mutex>

#include "engine/object/Any.h"
#include "game/sdk/nimbla/ErrorCode.h"

namespace Quillon {
class CallbackResult;
class MainSDK;
class PermissionRequestResult;
} // namespace Quillon

namespace Nimbla {

class PermissionInfo;

/// How an operation of a service has gone; every callback gets one first.
class Result : public Object {
public:
    explicit Result(int errorCode, const String& message = nullptr);
    Result(int errorCode, int extraCode1, int extraCode2, const String& message, const String& extraMessage);

    int Error = 0; // of `ErrorCode`, or the native side's own
    String Message;
    int ExtraCode1 = 0;
    String ExtraMessage1;
    int ExtraCode2 = 0;
    String ExtraMessage2;

    bool IsSuccess() const;
    String ToString() const override;
};

template <class... Values>
using ResultCallback = Callback<void(const Ref<Result>&, Values...)>;

enum class LogLevel { Debug, Info, Warning, Error, None };

/// The services' log. The formats are those of `Format`.
class GLog {
public:
    using GlogOutpoutDelegate = Callback<void(const String& line)>;

    static inline LogLevel Level = LogLevel::Info;
    static inline String prefix = "[Nimbla]:";
    static inline GlogOutpoutDelegate OutputDelegate; // gets the lines of `LogDebug`

    static void LogDebug(const Any& message);
    static void LogDebugFormat(const String& format, const List<Any>& args);
    static void LogInfo(const Any& message);
    static void LogInfoFormat(const String& format, const List<Any>& args);
    static void LogWarning(const Any& message);
    static void LogWarningFormat(const String& format, const List<Any>& args);
    static void LogError(const Any& message);
    static void LogErrorFormat(const String& format, const List<Any>& args);
    static void LogException(const Error& exception);

    // These write nothing.
    static void Assert(bool condition, const Any& message = nullptr);
    static void AssertFormat(bool condition, const String& format, const List<Any>& args);
    static void LogAssertion(const Any& message);
    static void LogAssertionFormat(const String& format, const List<Any>& args);
};

/// A callback of the game, ready to be called with an answer.
class AnswerAction : public Object {
public:
    Callback<void()> callback; // none where the game has given none
    Ref<Quillon::CallbackResult> answer;
};

class InnerTools {
public:
    /// Made if it is not there yet.
    static Ref<Quillon::MainSDK> GetMainSDK();

    static Ref<Result> ConvertToResult(const Ref<Quillon::CallbackResult>& callbackResult);
    static void ConvertResultToCallbackResult(const Ref<Quillon::CallbackResult>& callbackResult,
                                              const Ref<Result>& result);
    /// The name of a code, or none.
    static String ConvertErrorCode(int code);
    /// A permission without a verdict counts as denied.
    static Ref<PermissionInfo>
    ConvertPermissionResult(const Ref<Quillon::PermissionRequestResult>& permissionRequestResult);

    /// An error, a missing callback too, is logged and analysed, and goes no further.
    static void SafeInvoke(const Ref<AnswerAction>& action, bool forceAnalyze);
    static void AnalyzeDelegate(const Ref<AnswerAction>& action);
    /// Logs all fields, and tells whether a callback among them is missing.
    static bool Analyze(const Any& object);
};

/// The service of a type is the class of its name with "Service" behind it. Not every type has one.
enum class ServiceType {
    App,
    ABTest,
    Account,
    Bulletin,
    CdKey,
    Download,
    Emoticon,
    FriendChain,
    VexaMonitor,
    IM,
    Location,
    MediaUpload,
    Pay,
    Privacy,
    Push,
    Rating,
    ReactNative,
    Replay,
    Report,
    Role,
    Share,
    System,
    Voice = 23,
    Webview,
    Diagnosis,
    Orvik,
    Lumbra,
    Optimization,
    Translate,
    Ad,
    Upgrade,
};

class IService {
public:
    virtual ~IService() = 0;
};

inline IService::~IService() = default;

class IServiceProvider {
public:
    virtual ~IServiceProvider() = default;
    virtual Ref<IService> GetService(ServiceType service) = 0;
};

/// Makes each service when it is first asked for, and keeps it for the run.
class MobileServiceProvider : public Object, public IServiceProvider {
public:
    Ref<IService> GetService(ServiceType service) override;
    Ref<IService> GetService(const String& serviceName);

private:
    std::recursive_mutex _thisLock; // a service may ask for another while it is being made
    Map<String, Ref<IService>> _serviceProviderMap;
};

class ServiceProvider : public Object {
public:
    static Ref<ServiceProvider> Instance();

    Ref<IService> GetService(ServiceType service);

private:
    Ref<IServiceProvider> _serviceProvider = New<MobileServiceProvider>();
};

/// The way to a service: `Nimbla::Pay::Service()`.
template <class Interface, ServiceType Type>
class ServicePoint {
public:
    static Ref<Interface> Service() { return ServiceProvider::Instance()->GetService(Type).template As<Interface>(); }
};

struct VersionCode {
    static constexpr auto ZemraVersion = "2.10.0.0";
    static constexpr auto AndroidBridgeVersion = "2.10.0.0";
    static constexpr auto AndroidVersion = "2.10.0.0";
};

/// Starts the native SDK.
class GameSDK : public Object {
public:
    using InitializeDelegate = ResultCallback<>;

    static Ref<GameSDK> Instance();

    void Initialize(const InitializeDelegate& callback);
};

} // namespace Nimbla
