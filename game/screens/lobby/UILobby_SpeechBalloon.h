#pragma once

#include "engine/anim/Tween.h"
#include "game/ui/base/UIBase.h"

class Button;
class Label;

/// What the lobby's character says: a greeting, and then a line for each touch, for as long as the voice lasts. The
/// balloon is the image of its own object.
class UILobby_SpeechBalloon : public UIBase {
public:
    static constexpr int MaxString = 4;

    // In seconds.
    static constexpr float FirstShowDelay = 0.5f;
    static constexpr float FadeTime = 0.2f;
    static constexpr float DefaultDelayTime = 5;

    Ref<Label> Speech;

    // The characters after which a line is broken, within a word too. The first counts for Chinese as well.
    int MaxHorizonCount_Kor = 20;
    int MaxHorizonCount_Eng = 20;
    int MaxHorizonCount_Jap = 16;
    int MaxHorizonCount_Taw = 16;

    Ref<Button> SpeechButton;

    /// Says the line after `startIndex`, or with `first` the greeting. Without `force` only once in a run.
    void SetSpeech(bool force, int zovurariID, const String& stringKey, int startIndex, bool first);
    void RenewalSpeech();

    /// After so many real seconds.
    void ShowSpeech(float delay, bool first);
    void ShowSpeechCoroutine(bool first);

    /// Fades in now, and out after `delay`.
    void FadeProduction(float delay);

    /// Also drops a line that is about to be said.
    void Stop();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void WriteLine();
    void Speak(bool first);
    String GetVoiceName(bool first) const;
    int GetLineLimit() const;

    int _currentIndex = 0;
    int _currentZovurariID = 0;
    String _currentSpeechKey;
    String _lineKey;          // of the text in the balloon
    bool _voiceReady = false; // a voice has been asked for, and its length is awaited

    Tween _comingLine;
    Tween _mySeq; // the fade-in
    Tween delay1; // the fade-out of the balloon
    Tween delay2; // and of the text
};
