#pragma once

#include "game/ui/lists/UIListBase.h"

/// A list that scrolls sideways, filled column by column.
class UIListHorizontal : public UIListBase {
public:
    void MoveToItem(int index) override;

    /// Lets the list scroll only if it holds more than fits.
    void ScrollLock();

protected:
    void OnFrame() override;

    void UpdateSize() override;
    void InitSlot() override;
    void UpdatePos(const Ref<Transform>& updateTransform, int index) override;

    /// At the start of each frame, whether the list is set or not.
    virtual void UpdateImpl();
};
