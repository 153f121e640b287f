/*
 * Asks for the game events on waking and turns each answer into marks on the lobby's strip. All
 * marks are cleared before the running events light theirs, so an event that has ended loses its
 * mark with the next answer. The buttons all open the same popup.
 */
#include "game/screens/lobby/UILobby_EventInfo.h"

#include "engine/object/Enum.h"
#include "engine/ui/Button.h"
#include "game/core/GameTypes.h"
#include "game/net/packets/EventPackets.h"
#include "game/screens/events/GameEventInfo.h"
#include "game/ui/stack/OpenScreen.h"

void UILobby_EventInfo::AwakeImpl() {
    UIBase::AwakeImpl();
    SendMessage(MessageID::Request_GameEvent_List);
    for (const Ref<Button>& button : EventButtons)
        if (button) button->Clicked.Add(this, &UILobby_EventInfo::OnClickEventButton);
    HideMarks();
}

void UILobby_EventInfo::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(MessageID::Response_GameEvent_List);
}

void UILobby_EventInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Response_GameEvent_List) ShowEvents(data.As<List<Ref<GameEventInfo>>>());
}

void UILobby_EventInfo::HideMarks() {
    for (const Ref<GameObject>& mark : Events)
        if (mark) mark->SetActive(false);
}

void UILobby_EventInfo::ShowEvents(const List<Ref<GameEventInfo>>& events) {
    HideMarks();
    EventUI->SetActive(!events.IsEmpty());
    for (const Ref<GameEventInfo>& event : events) {
        const int type = event->EventInfo->type;
        // The type comes as a plain number, so values outside the enum are skipped.
        if (!EnumValues<Type_GameEvent>().Contains(Type_GameEvent(type)) || !event->IsActive()) continue;
        // Types count from 1 and the list from 0: type 3 lights Events[2]. The index test covers
        // types past the list's end, the second test its gaps.
        if (Events.HasIndex(type - 1) && Events[type - 1]) Events[type - 1]->SetActive(true);
    }
}

void UILobby_EventInfo::OnClickEventButton() {
    OpenPopup(WindowUIName::GameEvent);
}
