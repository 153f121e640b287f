#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Graphic;

/// One slot of a scroll list. It is bound to ever other items as the list moves, so `UpdateInfo` draws everything.
///
///     void UIMailRow::UpdateInfo() { Subject->SetText(_data.As<GiftInfo>()->subject); }
class UIListItemBase : public UIButtonBase {
public:
    static constexpr float FadeInOutDuration = 0.2f;
    static constexpr float FadeInDelay = 0.1f;

    /// Of the item shown; -1 while the slot is free.
    int Index = -1;

    void Set(int index, const Any& data);
    void Reset();

    /// Makes what is visible of the images and rich labels transparent, for `Show` to fade it in.
    virtual void ReadyShow();
    virtual void Show();
    virtual void Hide();

    /// Draws `_data`.
    virtual void UpdateInfo();

protected:
    /// Clears the view of a slot that has become free.
    virtual void ResetImpl();

    Any _data;

private:
    List<Ref<Graphic>> _fadeGraphics;
};
