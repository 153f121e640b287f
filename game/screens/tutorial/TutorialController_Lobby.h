#pragma once

#include "engine/anim/Tween.h"
#include "game/core/bus/MessageListener.h"

class Table_Tutorial;

/// Does in the lobby's screens what a step's keys say, and ends the steps that wait for a screen. The overlay takes the
/// player's touch, so it is this that presses the button beneath.
class TutorialController_Lobby : public MessageListener {
public:
    static constexpr int TutorialStage3ID = 90002;
    static constexpr int TutorialGachaTableID = 18;
    /// A step that has waited so many real seconds for its screen, not counting those for the server, is passed.
    static constexpr float PatienceSeconds = 8;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void BeginStep(const Ref<Table_Tutorial>& step);
    void AwaitScreen();
    void OnScreenShown(const String& screen);
    void OnRewardsShown();
    /// Ends the step if it has that start key; once, for a screen may give cause twice in a frame.
    void EndStep(const String& startKey);

    Ref<Table_Tutorial> _currentTutorial;
    bool _stepEnded = false;
    Tween _patience;
};
