#pragma once

#include "engine/math/Color.h"
#include "game/screens/story/scenes/SequenceDriver.h"
#include "game/ui/base/Timing.h"

class Button;
class Label;
class Msg_Popup;
class Sprite;
class Table_Story_low;

/// Plays one scene, then closes and says `Event_Story_ScenarioEnd`. Only the end of an episode carries its row.
class UIStoryViewer : public SequenceDriver {
public:
    /// As a popup over a battle or a tutorial: without the black cover, and with no control but for skipping.
    static void PlayOver(const String& scenarioName, Timing timing);

    Ref<GameObject> Carot; // shown while a line waits
    Ref<Image> BlackScreen;
    List<Ref<Sprite>> AutoSprite; // on, off
    Ref<Image> AutoImage;
    Ref<Label> AutoText;
    Color AutoTextColor = {0.8f, 0.8f, 0.8f, 1}; // while off
    Ref<Button> NextButton;
    Ref<Button> AutoButton;
    Ref<Button> ScriptButton;
    Ref<Button> SkipButton;
    Ref<Button> SingleSkipButton;
    Ref<GameObject> RightTop_UI;
    Ref<GameObject> Multy_UI;
    Ref<GameObject> Single_UI;

    void OnClickAuto();
    void OnClickScript();
    void OnclickSkip();
    /// Time stands still while the player is asked.
    void OnClickSingleSkip();

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void ScenarioInit() override;

private:
    void Open(const String& scenarioName, const Ref<Table_Story_low>& episode);
    void EnableProduction(bool enable);
    void StartScenario();
    void WaitForPlayer(const Ref<Sequence_Base>& step);
    void Finish();
    void ScenarioEnd();
    void AskToSkip(const Callback<void(bool yes)>& onAnswer);
    void DropQuestion();
    void ResumeTime();
    void LogNimblaSkipTutorial() const;

    bool _isPause = false; // the log is open
    bool _isEnd = false;
    bool _isAuto = false;
    float _autoOffsetTime = 0;
    Ref<Table_Story_low> _tableStory;
    bool _isUIProdEnable = true; // the black cover is used
    bool _isUIInit = false;
    bool _holdsTime = false;
    Ref<Msg_Popup> _question; // whether to skip, while it is open
    // In seconds since 1970; 0 for never.
    int64_t storyStartTime = 0;
    int64_t clickSkipTime = 0;
};
