/*
 * Carries answers of the Quillon SDK over into the game's own types and back, and runs the game's
 * callbacks behind a guard. The conversions copy field by field and keep no state. `SafeInvoke` is
 * the way in for callbacks: what it catches it logs, then hands the action to `AnalyzeDelegate`,
 * which has `Analyze` walk the fields by reflection and reports a missing callback.
 */
#include "game/sdk/nimbla/InnerTools.h"

#include "engine/types/Types.h"
#include "game/sdk/nimbla/DeviceServices.h"
#include "game/sdk/nimbla/GLog.h"
#include "game/sdk/quillon/MainSDK.h"
#include "game/sdk/quillon/ModuleManagers.h"

using Quillon::CallbackResult;

namespace Nimbla {

Ref<Quillon::MainSDK> InnerTools::GetMainSDK() {
    // Comes before the read of `SDK` on each call, so callers need no set-up of their own.
    Quillon::QuillonMgr::instance()->Init();
    return Quillon::QuillonMgr::instance()->SDK;
}

Ref<Result> InnerTools::ConvertToResult(const Ref<Quillon::CallbackResult>& callbackResult) {
    // Without detail info the extra codes and messages keep the defaults of a new `Result`.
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
    // A new detail object takes the place of the one the answer had, so the four values below
    // never mix with older ones.
    const auto detail = callbackResult->detailErrorInfo = New<Quillon::DetailErrorInfo>();
    detail->errorCode = result->ExtraCode1;
    detail->errorMsg = result->ExtraMessage1;
    detail->detailErrorCode = result->ExtraCode2;
    detail->detailErrorMsg = result->ExtraMessage2;
}

String InnerTools::ConvertErrorCode(int code) {
    String name; // of two with the same code, the later
    // With no constant of that value the loop changes nothing, and the name stays as it was made.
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
        // Verdicts go with permissions by position: with three names and two verdicts, index 2 has
        // no verdict and becomes `Deny`.
        info->GrantResults.Set(name, verdicts.HasIndex(index) ? PermissionCode(verdicts[index]) : PermissionCode::Deny);
        ++index;
    }
    return info;
}

void InnerTools::SafeInvoke(const Ref<AnswerAction>& action, bool forceAnalyze) {
    try {
        // Thrown inside the try so that a missing callback takes the same path as an error raised
        // by the callback, and is analysed even when `forceAnalyze` is false.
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
    // With logging off the walk would have no output, so it is skipped, and the answer is false
    // whatever the fields hold.
    if (GLog::Level == LogLevel::None) return false;
    if (!object) {
        GLog::LogInfo("The object is null.");
        return false;
    }
    bool lacksCallback = false;
    for (const FieldInfo* field : object.GetType()->GetFields()) {
        const TypeInfo& type = field->GetType();
        const Any value = field->Get(object);
        // Null fields are logged as warnings, which makes them stand out among the rest.
        const auto log = value ? GLog::LogInfoFormat : GLog::LogWarningFormat;
        log("Name: {0} \n Value: {3} \n Type: {1} \n BaseType: {2}",
            {field->GetName(), type.GetName(), type.GetBase() ? type.GetBase()->GetName() : "",
             value ? value : "(null)"});
        // The `|=` keeps an earlier finding when later fields are in order.
        lacksCallback |= type.GetKind() == TypeKind::Callback && !value;
        if (type.GetKind() != TypeKind::Class) continue;
        GLog::LogInfoFormat("The above is {0}. \n Check for more details.",
                            {type.IsA(TypeOf<CallbackResult>()) ? "a CallbackResult" : "an object"});
        // A null object in a field is logged by the inner call and counts as no missing callback.
        lacksCallback |= Analyze(value);
    }
    return lacksCallback;
}

} // namespace Nimbla
