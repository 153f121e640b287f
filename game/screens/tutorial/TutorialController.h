#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/core/scenes/SceneName.h"

class Data_User;
class Table_Tutorial;

/// Takes every tutorial from step to step, and a new player from one to the next and into their scenes. A step is
/// announced as `Event_Tutorial_CurrentInfo`, and ends with `Call_Tutorial_Next` or with its story.
class TutorialController : public MessageListener {
public:
    enum class Type_Tutorial { FirstStart = 1, Normal };

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ChangeScene();
    void OnSceneReady();
    void OnScreenShown(const String& screen);
    void BeginTutorial();
    void BeginFirstTutorial();
    void NextTutorial(bool immediate);
    void StartNextGroup();
    void Announce(bool immediate);
    void ShowStep(const Ref<Table_Tutorial>& step);
    void OnTouch();
    void ShowStory(const String& storyFile);
    void OnRefusal(const Any& packet);
    /// Closes the overlay and frees the input.
    void Release();

    Ref<Table_Tutorial> _currentTutorial;
    SceneName _currentSceneName = SceneName::None; // as last asked for
    bool _lobbyloaded = false;                     // a screen has been shown since `ChangeScene`
    bool _storyTouched = false;                    // the step's touch has played its story
    Ref<Data_User> _userData;
};
