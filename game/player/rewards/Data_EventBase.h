#pragma once

#include "engine/object/Any.h"
#include "game/player/rewards/Type_ContentNotice.h"

class Texture;

/// One entry of the event window.
class Data_EventBase : public Object {
public:
    enum class EventTag {
        NULL_ = -1,
        Attendance_Default,
        Attendance_Newbie,
        Attendance_Period,
        AccountLevel,
        Goal,
        Summer,
        Summer_Gacha,
        Roulett,
        Tessaria,
        ThanksGiving,
        Halloween_Trade,
        Halloween_Mission,
        Halloween_Pumpkin,
        Days100,
    };

    EventTag Tag = EventTag::Attendance_Default;
    String PrefebName; // the template of its panel
    String Name;
    String SubName;
    String TabImageName;
    String EventDate;
    Any EventData; // the server's record
    Ref<Texture> TabWebImage;
    Type_ContentNotice Notice = Type_ContentNotice::None;

    void SetEventTag(EventTag tag);
    void SetPrefebName(const String& prefName);
    void SetName(const String& name);
    void SetSubName(const String& subName);
    void SetTabImage(const String& resourceName);
    void SetTabWebTexture(const Ref<Texture>& texture);
    void SetEventData(const Any& data);
    void SetContentType(Type_ContentNotice type);
    void SetDate(const String& dateKey);

    /// Only a goal event ever ends by itself: when every mission is done and every reward taken.
    bool IsActive() const;
};

class Data_AttendanceEvent : public Data_EventBase {
public:
    bool HasReward = false; // today's is still to be taken
    int AttendanceDay = 0;

    void SetAttendanceDay(int day);
    void SetHasReward(bool isReward);
};
