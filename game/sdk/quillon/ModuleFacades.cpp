/*
 * Turns calls on the share, upgrade, adjust and push facades into named bridge calls with a JSON
 * parameter. An outcome comes back in one of two ways: as the answer to the call, through the
 * handler given to `Call`, or as a separate event, for which a handler is registered with `Listen`
 * before the call goes out. In both cases `Handle` builds the handler, which reads the JSON into a
 * record and passes it to the caller's callback. The facades keep no state here, and each
 * constructor sends its module's init call.
 */
#include "game/sdk/quillon/ModuleFacades.h"

#include "engine/types/Members.h"
#include "game/sdk/bridge/Gantrel.h"
#include "game/sdk/quillon/QLGTCallbackHandler.h"
#include "game/sdk/quillon/SDKMethodName.h"

using namespace GantrelLib;

namespace Quillon {

namespace {

/// The share module takes no `null`: a text that is none goes as an empty one.
void Share(const String& method, const String& event, const JsonObject& data, const Reply<QLShareResult>& callback) {
    // The loop walks a copy because `Set` writes to `data` itself on the way. A null `imageUrl`,
    // say, reaches the module as an empty text, and its key stays in the object.
    for (const auto& [key, value] : data.Copy())
        if (!value) data.Set(key, "");
    using Handler = QLShareCallbackHandler;
    // The result comes as an event and not as the answer to `Call`, so the listener has to be in
    // place first; an event raised during the call would otherwise find no one.
    Gantrel::Listen(event, Handle(&Handler::shareCallback, &Handler::OnShareContentCallBack, callback));
    // The fields travel one level down, under the key `data`, not at the top of the parameter.
    Gantrel::Call(method, JsonObject{{"data", data}});
}

/// `timing` names the fields of the model that this kind of schedule reads.
void Schedule(const String& method, const Ref<LocalPushModel>& model, const List<String>& timing,
              const Reply<LocalPushResult>& callback) {
    const JsonObject param{{"title", model->title}, {"subTitle", model->subTitle}, {"body", model->body}};
    // Each name serves twice, as the model's field looked up by reflection and as the JSON key. It
    // must be spelled exactly as in `LocalPushModel`, since the found field is used without a
    // test: renaming a field there breaks this at run time, not at compile time.
    for (const String& field : timing) param.Add(field, model->GetType().FindField(field)->Get(model));
    param.Add("identifier", model->identifier.Str());
    using Handler = PushCallbackHandler;
    // Here the handler belongs to the call, so no event is listened for.
    Gantrel::Call(method, param, Handle(&Handler::localPushResult, &Handler::OnLocalPushCallBack, callback));
}

} // namespace

ShareSDK::ShareSDK() {
    Gantrel::Call(SDKShareMethodName::SDKInit);
}

void ShareSDK::SdkSetNeedUsePanel(bool need, const String& panelId) {
    Gantrel::Call(SDKShareMethodName::SDKNeedUsePanel, JsonObject{{"need", need}, {"panelId", panelId}});
}

void ShareSDK::SdkShareContent(const String& title, const String& desc, const String& imagePath,
                               const String& thumbImagePath, const String& imageUrl, const String& webPageUrl,
                               const String& videoUrl, const String& videoPath, QLShareContentType contentType,
                               QLUGShareSource shareSource, const Reply<QLShareResult>& callback,
                               const String& zibUniqueId, const String& zibHashtag, const String& zibExtraJson) {
    const JsonObject data{{"title", title},
                          {"desc", desc},
                          {"imagePath", imagePath},
                          {"thumbImagePath", thumbImagePath},
                          {"imageUrl", imageUrl},
                          {"webPageUrl", webPageUrl},
                          {"videoUrl", videoUrl},
                          {"videoPath", videoPath},
                          {"contentType", contentType},
                          {"shareSource", shareSource},
                          {"zibUniqueId", zibUniqueId},
                          {"zibHashtag", zibHashtag},
                          {"zibExtraJson", zibExtraJson}};
    // The two names must belong together: the first is the method called, the second the event
    // that brings its result.
    Share(SDKShareMethodName::SDKShareContent, SDKShareResultName::SDKShareContentResult, data, callback);
}

bool ShareSDK::SdkShareBehindEnable() {
    const Any value = Gantrel::CallSync(SDKShareMethodName::SDKShareBehindEnable, JsonObject());
    // No answer counts as a refusal: the test for a value comes first, so `To<bool>` is not tried
    // on none.
    return value && value.To<bool>();
}

void ShareSDK::SdkShareContentBehind(const String& videoUrl, const String& videoPath,
                                     const Reply<QLShareResult>& callback, const String& title,
                                     const String& zibHashtag, const String& zibExtraJson, bool withAnchor) {
    const JsonObject data{{"title", title},           {"videoUrl", videoUrl},         {"videoPath", videoPath},
                          {"zibHashtag", zibHashtag}, {"zibExtraJson", zibExtraJson}, {"withAnchor", withAnchor}};
    Share(SDKShareMethodName::SDKShareContentBehind, SDKShareResultName::SDKShareContentBehindResult, data, callback);
}

BaseUpgradeSDK::BaseUpgradeSDK() {
    Gantrel::Call(UpgradeMethodName::Init);
}

void BaseUpgradeSDK::CheckForceUpgrade(const Reply<CheckUpgradeResult>& callBack, bool withUI) {
    using Handler = UpgradeCallbackHandler;
    // The answer to this very call fills `checkUpgradeCallback`; the download below reports by
    // event instead.
    Gantrel::Call(UpgradeMethodName::CheckUpgrade, JsonObject{{"withUI", withUI}},
                  Handle(&Handler::checkUpgradeCallback, &Handler::OnCheckUpgradeCallback, callBack));
}

void BaseUpgradeSDK::StartCustomUpgrade(const Reply<DownloadUpdateResult>& callBack) {
    using Handler = UpgradeCallbackHandler;
    // Registered before the start, so that the first download report already finds its listener.
    // The call itself carries no handler, and `callBack` hears only through this event.
    Gantrel::Listen(UpgradeDownloading,
                    Handle(&Handler::downloadUpgradeCallback, &Handler::OnUpgradeDownloadCallback, callBack));
    Gantrel::Call(UpgradeMethodName::StartCustomUpgrade);
}

void BaseUpgradeSDK::CancelCustomUpgrade() {
    Gantrel::Call(UpgradeMethodName::CancelCustomUpgrade);
}

BaseAdjustSDK::BaseAdjustSDK() {
    Gantrel::Call(AdjustMethodName::Init);
}

void BaseAdjustSDK::sendAnalyticsEvent(const String& customEvent, const Any& customParams) {
    Gantrel::CallSync(AdjustMethodName::SendAnalyticsEvent,
                      JsonObject{{"event", customEvent}, {"params", customParams}});
}

void BaseAdjustSDK::sendPayAnalyticsEvent(const String& customEvent, float value, const String& currency) {
    // A float widened to double keeps its rounding: 0.99f goes out as about 0.9900000095, not as
    // 0.99.
    Gantrel::CallSync(AdjustMethodName::SendPayAnalyticsEvent,
                      JsonObject{{"event", customEvent}, {"value", double(value)}, {"currency", currency}});
}

BasePushSDK::BasePushSDK() {
    Gantrel::Call(PushMethodName::Init);
}

void BasePushSDK::SDKAddLocalPushCountdownOnce(const Ref<LocalPushModel>& model,
                                               const Reply<LocalPushResult>& callback) {
    Schedule(PushMethodName::LocalPushCountdownOnce, model, {"timeInterval"}, callback);
}

void BasePushSDK::SDKAddLocalPushCountdownRepeat(const Ref<LocalPushModel>& model,
                                                 const Reply<LocalPushResult>& callback) {
    Schedule(PushMethodName::LocalPushCountdownRepeat, model, {"timeInterval"}, callback);
}

void BasePushSDK::SDKAddLocalPushTimingOnce(const Ref<LocalPushModel>& model, const Reply<LocalPushResult>& callback) {
    Schedule(PushMethodName::LocalPushTimingOnce, model, {"year", "month", "day", "hour", "minute", "second"},
             callback);
}

void BasePushSDK::SDKAddLocalPushTimingRepeatDay(const Ref<LocalPushModel>& model,
                                                 const Reply<LocalPushResult>& callback) {
    // No date is sent, only the time of day; the weekly kind below adds `weekday` to these three.
    Schedule(PushMethodName::LocalPushTimingRepeatDay, model, {"hour", "minute", "second"}, callback);
}

void BasePushSDK::SDKAddLocalPushTimingRepeatWeek(const Ref<LocalPushModel>& model,
                                                  const Reply<LocalPushResult>& callback) {
    Schedule(PushMethodName::LocalPushTimingRepeatWeek, model, {"weekday", "hour", "minute", "second"}, callback);
}

void BasePushSDK::SDKAddLocalPushTimingRepeatMonth(const Ref<LocalPushModel>& model,
                                                   const Reply<LocalPushResult>& callback) {
    // The longest list: `week`, `weekday`, `year` and `month` go out beside `day`, with whatever
    // the model holds in them.
    Schedule(PushMethodName::LocalPushTimingRepeatMonth, model,
             {"day", "week", "weekday", "hour", "minute", "second", "year", "month"}, callback);
}

void BasePushSDK::SDKRemoveLocalPush(const String& identifier) {
    Gantrel::Call(PushMethodName::LocalPushRemoveIdentifier, JsonObject{{"identifier", identifier}});
}

} // namespace Quillon
