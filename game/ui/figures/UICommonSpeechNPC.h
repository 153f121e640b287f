#pragma once

#include "game/core/bus/MessageListener.h"

class Button;
class Label;
class UICommonIllustImage;

/// A screen's host, who says another of its lines when it is touched.
class UICommonSpeechNPC : public MessageListener {
public:
    static constexpr float ActionDelay = 0.3f; // real seconds

    bool AutoInit = false;      // says a line at once
    bool AutoIllustSet = false; // shows its illustration at once
    Ref<UICommonIllustImage> IllustImage;
    Ref<Label> SpeechLabel; // may be none
    /// Line 2 of "keeper" is the text "ui_keeper_line2" and the voice "voice_keeper_ui_base_2".
    String NPCName;
    String NPCResourceKey;
    Ref<Button> Button_NPC; // may be none
    int MaxStringKey = 0;   // the lines count from 1 up to this

    /// Another line, a moment after the last such call.
    void SetNPCAction();
    // The text and the voice of the present line.
    void SetSpeech();
    void SetVoice();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Task ChangeLine();

    int _curKeyIndex = 1;
};
