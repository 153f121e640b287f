#pragma once

#include "game/sdk/nimbla/Result.h"

namespace Quillon {
class CallbackResult;
class MainSDK;
class PermissionRequestResult;
} // namespace Quillon

namespace Nimbla {

class PermissionInfo;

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

} // namespace Nimbla
