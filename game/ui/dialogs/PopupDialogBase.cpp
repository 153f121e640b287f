/*
 * Opens and closes a dialog and sees to it that its callback is used at most once. Show sets
 * _buttneEnable, and every way of closing clears it, after which clicks and a second Hide are
 * ignored. The callback is swapped for none as it is taken. Hide ends in a message to the
 * controller, which despawns the dialog, whereas ForceHide despawns it itself.
 */
#include "game/ui/dialogs/PopupDialogBase.h"

#include "engine/ui/Button.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/Audio.h"
#include "game/core/scenes/InputEventController.h"
#include "game/ui/effects/UIAnimation_ShowHide.h"

void PopupDialogBase::Show(const Callback<void()>& callBack) {
    _buttneEnable = true;
    if (const auto animator = GetComponentInChildren<UIAnimation_ShowHide>(Search::IncludeInactive))
        animator->Show(callBack);
    else callBack();
}

void PopupDialogBase::Hide() {
    // Clears and tests the flag in one step, so the controller is told just once. The callback
    // stays uncalled.
    if (!std::exchange(_buttneEnable, false)) return;
    PlayHide({this, [this] { SendMessageImmediate(MessageID::Call_Popup_HidePopup, GetGameObject()); }});
}

void PopupDialogBase::OnClickYes() {
    AnswerClick(true);
}

void PopupDialogBase::OnClickNo() {
    AnswerClick(false);
}

void PopupDialogBase::OnClickHide() {
    if (!_buttneEnable) return;
    // Taken out before Hide: without an animator Hide hands the object back at once, and the
    // answer must not depend on what the dialog holds afterwards.
    const PopupResult answer = std::exchange(_callBack, nullptr);
    Hide();
    answer(false, 0);
}

void PopupDialogBase::AnswerClick(bool yes) {
    if (!_buttneEnable) return;
    const PopupResult answer = std::exchange(_callBack, nullptr);
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_button);
    Hide();
    // The subclass's hook runs before the caller hears of the yes, and after the closing has
    // begun.
    if (yes) OnClickYesImpl();
    answer(yes, 0);
}

bool PopupDialogBase::AwaitsAnswerTo(const Ref<Msg_Popup>& request) const {
    // Once a click has taken the callback this is false, so Withdraw passes over a dialog that is
    // closing with an answer.
    return _callBack != nullptr && _callBack == request->CallBack;
}

void PopupDialogBase::ForceHide(const Ref<ObjectSpawnPool>& pool) {
    // Doesn't ask whether the dialog was closing already. If a click has given the answer,
    // _callBack is empty by now and the caller isn't answered twice.
    _buttneEnable = false;
    InputEventController::HoldBackKey(this); // another press would close what lies below
    PlayHide({this, [this, pool] {
                  InputEventController::Release(this);
                  Guarded([&] { std::exchange(_callBack, nullptr)(false, 0); });
                  pool->Despawn(GetGameObject());
              }});
}

void PopupDialogBase::PlayHide(const Callback<void()>& whenHidden) {
    if (const auto animator = GetComponentInChildren<UIAnimation_ShowHide>(Search::IncludeInactive))
        animator->Hide(whenHidden);
    else whenHidden();
}

void PopupDialogBase::PlayAudio() {
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_effect_pop_open);
}

void PopupDialogBase::OnClickYesImpl() {}

bool PopupDialogBase::IsClosing() const {
    return !_buttneEnable;
}

void PopupDialogBase::ConfirmWith(const List<Ref<Button>>& buttons) {
    for (const Ref<Button>& button : buttons)
        if (button) button->Clicked.Add(this, &PopupDialogBase::OnClickYes);
}

void PopupDialogBase::DeclineWith(const Ref<Button>& button) {
    if (button) button->Clicked.Add(this, &PopupDialogBase::OnClickNo);
}
