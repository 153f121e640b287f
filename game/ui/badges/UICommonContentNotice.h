#pragma once

#include "game/ui/badges/ContentNoticeController.h"

/// The badge on a button or a row. Each of its two marks shows while any kind that it watches is pending.
class UICommonContentNotice : public MessageListener {
public:
    List<Type_ContentNotice> CheckRewards;
    List<Type_ContentWarningNotice> CheckWarning;
    Ref<GameObject> Mark;
    Ref<GameObject> WarningMark;

    // From the records last received.
    void UpdateNewInfo();
    void UpdateWarningInfo();

    // The marks follow with the next message.
    void AddNotice(Type_ContentNotice notice);
    void AddNotice(const List<Type_ContentNotice>& notices);
    void AddWarning(Type_ContentWarningNotice warning);
    void AddWarning(const List<Type_ContentWarningNotice>& warnings);

    bool ContainNotice(Type_ContentNotice notice) const;

    /// While this is on, the badge ignores the controller and its owner sets the marks.
    void SetForceVisible(bool forceVisible);
    void SetVisibleNew(bool visible);
    void SetVisibleWarning(bool visible);

protected:
    void AwakeImpl() override;
    void OnEnable() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<ContentNoticeController::ContentNoticeInfo> _noticeInfo;
    Ref<ContentNoticeController::ContentNoticeWarningInfo> _noticeWarningInfo;
    bool _forceMode = false;
};
