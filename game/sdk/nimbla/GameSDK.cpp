#include "game/sdk/nimbla/GameSDK.h"

#include "engine/object/RunInstance.h"
#include "game/sdk/nimbla/GLog.h"
#include "game/sdk/nimbla/InnerTools.h"
#include "game/sdk/quillon/MainSDK.h"

namespace Nimbla {

Ref<GameSDK> GameSDK::Instance() {
    return RunInstance<GameSDK>();
}

void GameSDK::Initialize(const InitializeDelegate& callback) {
    GLog::LogInfoFormat("Zemra SDK Version: {0}", {VersionCode::ZemraVersion});
    GLog::LogInfoFormat("Android SDK Version: {0}", {VersionCode::AndroidVersion});
    GLog::LogInfoFormat("Android Bridge Version: {0}", {VersionCode::AndroidBridgeVersion});
    const auto onAnswer = [callback](const Ref<Quillon::CallbackResult>& answer) {
        if (!answer->IsSuccess()) GLog::LogErrorFormat("SDKInit failed, errorCode is:{0}", {answer->code});
        callback(InnerTools::ConvertToResult(answer));
    };
    InnerTools::GetMainSDK()->SdkInit({this, onAnswer});
}

} // namespace Nimbla
