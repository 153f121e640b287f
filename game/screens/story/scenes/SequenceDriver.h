#pragma once

#include "engine/object/Map.h"
#include "game/screens/story/Conversation.h"
#include "game/ui/base/UIBase.h"

class Image;
class Sequence_Base;
class UICommonMoveImage;

/// Plays a scenario's steps on a stage, one after another. The game's viewer and the editor's preview derive from it;
/// the stage of both is the template "UI/Story/Stage".
class SequenceDriver : public UIBase {
public:
    /// By `TargetTag`, from `None` to `BGM`.
    List<Ref<GameObject>> TargetObjects;

    /// Takes the new state: false pauses.
    void SetPause(bool isPlay);
    /// Rewinds, and leaves the stage as it is.
    void Stop();
    /// Finishes the typing of a line, or else the line.
    void OnClickNext();
    /// The editor's jump to the step that is selected there.
    virtual void Skip_Sequence();

protected:
    void AwakeImpl() override;

    /// Appends the steps of `_currentScenario`, and goes to the first.
    virtual void ScenarioInit();
    void DestroySteps();
    void Pause_Sequence(bool isStop);

    /// None unless the driver plays and a step is left.
    Ref<Sequence_Base> CurrentStep() const;
    /// One frame of the current step, which it gives; none when nothing plays.
    Ref<Sequence_Base> Advance(bool onClient);
    /// Puts a step's end on the stage at once.
    void SkipStep(const Ref<Sequence_Base>& step);
    Ref<GameObject> TargetOf(TargetTag tag) const;

    Ref<Conversation_Scenario> _currentScenario;
    List<Ref<Sequence_Base>> _listSequence;
    int _curSeqIndex = 0;
    Map<TargetTag, Ref<UICommonMoveImage>> _targetCharList;
    Map<TargetTag, Ref<Image>> _targetPortraitList;
    bool _isPlay = false;

private:
    /// Lights those who speak a line, and dims or hides the others.
    void FocusSpeakers(const Ref<Sequence_Base>& step);
};
