#pragma once

#include "game/core/bus/MessageListener.h"

// Screens are laid out for 1280 x 720. These three fit them to a device of another shape.

/// On a screen narrower than 16:9, makes the reference of its canvas as much higher. Once.
class UIResolutionCanvas : public Component {
protected:
    void OnFirstFrame() override;
};

/// Scales its object so that it covers the screen, whenever the screen's size changes.
class UIResolutionBackground : public Component {
public:
    /// To be called after the picture has been changed.
    void UpdateScale();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector2 _screenSize; // that it was last fitted to
};

/// Has its camera see the reference height up to 16:9, and the reference width on wider screens.
class UIResolutionCamera : public MessageListener {
public:
    void UpdateResolution();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Vector2 _screenSize;
};
