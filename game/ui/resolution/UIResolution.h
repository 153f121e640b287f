#pragma once

#include "game/core/bus/MessageListener.h"

// Screens are laid out for 1280 x 720. These three fit them to a screen of another shape, and follow a window that is
// resized. They do so late in the frame, so that what was hidden meanwhile is never drawn in its old size.

/// On a screen narrower than 16:9, makes the reference of its canvas as much higher.
class UIResolutionCanvas : public Component {
protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void UpdateReference();

    Vector2 _screenSize; // that it was last fitted to
};

/// Scales its object so that it covers the screen.
class UIResolutionBackground : public Component {
public:
    /// To be called after the picture has been changed.
    void UpdateScale();

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Vector2 _screenSize;
};

/// Has its camera see the reference height up to 16:9, and the reference width on wider screens.
class UIResolutionCamera : public MessageListener {
public:
    void UpdateResolution();

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Vector2 _screenSize;
};
