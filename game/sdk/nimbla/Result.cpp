#include "game/sdk/nimbla/Result.h"

#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"
#include "engine/types/Types.h"
#include "game/sdk/nimbla/DeviceServices.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleManagers.h"

using Quillon::CallbackResult;

namespace Nimbla {

namespace {

void Write(LogLevel level, ::LogLevel engineLevel, const String& text) {
    if (GLog::Level <= level) Log::Write(engineLevel, GLog::prefix + text);
}
} // namespace

Result::Result(int errorCode, const String& message) : Error(errorCode), Message(message) {}

Result::Result(int errorCode, int extraCode1, int extraCode2, const String& message, const String& extraMessage)
    : Error(errorCode), Message(message), ExtraCode1(extraCode1), ExtraMessage1(extraMessage), ExtraCode2(extraCode2) {}

bool Result::IsSuccess() const {
    return Error == ErrorCode::Success;
}

String Result::ToString() const {
    return Format("ErrorCode:{0}, Message:{1}, ExtraCode1:{2}, ExtraCode2:{3},  ExtraMessage:{4} ", Error, Message,
                  ExtraCode1, ExtraCode2, ExtraMessage1);
}

void GLog::LogDebug(const Any& message) {
    if (Level == LogLevel::Debug) OutputDelegate(prefix + message.ToString());
    Write(LogLevel::Debug, ::LogLevel::Info, message.ToString());
}

void GLog::LogDebugFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Debug, ::LogLevel::Info, FormatAll(format, args.View()));
}

void GLog::LogInfo(const Any& message) {
    Write(LogLevel::Info, ::LogLevel::Info, message.ToString());
}

void GLog::LogInfoFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Info, ::LogLevel::Info, FormatAll(format, args.View()));
}

void GLog::LogWarning(const Any& message) {
    Write(LogLevel::Warning, ::LogLevel::Warning, message.ToString());
}

void GLog::LogWarningFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Warning, ::LogLevel::Warning, FormatAll(format, args.View()));
}

void GLog::LogError(const Any& message) {
    Write(LogLevel::Error, ::LogLevel::Error, message.ToString());
}

void GLog::LogErrorFormat(const String& format, const List<Any>& args) {
    Write(LogLevel::Error, ::LogLevel::Error, FormatAll(format, args.View()));
}

void GLog::LogException(const Error& exception) {
    if (Level <= LogLevel::Error) Log::Exception(exception);
}

void GLog::Assert(bool condition, const Any& message) {}

void GLog::AssertFormat(bool condition, const String& format, const List<Any>& args) {}

void GLog::LogAssertion(const Any& message) {}

void GLog::LogAssertionFormat(const String& format, const List<Any>& args) {}

Ref<Quillon::MainSDK> InnerTools::GetMainSDK() {
    Quillon::QuillonMgr::instance()->Init();
    return Quillon::QuillonMgr::instance()->SDK;
}

Ref<Result> InnerTools::ConvertToResult(const Ref<Quillon::CallbackResult>& callbackResult) {
    const auto result = New<Result>(callbackResult->code, callbackResult->message);
    if (const auto detail = callbackResult->detailErrorInfo) {
        result->ExtraCode1 = detail->errorCode;
        result->ExtraMessage1 = detail->errorMsg;
        result->ExtraCode2 = detail->detailErrorCode;
        result->ExtraMessage2 = detail->detailErrorMsg;
    }
    return result;
}

void InnerTools::ConvertResultToCallbackResult(const Ref<Quillon::CallbackResult>& callbackResult,
                                               const Ref<Result>& result) {
    callbackResult->code = result->Error;
    callbackResult->message = result->Message;
    const auto detail = callbackResult->detailErrorInfo = New<Quillon::DetailErrorInfo>();
    detail->errorCode = result->ExtraCode1;
    detail->errorMsg = result->ExtraMessage1;
    detail->detailErrorCode = result->ExtraCode2;
    detail->detailErrorMsg = result->ExtraMessage2;
}

String InnerTools::ConvertErrorCode(int code) {
    String name; // of two with the same code, the later
    for (const FieldInfo& constant : TypeOf<ErrorCode>().GetDeclaredFields())
        if (constant.Get(nullptr) == Any(code)) name = constant.GetName();
    return name;
}

