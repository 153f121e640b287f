/*
 * Turns answers into text and tells success from failure. Each override of a `CallbackResult`
 * passes its extra fields to one helper, which sets them after the code and message. A record
 * without an override keeps the base text, so a login's token stays out of it. `QLLocationModel`
 * and `Result` are no `CallbackResult` and build their own text.
 */
#include "game/sdk/quillon/records/CallbackResult.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/types/Members.h"
#include "game/sdk/quillon/records/AccountResults.h"
#include "game/sdk/quillon/records/DeviceResults.h"

namespace Quillon {

namespace {

// The doubled brace is an escape for a single one in `Format`; the closing brace is added outside
// it and needs none. A `BindIndependentResult` with code 0, message ok and type 2 gives {code=0,
// message='ok', type='2'}.
String Describe(const CallbackResult& answer, const Map<String, Any>& more) {
    String text = Format("{{code={0}, message='{1}'", answer.code, answer.message);
    for (const auto& [name, value] : more) text += Format(", {0}='{1}'", name, value);
    return text + "}";
}

} // namespace

// Both `TimedOut` and `Unreadable` count as failures here. A record whose code was not set counts
// as a success, unless its constructor chose another code.
bool CallbackResult::IsSuccess() const {
    return code == 0;
}

String CallbackResult::ToString() const {
    return Describe(*this, {});
}

String BindIndependentResult::ToString() const {
    return Describe(*this, {{"type", type}});
}

String RealNameAuthRet::ToString() const {
    return Describe(*this,
                    {{"RealNameAuthLevel", authLevel}, {"age", age}, {"anti_addiction_tips", anti_addiction_tips}});
}

String RealNameResultRet::ToString() const {
    return Describe(*this, {{"has_realname", hasRealName}, {"age", age}});
}

String VerifiedResult::ToString() const {
    return Describe(*this, {{"isVerified", isVerified}, {"realName", realName}, {"identityNumber", identityNumber}});
}

String ExitResult::ToString() const {
    return Describe(*this, {{"isExit", isExit}});
}

String OnExitResult::ToString() const {
    return Describe(*this, {{"hasDialog", hasDialog}});
}

String ProtocolAddressResult::ToString() const {
    return Describe(*this, {{"userAgreementUrl", userAgreementUrl}, {"privacyPolicy", privacyPolicy}});
}

// Reads the fields by name through reflection, so each name here must match a member exactly: a
// renamed member breaks this at run time, not when compiling. A new member stays out of the text
// until it is listed.
String QLLocationModel::ToString() const {
    const List<String> parts;
    for (const char* name :
         {"country", "countryCode", "administrativeArea", "city", "administrativeAreaAsci", "cityAsci", "district",
          "countryAsci", "districtAsci", "latitude", "longitude", "cityGeoNameId", "countryGeoNameId",
          "districtGeoNameId", "administrativeAreaGeoNameId", "isDisputed"})
        parts.Add(Format("{0}= {1}", name, GetType().FindField(name)->Get(this)));
    return "{" + Strings::Join(parts, ", ") + "}";
}

Result::Result(ErrorCode errorCode, const String& message) : Error(errorCode), Message(message) {}

Result::Result(ErrorCode errorCode, int extraCode1, int64_t extraCode2, const String& message,
               const String& extraMessage, const String& extraInfo)
    : Error(errorCode), ExtraCode1(extraCode1), ExtraCode2(extraCode2), Message(message), ExtraMessage(extraMessage),
      ExtraInfo(extraInfo) {}

bool Result::IsSuccess() const {
    return Error == ErrorCode::Success;
}

String Result::ToString() const {
    return Format("ErrorCode:{0}, Message:{1}, ExtraCode1:{2}, ExtraCode2:{3}, ExtraMessage:{4}, ExtraInfo:{5} ", Error,
                  Message, ExtraCode1, ExtraCode2, ExtraMessage, ExtraInfo);
}

} // namespace Quillon
