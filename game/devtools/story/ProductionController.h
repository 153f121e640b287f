#pragma once

#include "game/screens/story/scenes/SequenceDriver.h"

class Button;
class Label;

/// The start of the scenario editor's scene, ahead of its windows: loads what they show.
class StoryTool_Init : public Component {
protected:
    void OnCreate() override;
};

/// The editor's preview. It plays the open scenario with the editor's texts, from its start after every change.
class ProductionController : public SequenceDriver {
public:
    Ref<Label> PlayState;
    Ref<Label> FileName;
    Ref<Label> CurSequence;
    Ref<Label> Resoulution;
    Ref<Label> SelectedSequence;
    Ref<Button> StartButton;
    Ref<Button> NextButton;

    /// Clears the stage and plays from the first step.
    void SetScenario();
    /// The same, with all before the selected step done at once. The last step cannot be jumped to.
    void Skip_Sequence() override;
    void SetScenarioStateInfo();

protected:
    void AwakeImpl() override;
    void OnFrame() override;

private:
    void ClearStage();

    int _curSelectedSeqIndex = 0; // a step's number, from 1
};
