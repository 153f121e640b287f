#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/core/messages/Msg_Popup.h"

class Button;
class ObjectSpawnPool;

/// What all dialogs have in common: the two animations, the buttons' sound, and the answer, which is given once however
/// many roads close the dialog.
///
/// Dialogs are pooled. So a subclass's own `Show` sets `_callBack` and everything that it displays, and ends with this
/// class's.
class PopupDialogBase : public MessageListener {
public:
    static constexpr char String_OK[] = "ui_ok";
    static constexpr char String_Cancel[] = "ui_cancel";

    /// Calls back when the dialog has appeared; without an animator that is at once.
    void Show(const Callback<void()>& callBack = nullptr);

    /// Closes without an answer.
    void Hide();

    // The answer comes at once, while the dialog is still on its way out.
    void OnClickYes();
    void OnClickNo();

    /// Says no without a sound.
    void OnClickHide();

    /// By its callback, so never for a request without one.
    bool AwaitsAnswerTo(const Ref<Msg_Popup>& request) const;

    /// For the controller, which has taken the dialog off its list. The answer, no, comes when the dialog has gone.
    void ForceHide(const Ref<ObjectSpawnPool>& pool);

    /// The show animation calls it.
    virtual void PlayAudio();

protected:
    /// Before the answer yes.
    virtual void OnClickYesImpl();

    bool IsClosing() const;

    // A button that the template lacks is skipped.
    void ConfirmWith(const List<Ref<Button>>& buttons);
    void DeclineWith(const Ref<Button>& button);

    PopupResult _callBack;

private:
    void AnswerClick(bool yes);
    void PlayHide(const Callback<void()>& whenHidden);

    bool _buttneEnable = true; // until the dialog begins to close
};
