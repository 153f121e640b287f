#pragma once

#include "game/ui/controls/SendButton.h"

class Animator;
class Label;

/// A lock springs open over what has just become available. Then comes its tutorial or its help page, if it has one.
class UIContentsUnlock : public MessageListener {
public:
    Ref<Animator> UnlockAnimator;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Finish();

    int _tutorialID = 0;
    int _tooltipID = 0;
};

/// A popup for contents that start hidden.
class UIContentsOpen : public MessageListener {
public:
    List<Ref<GameObject>> Contents;
    Ref<Label> Title;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
};

class UIContentsOpen_Button_Close : public SendButton<UIContentsOpen_Button_Close, MessageID::Call_UI_Pop> {};
