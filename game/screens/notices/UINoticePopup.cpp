/*
 * Shows a pile of notice pages and closes them one by one. `UINoticePopup` creates a popup for
 * each notice in the message and takes over the back key; the close button, the daily stop and the
 * back key all end in `CloseTop`. When the last page goes, the back key is released and the screen
 * is popped.
 */
#include "game/screens/notices/UINoticePopup.h"

#include "engine/ui/Button.h"
#include "game/content/audio/Audio.h"
#include "game/core/SaveManager.h"
#include "game/net/records/MailRecords.h"
#include "game/screens/notices/UINotice_UniWeb.h"

using enum MessageID;

void UINoticePopup::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Notice_Popup, Call_Notice_ClosePopup, Event_BackKey_Back});
}

void UINoticePopup::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Notice_Popup: return ShowNotices(data.As<List<Ref<NoticeCheck>>>());
    case Call_Notice_ClosePopup: return CloseTop();
    case Event_BackKey_Back:
        // The message carries the name under which the back key was taken, so presses meant for
        // others are ignored.
        if (data.As<String>() == GetGameObject()->GetName()) CloseTop();
        break;
    default: break;
    }
}

void UINoticePopup::ShowNotices(const List<Ref<NoticeCheck>>& notices) {
    SendMessageImmediate(Call_BackKey_SetManual, GetGameObject()->GetName());
    _noticeInfos = notices;
    for (const Ref<NoticeCheck>& notice : _noticeInfos) {
        const auto popup = Instantiate<UINoticeCheckPopup>(NoticePopupObject, Window->GetGameObject());
        popup->SetNotice(notice);
        // Later notices lie on top: of three, the third is closed first and the first one last.
        _noticePopups.Add(popup->GetGameObject());
    }
}

void UINoticePopup::CloseTop() {
    if (_noticePopups.IsEmpty()) return; // it is closing already, and a second pop would hit the screen below
    _noticePopups.Last()->Destroy();
    _noticePopups.RemoveAt(_noticePopups.Count() - 1);
    if (!_noticePopups.IsEmpty()) return;
    SendMessageImmediate(Call_BackKey_Unregister, GetGameObject()->GetName());
    SendMessage(Call_UI_Pop);
}

void UINoticeCheckPopup::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_Close->Clicked.Add(this, &UINoticeCheckPopup::OnClickClose);
    Button_DailyStop->Clicked.Add(this, &UINoticeCheckPopup::OnClickDailyStop);
}

void UINoticeCheckPopup::SetNotice(const Ref<UINoticePopup::NoticeCheck>& notice) {
    _notice = notice;
    OpenPageIfShown();
}

void UINoticeCheckPopup::OnFrame() {
    OpenPageIfShown();
}

void UINoticeCheckPopup::OpenPageIfShown() {
    // `_init` is exchanged last, so it is set only once there is a notice and the object is
    // active. Until then each frame tries again, and afterwards the page is not opened twice.
    if (_notice && GetGameObject()->IsActiveInTree() && !std::exchange(_init, true))
        UINotice_UniWeb::Open(WebView, ParentObject, _notice->NoticeInfo);
}

void UINoticeCheckPopup::OnClickClose() {
    SendMessage(Call_Notice_ClosePopup);
}

void UINoticeCheckPopup::OnClickDailyStop() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The id has to be saved before the close request, which leads to the destruction of this
    // popup.
    SaveManager::AddStringListItem(SaveManager::Key::NoShowNoticeIDs, _notice->NoticeInfo->_id);
    SendMessage(Call_Notice_ClosePopup);
}
