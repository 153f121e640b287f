/*
 * Keeps the player's data and the tab's entry for derived pages, and unwraps the server's record
 * from that entry on demand.
 */
#include "game/screens/events/UIEventPanelBase.h"

#include "game/player/rewards/Data_EventBase.h"

void UIEventPanelBase::SetUserDataPanel(const Ref<Data_User>& userData) {
    _userData = userData;
}

void UIEventPanelBase::SetEventData(const Any& data) {
    _data = data;
}

Any UIEventPanelBase::GetServerData() const {
    const auto entry = _data.As<Data_EventBase>();
    return entry ? entry->EventData : Any();
}
