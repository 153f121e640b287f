#include "game/ui/stack/ScreenCloser.h"

#include "game/ui/stack/OpenScreen.h"

// While a screen closes, the stack does not close another.
void ScreenCloser::OnFrame() {
    if (_isDone) return;
    const Ref<GameObject> screen = GetGameObject();
    _isDone = screen->GetSiblingIndex() == screen->GetParent()->GetChildCount() - 1;
    CloseScreen(Timing::AtOnce);
}
