#pragma once

#include "engine/scene/Component.h"

class Button;
class Label;
class SequenceDriver;

// The controls of the scenario editor's preview.

class CommonButton_PlayPause : public Component {
public:
    Ref<Label> Text;
    Ref<Button> PlayPauseButton;
    Ref<Button> StopButton;
    Ref<SequenceDriver> Controller;

    void OnClickStarPauseButton();
    void OnClickStopButton();

protected:
    void OnCreate() override;

private:
    bool _isPlay = false;
};

/// Jumps to the step that is selected.
class CommonButton_Skip : public Component {
public:
    Ref<SequenceDriver> Controller;
    Ref<Button> Skip;

protected:
    void OnCreate() override;
};
