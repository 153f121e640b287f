#pragma once

#include "game/ui/lists/UIListBase.h"

/// A list that scrolls up and down, filled row by row.
class UIListVertical : public UIListBase {
public:
    void MoveToItem(int index) override;

    /// Lets the list scroll only if it holds more than fits.
    void ScrollLock();

protected:
    void OnEnable() override;
    void OnFrame() override;

    void UpdateSize() override;
    void InitSlot() override;
    void UpdatePos(const Ref<Transform>& updateTransform, int index) override;
};
