/*
 * Follows the tab, page and rune chosen elsewhere by listening to their messages, and acts on them
 * when a study, an auto study or a page reward is asked for. A study is checked against the
 * player's gold and materials before it is sent. Studies by hand and reward claims share one
 * pending request, and the other views learn of a study's start or failure by message.
 */
#include "game/screens/workshop/runes/UIWorkshopAffiliationWindow.h"

#include "game/core/TextManager.h"
#include "game/net/packets/WorkshopPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliation_AutoStudy_Window.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/CostLabels.h"

using enum MessageID;

Ref<Network::Packet_HouseRunes> UIWorkshopAffiliationWindow::MakeStudyPacket(const Ref<Data_Affiliation_Rune>& rune) {
    const auto analytics = GameAnalyticsManager::Instance();
    // These fields hold one rune at a time, so the next call replaces it. Call this for the study
    // about to be sent, not ahead of time.
    analytics->LabRuneID = rune->TableDataID();
    analytics->LabRuneAffiliation = rune->Affiliation;
    analytics->LabRunePage = rune->Page;
    return New<Network::Packet_HouseRunes>(rune->TableDataID());
}

void UIWorkshopAffiliationWindow::AwakeImpl() {
    UIBase::AwakeImpl();
    // Opens the first tab as if it were tapped, so all listeners start from the same affiliation.
    // The page info answers with UpdatedPage, which sets _currentPage here.
    SendMessage(Event_Workshop_Affiliation_Click_Tap, Type_Affiliation::Rosemary);
}

void UIWorkshopAffiliationWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Workshop_Affiliation_Click_Tap, Event_Workshop_Affiliation_Click_Rune,
                 Event_Workshop_Affiliation_Click_CloseSelectionInfo, Event_Workshop_Affiliation_UpdatedPage,
                 Event_Workshop_Affiliation_Click_Study, Event_Workshop_Affiliation_Click_AutoStudy,
                 Event_Workshop_Affiliation_Click_Reward, Event_Workshop_Affiliation_AutoStudy_StudyStart,
                 Event_Workshop_Affiliation_AutoStudy_StudyEnd});
}

void UIWorkshopAffiliationWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Workshop_Affiliation_Click_Tap:
        _currentAffilation = data.As<Type_Affiliation>().value_or(_currentAffilation);
        // A new tab also drops the rune, which belongs to the former affiliation.
        [[fallthrough]];
    case Event_Workshop_Affiliation_Click_CloseSelectionInfo: _currentRune = nullptr; break;
    case Event_Workshop_Affiliation_Click_Rune: _currentRune = data.As<Data_Affiliation_Rune>(); break;
    case Event_Workshop_Affiliation_UpdatedPage: _currentPage = data.As<int>().value_or(0); break;
    case Event_Workshop_Affiliation_Click_Study: return Study();
    case Event_Workshop_Affiliation_Click_AutoStudy: return OpenAutoStudy();
    case Event_Workshop_Affiliation_Click_Reward: return ClaimPageReward();
    case Event_Workshop_Affiliation_AutoStudy_StudyStart: _autoStudy = true; break;
    case Event_Workshop_Affiliation_AutoStudy_StudyEnd: _autoStudy = false; break;
    default: break;
    }
}

void UIWorkshopAffiliationWindow::Study() {
    // Does nothing while a study or a claim is still open, so a double tap sends one request.
    // During auto study, studies by hand are shut out as well.
    if (_request->IsOpen() || _autoStudy || !_currentRune) return;
    // The first shortage ends the method, so nothing is sent and StudyBegin is not announced.
    if (_userData->Gold < _currentRune->UpgardeGold()) return SendMessageImmediate(Call_Popup_ShowDialog_LackGold);
    if (!CheckMaterial(*_userData, _currentRune->UpgardeMaterial1ID(), _currentRune->UpgardeMaterial1Count())) return;
    if (!CheckMaterial(*_userData, _currentRune->UpgardeMaterial2ID(), _currentRune->UpgardeMaterial2Count())) return;

    // Only failure is handled here: StudyError lowers _studying in the rune view, which would
    // otherwise go on holding back its redraws.
    _request->Send(MakeStudyPacket(_currentRune), nullptr,
                   Callback(this, [this] { SendMessage(Event_Workshop_Affiliation_StudyError); }));
    // Raises _studying in the rune view, so that it keeps the old level on show until the outcome
    // has been presented.
    SendMessageImmediate(Event_Workshop_Affiliation_StudyBegin);
}

void UIWorkshopAffiliationWindow::OpenAutoStudy() {
    if (!_currentRune) return;
    if (_currentRune->IsMaxLevel())
        return ShowToast(TextManager::GetText("ui_lab_rune_max_level_notice"), Timing::AtOnce);
    // The popup gets its rune by this message, as it is opened by name only.
    OpenPopup(UIWorkshopAffiliation_AutoStudy_Window::ScreenName,
              {{Event_Workshop_Affiliation_AutoStudy_Set, _currentRune}});
}

void UIWorkshopAffiliationWindow::ClaimPageReward() {
    const auto packet = New<Network::Packet_HouseReward>();
    packet->Request->faction = int(_currentAffilation);
    // Taken at the moment of the tap, so turning the page later does not change what is claimed.
    packet->Request->page = _currentPage;
    // The callback holds the packet, which keeps it alive until the answer is there to be read
    // from it.
    _request->Send(packet, Callback(this, [packet] { ShowRewards(packet->Response->rewards, true, Timing::AtOnce); }));
}
