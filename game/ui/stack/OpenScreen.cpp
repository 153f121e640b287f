/*
 * Turns the wish for a screen into messages to the window stack. `Describe` lists the request and
 * the screen's arguments; `Request` sends them one by one with the given timing, while the curtain
 * functions hand over the whole list as the data of a single message. Closing also goes by
 * message, and names the screen it means.
 */
#include "game/ui/stack/OpenScreen.h"

#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/ui/stack/UILoader.h"

namespace {

// The request comes first, then each argument wrapped in `Call_UI_MessageAfterPush`: two arguments
// make three deliveries. The order must stay, since the arguments are for the screen that the
// request brings.
List<Ref<Msg_DeliveryData>> Describe(MessageID request, const String& name, const List<ScreenMessage>& messages) {
    const List<Ref<Msg_DeliveryData>> deliveries{New<Msg_DeliveryData>(request, name)};
    for (const auto& [id, data] : messages)
        deliveries.Add(New<Msg_DeliveryData>(MessageID::Call_UI_MessageAfterPush, New<Msg_DeliveryData>(id, data)));
    return deliveries;
}

void Request(MessageID request, const String& name, const List<ScreenMessage>& messages, Timing timing) {
    for (const Ref<Msg_DeliveryData>& delivery : Describe(request, name, messages))
        SendTimed(timing, delivery->SendMessageID, delivery->SendMessageData);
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

void OpenBehindCurtain(const String& name, const List<ScreenMessage>& messages) {
    MessageManager::SendMessage(MessageID::Call_ChangeAction_Show, Describe(MessageID::Call_UI_Push, name, messages));
}

void SetBehindCurtain(const String& name, const List<ScreenMessage>& messages) {
    MessageManager::SendMessage(MessageID::Call_ChangeAction_Show, Describe(MessageID::Call_UI_Set, name, messages));
}

void CloseScreen(Timing timing) {
    // The name is taken now and not when a delayed message arrives, so two calls in a row name the
    // same screen.
    SendTimed(timing, MessageID::Call_UI_Pop, UILoader::GetTopScreen());
}
