#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"
#include "game/sdk/quillon/ModuleFacades.h"

namespace Nimbla {

enum class ShareType { Text = 1, Link, Image, Video };
enum class ShareSource { Panel, Facebook = 8, Messenger, Instagram, WhatsApp, Line, Kakao, Kavrin, Twitter };

/// Something to share, and with which app: `New<LineShare::Text>("Hello")`. On the panel the player chooses.
class ShareData : public Object {
public:
    String Title;
    String Description;
    String WebPageUrl;
    String ImagePath;
    String ImageUrl;
    String VideoPath;
    String VideoUrl;
    String ZibHashtag;
    String ZibExtraJson;
    Nimbla::ShareType ShareType;
    Nimbla::ShareSource ShareSource;

protected:
    ShareData(Nimbla::ShareType type, Nimbla::ShareSource source) : ShareType(type), ShareSource(source) {}
};

// The shapes that the records below are made in.

template <ShareSource Source>
struct TextShare : ShareData {
    explicit TextShare(const String& title) : ShareData(Nimbla::ShareType::Text, Source) { Title = title; }
};

template <ShareSource Source>
struct ShortLinkShare : ShareData {
    ShortLinkShare(const String& title, const String& webPageUrl) : ShareData(Nimbla::ShareType::Link, Source) {
        Title = title;
        WebPageUrl = webPageUrl;
    }
};

template <ShareSource Source>
struct FullLinkShare : ShareData {
    FullLinkShare(const String& title, const String& description, const String& webPageUrl, const String& imageUrl)
        : ShareData(Nimbla::ShareType::Link, Source) {
        Title = title;
        Description = description;
        WebPageUrl = webPageUrl;
        ImageUrl = imageUrl;
    }
};

template <ShareSource Source>
struct ImageShare : ShareData {
    ImageShare(bool usePath, const String& imagePathOrUrl) : ShareData(Nimbla::ShareType::Image, Source) {
        (usePath ? ImagePath : ImageUrl) = imagePathOrUrl;
    }
};

template <ShareSource Source>
struct TitledImageShare : ShareData {
    TitledImageShare(const String& title, bool usePath, const String& imagePathOrUrl)
        : ShareData(Nimbla::ShareType::Image, Source) {
        Title = title;
        (usePath ? ImagePath : ImageUrl) = imagePathOrUrl;
    }
};

template <ShareSource Source>
struct VideoShare : ShareData {
    VideoShare(bool usePath, const String& videoPathOrUrl) : ShareData(Nimbla::ShareType::Video, Source) {
        (usePath ? VideoPath : VideoUrl) = videoPathOrUrl;
    }
};

template <ShareSource Source>
struct TaggedVideoShare : ShareData {
    TaggedVideoShare(bool usePath, const String& videoPathOrUrl, const String& zibHashtag, const String& zibExtraJson)
        : ShareData(Nimbla::ShareType::Video, Source) {
        (usePath ? VideoPath : VideoUrl) = videoPathOrUrl;
        ZibHashtag = zibHashtag;
        ZibExtraJson = zibExtraJson;
    }
};

// clang-format off
struct PanelShare {
    struct Text : TextShare<ShareSource::Panel> { using TextShare::TextShare; };
    struct Link : FullLinkShare<ShareSource::Panel> { using FullLinkShare::FullLinkShare; };
    struct Image : TitledImageShare<ShareSource::Panel> { using TitledImageShare::TitledImageShare; };
    struct Video : TaggedVideoShare<ShareSource::Panel> { using TaggedVideoShare::TaggedVideoShare; };
};

struct FacebookShare {
    struct Link : ShortLinkShare<ShareSource::Facebook> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::Facebook> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Facebook> { using VideoShare::VideoShare; };
};

struct MessengerShare {
    struct Link : FullLinkShare<ShareSource::Messenger> { using FullLinkShare::FullLinkShare; };
    struct Image : ImageShare<ShareSource::Messenger> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Messenger> { using VideoShare::VideoShare; };
};

struct InstagramShare {
    struct Text : TextShare<ShareSource::Instagram> { using TextShare::TextShare; };
    struct Link : ShortLinkShare<ShareSource::Instagram> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::Instagram> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Instagram> { using VideoShare::VideoShare; };
};

struct WhatsAppShare {
    struct Text : TextShare<ShareSource::WhatsApp> { using TextShare::TextShare; };
    struct Link : ShortLinkShare<ShareSource::WhatsApp> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::WhatsApp> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::WhatsApp> { using VideoShare::VideoShare; };
};

struct LineShare {
    struct Text : TextShare<ShareSource::Line> { using TextShare::TextShare; };
    struct Link : ShortLinkShare<ShareSource::Line> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::Line> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Line> { using VideoShare::VideoShare; };
};

struct KakaoShare {
    struct Text : TextShare<ShareSource::Kakao> { using TextShare::TextShare; };
    struct Link : ShortLinkShare<ShareSource::Kakao> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::Kakao> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Kakao> { using VideoShare::VideoShare; };
};

struct KavrinShare {
    struct Video : TaggedVideoShare<ShareSource::Kavrin> { using TaggedVideoShare::TaggedVideoShare; };
};

struct TwitterShare {
    struct Text : TextShare<ShareSource::Twitter> { using TextShare::TextShare; };
    struct Link : ShortLinkShare<ShareSource::Twitter> { using ShortLinkShare::ShortLinkShare; };
    struct Image : ImageShare<ShareSource::Twitter> { using ImageShare::ImageShare; };
    struct Video : VideoShare<ShareSource::Twitter> { using VideoShare::VideoShare; };
};
// clang-format on

using ShareDelegate = ResultCallback<std::optional<ShareSource>>; // the app, if the answer names a known one

class IShareService {
public:
    virtual ~IShareService() = default;
    /// All answers go to the latest callback.
    virtual void Share(const Ref<ShareData>& shareData, const ShareDelegate& callback) = 0;
};

class ShareService : public Object, public IShareService, public IService {
public:
    ShareService();

    void Share(const Ref<ShareData>& shareData, const ShareDelegate& callback) override;
    void HandleShareCallback(const Ref<Quillon::QLShareResult>& answer);

private:
    Ref<Quillon::ShareSDK> _sdk;
    ShareDelegate _shareCallback;
};

class Share : public ServicePoint<IShareService, ServiceType::Share> {};

class ShareInnerTools {
public:
    static Ref<Result> ConvertShareError(const Ref<Quillon::CallbackResult>& answer);
};

} // namespace Nimbla
