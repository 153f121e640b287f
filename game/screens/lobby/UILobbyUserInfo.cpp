/*
 * Fills the player's card and decides which greeting opens over the lobby. New and updated user
 * data both end in UpdateInfo. Showing the lobby leads to the reward popup or the events, while
 * the notices wait for the server's answer to Packet_Notices. The tutorial and a waiting reward
 * hold back events and notices alike, and a flag in UIStateInfoManager for each of the two limits
 * them to one turn.
 */
#include "game/screens/lobby/UILobbyUserInfo.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/net/packets/MailPackets.h"
#include "game/net/records/UserRecords.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

/// True only the first time that it is asked in a run.
bool TakeTurn(UIStateInfoManager::Key flag) {
    // Asking uses the turn up, so callers test everything that could still refuse before they call
    // this.
    if (UIStateInfoManager::GetInfo(flag).As<bool>().value_or(false)) return false;
    UIStateInfoManager::SetInfo(flag, true);
    return true;
}

// Compares calendar days, not hours: 23:50 and 00:10 twenty minutes later are different days. A
// saved time that cannot be parsed counts as not checked today. ShowNoticePopup writes that time.
bool WereNoticesCheckedToday() {
    const std::optional<DateTime> last = DateTime::Parse(SaveManager::GetString(SaveManager::Key::LastLoginTime));
    return last && last->GetDate() == DateTime::Now().GetDate();
}

} // namespace

void UILobbyUserInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_UI_Showed, Response_Net_Packet});
}

void UILobbyUserInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_UI_Showed && data.As<String>() == WindowUIName::Lobby) OnLobbyShown();
    if (msgID != Response_Net_Packet) return;
    if (const auto packet = data.As<Network::Packet_Notices>()) OnNotices(packet->Response->notices);
}

void UILobbyUserInfo::SetUserData(const Ref<Data_User>& userData) {
    UpdateInfo();
}

void UILobbyUserInfo::UpdateUserData(const Ref<Data_User>& userData) {
    UpdateInfo();
}

void UILobbyUserInfo::UpdateInfo() {
    UserName->SetText(_userData->UserName);
    UserLevel->SetText(std::to_string(_userData->Level));
    ExpBar->SetValue(_userData->ExpRate());
    UserPower->SetText(GameUtil::ToPowerText(_userData->Power()));

    // A player without ranking data gets the icon of grade 0.
    const int grade = _userData->RankingInfo ? _userData->RankingInfo->user_grade : 0;
    AccountRankGradeIcon->Sprite =
        ResourceLoad::GetIcon(GameUtil::GetContentIconName(Type_ContentResources::AccountGrade, grade));
    Subscription->SetActive(!_userData->SubscriptionInfos.IsEmpty());
}

void UILobbyUserInfo::OnLobbyShown() {
    SendMessage(Call_Net_Connect_Lobby);
    if (TutorialDataManager::Instance()->IsTutorialPlay) return;
    // Returns without touching the Event flag, so the events still get their turn at a later
    // showing, once the reward is gone.
    if (HasWelcomeBackReward()) return OpenPopup(WindowUIName::RestReward);
    if (TakeTurn(UIStateInfoManager::Key::Event)) SendMessage(Call_Event_Show);
}

void UILobbyUserInfo::OnNotices(const List<Ref<Network::NoticeInfo>>& notices) {
    // Refilled from each answer, also when the popup is then held back.
    _listNotice.Clear();
    for (const Ref<Network::NoticeInfo>& notice : notices) {
        _listNotice.Add(New<UINoticePopup::NoticeCheck>());
        _listNotice.Last()->NoticeInfo = notice;
    }
    // Stands before TakeTurn, so that a popup held back now does not cost the run its one turn.
    if (TutorialDataManager::Instance()->IsTutorialPlay || HasWelcomeBackReward()) return;
    if (TakeTurn(UIStateInfoManager::Key::Notice)) ShowNoticePopup();
}

void UILobbyUserInfo::ShowNoticePopup() {
    if (_listNotice.IsEmpty()) return;
    // Declined ids last for the day: the first check on a new day deletes them. This has to come
    // before the list is read and before the new time is saved below.
    if (!WereNoticesCheckedToday()) SaveManager::DeleteKey(SaveManager::Key::NoShowNoticeIDs);

    const List<String> declined = SaveManager::GetStringList(SaveManager::Key::NoShowNoticeIDs);
    const auto offered = _listNotice.FindAll([&](const Ref<UINoticePopup::NoticeCheck>& check) {
        const Network::NoticeInfo& notice = *check->NoticeInfo;
        // Offered are notices marked for the popup that have a content address and were not
        // declined.
        return notice.popup && !notice.content_url.IsEmpty() && !declined.Contains(notice._id);
    });
    if (!offered.IsEmpty()) {
        OpenPopup(WindowUIName::NoticePopup);
        SendMessage(Call_Message_Delay, New<Msg_DeliveryData>(Event_Notice_Popup, offered));
    }
    // Saved even if no notice was offered, though an empty list has already returned above.
    SaveManager::SetString(SaveManager::Key::LastLoginTime, DateTime::Now().ToString());
}

bool UILobbyUserInfo::HasWelcomeBackReward() const {
    // Without user data there is no reward to wait for.
    return _userData && _userData->WelcomeBackReward > 0;
}
