/*
 * Packs texts and callbacks into popup requests and sends them as messages at the chosen time. The
 * three dialogs share MakeRequest, which folds two callbacks into the single one that a request
 * carries.
 */
#include "game/ui/dialogs/Dialogs.h"

#include "game/net/records/ItemInfo.h"

namespace {

Ref<Msg_Popup> MakeRequest(const String& text, const Callback<void()>& onYes, const Callback<void()>& onNo) {
    const auto request = New<Msg_Popup>();
    request->Text = text;
    // The lambda holds its own copies of both callbacks, since the answer comes after the caller
    // has returned. The number that comes with the answer is not used.
    request->CallBack = {nullptr, [onYes, onNo](bool yes, int) { yes ? onYes() : onNo(); }};
    return request;
}

} // namespace

void ShowOKDialog(const String& text, const Callback<void()>& onClosed, Timing timing) {
    // Given for both yes and no, so either answer ends in onClosed.
    SendTimed(timing, MessageID::Call_Popup_ShowDialog_OK, MakeRequest(text, onClosed, onClosed));
}

void ShowYesNoDialog(const String& text, const Callback<void()>& onYes, const Callback<void()>& onNo, Timing timing) {
    SendTimed(timing, MessageID::Call_Popup_ShowDialog_YesNo, MakeRequest(text, onYes, onNo));
}

void ShowErrorDialog(const String& text, int code, const Callback<void()>& onClosed, Timing timing) {
    const Ref<Msg_Popup> request = MakeRequest(text, onClosed, onClosed);
    // Code 12 becomes "code:12" and travels apart from the text.
    request->Value1 = String(fmt::format("code:{}", code));
    SendTimed(timing, MessageID::Call_Popup_ShowDialog_Error, request);
}

void ShowToast(const String& text, Timing timing) {
    // A toast takes no answer, so the bare text is the whole payload.
    SendTimed(timing, MessageID::Call_Popup_ShowToast, text);
}

void ShowRewards(const List<Ref<Network::RewardInfo>>& rewards, bool separately, Timing timing) {
    const auto request = New<Msg_Popup_Reward>();
    // Adding up is left to the request: 100 and 50 of the same type and id show as 150, unless
    // separately is set. An empty list still sends a request.
    for (const Ref<Network::RewardInfo>& reward : rewards)
        request->AddRewardInfo(reward->type, reward->id, reward->amount, separately);
    SendTimed(timing, MessageID::Call_Popup_ShowDialog_Reward, request);
}
