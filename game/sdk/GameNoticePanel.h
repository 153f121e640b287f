#pragma once

#include "game/core/bus/MessageListener.h"

class Graphic;
class Label;
class WebView;

namespace Quillon {
class QLBulletinItem;
}

/// Shows one of the publisher's bulletins over the screen: as a page on a phone, and elsewhere as the HTML that it is.
/// The lobby's board fetches its own, and shows the next whenever one is closed.
class GameNoticePanel : public MessageListener {
public:
    Ref<Graphic> root; // its object holds all that is seen
    Ref<Label> title;
    Ref<Label> text; // two levels below the sheet that moves
    Ref<WebView> web;
    int WaitScene = 0; // one of `GameNimblaMgr`'s places
    String PageStyle;  // CSS for a page that brings none of its own

    void ShowWithHtml(int scene, const String& html);
    void Hide();
    void OnClickFullBG();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnFirstFrame() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    bool IsOpen() const;
    void TakeBackKey();
    void MoveSheet(float x);
    Task CRHide();
    Task CRLoadFixBulletin(int idx, float delaySec);

    int m_curShowIndex = 0;
    List<Ref<Quillon::QLBulletinItem>> m_BulletList;
    TaskHandle _hiding;
};
