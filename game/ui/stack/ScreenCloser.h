#pragma once

#include "engine/scene/Component.h"

/// Given to a screen that must go, wherever it lies: closes what lies over it, and then the screen.
class ScreenCloser : public Component {
protected:
    void OnFrame() override;

private:
    bool _isDone = false;
};
