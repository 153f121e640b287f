/*
 * Connects the preview's buttons to a SequenceDriver, keeping a play flag and a caption that match
 * the state last handed to it.
 */
#include "game/screens/story/scenes/PlaybackButtons.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/screens/story/scenes/SequenceDriver.h"

void CommonButton_PlayPause::OnCreate() {
    PlayPauseButton->Clicked.Add(this, &CommonButton_PlayPause::OnClickStarPauseButton);
    StopButton->Clicked.Add(this, &CommonButton_PlayPause::OnClickStopButton);
}

void CommonButton_PlayPause::OnClickStarPauseButton() {
    _isPlay = !_isPlay;
    Text->SetText(_isPlay ? "Pause" : "Play");
    // The first click turns the flag to true, shows "Pause" and lets the driver play.
    Controller->SetPause(_isPlay);
}

void CommonButton_PlayPause::OnClickStopButton() {
    // Stop also ends playing in the driver, so the next click has to mean play again.
    _isPlay = false;
    Text->SetText("Play");
    Controller->Stop();
}

void CommonButton_Skip::OnCreate() {
    Skip->Clicked.Add(this, [this] { Controller->Skip_Sequence(); });
}
