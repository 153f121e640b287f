/*
 * Fills the lobby's list of running game events. On awaking the list asks for the events, and when
 * the answer comes it keeps those that are active and of a type with known texts. Rows then show
 * the name, the description with the event's value filled in, and the period in local time. The
 * list's filter and the rows look texts up through the same function, so they agree on which types
 * are known.
 */
#include "game/screens/events/UILobby_GameEvent_List.h"

#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameTypes.h"
#include "game/core/TextManager.h"
#include "game/net/packets/EventPackets.h"
#include "game/screens/events/GameEventInfo.h"

using enum MessageID;

namespace {

struct EventTexts {
    Type_GameEvent type;
    const char* name;
    const char* description;
};

// A type must have an entry here to appear in the list at all.
constexpr EventTexts TextsByType[] = {
    {Type_GameEvent::HeartReduce, "ui_event_name_stamina", "ui_event_desc_stamina"},
    {Type_GameEvent::StageGold, "ui_event_name_gold", "ui_event_desc_gold"},
    {Type_GameEvent::StageItem, "ui_event_name_addreward", "ui_event_desc_addreward"},
    {Type_GameEvent::HeartReduceTower, "ui_event_name_tower", "ui_event_desc_tower"},
    {Type_GameEvent::DiscountGacha, "ui_event_name_gacha_costdown", "ui_event_desc_gacha_costdown"},
    {Type_GameEvent::NormalExp, "ui_event_name_exp", "ui_event_desc_exp"},
    {Type_GameEvent::AffiliationResearch, "ui_event_name_band_per_up", "ui_event_desc_band_per_up"},
};

/// Null for a type that the game does not know.
const EventTexts* FindTexts(const Ref<GameEventInfo>& event) {
    const auto found = std::ranges::find(TextsByType, Type_GameEvent(event->EventInfo->type), &EventTexts::type);
    return found != std::end(TextsByType) ? found : nullptr;
}

// Server dates are read as UTC and shown in local time, so 20:00 becomes 05:00 of the next day at
// nine hours ahead. A date that doesn't parse gives an empty text, which leaves its side of the
// period blank.
String ToLocalText(const String& serverDate) {
    const std::optional<DateTime> moment = DateTime::ParseToUtc(serverDate);
    return moment ? moment->ToLocal().ToString("yyyy/MM/dd HH:mm") : String("");
}

} // namespace

void UILobby_GameEvent_List::AwakeImpl() {
    UIListVertical::AwakeImpl();
    // Nothing is listed until the response to this arrives.
    SendMessage(Request_GameEvent_List);
}

void UILobby_GameEvent_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Response_GameEvent_List);
}

void UILobby_GameEvent_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID != Response_GameEvent_List) return;
    // Order matters little to the result, but an event of an unknown type is dropped without
    // asking whether it is active.
    const auto isShown = [](const Ref<GameEventInfo>& event) { return FindTexts(event) && event->IsActive(); };
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine},
           data.As<List<Ref<GameEventInfo>>>().FindAll(isShown));
}

void UILobby_GameEvent_List_Item::UpdateInfo() {
    const auto event = _data.As<GameEventInfo>();
    TMP_Time->SetText(Format("{0} - {1}", ToLocalText(event->EventInfo->from), ToLocalText(event->EventInfo->until)));
    const EventTexts* texts = FindTexts(event);
    // The list filters such events out beforehand; a row given one anyway shows its period and
    // leaves the other labels untouched.
    if (!texts) return;
    TMP_Name->SetText(TextManager::GetText(texts->name));
    // The description is a pattern that takes the event's value as its first argument.
    TMP_Content->SetText(Format(TextManager::GetText(texts->description), event->EventInfo->value));
}