Ref<PermissionInfo>
InnerTools::ConvertPermissionResult(const Ref<Quillon::PermissionRequestResult>& permissionRequestResult) {
    const auto info = New<PermissionInfo>();
    info->IsAllGranted = permissionRequestResult->isAllGranted;
    const List<int> verdicts = permissionRequestResult->grantResults;
    for (int index = 0; const String& name : permissionRequestResult->permissions) {
        info->GrantResults.Set(name, verdicts.HasIndex(index) ? PermissionCode(verdicts[index]) : PermissionCode::Deny);
        ++index;
    }
    return info;
}

void InnerTools::SafeInvoke(const Ref<AnswerAction>& action, bool forceAnalyze) {
    try {
        if (!action->callback) throw ArgumentError("The answer has no callback to go to");
        action->callback();
        if (!forceAnalyze) return;
    } catch (const Error& error) {
        GLog::LogException(error);
    }
    AnalyzeDelegate(action);
}

void InnerTools::AnalyzeDelegate(const Ref<AnswerAction>& action) {
    if (Analyze(action)) GLog::LogError("A null delegate exists in this callback.");
}

bool InnerTools::Analyze(const Any& object) {
    if (GLog::Level == LogLevel::None) return false;
    if (!object) {
        GLog::LogInfo("The object is null.");
        return false;
    }
    bool lacksCallback = false;
    for (const FieldInfo* field : object.GetType()->GetFields()) {
        const TypeInfo& type = field->GetType();
        const Any value = field->Get(object);
        const auto log = value ? GLog::LogInfoFormat : GLog::LogWarningFormat;
        log("Name: {0} \n Value: {3} \n Type: {1} \n BaseType: {2}",
            {field->GetName(), type.GetName(), type.GetBase() ? type.GetBase()->GetName() : "",
             value ? value : "(null)"});
        lacksCallback |= type.GetKind() == TypeKind::Callback && !value;
        if (type.GetKind() != TypeKind::Class) continue;
        GLog::LogInfoFormat("The above is {0}. \n Check for more details.",
                            {type.IsA(TypeOf<CallbackResult>()) ? "a CallbackResult" : "an object"});
        lacksCallback |= Analyze(value);
    }
    return lacksCallback;
}

Ref<IService> MobileServiceProvider::GetService(ServiceType service) {
    return GetService(EnumName(service));
}

Ref<IService> MobileServiceProvider::GetService(const String& serviceName) {
    const std::scoped_lock lock(_thisLock);
    if (const Ref<IService> known = _serviceProviderMap.Get(serviceName)) return known;
    const TypeInfo* type = Types::Find("Nimbla." + serviceName + "Service");
    if (!type || type->IsInterface() || !type->IsA(TypeOf<IService>())) return nullptr;
    const auto service = type->Create().AsObject().As<IService>();
    _serviceProviderMap.Set(serviceName, service);
    return service;
}

Ref<ServiceProvider> ServiceProvider::Instance() {
    return RunInstance<ServiceProvider>();
}

Ref<IService> ServiceProvider::GetService(ServiceType service) {
    return _serviceProvider ? _serviceProvider->GetService(service) : nullptr;
}

Ref<GameSDK> GameSDK::Instance() {
    return RunInstance<GameSDK>();
}

void GameSDK::Initialize(const InitializeDelegate& callback) {
    GLog::LogInfoFormat("Zemra SDK Version: {0}", {VersionCode::ZemraVersion});
    GLog::LogInfoFormat("Android SDK Version: {0}", {VersionCode::AndroidVersion});
    GLog::LogInfoFormat("Android Bridge Version: {0}", {VersionCode::AndroidBridgeVersion});
    const auto onAnswer = [callback](const Ref<CallbackResult>& answer) {
        if (!answer->IsSuccess()) GLog::LogErrorFormat("SDKInit failed, errorCode is:{0}", {answer->code});
        callback(InnerTools::ConvertToResult(answer));
    };
    InnerTools::GetMainSDK()->SdkInit({this, onAnswer});
}

} // namespace Nimbla
