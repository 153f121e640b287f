#include "game/ui/stack/OpenScreen.h"

#include "game/core/messages/Msg_DeliveryData.h"

namespace {

void Request(MessageID request, const String& name, const List<ScreenMessage>& messages, Timing timing) {
    SendTimed(timing, request, name);
    for (const auto& [id, data] : messages)
        SendTimed(timing, MessageID::Call_UI_MessageAfterPush, New<Msg_DeliveryData>(id, data));
}

} // namespace

void OpenScreen(const String& name, const List<ScreenMessage>& messages, Timing timing) {
    Request(MessageID::Call_UI_Push, name, messages, timing);
}

void OpenPopup(const String& name, const List<ScreenMessage>& messages, Timing timing) {
    Request(MessageID::Call_UI_Push_Popup, name, messages, timing);
}

void SetScreen(const String& name, const List<ScreenMessage>& messages, Timing timing) {
    Request(MessageID::Call_UI_Set, name, messages, timing);
}

void CloseScreen(Timing timing) {
    SendTimed(timing, MessageID::Call_UI_Pop);
}
