/*
 * Moves the lobby's panels between two sets of positions recorded at start, and decides whether
 * the survey button is shown. Messages and the screen stack's own show and hide lead to the same
 * ShowImpl and HideImpl. When the lobby has been shown outside a tutorial, it sends itself a
 * message to refresh the surveys. Choosing a background works crosswise: that screen's arrival
 * hides the panels, and its departure brings them back.
 */
#include "game/ui/directions/UIDirection_Lobby.h"

#include "engine/device/Device.h"
#include "engine/scene/GameObject.h"
#include "game/core/SaveManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/sdk/GameNimblaMgr.h"
#include "game/sdk/GameNimblaSurveyInfo.h"
#include "game/ui/directions/SimpleDirections.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

// Sets positions outright, so repeating a show or hide leaves the panels where they are and does
// not push them further.
void Place(const Map<Ref<Transform>, Vector2>& positions) {
    for (const auto& [panel, position] : positions)
        if (panel) panel->SetAnchoredPosition(position);
}

// A missing answer, an error code, missing data or an empty survey list all count as nothing
// unfinished, which keeps the button hidden.
int CountUnfinished(const Ref<GameNimblaSurveyInfoWrap>& answer) {
    if (!answer || answer->ec != 0 || !answer->data || answer->data->survey_info.IsEmpty()) return 0;
    return answer->data->unfinished_count;
}

} // namespace

void UIDirection_Lobby::AwakeImpl() {
    UIDirection_Base::AwakeImpl();
    AddPanel(TopLeft, {0, 1});
    AddPanel(TopRight, {0, 1});
    AddPanel(Right, {1, 0});
    AddPanel(Left, {-1, 0});
    AddPanel(BottomLeft, {-1, 0});
    ShowSurveyButton(false);
}

// Must run while the panel is still in its designed place, as both positions derive from it. A
// Left panel at x 50 gets the hidden x 50 - 1000 = -950, with y unchanged.
void UIDirection_Lobby::AddPanel(const Ref<Transform>& panel, Vector2 wayOut) {
    _originPositions.Set(panel, panel->GetAnchoredPosition());
    _hidePositions.Set(panel, panel->GetAnchoredPosition() + wayOut * HideSpace);
}

void UIDirection_Lobby::AddMessageListener() {
    UIDirection_Base::AddMessageListener();
    AddListener({Event_UI_Showed, Call_Lobby_ShowUI, Call_Lobby_HideUI, Event_LobbyChange_Show, Event_LobbyChange_Hide,
                 Call_Lobby_ShowUIAndMove, Call_Lobby_HideUIAndMove, Call_Lobby_ShowUIAndRefreshWenJuan});
}

void UIDirection_Lobby::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIDirection_Base::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_UI_Showed:
        // The event reports any screen by name, so the others are filtered out here.
        if (data.ToString() == WindowUIName::Lobby && !TutorialDataManager::Instance()->IsTutorialPlay)
            SendMessage(Call_Lobby_ShowUIAndRefreshWenJuan);
        break;
    case Call_Lobby_ShowUI:
    case Call_Lobby_ShowUIAndMove:
    // These come from messages, with no caller waiting for the end, so there is no callback to
    // pass.
    case Event_LobbyChange_Hide: return ShowImpl(nullptr);
    case Call_Lobby_HideUI:
    case Call_Lobby_HideUIAndMove:
    case Event_LobbyChange_Show: return HideImpl(nullptr);
    case Call_Lobby_ShowUIAndRefreshWenJuan: return RefreshWenJuan();
    default: break;
    }
}

void UIDirection_Lobby::ShowImpl(const Callback<void()>& callback) {
    MoveIn();
    CallBackNextFrame(this, callback);
}

void UIDirection_Lobby::HideImpl(const Callback<void()>& callback) {
    MoveOut();
    for (const Ref<GameObject>& object : HideWhenDeactiveObjects)
        if (object) object->SetActive(false);
    CallBackNextFrame(this, callback);
}

void UIDirection_Lobby::MoveIn() {
    Place(_originPositions);
}

void UIDirection_Lobby::MoveOut() {
    Place(_hidePositions);
}

void UIDirection_Lobby::RefreshWenJuan() {
    // A covered lobby asks when it is next shown.
    if (!Device::IsMobile() || !GetGameObject()->IsActiveInTree()) return;
    // The handle lets one refresh run at a time; the task clears it at its end so that the next
    // can start.
    if (crRefreshWenJuan.IsRunning()) return Log::Info("RefreshWenJuan: crRefreshWenJuan != null");
    Log::Info("RefreshWenJuan");
    crRefreshWenJuan = Start(CRDoRefreshWenJuan(false));
}

Task UIDirection_Lobby::CRDoRefreshWenJuan(bool bForceOpen) {
    // A saved count of 0 opens a survey by itself; from 1 on, only `bForceOpen` does.
    const bool autoOpen = bForceOpen || SaveManager::GetInt(SaveManager::Key::WenJuanOpenCount) < 1;
    const List<Ref<GameNimblaSurveyInfoWrap>> answers;
    co_await GameNimblaMgr::GetWenJuan(answers, autoOpen);

    // The survey that opens by itself is not counted as waiting. With one unfinished, the button
    // stays hidden after an automatic opening but shows otherwise; with two it shows either way.
    const int opened = autoOpen ? 1 : 0;
    ShowSurveyButton(!answers.IsEmpty() && CountUnfinished(answers.First()) > opened);
    crRefreshWenJuan = {};
}

Task UIDirection_Lobby::CRClearRefreshWenJuan() {
    co_await Seconds(30);
    crRefreshWenJuan = {};
}

void UIDirection_Lobby::ShowSurveyButton(bool shown) {
    btnWenJuanRoot->SetActive(shown);
    btnWenJuanNew->SetActive(shown);
}

void UIDirection_Lobby::onClickWenJuan() {
    Log::Info("onClickWenJuan");
    // Goes straight to the task, so neither the test for a mobile device nor a refresh under way
    // holds a click back.
    Start(CRDoRefreshWenJuan(true));
}

void UIDirection_Lobby::onCallbackGetWenJuan() {
    Log::Info("onCallbackGetWenJuan");
}

void UIDirection_Lobby::onClickEventShiLian() {
    Log::Info("onClickEventShiLian");
    // Set before the message is sent, so that the tab is already chosen when the events screen
    // opens.
    s_TargetTag = Data_EventBase::EventTag::Attendance_Newbie;
    SendMessage(Call_Event_Show);
}

void UIDirection_LobbyChange::ShowImpl(const Callback<void()>& callback) {
    // Sent ahead of the base class's work, so the lobby is told to clear its panels before this
    // screen's own entrance begins.
    SendMessage(Event_LobbyChange_Show);
    UIDirection_Base::ShowImpl(callback);
}

void UIDirection_LobbyChange::HideImpl(const Callback<void()>& callback) {
    SendMessage(Event_LobbyChange_Hide);
    UIDirection_Base::HideImpl(callback);
}
