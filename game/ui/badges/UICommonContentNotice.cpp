/*
 * Shows or hides two marks by holding the controller's flag records against the kinds listed on
 * this badge. Each time it is enabled it asks for the records; OnMessage keeps the one that comes
 * and refreshes the mark belonging to it. Adding kinds only extends the lists and leaves the marks
 * alone.
 */
#include "game/ui/badges/UICommonContentNotice.h"

void UICommonContentNotice::AwakeImpl() {
    MessageListener::AwakeImpl();
    SetVisibleNew(false);
    SetVisibleWarning(false);
}

void UICommonContentNotice::OnEnable() {
    SendMessageImmediate(MessageID::Request_Notice_ContentInfo);
}

void UICommonContentNotice::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Notice_ContentInfo, MessageID::Response_Notice_ContentInfo,
                 MessageID::Event_Notice_ContentWarningInfo, MessageID::Response_Notice_ContentWarningInfo});
}

void UICommonContentNotice::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Records that arrive in this mode are not kept either, so after it ends the badge still holds
    // the older ones until the next message.
    if (_forceMode) return;
    // The type of the data decides, not the message id, so events and responses take the same
    // path.
    if (const auto notices = data.As<ContentNoticeController::ContentNoticeInfo>()) {
        _noticeInfo = notices;
        UpdateNewInfo();
    } else if (const auto warnings = data.As<ContentNoticeController::ContentNoticeWarningInfo>()) {
        _noticeWarningInfo = warnings;
        UpdateWarningInfo();
    }
}

void UICommonContentNotice::UpdateNewInfo() {
    // The mark stays hidden before the first record, and also when CheckRewards is empty, as no
    // kind can then be pending.
    SetVisibleNew(_noticeInfo && !_noticeInfo->IsChecked(CheckRewards));
}

void UICommonContentNotice::UpdateWarningInfo() {
    SetVisibleWarning(_noticeWarningInfo && !_noticeWarningInfo->IsChecked(CheckWarning));
}

void UICommonContentNotice::AddNotice(Type_ContentNotice notice) {
    if (!ContainNotice(notice)) CheckRewards.Add(notice);
}

void UICommonContentNotice::AddNotice(const List<Type_ContentNotice>& notices) {
    for (const Type_ContentNotice notice : notices) AddNotice(notice);
}

void UICommonContentNotice::AddWarning(Type_ContentWarningNotice warning) {
    if (!CheckWarning.Contains(warning)) CheckWarning.Add(warning);
}

void UICommonContentNotice::AddWarning(const List<Type_ContentWarningNotice>& warnings) {
    for (const Type_ContentWarningNotice warning : warnings) AddWarning(warning);
}

bool UICommonContentNotice::ContainNotice(Type_ContentNotice notice) const {
    return CheckRewards.Contains(notice);
}

void UICommonContentNotice::SetForceVisible(bool forceVisible) {
    // Changes only the mode; the marks keep their state.
    _forceMode = forceVisible;
}

void UICommonContentNotice::SetVisibleNew(bool visible) {
    if (Mark) Mark->SetActive(visible);
}

void UICommonContentNotice::SetVisibleWarning(bool visible) {
    if (WarningMark) WarningMark->SetActive(visible);
}
