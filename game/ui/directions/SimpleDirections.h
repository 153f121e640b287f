#pragma once

#include "game/ui/stack/UIDirection_Base.h"

/// For an entrance or an exit that takes one frame. A direction that is switched off calls back at once.
void CallBackNextFrame(const Ref<UIDirection_Base>& direction, const Callback<void()>& callback);

/// Takes a frame to come and a frame to go, and leaves the screen switched on. It notes the screen's alphas anew
/// whenever that is about to be hidden.
class UIDirection_MoveInOut : public UIDirection_Base {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void ShowImpl(const Callback<void()>& callback) override;
    void HideImpl(const Callback<void()>& callback) override;
};

/// Takes a frame to come and a frame to go, and leaves the screen switched on.
class UIDirection_PvPQuickResult : public UIDirection_Base {
protected:
    void ShowImpl(const Callback<void()>& callback) override;
    void HideImpl(const Callback<void()>& callback) override;
};
