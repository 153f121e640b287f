/*
 * Flips the profile between its two pages and handles the clicks of the buttons around it. A tab
 * button does not touch the pages: it sends Event_UserInfo_ChangedTap, and the listening
 * UIUserInfoTab passes the tap to ChangeTap, which shows the page, swaps the button images and
 * reports the visit. The other buttons open dialogs or screens, or copy the player's id.
 */
#include "game/screens/profile/UIUserInfoTab.h"

#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/net/packets/MissionPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Page = GameAnalyticsManager::Event2;

void ReportVisit(Page page) {
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::AccountPop, page, "");
}

} // namespace

void UIUserInfoTab::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_UserInfo_ChangedTap);
}

void UIUserInfoTab::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Data that holds no Tap falls back to the current one, which ChangeTap then ignores.
    if (msgID == Event_UserInfo_ChangedTap) ChangeTap(data.As<Tap>().value_or(_currentTap));
}

void UIUserInfoTab::SetUserData(const Ref<Data_User>&) {
    ChangeTap(Tap::Profile);
}

void UIUserInfoTab::OnFirstFrame() {
    SendMessage(Event_UserInfo_ChangedTap, Tap::Profile);
}

void UIUserInfoTab::ChangeTap(Tap tap) {
    // Stores the new tap and compares the old one in one step. SetUserData and OnFirstFrame both
    // ask for Profile, and this keeps the second from reporting the visit again.
    if (std::exchange(_currentTap, tap) == tap) return;
    for (int index = 0; index < TapWindowList.Count(); ++index) {
        // Profile is 1 and so picks page 0; History is 2 and picks page 1.
        const bool chosen = index == int(tap) - 1;
        if (TapWindowList[index]) TapWindowList[index]->SetActive(chosen);
        Button[index]->Sprite = ButtonImage[chosen ? 0 : 1];
    }
    ReportVisit(tap == Tap::Profile ? Page::Profile : Page::History);
}

void UIUserInfoTab::OnClickTap(int) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_tab);
}

void UIUserInfo_Button_Tab::OnClickImpl() {
    SendMessage(Event_UserInfo_ChangedTap, Index);
}

void UIUserInfo_Button_ChangeGreeting::OnClickImpl() {
    const auto request = New<Msg_Popup>();
    request->Text = _userData->Message;
    SendMessageImmediate(Call_Popup_ShowDialog_GreetingChange, request);
}

void UIUserInfo_Button_Collection::OnClickImpl() {
    ReportVisit(Page::HistoryBook);
    OpenScreen(WindowUIName::Collection);
}

void UIUserInfo_Button_CopyGameID::OnClickImpl() {
    // The label only decides whether the button works; the copied id comes from the player's data.
    if (!gameId) return;
    Device::SetClipboard(_userData->UserId());
    ShowToast(TextManager::GetText("ui_copied_game_id"));
}

void UIUserInfo_Button_RewardPower::OnClickImpl() {
    // The packet request goes along with the opening, and UIRank_RankInfo refreshes itself on an
    // answer with the Achievements id.
    OpenPopup(WindowUIName::RankBoard, {{Request_Net_Packet, New<Network::Packet_Achievements>()}});
}
