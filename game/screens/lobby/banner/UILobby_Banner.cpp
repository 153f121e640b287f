/*
 * Runs a carousel of any number of banners on three slots. A build fills two lists that share one
 * index, makes a dot for each banner and gives the slots their pictures. The timer and the
 * player's swipes then both go through one step, which turns the index, reorders the slots and
 * refills just the one that changed sides. That step and the index arithmetic need at least one
 * banner, so their callers check for an empty list first.
 */
#include "game/screens/lobby/banner/UILobby_Banner.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "game/core/Type_Navigation.h"
#include "game/core/messages/Msg_WebImage.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/records/EventRecords.h"
#include "game/player/Data_User.h"

using enum MessageID;

namespace {

constexpr int Centre = 1;
// The pointer's travel, in pixels.
constexpr float LeastSwipe = 50;
constexpr float LongestTap = 5;

} // namespace

void UILobby_BannerImage::SetImage(const Ref<BannerInfo>& info) {
    // Set for sprite banners too, so that a picture still on its way for the slot's former banner
    // no longer matches.
    _url = info->BannerURL;
    Image_Banner->GetGameObject()->SetActive(_url.IsEmpty());
    RawImage_Banner->GetGameObject()->SetActive(!_url.IsEmpty());
    Image_Banner->Sprite = info->BannerSprite;
    if (_url.IsEmpty()) return;

    const auto request = New<Msg_WebImage>();
    request->URL = _url;
    // By the time that the picture comes, the slot may have been given another banner.
    request->CallBack = {this, [this, url = _url](const Ref<Texture>& texture) {
                             if (url == _url) RawImage_Banner->Texture = texture;
                         }};
    SendMessageImmediate(Request_Web_Image, request);
}

void UILobby_BannerNavi::SetOnOff(bool isOn) {
    On->SetActive(isOn);
    Off->SetActive(!isOn);
}

void UILobby_Banner::AwakeImpl() {
    UIBase::AwakeImpl();
    // Recorded before anything moves: entry n belongs to place n, whichever slot stands there
    // later.
    for (const auto& slot : Banners) _listItemPos.Add(slot->GetTransform()->GetLocalPosition().x);
}

void UILobby_Banner::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

void UILobby_Banner::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // The packet's type is the filter; all other messages and packets give null here.
    if (const auto packet = data.As<Network::Packet_Notices>()) Build(packet->Response->notices);
}

void UILobby_Banner::SetUserData(const Ref<Data_User>&) {
    // Shows the built-in banners alone until a notices packet arrives and builds the list afresh.
    Build({});
}

void UILobby_Banner::Build(const List<Ref<Network::NoticeInfo>>& notices) {
    _listBanner.Clear();
    _listBannerInfo.Clear();
    for (int index = IsNewcomer() ? 0 : 1; index < Sprites_Banner.Count(); ++index)
        AddBanner(Sprites_Banner[index], nullptr, int(Type_Navigation::Event));
    for (const Ref<Network::NoticeInfo>& notice : notices)
        if (!notice->image_url.IsEmpty()) AddBanner(nullptr, notice->image_url, notice->game_link);
    _curIndex = 0;
    LayOut();
}

void UILobby_Banner::AddBanner(const Ref<Sprite>& sprite, const String& url, int naviID) {
    // Both lists grow together, so that one index finds a banner's picture and its destination.
    _listBannerInfo.Add(New<UILobby_BannerImage::BannerInfo>());
    _listBannerInfo.Last()->BannerSprite = sprite;
    _listBannerInfo.Last()->BannerURL = url;
    _listBanner.Add(New<BannerInfo>());
    _listBanner.Last()->NaviID = naviID;
}

bool UILobby_Banner::IsNewcomer() const {
    const auto attendance = _userData ? _userData->AttendanceInfo : nullptr;
    // With seven rewards, day 6 still counts as a newcomer and day 7 does not.
    return attendance && attendance->newbie_attendance_info &&
           attendance->period_attendance_day < attendance->newbie_attendance_info->rewards.Count();
}

void UILobby_Banner::LayOut() {
    _listNavi.Clear();
    LayOutNavi->GetGameObject()->DestroyChildren();
    for (int index = 0; index < _listBanner.Count(); ++index) {
        _listNavi.Add(Instantiate<UILobby_BannerNavi>(Navi, LayOutNavi->GetGameObject()));
        _listNavi.Last()->SetOnOff(index == _curIndex);
    }
    // Without banners `IndexAt` would divide by zero.
    if (_listBanner.IsEmpty()) return;
    // With four banners and the first current, the slots get 3, 0 and 1. A single banner fills all
    // three.
    for (int slot = 0; slot < Banners.Count(); ++slot) Banners[slot]->SetImage(_listBannerInfo[IndexAt(slot - Centre)]);
}

int UILobby_Banner::IndexAt(int offset) const {
    // Adding the count keeps a step back from 0 from going negative: (0 - 1 + 4) % 4 is 3.
    return (_curIndex + offset + _listBanner.Count()) % _listBanner.Count();
}

void UILobby_Banner::OnFrame() {
    _deltaTime += Time::GetDelta();
    if (_deltaTime >= _moveTime && !_listBanner.IsEmpty()) Move(1);
}

// Takes 1 or -1 only, since the step also picks the slots to take from and to insert at.
void UILobby_Banner::Move(int step) {
    _listNavi[_curIndex]->SetOnOff(false);
    _curIndex = IndexAt(step);
    _listNavi[_curIndex]->SetOnOff(true);
    // A swipe restarts the wait as well, so the banner it brings stays its full time.
    _deltaTime = 0;

    // The slot that falls off one end jumps to the other, and the two others slide.
    const Ref<UILobby_BannerImage> jumping = Banners[Centre - step];
    Banners.RemoveAt(Centre - step);
    // With step 1 the left slot goes to the right end and the others each drop one place; with -1
    // it is the reverse.
    Banners.Insert(Centre + step, jumping);
    for (int slot = 0; slot < Banners.Count(); ++slot) {
        const Ref<Transform> transform = Banners[slot]->GetTransform();
        // A slide left over from a quick earlier move would otherwise keep pulling the slot to its
        // former place.
        Tween::StopAllOf(transform);
        if (Banners[slot] == jumping) transform->SetLocalPosition({_listItemPos[slot], 0, 0});
        else Tween::MoveLocalX(transform, _listItemPos[slot], _bannerMoveTime);
    }
    // The two sliding slots already hold the right pictures. This one now stands on the side of
    // the step and needs the banner beyond the new centre.
    jumping->SetImage(_listBannerInfo[IndexAt(step)]);
}

void UILobby_Banner::OnClickDown(const PointerEvent& event) {
    _clickedPos = event.position;
}

void UILobby_Banner::OnClickUp(const PointerEvent& event) {
    if (_listBanner.IsEmpty() || event.cancelled) return;
    const float travel = event.position.x - _clickedPos.x;
    // Dragging to the right brings the previous banner. A travel of 50 is already a swipe, one of
    // 5 still a tap, and anything between does nothing.
    if (std::abs(travel) >= LeastSwipe) return Move(travel > 0 ? -1 : 1);
    if (std::abs(travel) > LongestTap) return;
    SendMessage(Call_Corvane_Event, "open_small_banner");
    SendMessage(Call_Navigation_Goto, _listBanner[_curIndex]->NaviID);
}
