/*
 * Holds what the native side answers about the device and the SDK's own state: start, exit,
 * permissions, privacy, battery, headset and location. They are plain records with defaults, and
 * code that gets one should ask `IsSuccess` before it reads the rest, since a default looks like a
 * real value.
 */
#pragma once

#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

class QLLocationModel : public Object {
public:
    String country = "";
    String countryAsci = "";
    String countryCode = "";
    String administrativeArea = "";
    String administrativeAreaAsci = "";
    String city = "";
    String cityAsci = "";
    String district = "";
    String districtAsci = "";
    double latitude = 0;
    double longitude = 0;
    int64_t countryGeoNameId = 0;
    int64_t administrativeAreaGeoNameId = 0;
    int64_t cityGeoNameId = 0;
    int64_t districtGeoNameId = 0;
    bool isDisputed = false;

    String ToString() const override;
};

// `IsSuccess` looks at `code` alone; `success` and `errorCode` here are separate fields that it
// does not consult.
class InitResultRet : public CallbackResult {
public:
    int success = 0;
    int errorCode = 0;
    String errorMessage;
};

class ExitResult : public CallbackResult {
public:
    bool isExit = false;

    String ToString() const override;
};

class OnExitResult : public CallbackResult {
public:
    bool hasDialog = false; // the SDK has shown its own

    String ToString() const override;
};

class PermissionRequestResult : public CallbackResult {
public:
    // Starts false, so a failed request and a refused permission look alike until `code` is read.
    bool isAllGranted = false;
    List<String> permissions = nullptr;
    List<int> grantResults = nullptr; // in the order of `permissions`
};

class PrivacyResult : public CallbackResult {
public:
    bool isNeedVerify = false;
    bool verifyResult = false;
};

class QLShowPrivacyResult : public CallbackResult {
public:
    bool hasAgree = false;
};

class ProtocolAddressResult : public CallbackResult {
public:
    String userAgreementUrl;
    String privacyPolicy;

    String ToString() const override;
};

class BatteryInfoCallbackResult : public CallbackResult {
public:
    bool status = false;
};

class HeadsetInfoCallbackResult : public CallbackResult {
public:
    bool status = false;
};

class LocationResult : public CallbackResult {
public:
    Ref<QLLocationModel> Location;

    // The only constructor, so this record can't be made without a location argument. It leaves
    // `code` at 0, and whoever reports a failure has to set the code afterwards.
    explicit LocationResult(const Ref<QLLocationModel>& location) : Location(location) {}
};

} // namespace Quillon
