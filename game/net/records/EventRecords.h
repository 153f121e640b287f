#pragma once

#include "engine/object/String.h"
#include "game/net/records/ItemInfo.h"

namespace Network {

/// The three kinds of attendance, and the goal event.
class UserAttendanceInfo : public Object {
public:
    struct Newbie_attendance_info : Object {
        List<Ref<RewardInfo>> rewards; // one a day; empty once it is over
    };

    struct Period_attendance_info : Object {
        String from = ""; // empty while none runs
        String until = "";
        String subject = "";
        String subject2 = "";
        String prefab = "";
        String image_url = "";
        String tab_image_url = "";
        List<Ref<RewardInfo>> rewards;
    };

    String server_date = "";
    int attendance_day = 0;
    bool attendance_has_reward = false;
    Ref<Newbie_attendance_info> newbie_attendance_info = New<Newbie_attendance_info>();
    int newbie_attendance_day = 0;
    bool newbie_attendance_has_reward = false;
    Ref<Period_attendance_info> period_attendance_info = New<Period_attendance_info>();
    int period_attendance_day = 0;
    bool period_attendance_has_reward = false;
    int goal_point = 0;
    List<int> goal_point_ids;
    List<int> goal_reward_ids;
    int goal_day = 0;
};

/// The goal event's share of a `UserAttendanceInfo`; put together on the device.
class GoalUserInfo : public Object {
public:
    int point = 0;
    List<int> goal_ids;
    List<int> goal_point_ids;
    int day = 0;
};

class BingoInfo : public Object {
public:
    struct Item : Object {
        int state = 0;
        bool has_reward = false;
    };

    int completed = 0;
    List<Ref<Item>> slots;
};

/// The running season pass.
class LustrelPassContentInfo : public Object {
public:
    struct Contents : Object {
        int id = 0;
        Ref<RewardInfo> reward = New<RewardInfo>();
        Ref<RewardInfo> preward = New<RewardInfo>(); // of the premium track
    };

    String from = "";
    String until = "";
    String subject = "";
    List<Ref<Contents>> contents;
};

} // namespace Network
