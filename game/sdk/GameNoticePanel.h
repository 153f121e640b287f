#pragma once

#include "game/core/bus/MessageListener.h"

class Graphic;
class Label;

/// Shows one of the publisher's bulletins over the screen. There is no web view, so its HTML is shown as it is written.
class GameNoticePanel : public MessageListener {
public:
    // The publisher's numbers for the places where a bulletin appears.
    static constexpr int BulletSceneLogin = 6;
    static constexpr int BulletSceneMaintain = 12;

    Ref<Graphic> root; // its object holds all that is seen
    Ref<Label> text;

    void ShowWithHtml(int scene, const String& html);
    void Hide();
    void OnClickFullBG();

protected:
    void AwakeImpl() override;
};
