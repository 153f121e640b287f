/*
 * Answers requests to cover and uncover the screen according to what the curtain is doing. Close
 * and Open run the animations under an input lock, and their callbacks unlock and announce the
 * result. An uncovering that comes too early is noted in _uncoverDue and made up for when the
 * closing ends.
 */
#include "game/ui/curtains/UIChangeAction.h"

#include "engine/anim/Skeleton.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/core/scenes/InputEventController.h"
#include "game/ui/curtains/Curtain.h"

using enum MessageID;

void UIChangeAction::AwakeImpl() {
    MessageListener::AwakeImpl();
    _curtain = New<Curtain>(ScreenFx);
}

void UIChangeAction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_ChangeAction_Show, Call_ChangeAction_Hide});
}

void UIChangeAction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (!GetGameObject()->IsActiveInTree()) return; // the scene lies under another
    if (msgID == Call_ChangeAction_Show) Cover(data.As<List<Ref<Msg_DeliveryData>>>());
    if (msgID == Call_ChangeAction_Hide) Uncover();
}

void UIChangeAction::Cover(const List<Ref<Msg_DeliveryData>>& change) {
    if (change && _curtain->IsClosing()) return;
    _change = change;
    if (_curtain->IsOpen()) return Close();
    // A later request to cover takes back an uncovering that was still waiting.
    if (_curtain->IsClosing()) _uncoverDue = false;
    AnnounceCovered();
}

void UIChangeAction::Uncover() {
    if (_curtain->IsClosed()) return Open();
    // The curtain cannot turn around halfway. The event goes out now, and the closing callback
    // does the opening.
    if (_curtain->IsClosing()) _uncoverDue = true;
    SendMessage(Event_ChangeAction_Hidden);
}

void UIChangeAction::Close() {
    InputEventController::HoldBackKey(this); // it would close the screen that is to open the curtain
    SendMessageImmediate(Call_InputEvent_Lock);
    // The input is free again once the curtain is closed, but the back key stays held until the
    // opening has ended.
    _curtain->Close({this, [this] {
                         SendMessageImmediate(Call_InputEvent_Unlock);
                         AnnounceCovered();
                         if (_uncoverDue) Open();
                     }});
}

void UIChangeAction::AnnounceCovered() {
    SendMessage(Event_ChangeAction_Showed);
    // The list is emptied as it is taken, so its messages are sent once, in order and after the
    // event.
    for (const Ref<Msg_DeliveryData>& message : std::exchange(_change, nullptr))
        SendMessage(message->SendMessageID, message->SendMessageData);
}

void UIChangeAction::Open() {
    SendMessageImmediate(Call_InputEvent_Lock);
    _curtain->Open({this, [this] {
                        InputEventController::Release(this);
                        SendMessageImmediate(Call_InputEvent_Unlock);
                        // With _uncoverDue set, Uncover has already sent this event during the
                        // closing. It is left out here, and the flag is reset for the next round.
                        if (!std::exchange(_uncoverDue, false)) SendMessage(Event_ChangeAction_Hidden);
                    }});
}
