/*
 * Puts server messages on two banners, one for emergencies and one for notices. OnMessage hands
 * each text to the setter of its kind, and both setters switch their banner through ShowBanner. An
 * emergency also starts a clock, which OnFrame advances until it hides the banner again; a notice
 * has no clock.
 */
#include "game/core/services/EmergenceMessageController.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace {

void ShowBanner(const Ref<Image>& background, const Ref<Label>& label, bool shown) {
    background->SetAlpha(shown ? 1 : 0);
    label->SetAlpha(shown ? 1 : 0);
    // Only the background's object is switched on or off; the label's own object just changes its
    // alpha.
    background->GetGameObject()->SetActive(shown);
}

} // namespace

void EmergenceMessageController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Event_Net_EmergencyMessage, MessageID::Event_Net_NoticeMessage});
}

void EmergenceMessageController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Net_EmergencyMessage) SetEmergencyMessage(data.As<String>());
    else if (msgID == MessageID::Event_Net_NoticeMessage) SetNoticeMessage(data.As<String>());
}

void EmergenceMessageController::SetEmergencyMessage(const String& message) {
    Text_EmerMessage->SetText(message);
    ShowBanner(Image_EmerBackground, Text_EmerMessage, true);
    _isShow = true;
    // An emergency that arrives while another is showing starts the full 30 seconds again.
    _deltaTime = 0;
}

void EmergenceMessageController::SetNoticeMessage(const String& message) {
    ShowBanner(Image_NoticeBackground, Text_NoticeMessage, !message.IsEmpty());
    // The label of a withdrawn notice keeps its old text, unseen.
    if (message.IsEmpty()) return;
    Text_NoticeMessage->SetText(message);
    Layout::UpdateNow(Text_NoticeMessage->GetGameObject());
}

void EmergenceMessageController::OnFrame() {
    if (!_isShow) return;
    _deltaTime += Time::GetDelta();
    if (_deltaTime < _showTime) return;
    _isShow = false;
    _deltaTime = 0;
    ShowBanner(Image_EmerBackground, Text_EmerMessage, false);
}
