#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/PointerHandler.h"
#include "game/ui/base/UIBase.h"

class Image;
class RawImage;
class Sprite;

namespace Network {
class NoticeInfo;
}

/// One of the carousel's three slots.
class UILobby_BannerImage : public MessageListener {
public:
    class BannerInfo : public Object {
    public:
        String BannerURL; // of a picture on the web; without one the sprite is shown
        Ref<Sprite> BannerSprite;
    };

    Ref<Image> Image_Banner;
    Ref<RawImage> RawImage_Banner;

    void SetImage(const Ref<BannerInfo>& info);

private:
    String _url;
};

/// The dot of one banner.
class UILobby_BannerNavi : public MessageListener {
public:
    Ref<GameObject> On;
    Ref<GameObject> Off;

    void SetOnOff(bool isOn);
};

/// The lobby's carousel: the built-in banners, then those of the notices that have a picture.
class UILobby_Banner : public UIBase {
public:
    class BannerInfo : public Object {
    public:
        int NaviID = 0; // a `Type_Navigation`
    };

    static constexpr float _moveTime = 5; // seconds for which a banner stays
    static constexpr float _bannerMoveTime = 0.2f;

    Ref<Transform> LayOutNavi;
    Template Navi;
    Ref<GameObject> Banner;
    List<Ref<Sprite>> Sprites_Banner;       // the first is for newcomers only
    List<Ref<UILobby_BannerImage>> Banners; // left, centre, right; they change places as they move

    void OnClickDown(const PointerEvent& event);
    void OnClickUp(const PointerEvent& event);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnFrame() override;

private:
    void Build(const List<Ref<Network::NoticeInfo>>& notices);
    void AddBanner(const Ref<Sprite>& sprite, const String& url, int naviID);
    bool IsNewcomer() const;
    void LayOut();
    /// The index so many banners on from the one in the centre, round and round.
    int IndexAt(int offset) const;
    /// To the next banner with 1, to the previous with -1.
    void Move(int step);

    int _curIndex = 0;
    float _deltaTime = 0; // since the last move
    Vector2 _clickedPos;
    List<Ref<UILobby_BannerNavi>> _listNavi;
    List<Ref<BannerInfo>> _listBanner;
    List<Ref<UILobby_BannerImage::BannerInfo>> _listBannerInfo;
    List<float> _listItemPos;
};
