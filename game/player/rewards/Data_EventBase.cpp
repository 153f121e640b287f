/*
 * Holds what the event window shows for one entry and decides whether the entry is still active.
 * The setters only store values, and the activity check works from the tag and the attached record
 * at the moment of the call.
 */
#include "game/player/rewards/Data_EventBase.h"

#include "game/core/TextManager.h"
#include "game/net/records/EventRecords.h"
#include "game/tables/EventTables.h"
#include "game/tables/Table_Manager.h"

void Data_EventBase::SetEventTag(EventTag tag) {
    Tag = tag;
}

void Data_EventBase::SetPrefebName(const String& prefName) {
    PrefebName = prefName;
}

void Data_EventBase::SetName(const String& name) {
    Name = name;
}

void Data_EventBase::SetSubName(const String& subName) {
    SubName = subName;
}

void Data_EventBase::SetTabImage(const String& resourceName) {
    TabImageName = resourceName;
}

void Data_EventBase::SetTabWebTexture(const Ref<Texture>& texture) {
    TabWebImage = texture;
}

void Data_EventBase::SetEventData(const Any& data) {
    EventData = data;
}

void Data_EventBase::SetContentType(Type_ContentNotice type) {
    Notice = type;
}

void Data_EventBase::SetDate(const String& dateKey) {
    // The text is looked up now and the key is not kept, so a later change of language does not
    // reach it.
    EventDate = TextManager::GetText(dateKey);
}

bool Data_EventBase::IsActive() const {
    if (Tag != EventTag::Goal) return true;
    const auto goal = EventData.As<Network::GoalUserInfo>();
    // A goal event without its record counts as over.
    if (!goal) return false;
    const auto isNotDone = [&](const auto& mission) { return !goal->goal_ids.Contains(mission->id); };
    const auto isNotTaken = [&](const auto& reward) { return !goal->goal_point_ids.Contains(reward->point); };
    // Either kind of leftover is enough: with all missions done but one point reward not taken,
    // the event stays active.
    return Table_Manager::Instance()->GetDataList<Table_Goal_event>().Exists(isNotDone) ||
           Table_Manager::Instance()->GetDataList<Table_Goal_event_reward>().Exists(isNotTaken);
}

void Data_AttendanceEvent::SetAttendanceDay(int day) {
    AttendanceDay = day;
}

void Data_AttendanceEvent::SetHasReward(bool isReward) {
    HasReward = isReward;
}
