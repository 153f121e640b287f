/*
 * Declares the records, callbacks and interfaces through which the game asks for bulletins,
 * updates and web pages. For each of the three there is an interface, a service that implements it
 * and a `ServicePoint` that ties the interface to its `ServiceType`. The game fills a config or
 * parameter object and passes it with a callback; the records come back through that callback,
 * next to a `Result`.
 */
#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"
#include "game/sdk/quillon/records/ServerResults.h"

namespace Nimbla {

// What the publisher has to show: bulletins, updates and web pages.

class BulletinConfig : public Object {
public:
    String Language;
    String Region;
    int Scene = 0;
    String ServerId;
    String OpenId;
    String ZoneId;
    String RoleId;
    String ExtraInfo; // a JSON object

    // These three must be given. The ids and the extra info are optional and have to be set before
    // `FetchBulletins`, which reads them during the call.
    BulletinConfig(const String& language, const String& region, int scene)
        : Language(language), Region(region), Scene(scene) {}
};

// Filled by `CopyAs` without a list of renames, so a change to a field name here also concerns
// `ConvertQLBulletinItem`.
class BulletinItem : public Object {
public:
    String BID;
    String Language;
    int Scene = 0;
    String Title;
    String Content;
    String TargetURL;
    int Priority = 0;
    String ImageURL;
    String Encoding;
    String ButtonText;
    int64_t StartTime = 0;
    int64_t ExpireTime = 0;
    int Times = 0;
    String Tab;
    String Extra;
    String ImageInfoJson;
};

// One page of bulletins, filled by hand in `ConvertQLBulletin`; a new field has to be added there
// too.
class BulletinInfo : public Object {
public:
    List<Ref<BulletinItem>> BulletinItems;
    int TotalPage = 0;
    int CurrentPage = 0;
    int PageSize = 0;
    String Filters; // JSON
};

using FetchBulletinsDelegate = ResultCallback<const Ref<BulletinInfo>&>;

class IBulletinService {
public:
    // Virtual, so that deleting a service through its interface also runs the destructor of the
    // implementation.
    virtual ~IBulletinService() = default;
    virtual void FetchBulletins(const Ref<BulletinConfig>& bulletinConfig, const FetchBulletinsDelegate& callback) = 0;
};

class BulletinService : public Object, public IBulletinService, public IService {
public:
    void FetchBulletins(const Ref<BulletinConfig>& bulletinConfig, const FetchBulletinsDelegate& callback) override;
};

class Bulletin : public ServicePoint<IBulletinService, ServiceType::Bulletin> {};

// Conversions apart from the service, static because they need none of its state.
class BulletinInnerTools {
public:
    static int Convert(int ret);
    static Ref<Result> ConvertBulletinRet(const Ref<Quillon::BulletinRet>& ret);
    static Ref<BulletinInfo> ConvertQLBulletin(const Ref<Quillon::QLBulletin>& bulletin);
    static Ref<BulletinItem> ConvertQLBulletinItem(const Ref<Quillon::QLBulletinItem>& item);
};

// Counts from 1, so `APKLink` is 2 and a zero stands for neither link.
enum class UrlType { H5Link = 1, APKLink };
// Counts from 0, unlike its neighbours, so a zero here already means `All`.
enum class UpgradeType { All, BetweenMinVersionAndMaxVersion };
// Runs from 1 to 5; the numbers matter because the SDK's `downloadStatus` is copied into it.
enum class UpgradeDownloadStatus { StartDonwload = 1, Downloading, DownloadSuccess, DownloadFailed, InsufficientSpace };

class UpgradeInfo : public Object {
public:
    bool NeedUpgrade = false;
    String ChannelId;
    String Url;
    String BackupUrl;
    // Zero until filled, which is no named `UrlType`. The type is qualified because the field has
    // the same name.
    Nimbla::UrlType UrlType{};
    String Text;
    String MinVersion;
    String MaxVersion;
    String TargetVersion;
    bool IsForceUpgrade = false;
    // Zero until filled, which reads as `All`; an unfilled record can't be told from a real `All`
    // by this field.
    Nimbla::UpgradeType UpgradeType{};
};

class UpgradeDownloadInfo : public Object {
public:
    // Zero until filled, one below `StartDonwload`, so it names no stage.
    UpgradeDownloadStatus Status{};
    // Both counts have 64 bits, as 32 signed bits would end just under 2 GiB.
    int64_t CurBytes = 0;
    int64_t TotalBytes = 0;
};

using CheckForceUpgradeDelegate = ResultCallback<const Ref<UpgradeInfo>&>;
using DownloadUpdateDelegate = ResultCallback<const Ref<UpgradeDownloadInfo>&>;

class IUpgradeService {
public:
    virtual ~IUpgradeService() = default;
    /// `withUI` lets the SDK show a dialog of its own.
    virtual void CheckForceUpgrade(const CheckForceUpgradeDelegate& checkForceUpgradeDelegate, bool withUI) = 0;
    virtual void StartCustomUpgrade(const DownloadUpdateDelegate& callBack) = 0;
    virtual void CancelCustomUpgrade() = 0;
};

class UpgradeService : public Object, public IUpgradeService, public IService {
public:
    // Sets up the upgrade manager, so it must have run before any of the methods.
    UpgradeService();

    void CheckForceUpgrade(const CheckForceUpgradeDelegate& checkForceUpgradeDelegate, bool withUI) override;
    void StartCustomUpgrade(const DownloadUpdateDelegate& callBack) override;
    void CancelCustomUpgrade() override;
};

class Upgrade : public ServicePoint<IUpgradeService, ServiceType::Upgrade> {};

enum class WebConstants { Autorotate, Landscape, Portrait };

class WebviewParameter : public Object {
public:
    String Title;
    String URL;
    String Source = "";
    // The default 0 is `Autorotate`. As `WebConstants` is a scoped enum, its values need a cast to
    // be stored here: `Portrait` becomes 2.
    int Orientation = 0; // of `WebConstants`

    WebviewParameter(const String& title, const String& url) : Title(title), URL(url) {}
};

using WebviewExitDelegate = ResultCallback<bool>; // whether a page was open

class IWebviewService {
public:
    virtual ~IWebviewService() = default;
    // The callback gets false if `parameter` is null, and that before this call returns.
    virtual void OpenWebviewWithUrl(const Ref<WebviewParameter>& parameter,
                                    const WebviewExitDelegate& webviewExitCallback) = 0;
};

class WebviewService : public Object, public IWebviewService, public IService {
public:
    void OpenWebviewWithUrl(const Ref<WebviewParameter>& parameter,
                            const WebviewExitDelegate& webviewExitCallback) override;
};

class Webview : public ServicePoint<IWebviewService, ServiceType::Webview> {};

class WebviewInnerTools {
public:
    static Ref<Result> ConvertWebviewResult(int error, const String& message);
};

} // namespace Nimbla
