#pragma once

#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

class Button;

namespace Network {
class NoticeInfo;
}

/// The popup that offers the server's notices on entering the lobby: a pile of pages, closed from the top.
class UINoticePopup : public MessageListener {
public:
    /// One notice on offer; a list of them is the payload of `Event_Notice_Popup`.
    class NoticeCheck : public Object {
    public:
        Ref<Network::NoticeInfo> NoticeInfo;
    };

    Ref<Transform> Window;
    Template NoticePopupObject;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowNotices(const List<Ref<NoticeCheck>>& notices);
    void CloseTop();

    List<Ref<NoticeCheck>> _noticeInfos;
    List<Ref<GameObject>> _noticePopups; // the topmost last
};

/// One page of the pile.
class UINoticeCheckPopup : public MessageListener {
public:
    Ref<Button> Button_DailyStop;
    Ref<Button> Button_Close;
    Ref<GameObject> ParentObject; // of the page
    Template WebView;

    void SetNotice(const Ref<UINoticePopup::NoticeCheck>& notice);

protected:
    void AwakeImpl() override;
    void OnFrame() override;

private:
    void OpenPageIfShown();
    void OnClickClose();
    void OnClickDailyStop();

    Ref<UINoticePopup::NoticeCheck> _notice;
    bool _init = false;
};
